/*
 * Feeds sample frames to the Toledo, NCI, SMA and CAS readers and checks what each one accepts,
 * warns about or rejects. In the tables a null expectation means the reader must return null;
 * otherwise toMatchObject compares just the listed fields. The remaining tests cover cutting CAS
 * frames out of a byte stream and the consistency of the search list.
 */
import { expect, it } from 'vitest';
import {
  CANDIDATOS_BASCULA,
  cortarCas,
  leerCas,
  leerEstadoNci,
  leerSma,
  leerToledo,
  PROTOCOLOS,
} from './index.ts';

it.each([
  ['\x0201.250', { kg: 1.25, estable: true, aviso: null }],
  ['01.250N', { kg: 1.25 }],
  ['\x02?\x01', { kg: null, aviso: 'movimiento', estado: true, crudo: '?01' }],
  ['\x02?\x03', { kg: null, aviso: 'sobrecarga', crudo: '?03' }],
  ['?\x04', { aviso: 'negativo' }],
  ['?', { aviso: null, estado: true, crudo: '?' }],
  ['12345', null],
])('Toledo: %j', (trama, leido) => {
  const lectura = leerToledo(trama);
  if (leido) expect(lectura).toMatchObject(leido);
  else expect(lectura).toBeNull();
});

// The low bits of each character carry the state. In "S21" the "2" sets the zero bit and the final
// "1" the negative bit; in "S10" the "1" means movement. "ST00" fails because T lies outside the
// range from "0" to "?".
it.each([
  ['S00', { estable: true, aviso: null, cero: false }],
  ['S10', { estable: false, aviso: 'movimiento' }],
  ['S02', { aviso: 'sobrecarga', cero: false }],
  ['S21', { aviso: 'negativo', cero: true }],
  ['S0', null],
  ['ST00', null],
])('el estado de una NCI: %s', (texto, leido) => {
  const lectura = leerEstadoNci(texto);
  if (leido) expect(lectura).toMatchObject({ kg: null, estado: true, ...leido });
  else expect(lectura).toBeNull();
});

// The "E" row carries a readable weight, yet it must give only the movement notice. The last row
// is rejected because no "1" and G, N or T follow the status position.
it.each([
  ['\n 1G       1.250kg ', { valor: 1.25, unidad: 'kg', estable: true }],
  ['1GM      1.250lb', { valor: 1.25, unidad: 'lb', estable: false }],
  ['U1G      0.000kg', { aviso: 'negativo' }],
  ['O1G    ------kg', { aviso: 'sobrecarga' }],
  ['E1G      1.250kg', { aviso: 'movimiento', estado: true }],
  ['ST,GS,+  1.250kg', null],
])('SMA: %j', (texto, leido) => {
  const lectura = leerSma(texto);
  if (leido) expect(lectura).toMatchObject(leido);
  else expect(lectura).toBeNull();
});

/**
 * Builds a 15-byte message around ten data characters. The check byte defaults to the XOR of the
 * data; passing another one simulates a damaged frame.
 */
const cas = (datos: string, bcc = [...Buffer.from(datos)].reduce((suma, b) => suma ^ b, 0)) =>
  Buffer.concat([Buffer.from(`\x01\x02${datos}`), Buffer.from([bcc, 0x03, 0x04])]);

it('las tramas CAS se cortan por su forma, aunque lleguen juntas o partidas', () => {
  const bytes = Buffer.concat([cas('S  1.250kg'), cas('U  2.500kg', 0x0d)]);
  // The second frame's STX is at index 16, so cutting at 25 leaves 9 bytes in resto. Joined with
  // the last 5 they complete the 13 that cortarCas needs. Its check byte is a carriage return,
  // which must not split the frame.
  const { tramas, resto } = cortarCas(bytes.subarray(0, 25));
  expect(tramas).toEqual([{ datos: 'S  1.250kg', bccOk: true }]);
  expect(cortarCas(Buffer.concat([resto, bytes.subarray(25)])).tramas).toEqual([
    { datos: 'U  2.500kg', bccOk: false },
  ]);
  // Bytes without an STX are dropped, so noise does not pile up in resto.
  expect(cortarCas(Buffer.alloc(300, 0x20)).resto).toHaveLength(0);
});

// A failed check byte wins over a readable weight. Blank weight places must give null, since
// Number('') would turn them into 0 kg.
it.each([
  ['S  1.250kg', true, { valor: 1.25, unidad: 'kg', estable: true }],
  ['U  1.250KG', true, { unidad: 'kg', estable: false }],
  ['S  1.250kg', false, { aviso: 'ilegible' }],
  ['SFFFFFFFkg', true, { aviso: 'sobrecarga' }],
  ['S- 0.500kg', true, { aviso: 'negativo' }],
  ['S       kg', true, null],
  ['X  1.250kg', true, null],
])('CAS: %j con la comprobación %s', (datos, bien, leido) => {
  const lectura = leerCas(datos, bien);
  if (leido) expect(lectura).toMatchObject(leido);
  else expect(lectura).toBeNull();
});

// protocoloDe falls back to the first protocol for an unknown id, so a misspelled candidate would
// otherwise go unnoticed.
it('la búsqueda solo prueba protocolos que existen', () => {
  const ids = PROTOCOLOS.map(({ id }) => id);
  expect(CANDIDATOS_BASCULA.filter(({ protocolo }) => !ids.includes(protocolo))).toEqual([]);
});
