/*
 * Looks up spoken names in a small list, covering courtesy words, accents, plurals, partial names
 * and the wording of each failure.
 */
import { expect, it } from 'vitest';
import { encontrarPorNombre } from './buscarPorNombre.ts';

const LIBRETA = ['María López', 'Mario Ñúñez', 'Ana', 'Ana', 'Pepsi 2 L', 'Coca-Cola 600 ml', 'Coca 2 L'].map(
  (nombre) => ({ nombre }),
);

// Ana matches two records exactly, so neither wins; "don Mar" drops the courtesy word and mar
// begins both María and Mario.
it.each([
  ['doña María', 'María López'],
  ['mario nunez', 'Mario Ñúñez'],
  ['la coca 600', 'Coca-Cola 600 ml'],
  ['pepsis', 'Pepsi 2 L'],
  ['', 'No me dijiste de quién.'],
  ['¡!', 'No me dijiste de quién.'],
  ['la de', 'No encontré a «la de».'],
  ['Rosa', 'No encontré a nadie que se llame «Rosa».'],
  ['don Mar', 'Hay 2 que se llaman parecido: María López, Mario Ñúñez. Dime cuál.'],
  ['Ana', 'Hay 2 que se llaman parecido: Ana, Ana. Dime cuál.'],
])('«%s»', (dicho, esperado) => {
  const hallado = encontrarPorNombre(LIBRETA, dicho);
  expect(hallado.error ?? hallado.uno.nombre).toBe(esperado);
});
