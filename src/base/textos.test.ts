/*
 * Pins the exact Spanish wording, rounding and cash results of the formatting, text and counter
 * helpers. Each case calls pure functions with literal inputs, so the tests can run in any order.
 */
import { expect, it } from 'vitest';
import { formatearCantidad, formatearHora, formatearPesos } from './formatos.ts';
import { centavosRedondeo, etiquetaPromo, leerNxM, pagosCuadran, sugerenciasEfectivo } from './mostrador.ts';
import { contarCon, iniciales, normalizarTexto } from './texto.ts';

it('escribe dinero, cantidades y horas como en México', () => {
  expect([1234.5, -5, 0.005, Number.NaN].map(formatearPesos)).toEqual([
    '$1,234.50',
    '-$5.00',
    '$0.01',
    '$0.00',
  ]);
  expect(formatearCantidad(1.5, 'kilo')).toBe('1.5 kg');
  expect(formatearCantidad(0.12345, 'litro')).toBe('0.123 L');
  expect(formatearCantidad(1200)).toBe('1200 pz');
  expect(formatearHora(new Date(2026, 0, 1, 15, 5))).toBe('03:05 p.m.');
});

it('cuenta en español', () => {
  // "Cajas" is already plural and stays so; in "Bolsa de 1/4" only the part before "de" changes.
  const cuentas = [
    contarCon(1, 'Producto'),
    contarCon(3, 'Cajón'),
    contarCon(2, 'Lápiz'),
    contarCon(0, 'Mes'),
    contarCon(2, 'Caja grande'),
    contarCon(2, 'Cajas'),
    contarCon(2, 'Bolsa de 1/4'),
  ];
  expect(cuentas).toEqual([
    '1 producto',
    '3 cajones',
    '2 lápices',
    '0 meses',
    '2 cajas grandes',
    '2 cajas',
    '2 bolsas de 1/4',
  ]);
  // Words of one or two letters are skipped, so "de" and "la" give no initial.
  expect(iniciales('Tienda de la Esquina')).toBe('TE');
  expect(normalizarTexto('  CAFÉ   Soluble ')).toBe('cafe soluble');
});

it('redondea al peso desde el umbral', () => {
  // Columns are total, threshold and expected addition, in centavos. 3750 rounds up because
  // reaching the threshold is enough; 4860 stays because 60 is below 70.
  const casos = [
    [3760, 50, 40],
    [3750, 50, 50],
    [3740, 50, 0],
    [3700, 50, 0],
    [4999, 99, 1],
    [4860, 70, 0],
    [0, 50, 0],
  ] as const;
  for (const [total, umbral, suma] of casos) expect(centavosRedondeo(total, umbral)).toBe(suma);
});

it('sugiere los billetes que siguen, nunca la cifra exacta', () => {
  const billetes = [1000, 500, 200, 100, 50, 20, 10, 5, 2, 1, 0.5];
  expect(sugerenciasEfectivo(13750, billetes)).toEqual([140, 150, 200, 500]);
  // Bills of 20, 50, 100 and 200 all land exactly on 200 pesos, so only the larger two remain.
  expect(sugerenciasEfectivo(20000, billetes)).toEqual([500, 1000]);
  // For one peso, denominations under 20 are ignored, so the first suggestion is 20.
  expect(sugerenciasEfectivo(100, billetes)).toEqual([20, 50, 100, 200]);
});

it('los pagos cuadran al centavo y ninguno es negativo', () => {
  expect(pagosCuadran(3030, [{ monto: 10.1 }, { monto: 20.2 }])).toBe(true);
  // These add up to the total exactly; the negative amount alone causes the rejection.
  expect(pagosCuadran(1000, [{ monto: 20 }, { monto: -10 }])).toBe(false);
});

it('entiende las promociones sencillas', () => {
  // The nulls come from paying for as many as taken, an uppercase X and a three-digit count.
  expect([leerNxM('3x2'), leerNxM('2x2'), leerNxM('3X2'), leerNxM('100x2')]).toEqual([
    { lleva: 3, paga: 2 },
    null,
    null,
    null,
  ]);
  expect(etiquetaPromo({ tipo: 'paquete', piezas: 3, valor: 25, activa: true })).toBe('3 por $25.00');
  expect(etiquetaPromo({ tipo: 'descuento', valor: 15, activa: true })).toBe('−15%');
});
