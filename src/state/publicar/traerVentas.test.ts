/*
 * Checks that asking for sales is refused while daily summaries are still missing, and accepted
 * once they arrive.
 */
import { expect, it } from 'vitest';
import type { Coleccion } from '../../base/tipos/tienda.ts';
import { crearComputadoraDePrueba } from '../nucleo/estaComputadora.prueba.ts';
import { crearFuenteDePrueba } from '../nucleo/fuente.prueba.ts';
import { crearTienda } from '../tienda/tienda.ts';
import { traerVentasDesde } from './traerVentas.ts';

it('un archivo espera a que llegue lo vendido cada día: antes saldría con totales de menos', async () => {
  // The source reads this variable on each call, so replacing the set later is what announces the
  // arrival.
  let faltan = new Set<Coleccion>(['resumenes']);
  const { valor } = crearTienda(
    { ...crearFuenteDePrueba(), faltan: () => faltan },
    crearComputadoraDePrueba(),
  );
  const pedir = async () => (await traerVentasDesde(new Date(), valor(), { storeActual: valor })).falta;
  expect(await pedir()).toMatch(/^Todavía están llegando/);
  faltan = new Set();
  expect(await pedir()).toBeNull();
});
