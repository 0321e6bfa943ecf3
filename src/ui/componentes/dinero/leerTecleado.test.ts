/*
 * Runs one table of texts through three readings: typed in a pesos field, typed where fractions
 * are allowed, and pasted whole. Typed signs carry the digit of their key, while pasted ones carry
 * none, which is why the same text can give different numbers.
 */
import { expect, it } from 'vitest';
import { leerCifraEscrita, leerTecleado } from './leerTecleado.ts';

/** Las cifras con Shift, en el teclado que se usa en México. */
const SIGNOS = '=!"#$%&/()';
/**
 * A sign's position in `SIGNOS` is the digit it shares a key with: `"` is at 2, so `1"0` typed
 * reads 120. Signs outside the string get no digit.
 */
const deTeclas = (texto: string, conFracciones: boolean) => {
  const teclas = [...texto].map((signo) => {
    const cifra = SIGNOS.indexOf(signo);
    return { signo, cifra: cifra < 0 ? undefined : String(cifra) };
  });
  return leerTecleado(teclas, conFracciones);
};

it.each([
  // Se teclea, en pesos, en una cantidad, y pegado.
  ['$100', '100', '100', '100'],
  ['$1,500.50', '1500.50', '1500.50', '1500.50'],
  ['50$', '50', '50', '50'],
  ['5%', '5', '5', '5'],
  ['1$0', '140', '140', '10'],
  ['1"0', '120', '120', '10'],
  ['1/0', '170', '1', '1'],
  ['1/2', '172', '0.5', '0.5'],
  ['1 1/2', '1172', '1.5', '1.5'],
  ['3/4', '374', '0.75', '0.75'],
  ['3 /4', '374', '0.75', '0.75'],
  ['1 1 / 2', '1172', '1.5', '1.5'],
  ['11/2', '1172', '11', '11'],
  ['/200', '7200', '7200', '200'],
  ['12,50', '12.50', '12.50', '12.50'],
  ['1,500', '1500', '1500', '1500'],
  ['1,234,567.5', '1234567.5', '1234567.5', '1234567.5'],
  ['0,250', '0.250', '0.250', '0.250'],
  [',5', '.5', '.5', '.5'],
  ['1..5', '1.5', '1.5', '1.5'],
  ['1,,200', '1200', '1200', '1200'],
  ['1//2', '1772', '0.5', '0.5'],
  ['1  1/2', '1172', '1.5', '1.5'],
  ['1q0', '10', '10', '10'],
  // Se rechaza después: sin el signo serían dos.
  ['-2', '-2', '-2', '-2'],
  ['$', '', '', ''],
])('%s son %s pesos, una cantidad de %s, y pegado %s', (texto, pesos, cantidad, pegado) => {
  // For `1/0`, pesos turn the slash into 7 and give 170; the other two find no known fraction,
  // drop keys from the end and stop at 1.
  expect([deTeclas(texto, false), deTeclas(texto, true), leerCifraEscrita(texto)]).toEqual([
    pesos,
    cantidad,
    pegado,
  ]);
});
