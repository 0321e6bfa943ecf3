/*
 * Pins down the rounding of money and quantities, and which written numbers are accepted. The
 * values are chosen at halves and limits, where floating point or a looser parser would give
 * another result.
 */
import { describe, expect, it } from 'vitest';
import {
  aCentavos,
  aMilesimas,
  descontarPorcentaje,
  dividirRedondeando,
  importeDeCantidad,
  leerMonto,
  leerNumero,
} from './dinero.ts';

describe('dinero en centavos', () => {
  // 1.005 * 100 gives 100.49999999999999, so plain rounding would lose a centavo. `toBe` tells 0
  // from -0, so -0.004 must come out as plain 0.
  it.each([
    [1.005, 101],
    [1.255, 126],
    [0.285, 29],
    [2.675, 268],
    [-1.005, -101],
    [-0.004, 0],
    ['12.5', 1250],
    ['abc', 0],
    [null, 0],
    [Number.POSITIVE_INFINITY, 0],
    [999_999_999.99, 99_999_999_999],
  ])('%s pesos son %i centavos', (pesos, centavos) => {
    expect(aCentavos(pesos)).toBe(centavos);
  });

  it('las cantidades se redondean a la milésima, una sola vez al multiplicar', () => {
    expect(aMilesimas(1.0005)).toBe(1001);
    // 1850 × 755 / 1000 = 1396.75, rounded to 1397.
    expect(importeDeCantidad(1850, 0.755)).toBe(1397);
    expect(importeDeCantidad(2555, 0.5)).toBe(1278);
  });

  it('las mitades se alejan del cero', () => {
    // Math.round(-2.5) would give -2; here it must be -3.
    expect([dividirRedondeando(5, 2), dividirRedondeando(-5, 2), dividirRedondeando(7, 2)]).toEqual([
      3, -3, 4,
    ]);
    expect([descontarPorcentaje(1850, 15), descontarPorcentaje(999, 12.5)]).toEqual([1573, 874]);
  });

  it.each([
    ['  12.5 ', 12.5],
    ['1,5', null],
    ['', null],
    ['0x10', null],
    ['-.5', -0.5],
    [1_000_000_000, null],
    [999_999_999, 999_999_999],
    [undefined, null],
  ])('lee %j como %s', (escrito, numero) => {
    expect(leerNumero(escrito)).toBe(numero);
  });

  // Commas are accepted only when they separate groups of three digits, and the extra decimals are
  // rounded to centavos.
  it.each([
    ['$1,234.50', 1234.5],
    ['$ 100', 100],
    ['.5', 0.5],
    ['7.', 7],
    ['1,234,567.891', 1234567.89],
    ['12,34', null],
    ['1234,567', null],
    ['1e3', null],
    ['$', null],
    ['.', null],
    [-5, null],
  ])('entiende el monto %j como %s', (escrito, pesos) => {
    expect(leerMonto(escrito)).toBe(pesos);
  });
});
