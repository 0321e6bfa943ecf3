/*
 * Checks the wording and the priority rules of a batch through its summary: rows are built by
 * hand, pass through resumenDeLote, and the result feeds faltaEnLote or preguntaDeLote. The two
 * helpers sinTocar and listas produce untouched and finished rows, so a case is described by two
 * counts.
 */
import { expect, test } from 'vitest';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import { faltaEnLote, preguntaDeLote, resumenDeLote } from './lote.ts';

/**
 * The cast is enough because the functions under test read only nombre from the product.
 */
const fila = (nombre: string, hecho = false, problema?: string) => ({
  p: { nombre } as Producto,
  hecho,
  problema,
});
/**
 * Names come from eight letters, so asking for more than 8 still gives 8 rows.
 */
const sinTocar = (cuantas: number) =>
  'ABCDEFGH'
    .slice(0, cuantas)
    .split('')
    .map((letra) => fila(letra));
const listas = (cuantas: number) => Array.from({ length: cuantas }, (_, i) => fila(`listo ${i}`, true));

test('lo que falta: primero lo de todos, luego el primer renglón con problema, luego que no hay nada', () => {
  const resumen = resumenDeLote([
    fila('Arroz', true),
    fila('Sal', false, 'Muy caro.'),
    fila('Té', false, 'No.'),
  ]);
  expect(faltaEnLote(resumen, 'Di por qué.')).toBe('Di por qué.');
  expect(faltaEnLote(resumen)).toBe('Sal: Muy caro.');
  expect(faltaEnLote(resumenDeLote(sinTocar(3)))).toBe('Todavía no cambias nada.');
  // One finished row is enough to allow saving, even with three untouched.
  expect(faltaEnLote(resumenDeLote([...sinTocar(3), ...listas(1)]))).toBeNull();
});

// With 8 untouched, six names are shown and 8 - 6 = 2 are counted.
test.each([
  [1, 1, 'A A no le pusiste', ['Se queda como está. Se guarda el otro.']],
  [1, 2, 'A A no le pusiste', ['Se queda como está. Se guardan los otros 2.']],
  [3, 1, 'A 3 productos no les pusiste', ['A, B y C.', 'Se quedan como están. Se guarda el otro.']],
  [
    8,
    3,
    'A 8 productos no les pusiste',
    ['A, B, C, D, E y F y 2 más.', 'Se quedan como están. Se guardan los otros 3.'],
  ],
  [0, 3, '¿Todo bien?', []],
])('con %i sin tocar y %i listos', (faltan, hechos, titulo, lineas) => {
  const resumen = resumenDeLote([...sinTocar(faltan), ...listas(hechos)]);
  const pregunta = preguntaDeLote(resumen, ['no le pusiste', 'no les pusiste'], ['Sube mucho.']);
  expect(pregunta).toEqual({ titulo, lineas: [...lineas, 'Sube mucho.'] });
});
