import { expect } from 'vitest';
import { indiceDe } from '../../src/manual/busqueda/indice.prueba.ts';
import type { TIEMPOS_DE_GUIA } from '../../src/state/guia.ts';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import { revisarAccesibilidad } from '../ayudas/accesibilidad.ts';
import { prueba } from '../ayudas/prueba.ts';
import { irASeccion } from '../ayudas/teclado.ts';
import { caminarATodo, laTienda } from './caminatas.ts';

declare const tiemposDeGuia: typeof TIEMPOS_DE_GUIA;
declare const tiendaDelBanco: () => ValorTienda | null;

/** Una de cada clase. Con `BUSCADOR=todo` se camina hasta cada cosa que se puede encontrar, en los dos tamaños. */
const ALGUNAS = [
  'mod-reportes',
  'inv-baja',
  'inv-almacen',
  'inv-exportar',
  'pos-cajon',
  'abas-intercambio',
  'fc-corte',
  'mov-merma',
  'rp-vendido',
  'cfg-aparatos',
  'aj-cobro-Redondear al peso',
  'producto',
  'proveedor',
];
const TODO = process.env.BUSCADOR === 'todo';

prueba(
  'el guía lleva a lo que se busca, desde otra sección y sin cambiar nada',
  { timeout: 3_600_000 },
  async ({ abrir }) => {
    const programa = await abrir({ banco: 'abierta' });
    const entradas = indiceDe(await laTienda(programa));
    const elegidas = entradas.filter(
      ({ id, tipo }) => TODO || ALGUNAS.includes(id) || ALGUNAS.includes(tipo),
    );
    for (const [ancho, alto] of TODO
      ? [
          [1000, 667],
          [1222, 800],
        ]
      : [[1000, 667]]) {
      await programa.medir(ancho!, alto!);
      expect(await caminarATodo(programa, elegidas)).toEqual([]);
    }
  },
);

prueba('mientras el guía camina, un Enter no cobra y un código sí entra al ticket', async ({ abrir }) => {
  const programa = await abrir({ banco: 'abierta' });
  const { pagina } = programa;
  const enElTicket = () => pagina.evaluate(() => tiendaDelBanco()!.carrito.length);
  const ventas = () => pagina.evaluate(() => tiendaDelBanco()!.ventas.length);
  await irASeccion(pagina, 'pos');
  const antes = await ventas();
  await programa.escanear('7501055310241');
  await expect.poll(enElTicket).toBe(1);

  // Con el cursor en el buscador, lo escaneado entra al ticket y lo escrito se queda.
  await pagina.keyboard.press('Control+K');
  await pagina.keyboard.type('ticket en espera', { delay: 60 });
  await programa.escanear('7501055363001');
  await expect.poll(enElTicket).toBe(2);
  expect(await pagina.getByLabel('Buscar en todo el sistema').inputValue()).toBe('ticket en espera');

  await pagina.evaluate(() => Object.assign(tiemposDeGuia, { alSenalar: 60_000 }));
  await pagina.keyboard.press('Control+K');
  await pagina.keyboard.press('Enter');
  await pagina.getByText('para detener').waitFor();
  for (let vez = 0; vez < 4; vez++) await pagina.keyboard.press('Enter', { delay: 80 });
  await programa.escanear('7501055310555');
  await expect.poll(enElTicket).toBe(3);
  expect(await revisarAccesibilidad(pagina)).toEqual([]);
  expect(await pagina.locator('.scrim').count()).toBe(0);

  await pagina.keyboard.press('Escape');
  await pagina.locator('.guia').waitFor({ state: 'detached' });
  expect([await ventas(), await enElTicket()]).toEqual([antes, 3]);
});

prueba('se busca sin tocar el ratón, y Escape regresa paso por paso', async ({ abrir }) => {
  const { pagina } = await abrir({ banco: 'abierta' });
  await irASeccion(pagina, 'fiado');
  const campo = pagina.getByRole('combobox', { name: 'Buscar en todo el sistema' });
  const marcada = pagina.getByRole('option', { selected: true });
  await pagina.keyboard.press('Control+K');
  await pagina.getByText('Lo más usado').waitFor();
  await pagina.keyboard.press('ArrowUp');
  expect(await marcada.textContent()).toContain('Producto nuevo');
  for (let vez = 0; vez < 9; vez++) await pagina.keyboard.press('ArrowDown');
  expect(await marcada.textContent()).toContain('Comparar periodos');
  await pagina.keyboard.type('merm', { delay: 60 });
  expect(await marcada.textContent()).toContain('Registrar merma');
  expect(await revisarAccesibilidad(pagina)).toEqual([]);

  await pagina.keyboard.press('Escape');
  expect([await campo.inputValue(), await pagina.getByText('Lo más usado').count()]).toEqual(['', 1]);
  await pagina.keyboard.press('Escape');
  await pagina.getByRole('listbox').waitFor({ state: 'detached' });
  expect(await campo.evaluate((suyo) => suyo === document.activeElement)).toBe(false);
});
