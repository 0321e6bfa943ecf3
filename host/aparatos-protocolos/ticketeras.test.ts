/*
 * Checks the ticket printer side and the general device helpers with fixed samples: status bytes,
 * names sent by the printer, USB identifiers, recognition by name, byte analysis and address
 * masking. Status replies go through leerEstadoTicketera, and the state expected from it is what
 * impideImprimir receives. Byte recordings are built with grabar, analyzed, and the result handed
 * to meritaPreguntas.
 */
import { expect, it } from 'vitest';
import {
  analizarBytes,
  chipDe,
  deHex,
  esEstado,
  impideImprimir,
  leerEstadoTicketera,
  leerNombres,
  meritaPreguntas,
  papelPorNombre,
  pareceTicketera,
  taparDirecciones,
} from './index.ts';

it('un byte de estado se distingue de cualquier otro', () => {
  // With the mask 0x93 each of these leaves 0x12, even 7e with all its free bits on. Below, 13 has
  // bit 0 on, 92 has bit 7 on, and 00 lacks the fixed ones.
  expect([...deHex('12 16 1a 1e 32 72 7e')].every(esEstado)).toBe(true);
  expect([...deHex('00 13 92 ff')].some(esEstado)).toBe(false);
});

/**
 * Null means that no valid byte answered for that field; false, as in BIEN, means that the byte
 * came and its bit was off.
 */
const NADA = {
  fueraDeLinea: null,
  senalCajon: null,
  tapaAbierta: null,
  sinPapel: null,
  papelPorAcabarse: null,
  error: null,
};
const BIEN = {
  fueraDeLinea: false,
  senalCajon: false,
  tapaAbierta: false,
  sinPapel: false,
  papelPorAcabarse: false,
  error: false,
};

// In "12 36 72", 36 has the cover bit 04 and 72 has both paper bits 60, and missing paper is
// reported before the open cover. In "12 32 00" the third byte is not a status, so sinPapel comes
// from bit 20 of the second, while papelPorAcabarse stays null.
it.each([
  ['12 12 12', BIEN, null],
  ['16 12 12', { ...BIEN, senalCajon: true }, null],
  ['12 12 7e', { ...BIEN, sinPapel: true, papelPorAcabarse: true }, 'SinPapel'],
  ['12 36 72', { ...BIEN, sinPapel: true, tapaAbierta: true }, 'SinPapel'],
  ['12 32 00', { ...BIEN, sinPapel: true, papelPorAcabarse: null }, 'SinPapel'],
  ['12 56 12', { ...BIEN, tapaAbierta: true, error: true }, 'TapaAbierta'],
  ['1a 52 12', { ...BIEN, fueraDeLinea: true, error: true }, 'TicketeraConError'],
  ['1a 00 00', { ...NADA, fueraDeLinea: true, senalCajon: false }, 'TicketeraFueraDeLinea'],
  ['00 00 00', null, null],
])('la respuesta %s', (respuesta, estado, impide) => {
  expect(leerEstadoTicketera(deHex(respuesta))).toEqual(estado);
  expect(impideImprimir(estado)).toBe(impide);
});

it('los nombres se leen aunque vengan con otra cosa', () => {
  expect(leerNombres(Buffer.from('\x12_EPSON\0_TM-T20II\0'))).toEqual(['EPSON', 'TM-T20II']);
  // The first name exceeds the limit of 40 characters and the second has no closing zero byte, so
  // neither is returned.
  expect(leerNombres(Buffer.from(`_${'x'.repeat(41)}\0_sin fin`))).toEqual([]);
});

// Identifiers are hexadecimal text in either case, and short ones are padded to four digits. An
// unknown pair still gets a name made from its numbers.
it.each([
  [
    { vendorId: '1A86', productId: '7523' },
    { nombre: 'Adaptador USB-serie CH340', clase: 'adaptador' },
  ],
  [
    { vendorId: '4b8', productId: '1' },
    { vid: '04b8', pid: '0001', nombre: 'Aparato Epson' },
  ],
  [
    { vendorId: '1234', productId: '5678' },
    { nombre: 'USB 1234:5678', clase: 'desconocido' },
  ],
])('el chip de %o', (info, chip) => expect(chipDe(info)).toMatchObject(chip));

it('sin identificadores no hay chip', () => {
  expect([{}, { vendorId: '0000' }, { vendorId: 'zzzz' }].map(chipDe)).toEqual([null, null, null]);
});

// The two answers are independent: "Fax 80mm" is not a ticket printer but still gives 80. "EPSON
// XP-241" matches a ticket pattern and is ruled out by the sheet printer list. The 80 in "1580"
// does not count because a digit precedes it.
it.each([
  ['POS-58', '', true, '58'],
  ['80mm Series Printer', '', true, '80'],
  ['EPSON TM-T88V Receipt', '', true, '80'],
  ['Caja', 'Generic / Text Only', true, null],
  ['Xprinter XP-80C', '', true, '80'],
  ['Cocina', 'Star TSP143', true, '80'],
  ['Microsoft Print to PDF', '', false, null],
  ['Fax 80mm', '', false, '80'],
  ['EPSON XP-241', '', false, null],
  ['HP LaserJet 1580', '', false, null],
  ['Zebra ZD220 label', '', false, null],
  ['Depósito 3', '', false, null],
])('%s (%s)', (nombre, controlador, ticketera, papel) => {
  expect(pareceTicketera({ nombre, controlador })).toBe(ticketera);
  expect(papelPorNombre(nombre, controlador)).toBe(papel);
});

/**
 * Latin1 keeps one byte per character; UTF-8 would turn \x81 into two bytes and spoil the
 * percentages.
 */
const grabar = (texto: string, t: number) => ({ t, hex: Buffer.from(texto, 'latin1').toString('hex') });

it('el análisis dice cómo habla una báscula desconocida', () => {
  const trama = 'ST,GS,+  1.250kg\r\n';
  // Each frame has 18 bytes, 16 of them printable: 48 of 54 is 89 percent. The null entry must be
  // ignored.
  const analisis = analizarBytes([grabar(trama, 0), grabar(trama, 150), grabar(trama, 300), null]);
  expect(analisis).toMatchObject({
    bytes: 54,
    legibles: 89,
    controles: 0,
    separadores: { cr: 3, lf: 3, stx: 0 },
    tramas: [16, 16, 16],
    numeros: ['1.250'],
    cadenciaMs: 150,
    velocidadEquivocada: false,
  });
  expect(analisis.texto.slice(0, 24)).toBe('ST,GS,+  1.250kg\\x0d\\x0a');
  expect(meritaPreguntas(analisis)).toBe(true);
});

it('no se le pregunta a quien contesta con ruido, pero sí a quien calla', () => {
  const ruido = analizarBytes([grabar('\x81\xfe\x9a\xc0', 0)]);
  expect(ruido).toMatchObject({ altos: 100, velocidadEquivocada: true });
  expect(meritaPreguntas(ruido)).toBe(false);
  // "abc" has an odd length, so it counts as zero bytes, the same as a silent device.
  expect(meritaPreguntas(analizarBytes([{ t: 1, hex: 'abc' }]))).toBe(true);
});

it('la dirección de un Bluetooth no se ve', () => {
  expect(taparDirecciones('BTHENUM\\{x}\\7&1&0&AC67B2001122_C00000000')).toBe(
    'BTHENUM\\{x}\\7&1&0&############_C00000000',
  );
  // A USB serial number must survive, even though it is also a long run of hex digits.
  expect(taparDirecciones('USB\\VID_1A86&PID_7523\\1234567890ABCDEF')).toContain('1234567890ABCDEF');
});
