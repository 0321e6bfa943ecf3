/*
 * Splits a day's tickets between two registers of one shop, one of them offline while it sells,
 * and checks that both end up showing the same closing. A separate ledger records every movement
 * by hand, so the expected figures don't come from the program.
 */
import { expect } from 'vitest';
import { prueba } from '../ayudas/prueba.ts';
import { Cajera } from './cajera.ts';
import { DIA } from './dia.datos.ts';
import { Libro } from './libro.ts';
import { abrirLaEsquina, loQueVe } from './tienda.ts';

prueba('dos cajas a la vez, una sin internet un rato, dan un solo corte', async ({ abrirTienda }) => {
  const { abrirCaja } = await abrirLaEsquina({ abrirTienda });
  const cajas = await Promise.all([abrirCaja({ banco: '' }), abrirCaja({ banco: '' })]);
  const [lupita, memo] = cajas.map((caja) => new Cajera(caja)) as [Cajera, Cajera];
  const libro = new Libro('300', { chayo: '120' });

  await lupita.abrirCaja('300');
  await memo.irAlMostrador();
  const mitad = DIA.length / 2;
  await cajas[1].cortarInternet();
  await Promise.all([lupita.atenderATodos(DIA.slice(0, mitad)), memo.atenderATodos(DIA.slice(mitad))]);
  libro.vender(DIA);
  await cajas[1].volverInternet();
  for (const caja of cajas) await expect.poll(() => loQueVe(caja)).toMatchObject({ ventas: DIA.length + 1 });

  // Una sigue con lo que vendió la otra.
  await lupita.devolver('leche, jabon', ['leche', 'Estaba caducado', 'Es merma']);
  libro.devolver('1 leche', '26.90', 'merma');
  await lupita.irALaLibreta();
  await lupita.recibirAbono('beto', 'Todo');
  // Must equal Beto's whole debt in the ledger: his credit sales count as settled only when the
  // balance reaches exactly zero.
  libro.abonar('beto', '69.05', 'efectivo');
  await memo.pagarGasto('Luz', '85.50');
  libro.pagarGasto('85.50');

  await memo.cerrarCaja(libro.enElCajon, '300');
  // Taken after the last movement, since the ledger computes its totals when asked.
  const debe = { corte: libro.corte(), ...libro.tienda() };
  for (const caja of cajas) await expect.poll(() => loQueVe(caja)).toMatchObject(debe);
});
