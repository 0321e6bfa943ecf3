import { expect, test } from 'vitest';
import { haceCuanto, tamanoDeDescarga, tamanoDelInstalador } from './formatos.ts';

const AHORA = new Date(2026, 10, 6, 12).getTime();
const hace = (minutos: number) => haceCuanto(AHORA - minutos * 60_000, AHORA);

test('dice hace cuánto se buscó la última versión', () => {
  expect([0.3, 59, 90, 24 * 60].map(hace)).toEqual([
    'hace un momento',
    'hace 59 min',
    'hace 2 h',
    'el 5 de noviembre de 2026',
  ]);
  expect(haceCuanto(null)).toBe('');
});

test('dice cuánto pesa una descarga', () => {
  expect([0, Number.NaN, 100, 1024 * 1024].map(tamanoDeDescarga)).toEqual(['—', '—', '1 KB', '1.0 MB']);
  expect(tamanoDelInstalador(0)).toBe('');
});
