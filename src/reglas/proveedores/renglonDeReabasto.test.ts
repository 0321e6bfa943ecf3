/*
 * Exercises the live preview of one line in a multi-product restock, then the helpers that total
 * the lines, find a shared supplier and exclude products not sold by the piece.
 */
import { expect, it } from 'vitest';
import { producto } from './ejemplos.prueba.ts';
import {
  avisoSurtidoPorPieza,
  previaRenglonReabasto,
  proveedorComun,
  totalDeRenglones,
} from './renglonDeReabasto.ts';

/**
 * Negative stock is deliberate: 12 arriving on top of -2 must leave 10.
 */
const refresco = producto({ stock: -2, mayoreo: { desde: 6, precio: 13 } });
const renglon = (llego: string, total: string, precio: string | null = null) =>
  previaRenglonReabasto(refresco, { llego, total, precio });

// A null price means untouched and an empty one means erased. Retyping the current price as 15.0,
// or erasing it, does not count as touching the line by itself, but 16 does and then the missing
// quantity is reported.
it.each<[string, string, string | null, boolean, string | null]>([
  ['', '', null, false, null],
  ['', '', '15.0', false, null],
  ['', '', '', false, null],
  ['', '', '16', false, 'Escribe cuántas piezas llegaron.'],
  ['2.5', '30', null, false, 'Por pieza van enteros.'],
  ['12', '0', null, false, 'Escribe cuánto costó.'],
  ['12', '120', '', false, 'Escribe el precio de venta.'],
  [
    ...(['12', '120', '13', false] as const),
    'El mayoreo está en $13.00 y tiene que ser más barato que el precio normal. Cámbialo primero.',
  ],
  ['12', '120', null, true, null],
])('renglón %s, %s, %s', (llego, total, precio, hecho, problema) => {
  expect(renglon(llego, total, precio)).toMatchObject({ hecho, problema });
});

it('compara el costo y solo suma los renglones listos', () => {
  expect(renglon('12', '126')).toMatchObject({
    costo: 10.5,
    final: 10,
    comparacion: { tono: 'caro', texto: '$0.50 más caro por pieza que antes.' },
    deja: { pierde: false },
    seQuedan: null,
  });
  // 162 / 12 is 13.50 per piece, fifty cents above the wholesale price of 13.
  expect(renglon('12', '162').seQuedan).toBe('Su mayoreo en $13.00 (pierdes $0.50) no cambia.');
  // The line without a quantity is not ready and adds zero; the others are summed in cents, 12610
  // + 20.
  expect(totalDeRenglones([renglon('12', '126.10'), renglon('1', '0.20'), renglon('', '50')])).toBe(126.3);
});

it('un pedido tiene proveedor si es el de todos, y lo suelto va aparte', () => {
  const de = (...ids: (string | null)[]) => proveedorComun(ids.map((proveedorId) => ({ proveedorId })));
  // A product without a supplier counts as a different one, so mixing it with a leaves the result
  // empty, as does an empty list.
  expect([de('a', 'a'), de('a', 'b'), de('a', null), de()]).toEqual(['a', '', '', '']);
  expect(avisoSurtidoPorPieza(refresco)).toBeNull();
  expect(avisoSurtidoPorPieza(producto({ unidadMedida: 'metro' }))).toBe(
    'Se surte uno por uno: pregunta lo que sobró',
  );
});
