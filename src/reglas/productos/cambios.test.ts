/*
 * Runs limpiarCambios over a table of partial product changes and checks which fields come back
 * converted, kept as they were or dropped.
 */
import { expect, it } from 'vitest';
import { limpiarCambios } from './cambios.ts';

it.each<[object, object]>([
  [{ precio: -1, minimo: '4', nombre: '  ' }, { minimo: 4 }],
  [
    { precio: '18.555', costo: 'x', stock: 1.2345, nombre: ' Sal ' },
    { precio: 18.56, stock: 1.235, nombre: 'Sal' },
  ],
  [
    { precio: null, precioMedio: null, mayoreo: null, codigo: null, fijo: undefined },
    { precioMedio: null, mayoreo: null, codigo: null, fijo: undefined },
  ],
  [{ mayoreo: { desde: 0, precio: 10 } }, {}],
  [{ mayoreo: { desde: '6', precio: '10.005' } }, { mayoreo: { desde: 6, precio: 10.01 } }],
])('de %o se guarda %o', (cambios, limpios) => {
  // toStrictEqual tells a key holding undefined from a missing key, so the fijo row proves that
  // the key itself survives.
  expect(limpiarCambios(cambios)).toStrictEqual(limpios);
});
