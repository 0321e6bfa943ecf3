/*
 * Pins how raw text from a guided task becomes a quantity, a date, a date range in words or a
 * complaint. Each table row gives one reader an input and fixes its exact result, null and empty
 * text included.
 */
import { expect, it } from 'vitest';
import { leerCantidad, leerDiaISO, problemaDeLoEscrito, repartirPago, textoDeRango } from './lecturas.ts';

/**
 * Only its year counts: 2026 dates are written without one, 2025 dates with it.
 */
const AHORA = new Date(2026, 11, 25);

it.each([
  ['2026-11-03', '2026-11-15', 'Del 3 al 15 de noviembre'],
  ['2026-11-03', '2026-12-01', 'Del 3 de noviembre al 1 de diciembre'],
  ['2025-11-03', '2025-11-03', 'El 3 de noviembre de 2025'],
  ['2026-11-03', '', 'Desde el 3 de noviembre'],
  ['2026-02-30', '2026-03-01', ''],
])('de %s a %s se lee «%s»', (desde, hasta, dicho) => {
  expect(textoDeRango(desde, hasta, AHORA)).toBe(dicho);
});

it.each([
  ['4', 'pieza', 4],
  ['4.5', 'pieza', null],
  ['4,5', 'kg', 4.5],
  ['45 pz', 'pieza', null],
  ['', 'kg', null],
])('«%s» de algo por %s son %s', (escrito, unidad, cantidad) => {
  expect(leerCantidad(escrito, { unidad })).toBe(cantidad);
});

// A lone sign may still become a number, and the comma turns into a point before checking, so
// neither draws a complaint.
it.each([
  ['$', 'Escribe solo el número.'],
  ['-', null],
  ['12,5', null],
  ['75010553', 'Es demasiado: revisa la cifra.'],
])('de «%s» se dice: %s', (escrito, problema) => {
  expect(problemaDeLoEscrito(escrito)).toBe(problema);
});

it('reparte un pago entre el cajón y lo demás, y no inventa días', () => {
  expect(repartirPago('mixto', 800, 500)).toEqual({ montoDesdeCaja: 500, montoExterno: 300 });
  expect(repartirPago('tercero', 800, 500)).toEqual({ montoDesdeCaja: 0, montoExterno: 800 });
  expect(leerDiaISO('2026-2-3')).toBeNull();
});
