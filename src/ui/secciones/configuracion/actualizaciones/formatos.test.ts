/*
 * Fixes the wording of elapsed times, release dates and sizes, including empty or unreadable
 * input.
 */
import { expect, test } from 'vitest';
import { fechaDeVersion, haceCuanto, tamanoDeDescarga, tamanoDelInstalador } from './formatos.ts';

/**
 * Months count from 0, so 10 is November. The fixed clock makes 90 minutes read as 'hace 2 h' and
 * 1440 as the date of the day before.
 */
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

test('una versión tiene la fecha en que salió, venga con hora o sin ella', () => {
  expect(['2026-11-05', '2026-11-05T23:30:00-06:00', 'ayer'].map(fechaDeVersion)).toEqual([
    '5 de noviembre de 2026',
    '5 de noviembre de 2026',
    '',
  ]);
});

test('dice cuánto pesa una descarga', () => {
  expect([0, Number.NaN, 100, 1024 * 1024].map(tamanoDeDescarga)).toEqual(['—', '—', '1 KB', '1.0 MB']);
  expect(tamanoDelInstalador(0)).toBe('');
});
