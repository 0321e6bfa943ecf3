/*
 * Checks the path from scale bytes to a publishable weight at two levels. The table calls
 * `leerTrama` directly on single pieces of text, while the later tests feed a connected reader
 * that holds state between calls: pending text, the last weights, whether a terminator was seen,
 * and the clock. Expected values are therefore cumulative, and reordering the calls inside a test
 * changes its results.
 */
import { expect, it } from 'vitest';
import type { LecturaPeso, UnidadBascula } from '../../src/base/tipos/aparatos.ts';
import { crearLectorDeBascula, type FormatoDeTrama, leerTrama } from './index.ts';

/**
 * Flattens a reading for the table: null when the text is not understood, the warning's name when
 * there is one, otherwise the pair of kilos and stability. A quiet status with no weight thus
 * shows as `[null, true]`.
 */
const trama = (texto: string, unidad?: UnidadBascula, formato?: FormatoDeTrama) => {
  const leido = leerTrama(texto, { unidad, formato });
  return leido && (leido.aviso ?? [leido.kg, leido.estable]);
};

// A null in the second place means the frame said nothing about stability, which is not the same
// as false. Kilos come out rounded to the gram: 2 lb is 0.90718 and gives 0.907. The unit also
// decides whether bare digits count: "001250" is 1.25 in grams but is refused with no unit given.
it.each<[string, UnidadBascula | undefined, unknown]>([
  ['  1.250 kg', undefined, [1.25, null]],
  ['ST,GS,+  1.234kg', undefined, [1.234, true]],
  ['US,GS,+  1.234kg', undefined, [1.234, false]],
  ['W:  0.385', 'kg', [0.385, null]],
  ['W:  0.385', 'g', [0, null]],
  ['001250', 'g', [1.25, null]],
  ['001250', undefined, null],
  ['12', undefined, null],
  ['12 kg', undefined, [12, null]],
  ['012', undefined, [12, null]],
  ['2 lb', 'kg', [0.907, null]],
  ['PLU 0045 1,250 kg $ 35.00', undefined, [1.25, null]],
  ['.385 kg', undefined, [0.385, null]],
  ['No.5 1.250', undefined, [1.25, null]],
  ['1.0005 kg', undefined, [1.001, null]],
  ['-  0.500 kg', undefined, 'negativo'],
  ['-0.000 kg', undefined, [0, null]],
  ['OL 9999', undefined, 'sobrecarga'],
  ['------', undefined, 'sobrecarga'],
  ['OL', undefined, null],
  ['601 kg', undefined, null],
  ['\x02\x81\x34\x12\x00', undefined, null],
  ['4\x00\x01', undefined, null],
  [`1.250 kg${' x'.repeat(40)}`, undefined, null],
  // Un renglón de estado nunca es un peso.
  ['S00', undefined, [null, true]],
  ['?\x01', undefined, 'movimiento'],
])('la trama %j con unidad %s', (texto, unidad, leido) => expect(trama(texto, unidad)).toEqual(leido));

// A forced format refuses text that the automatic mode would read. The accepted Toledo frame also
// shows the conversion: 1.25 lb × 0.45359 gives 0.567 kg.
it('cada formato desconfía de lo que no es suyo', () => {
  expect(trama('1.250 kg', 'auto', 'sma')).toBeNull();
  expect(trama('ST,GS, 1.250kg', 'auto', 'toledo')).toBeNull();
  expect(trama('\x0201.250', 'lb', 'toledo')).toEqual([0.567, true]);
  expect(trama('?', 'auto', 'nci')).toBeNull();
});

/** Un lector recién conectado; `leer` da lo que publicó con cada trozo, como "1.25 quieto". */
function conectar(formato: FormatoDeTrama = 'auto') {
  let publicado: LecturaPeso[] = [];
  // Time moves only when a test adds to it, so the 1500 ms window is exact and does not depend on
  // how fast the tests run.
  const reloj = { ahora: 10_000 };
  const lector = crearLectorDeBascula({
    formato,
    alPeso: (lectura) => publicado.push(lectura),
    ahora: () => reloj.ahora,
  });
  // Arms the discard of everything up to the first terminator, except for `cas` and `toledo`,
  // which only answer when asked.
  lector.reiniciar();
  const recoger = () => {
    const lecturas = publicado.map(({ kg, estable, aviso }) => aviso ?? `${kg}${estable ? ' quieto' : ''}`);
    publicado = [];
    return lecturas;
  };
  return {
    reloj,
    leer(texto: string) {
      // With latin1 each character up to 0xff becomes one byte, so control bytes reach the reader
      // unchanged.
      lector.recibir(Buffer.from(texto, 'latin1'));
      return recoger();
    },
    callar() {
      lector.vaciar();
      return recoger();
    },
  };
}

