/*
 * Checks the arithmetic and messages for a delivery: stock left before it, stock after it, unit
 * cost and the comparison with the earlier cost. The cases go from typed text to the result, with
 * null standing for an answer still missing.
 */
import { expect, it } from 'vitest';
import { calcularLlegada, cambioDeCosto, costoPorUnidad, revisarLlegada, type SobraAlgo } from './llegada.ts';

it.each<[boolean, string, SobraAlgo, string | null, (number | null)[], string | null]>([
  [false, '12', null, null, [2, 14], null],
  [false, '', null, null, [2, null], 'Escribe cuántos kilos llegaron.'],
  [false, '1.5', null, null, [2, 3.5], 'Por pieza van enteros.'],
  [true, '5', null, null, [null, null], 'Di si aún sobra algo de la vez pasada.'],
  [true, '5', 'si', null, [2, 7], null],
  [true, '5', 'si', '0.5', [0.5, 5.5], null],
  [true, '5', 'si', '', [null, null], 'Escribe cuánto sobró de la vez pasada.'],
  [true, '5', 'no', null, [0, 5], null],
])('llegada %#', (suelto, llego, sobra, sobrante, [base, final], problema) => {
  // habia is left out and defaults to stock, so base equals what was counted. By the piece, '1.5'
  // still gives 3.5; revisarLlegada is what rejects it.
  const c = calcularLlegada({ suelto, stock: 2, llego, sobra, sobrante });
  expect([c.base, c.final]).toEqual([base, final]);
  expect(revisarLlegada({ suelto, pregunta: 'Cuántos kilos', sobra, c })).toBe(problema);
});

it('lo que se vende o llega después de contar lo que sobró cuenta aparte', () => {
  const contar = (stock: number) =>
    calcularLlegada({ suelto: true, llego: '5', sobra: 'si', sobrante: '2', habia: 3, stock });
  // Counted 2 when the system said 3: with stock now at 2.5, base is 2 + 2.5 - 3 = 1.5 and final
  // 6.5. At stock 0 the base is -1, not clamped, and final is 4.
  expect([3, 2.5, 0, 4].map((stock) => contar(stock).final)).toEqual([7, 6.5, 4, 8]);
});

it('compara el costo con el de antes', () => {
  expect([costoPorUnidad('100', 3), costoPorUnidad('0', 3), costoPorUnidad('10', 0)]).toEqual([
    33.33,
    null,
    null,
  ]);
  const comparar = (ahora: number, antes: number) =>
    cambioDeCosto({ ahora, antes, cantidad: 12, unidad: 'pieza' });
  // 50 cents more on 12 pieces makes the $6.00.
  expect(comparar(10.5, 10)).toEqual({
    tono: 'caro',
    texto: '$0.50 más caro por pieza que antes.',
    detalle: 'Antes te costaba $10.00 y ahora $10.50. En este pedido pagas $6.00 de más.',
  });
  expect(comparar(9, 10)?.detalle).toMatch(/En este pedido ahorras \$12\.00\.$/);
  expect(comparar(10, 10)).toMatchObject({ tono: 'igual', detalle: null });
  expect(comparar(10, 0)).toBeNull();
});
