import { expect, it } from 'vitest';
import {
  leerCantidad,
  leerDecimal,
  leerDiaISO,
  problemaDeLoEscrito,
  repartirPago,
  soloLaCifra,
  textoDeRango,
} from './lecturas.ts';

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
  ['12,5', '12,5', 12.5],
  ['1,500', '1500', 1500],
  ['12,345.67', '12345.67', 12_345.67],
  ['1,50', '1,50', 1.5],
  ['-1,500', '-1500', -1500],
  ['$ 1,500', '1500', 1500],
  // La primera coma de "1,500,000" ya se quitó.
  ['1500,000', '1500000', 1_500_000],
])('un monto escrito %s queda %s', (escrito, queda, vale) => {
  expect(soloLaCifra(escrito)).toBe(queda);
  expect(leerDecimal(queda)).toBe(vale);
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