it('un peso nunca sale de media trama', () => {
  const { leer, callar } = conectar();
  // The leading "50 kg" could be the tail of "1.250 kg", so it is dropped. Once a terminator has
  // been seen, silence no longer releases pending text; that is why "1.2" waits for its "50kg".
  expect(leer('50 kg\r\nST,GS,+  1.250kg\r\n')).toEqual(['1.25 quieto']);
  expect(leer('ST,GS,+  1.2')).toEqual([]);
  expect(callar()).toEqual([]);
  expect(leer('50kg\r\n')).toEqual(['1.25 quieto']);
});

it('sin marca de la báscula, está quieta cuando pesa tres veces lo mismo', () => {
  const { leer } = conectar();
  // The opening line break spends the discarded first piece on an empty one. The third weight is
  // within 0.0015 kg of the two before it, so it counts as still; 1.400 is not.
  expect(leer('\r\n1.250 kg\r\n1.250 kg\r\n1.251 kg\r\n1.400 kg\r\n')).toEqual([
    '1.25',
    '1.25',
    '1.251 quieto',
    '1.4',
  ]);
  // An explicit "US" outranks the count: four equal weights stay unstable.
  expect(leer(`${'US,GS,+1.250kg\r\n'.repeat(4)}`)).not.toContain('1.25 quieto');
});

it('una báscula que no marca el fin se lee cuando calla, con desconfianza', () => {
  const { leer, callar } = conectar();
  const decir = (texto: string) => [...leer(texto), ...callar()];
  // No terminator has arrived, so the "ST" mark is ignored the first time and believed only when
  // the same text repeats.
  expect(decir('ST,GS,+ 1.250kg')).toEqual(['1.25']);
  expect(decir('ST,GS,+ 1.250kg')).toEqual(['1.25 quieto']);
  expect(decir('   ')).toEqual([]);
});

it('el estado de una NCI dice si el peso anterior estaba quieto', () => {
  const { leer, reloj } = conectar('nci');
  expect(leer('\n001.250KG\r\nS00\r\x03')).toEqual(['1.25', '1.25 quieto']);
  expect(leer('\n001.250KG\r\nS10\r\x03')).toEqual(['1.25', '1.25']);
  // Exactly 1500 ms is already too old, because the comparison is strict. The quiet status then
  // has no weight to repeat and publishes nothing.
  reloj.ahora += 1500;
  expect(leer('\nS00\r\x03')).toEqual([]);
  expect(leer('\nS02\r\x03')).toEqual(['sobrecarga']);
});

it('el byte de estado de una Toledo puede ser igual al de inicio', () => {
  const { leer } = conectar('toledo');
  expect(leer('sobra\x0201.250\r')).toEqual(['1.25 quieto']);
  expect(leer('\x02?\x01\r')).toEqual(['1.25']);
  // In the first answer the last byte equals STX. Searching for the start from that byte would cut
  // away the "?" and lose the status, so the search begins one place earlier.
  expect(leer('\x02?\x02\r\x02?\x03\r')).toEqual(['sobrecarga', 'sobrecarga']);
  // An overload clears the stability count but keeps the last weight, so a movement status can
  // still repeat it.
  expect(leer('\x02?\x01\r')).toEqual(['1.25']);
});

it('las CAS se leen aunque la trama llegue partida, y una dañada se avisa', () => {
  const { leer } = conectar('cas');
  const datos = 'S  1.250kg';
  // The check byte is the XOR of the data bytes. Below, changing 1.250 to 1.260 without
  // recomputing it makes the frame unreadable.
  const bcc = String.fromCharCode([...datos].reduce((suma, letra) => suma ^ letra.charCodeAt(0), 0));
  const entera = `\x01\x02${datos}${bcc}\x03\x04`;
  expect(leer(entera.slice(0, 7))).toEqual([]);
  expect(leer(entera.slice(7) + entera)).toEqual(['1.25 quieto', '1.25 quieto']);
  expect(leer(entera.replace('1.250', '1.260'))).toEqual(['ilegible']);
});
