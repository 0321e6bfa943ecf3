/*
 * Works a full day at one register while keeping a parallel account of it. Sales, returns,
 * payments and the expense are done on screen and also entered in libro, so the two must stay in
 * step. At the end the book's figures are compared with what the page holds and with the closing
 * row it shows.
 */
import { expect } from 'vitest';
import { prueba } from '../ayudas/prueba.ts';
import { Cajera } from './cajera.ts';
import { DIA } from './dia.datos.ts';
import { Libro } from './libro.ts';
import { abrirLaEsquina, CONFIG, loQueVe } from './tienda.ts';

prueba('un día entero se trabaja con el teclado y el lector', async ({ abrirTienda }) => {
  const { abrirCaja, nube, ruta } = await abrirLaEsquina({ abrirTienda });
  const programa = await abrirCaja({ banco: '' });
  const lupita = new Cajera(programa);
  const libro = new Libro('300', { chayo: '120' });

  await lupita.abrirCaja('300');
  await lupita.atenderATodos(DIA);
  libro.vender(DIA);

  await lupita.devolver(
    'leche, jabon',
    ['jabon', 'No era lo que pidió', 'Vuelve al estante'],
    ['leche', 'Estaba caducado', 'Es merma'],
  );
  // 14.45 less its 10 percent is 13.005, given back as 13.01.
  libro.devolver('1 jabon', '13.01', 'estante');
  libro.devolver('1 leche', '26.90', 'merma');
  // Le salieron a dos por una: se le regresa lo que pagó por cada una.
  await lupita.devolver('agua', ['agua', 'No era lo que pidió', 'Vuelve al estante']);
  // Five at 12 with two for one pay for three: 36 / 5 = 7.20.
  libro.devolver('1 agua', '7.20', 'estante');

  await lupita.irALaLibreta();
  await lupita.recibirAbono('chayo', '50');
  libro.abonar('chayo', '50', 'efectivo');
  await lupita.recibirAbono('chayo', '20', 'Tarjeta');
  libro.abonar('chayo', '20', 'tarjeta');
  await lupita.recibirAbono('beto', 'Todo');
  // Written by hand, so it has to match all that beto owes by then.
  libro.abonar('beto', '69.05', 'efectivo');
  await lupita.pagarGasto('Luz', '85.50');
  libro.pagarGasto('85.50');

  await lupita.cerrarCaja(libro.enElCajon, '300');
  // The extra sale is yesterday's, seeded with the shop.
  const debe = { ventas: DIA.length + 1, corte: libro.corte(), ...libro.tienda() };
  await expect.poll(() => loQueVe(programa)).toMatchObject(debe);

  // La dueña sí puede ver cuánto debería haber.
  nube.escribir(`${ruta}/config/actual`, { ...CONFIG, caja: { ...CONFIG.caja, corteCiego: false } });
  const { vendido, esperado, contado, diferencia } = libro.corte();
  const renglon = programa.pagina.locator('.fc-historial tbody tr').first();
  // Math.abs drops the sign, so a shortage is looked for by its size alone.
  for (const cifra of [vendido, esperado, contado, diferencia]) {
    await renglon.getByText(Math.abs(cifra).toLocaleString('es-MX', { minimumFractionDigits: 2 })).waitFor();
  }
});
