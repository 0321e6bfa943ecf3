/*
 * Checks the partial selection against a full stable sort.
 */
import { expect, it } from 'vitest';
import { losPrimeros } from './orden.ts';

it('los primeros son los mismos que ordenando toda la lista, y los iguales conservan su lugar', () => {
  const lista = [5, 3, 9, 3, 1, 5, 0, 3].map((valor, lugar) => ({ valor, lugar }));
  const comparar = (uno: { valor: number }, otro: { valor: number }) => uno.valor - otro.valor;
  // Sizes 3 and 4 cut through the three tied 3s; 20 exceeds the list's eight rows.
  for (const cuantos of [0, 3, 4, 20])
    expect(losPrimeros(lista, comparar, cuantos)).toEqual(lista.toSorted(comparar).slice(0, cuantos));
});
