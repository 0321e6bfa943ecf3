/*
 * Follows a ticket from an untrusted document to its outputs: cleaned lines, measured rows, plain
 * text, printer bytes and HTML. The byte tests compare exact hex, and others send those bytes back
 * through `leerEscPos` to see what the paper would show. `VENTA` is shared by the layout and
 * round-trip tests, so changing it affects both.
 */
import { expect, it } from 'vitest';
import { formatearPesos } from '../../src/base/formatos.ts';
import {
  aEscPos,
  aHtml,
  aTexto,
  codificar,
  enPar,
  leerEscPos,
  maquetar,
  papelDe,
  partir,
  pulsoCajon,
  sanearDocumento,
} from './index.ts';

const enHex = (bytes: Uint8Array) => Buffer.from(bytes).toString('hex');
const documento = (...lineas: unknown[]) => ({ lineas });

it('un documento ajeno queda en renglones sin sorpresas', () => {
  const { lineas } = sanearDocumento({
    lineas: [
      { t: 'texto', texto: `a\t\n${'x'.repeat(500)}`, otro: 1 },
      { t: 'par', izq: { toString: () => 'no' }, der: 12.5 },
      { t: 'guion', texto: 'no existe' },
      null,
    ],
  });
  expect(lineas).toHaveLength(2);
  // Text is capped at 300 characters: the "a", two blanks for the tab and line break, and 297 of
  // the 500 "x". Missing fields are filled with empty strings and extra ones dropped.
  expect(lineas[0]).toEqual({
    t: 'texto',
    texto: `a  ${'x'.repeat(297)}`,
    izq: '',
    der: '',
    nombre: '',
    detalle: '',
    importe: '',
  });
  // Numbers become text, but an object is not asked for its `toString`.
  expect(lineas[1]).toMatchObject({ izq: '', der: '12.5' });
  expect(sanearDocumento({ lineas: Array(450).fill({ t: 'regla' }) }).lineas).toHaveLength(400);
  expect([null, 'x', { lineas: 'x' }].map(sanearDocumento)).toEqual(Array(3).fill({ lineas: [] }));
});

// Blank text still yields one empty row. A word that fills its last slice exactly leaves no empty
// row behind: 20 letters at 10 give two rows, not three.
it.each([
  ['  ', 10, ['']],
  ['x'.repeat(25), 10, ['x'.repeat(10), 'x'.repeat(10), 'xxxxx']],
  ['x'.repeat(20), 10, ['x'.repeat(10), 'x'.repeat(10)]],
  ['a b c', 3, ['a b', 'c']],
  ['si extraordinario', 6, ['si', 'extrao', 'rdinar', 'io']],
])('%j en %i letras', (texto, ancho, renglones) => expect(partir(texto, ancho)).toEqual(renglones));

// For "$1,062.00" the name gets 32 − 9 − 1 = 22 places. Its first 20 letters fit, "grande" would
// make 27, so the word drops to the last row, where the amount is.
it.each([
  ['Coca', '$12.00', [`${'Coca'.padEnd(26)}$12.00`]],
  ['', '$12.00', ['$12.00'.padStart(32)]],
  ['Queda', '', ['Queda']],
  [
    'Pan de caja integral grande',
    '$1,062.00',
    ['Pan de caja integral'.padEnd(20), `${'grande'.padEnd(23)}$1,062.00`],
  ],
  // Sin lugar para la palabra junto al importe, cada uno va en lo suyo.
  [
    'Otorrinolaringología',
    'Fiado (queda a deber)',
    ['Otorrinolaringología', 'Fiado (queda a deber)'.padStart(32)],
  ],
  [
    'Recibió',
    'Guadalupe Fernández de la Vega Ruiz',
    ['Recibió', 'Guadalupe Fernández de la Vega'.padStart(32), 'Ruiz'.padStart(32)],
  ],
])('%j con %j', (izq, der, renglones) => expect(enPar(izq, der, 32)).toEqual(renglones));

const VENTA = documento(
  { t: 'titulo', texto: 'Abarrotes Doña Lucha' },
  { t: 'centro', texto: 'Tel. 55 1234 5678' },
  { t: 'regla' },
  { t: 'item', nombre: 'Jamón de pavo', detalle: '0.385 kg x $120.00', importe: '$46.20' },
  { t: 'item', nombre: 'Piñón', importe: '$9.00' },
  { t: 'par', izq: 'Descuento', der: formatearPesos(-5) },
  { t: 'total', izq: 'TOTAL', der: '$50.20' },
);

it('el ticket se acomoda al ancho del papel', () => {
  // Large letters take two columns, so the title is wrapped and centred at 16: "Lucha" leaves 11
  // free and gets 5 spaces. The indented detail row is measured at 30 and then gains its two
  // spaces.
  expect(aTexto(VENTA, 32).split('\n')).toEqual([
    ' Abarrotes Doña',
    '     Lucha',
    '       Tel. 55 1234 5678',
    '-'.repeat(32),
    'Jamón de pavo',
    '  0.385 kg x $120.00      $46.20',
    'Piñón                      $9.00',
    expect.stringMatching(/^Descuento +\S*5\.00$/),
    'TOTAL                     $50.20',
  ]);
  for (const papel of ['58', '80', '80b']) {
    const { columnas } = papelDe(papel);
    const anchos = maquetar(VENTA, columnas).map(({ texto, grande }) => texto.length * (grande ? 2 : 1));
    // The rule fills the whole width, so the widest row must equal the paper's columns, neither
    // less nor more.
    expect(Math.max(...anchos)).toBe(columnas);
  }
  // Widths are held between 16 and 64; zero and non-numbers fall back to 32.
  expect([10, 100, 0, 'x'].map((columnas) => aTexto(documento({ t: 'regla' }), columnas).length)).toEqual([
    16, 64, 32, 32,
  ]);
});

