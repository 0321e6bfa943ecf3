/*
 * Saves Firestore fields as text with aTexto and reads them back in the three ways available:
 * plain values, all typed fields, or one typed field. The remaining cases cover long fields stored
 * apart, fractions of a second, and values that are refused.
 */
import { expect, test } from 'vitest';
import { aCampo, aCampos, aTexto, aValores, sonElMismo } from './documentoEnTexto.ts';

const hora = (seconds: number, nanos = 0) => ({ timestampValue: { seconds, nanos } });

// The marks keep apart what JSON would merge: the double 5 is saved as the mark plus "d5", so it
// does not return as an integer. A text that already starts with the mark gets two more in front,
// and reading drops those two.
test.each([
  ['un texto', { stringValue: 'Piñón 🌰' }, 'Piñón 🌰'],
  ['un texto que parece una marca', { stringValue: '\u007ft12.5' }, '\u007ft12.5'],
  ['un entero', { integerValue: '5' }, 5],
  ['un decimal', { doubleValue: 0.1 }, 0.1],
  ['un decimal sin decimales', { doubleValue: 5 }, 5],
  ['lo que no es número', { doubleValue: Number.NaN }, Number.NaN],
  ['un sí', { booleanValue: true }, true],
  ['nada', { nullValue: null }, null],
  ['una hora', hora(1_798_170_985, 624_000_000), new Date(1_798_170_985_624)],
  ['una lista', { arrayValue: { values: [hora(60), { stringValue: '' }] } }, [new Date(60_000), '']],
  [
    'un registro',
    { mapValue: { fields: { 'a.b': { integerValue: '0' }, a: { mapValue: { fields: {} } } } } },
    { 'a.b': 0, a: {} },
  ],
])('%s se guarda y se lee igual', (_, valor, leido) => {
  const guardado = aTexto({ campo: valor, otro: { integerValue: '1' } })!;
  expect(aValores(guardado)).toEqual({ valores: { campo: leido, otro: 1 }, aparte: {} });
  expect(aCampos(guardado)).toEqual({ campo: valor, otro: { integerValue: '1' } });
  expect(aCampo(guardado, JSON.parse(guardado.texto), 'campo')).toEqual(valor);
  expect(aCampo(guardado, JSON.parse(guardado.texto), 'nadie')).toBeNull();
});

test('una lista larga se guarda aparte y se abre al pedirla', () => {
  // Each time takes over ten characters once saved, so 99 of them exceed the 200 that send a field
  // to aparte.
  const valor = { arrayValue: { values: Array.from({ length: 99 }, (_, i) => hora(i)) } };
  const guardado = aTexto({ campo: valor, otro: { integerValue: '1' } })!;
  const { valores, aparte } = aValores(guardado);
  expect(valores).toEqual({ otro: 1 });
  // The entry in aparte is a function: the list is parsed when it is called.
  expect(aparte.campo?.()).toEqual(Array.from({ length: 99 }, (_, i) => new Date(i * 1000)));
  expect(aCampos(guardado)).toEqual({ campo: valor, otro: { integerValue: '1' } });
  expect(aCampo(guardado, JSON.parse(guardado.texto), 'campo')).toEqual(valor);
  expect(sonElMismo(guardado, aTexto({ campo: valor, otro: { integerValue: '1' } })!)).toBe(true);
  // An empty list is short enough to stay in texto, so both the main text and the number of
  // separate fields differ.
  expect(sonElMismo(guardado, aTexto({ campo: { arrayValue: {} }, otro: { integerValue: '1' } })!)).toBe(
    false,
  );
});

test('una hora escrita conserva sus millonésimas', () => {
  // The fraction is padded on the right to nine digits, so 624001 becomes 624001000 nanoseconds; a
  // Date would keep only 624 milliseconds.
  const texto = aTexto({ creado: { timestampValue: '2026-12-25T03:56:25.624001Z' } })!;
  expect(aCampos(texto)).toEqual({ creado: hora(1_798_170_985, 624_001_000) });
});

// The integer is 2^53 + 1, which Number rounds to 9007199254740992, outside the safe range. One
// such field makes aTexto return null for the whole document.
test.each([
  ['un archivo', { bytesValue: 'AAA=' }],
  ['un vector', { mapValue: { fields: { __type__: { stringValue: '__vector__' } } } }],
  ['un entero que no cabe en un número', { integerValue: '9007199254740993' }],
])('%s no se guarda como texto', (_, valor) => {
  expect(aTexto({ campo: valor })).toBeNull();
});
