/*
 * Tables of colours pin what is read, rewritten or left untouched; text that cannot be parsed
 * comes back as it was, or as null when reading.
 */
import { expect, it } from 'vitest';
import { conAlfa, contraste, leerColor, mezclar } from './colores.ts';

it.each([
  ['#1d58b8', 0.5, 'rgba(29, 88, 184, 0.5)'],
  ['rgb(10 20 30)', 1, 'rgba(10, 20, 30, 1)'],
  ['rgba(10, 20, 30, 0.4)', 0, 'rgba(10, 20, 30, 0)'],
  ['red', 0.5, 'red'],
  ['rgb(a, b, c)', 0.5, 'rgb(a, b, c)'],
  [undefined, 0.5, undefined],
])('%s con opacidad %d es %s', (color, opacidad, esperado) => {
  expect(conAlfa(color, opacidad)).toBe(esperado);
});

it.each([
  ['rgba(10, 20, 30, 0.4)', [10, 20, 30, 0.4]],
  ['#1d58b8', [29, 88, 184, 1]],
  ['transparent', null],
  [null, null],
])('%s se lee %j', (color, esperado) => {
  expect(leerColor(color)).toEqual(esperado);
});

it('un color a medias sobre otro queda en medio', () => {
  // Per channel: 0 × 0.5 + 100 × 0.5 = 50, then 100, then 200 × 0.5 + 100 × 0.5 = 150.
  expect(mezclar('rgba(0, 100, 200, 0.5)', 'rgb(100, 100, 100)')).toBe('rgb(50, 100, 150)');
});

it.each([
  ['rgb(0, 0, 0)', '#ffffff', 21],
  ['#767676', '#ffffff', 4.54],
  ['#1d58b8', '#1d58b8', 1],
])('%s y %s se distinguen %d', (uno, otro, cuanto) => {
  // Black on white is (1 + 0.05) / (0 + 0.05) = 21.
  expect(contraste(uno, otro)).toBeCloseTo(cuanto, 1);
});
