/*
 * Pins down two levels of strictness in deciding whether a number was really said in a Spanish
 * sentence. The first table fixes the full set of readings numerosDichos collects, partial values
 * included. The second holds cifraDicha to whole amounts, so parts, dates and anything after a
 * minus are refused. The last case shows numeroDicho letting a part and a negative through.
 */
import { expect, it } from 'vitest';
import { cifraDicha } from './cifraDicha.ts';
import { leerDicho, numeroDicho } from './dicho.ts';
import { numerosDichos } from './numerosDichos.ts';

it.each<[string, number[]]>([
  ['me abonó 1,500', [1500]],
  ['$1,234.50', [1234.5]],
  ['1.234,50', [1234.5]],
  ['12,50', [12.5]],
  ['0.250 kg', [0.25]],
  ['súbele .50', [0.5]],
  ['1.250 kg', [1250, 1.25]],
  ['$1,234,567', [1234567]],
  ['10,20,30', [10, 20, 30]],
  ['Cobré 500.', [500]],
  ['doscientos cincuenta', [200, 50, 250]],
  ['dos mil quinientos', [2, 1000, 2000, 500, 2500]],
  ['treinta y dos', [30, 2, 32]],
  ['1 mil 500', [1, 1000, 500]],
  ['15 mil', [15, 1000]],
  ['un abono de 300', [300]],
  ['dame uno', [1]],
  ['un kilo y medio', [1, 0.5, 1.5]],
  ['2 kilos y medio', [2, 0.5, 2.5]],
  ['veintidós kilos y cuarto', [22, 0.25, 22.25]],
  ['dos y medio', [2, 0.5, 2.5]],
  ['tres cuartos de jamón', [3, 0.25, 0.75]],
  ['constructor', []],
])('«%s» dice %j', (texto, numeros) => {
  // Both sides get the same default text sort, so order is irrelevant, but an extra reading fails
  // just as a missing one does.
  expect([...numerosDichos(texto)].sort()).toEqual(numeros.sort());
});

it.each<[string, number, boolean]>([
  ['vendí 15 el 3 de marzo', 15, true],
  ['vendí 15 el 3 de marzo', 3, false],
  ['el treinta y uno de mayo del 2024 fueron 800', 2024, false],
  ['el 3 de marzo 2500 pesos', 2500, true],
  ['el 2024-03-05 vendí $1,234.50', 1234.5, true],
  ['el 5/3/2024 vendí mil', 5, false],
  ['ese día 12,500', 12500, true],
  ['vendí 1,500', 500, false],
  ['dos mil quinientos', 2500, true],
  ['dos mil quinientos', 2000, false],
  ['menos doscientos cincuenta', 250, false],
  ['fueron -$200', 200, false],
])('para un día pasado, «%s» respalda %d: %s', (texto, cifra, pasa) => {
  expect(cifraDicha(cifra, leerDicho(texto))).toBe(pasa ? cifra : null);
});

it('una parte, o lo que lleva "menos", sí vale donde se revisa antes de guardar', () => {
  // "mil quinientos" records 1000, 500 and the running total 1500, so the 500 counts as said.
  expect(numeroDicho(500, leerDicho('mil quinientos'))).toBe(500);
  expect(numeroDicho(-200, leerDicho('menos doscientos'))).toBe(-200);
  expect(numeroDicho(7, null)).toBe(7);
});