// Composition goes first, so "n" plus a separate tilde becomes one "ñ". A letter that the table
// lacks then tries a lookalike, next its unaccented form, and finally "?". An emoji is walked as
// one character, so it gives a single 3f.
it.each([
  ['ñ€', 'pc850', 'a4455552'],
  ['ñ€', 'pc858', 'a4d5'],
  ['ñ€', 'wpc1252', 'f180'],
  ['ñ¿', 'ascii', '6e3f'],
  ['à\t\u00a0“x”…', 'wpc1252', 'e020202278222e2e2e'],
  ['à😀', 'pc850', '613f'],
  ['n\u0303', 'pc850', 'a4'],
  // El menos de los descuentos no es el del teclado.
  ['−5–', 'pc850', '2d352d'],
])('%j en %s', (texto, pagina, bytes) => expect(enHex(codificar(texto, pagina))).toBe(bytes));

it('el ticket en bytes lleva lo justo', () => {
  const titulo = documento({ t: 'titulo', texto: 'Tienda' });
  // The order is reset, leave Chinese mode, page, drawer pulse, the three styles, text and LF,
  // styles back to plain, advance 4, cut.
  expect(enHex(aEscPos(titulo, { cajon: 0 }))).toBe(
    '1b401c2e1b74021b700019fa1b61011b45011d2111' + '5469656e6461' + '0a1b61001b45001d21001b64041d5601',
  );
  const opciones = { pagina: 'ascii', avance: 0, cortar: false };
  // The ascii page has no number to request, so no page command appears. The three plain styles
  // are sent even for an empty ticket.
  expect(enHex(aEscPos(documento(), opciones))).toBe('1b401c2e1b61001b45001d2100');
  // An advance of 20 is held at 12 (0c), and an explicit page wins over `acentos: false`.
  expect(enHex(aEscPos(documento(), { avance: 20, pagina: 'pc858', acentos: false }))).toMatch(
    /^1b401c2e1b7413.*1b640c1d5601$/,
  );
  const total = aEscPos(documento({ t: 'par', izq: 'a', der: 'b' }, { t: 'total', izq: 'c', der: 'd' }));
  // Between the two rows only bold and height are sent, because the alignment did not change.
  expect(total.subarray(total.indexOf(0x0a) + 1, total.indexOf('c')).toString('hex')).toBe('1b45011d2101');
});

it.each(['Chiles en lata…', 'Galletas 5€', 'Pin\u0303a 🍍'])('%j no saca su precio del papel', (nombre) => {
  const papel = leerEscPos(aEscPos(documento({ t: 'item', nombre, importe: '$1,234.50' })));
  // Names must be measured after substitution: "…" prints as three letters and "€" as "EUR".
  // Measured before, the row would exceed 32 and push the price onto the next one.
  expect(papel.lineas[0]!.texto).toHaveLength(32);
});

it('una ticketera lee lo mismo que se maquetó', () => {
  for (const pagina of ['pc850', 'pc858', 'wpc1252']) {
    const papel = leerEscPos(aEscPos(VENTA, { columnas: 42, pagina, cajon: 1, avance: 2 }));
    // The discount's minus sign prints as a keyboard hyphen, so the expected rows are adjusted
    // before comparing.
    const renglones = maquetar(VENTA, 42).map((renglon) => ({
      ...renglon,
      texto: renglon.texto.replace('−', '-'),
    }));
    // The last two rows are the blank ones from `avance: 2`, not part of the layout.
    expect(papel.lineas.slice(0, -2)).toEqual(renglones);
    expect(papel).toMatchObject({ cortes: 1, inicios: 1, chino: false, pulsos: [1], desconocidos: 0 });
  }
});

it('la ticketera entiende también lo que manda otro programa', () => {
  expect([0, 1, 2, 5].map((pin) => enHex(pulsoCajon(pin)))).toEqual([
    '1b700019fa',
    '1b700119fa',
    '07',
    '1b700019fa',
  ]);
  // Read in order: "ñ" and "a" in the factory table, an ignored carriage return, a cut whose mode
  // 0x42 takes 0x10 as its advance, one unknown command, and an alignment missing its argument,
  // which counts as left.
  expect(leerEscPos(Buffer.from('a4610d1d5642101b5a1b61', 'hex'))).toMatchObject({
    lineas: [{ texto: 'ña' }],
    cortes: 1,
    pagina: null,
    chino: true,
    desconocidos: 1,
  });
});

it('el ticket dibujado mide lo que su papel y no deja entrar marcado', () => {
  // The 58 mm paper loses 8 mm of margins, leaving 50; 50 / 32 columns / 0.55 gives the 2.84 mm
  // letter. The empty row carries a non-breaking space so that its div keeps its height.
  const html = aHtml(documento({ t: 'texto', texto: '<b>' }, { t: 'espacio' }, { t: 'total', izq: 'a' }), {
    papel: '58',
  });
  expect(html).toContain('width:50mm');
  expect(html).toContain('2.84mm');
  expect(html).toContain('<div>&lt;b&gt;</div><div>&nbsp;</div><div class="n a">a</div>');
});
