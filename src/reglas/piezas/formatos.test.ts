/*
 * Two tables of cases fix the exact text that formatearValor and formatearEje give, including
 * missing and non-numeric input.
 */
import { expect, it } from 'vitest';
import { formatearEje, formatearValor } from './formatos.ts';
import type { FormatoValor } from './tipos.ts';

it.each<[unknown, FormatoValor | undefined, string]>([
  [undefined, 'dinero', '$0.00'],
  [1234.5, 'dinero', '$1,234.50'],
  ['7', 'entero', '7'],
  [2.5, 'entero', '3'],
  [1.23456, 'cantidad', '1.235'],
  ['2.000', 'cantidad', '2'],
  [12.34, 'porcentaje', '12.3%'],
  [0.25, 'porcentaje', '0.3%'],
  [Number.NaN, 'porcentaje', '0.0%'],
  [null, 'texto', ''],
  ['Nunca', undefined, 'Nunca'],
])('%s como %s se escribe %s', (valor, formato, texto) => {
  expect(formatearValor(valor, formato)).toBe(texto);
});

// The unit is chosen before rounding: 999_960 is below a million, so it is divided by 1000, and
// 999.96 rounds to "1000 mil" instead of moving up to "1 M".
it.each<[number, FormatoValor | undefined, string]>([
  [-1500, 'dinero', '−$1.5 mil'],
  [2_000_000, undefined, '2 M'],
  [999.6, undefined, '1000'],
  [999_960, undefined, '1000 mil'],
  [0.04, undefined, '0'],
  [9.26, 'dinero', '$9.3'],
  [45.6, 'porcentaje', '46%'],
  [2_500_000, 'porcentaje', '2500000%'],
])('en un eje, %s como %s se escribe %s', (valor, formato, texto) => {
  expect(formatearEje(valor, formato)).toBe(texto);
});
