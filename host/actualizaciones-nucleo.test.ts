/*
 * Exercises the update manifest from signature to download size: what signed content is accepted,
 * which signature texts pass, how versions are ordered, whether the server's feed agrees, and how
 * many bytes an installed version must fetch. The signing key pair is generated on each run, so
 * signatures are really made and verified. Many cases start from one valid manifest and change a
 * single thing, so that manifest has to stay valid for their failures to mean anything.
 */
import { generateKeyPairSync } from 'node:crypto';
import { gzipSync } from 'node:zlib';
import { describe, expect, it } from 'vitest';
import { LLAVE_PUBLICA } from './actualizaciones-llave.ts';
import {
  bytesADescargar,
  compararVersiones,
  cotejarConFeed,
  esVersion,
  historialVisible,
  leerManifiesto,
  type ManifiestoDeActualizacion,
  verificarFirma,
} from './actualizaciones-nucleo.ts';
import {
  descargaDiferencial,
  firmar,
  leerBlockmap,
  mismaLlave,
  pesoLegible,
  publicaDe,
  siguienteVersion,
} from './actualizaciones-publicar.ts';

const PRIVADA = generateKeyPairSync('ed25519').privateKey.export({ type: 'pkcs8', format: 'pem' }).toString();
const LLAVE = publicaDe(PRIVADA);
const GIB = 1024 ** 3;

const notas = { titulo: 'Más rápido', agregado: null };
const renglon = (version: string) => ({ version, fecha: '2026-10-08T10:00:00Z', tamano: 9, notas });
/**
 * The history is out of order on purpose of the sorting test, and 1.1.5 has no download entry
 * while 1.2.0 has a zero, which lets the size test tell "nothing to fetch" from "unknown". The
 * hash is 86 characters plus two of padding, the base64 length of 64 bytes.
 */
const BUENO: ManifiestoDeActualizacion = {
  formato: 1,
  appId: 'mx.tarvi.escritorio',
  paquete: 'tarvilocal',
  version: '1.3.0',
  archivo: 'Tarvi-Setup-1.3.0.exe',
  sha512: `${'a'.repeat(86)}==`,
  tamano: 100,
  publicada: '2026-10-08',
  visible: true,
  notas,
  historial: ['1.0.0', '1.3.0', '1.2.0', '1.1.5'].map(renglon),
  descargaDesde: { '1.0.0': 100, '1.2.0': 0 },
};
/**
 * Signs exactly the bytes it hands over, so a rejection comes from the content and not from the
 * signature. Serializing drops undefined fields, which is how a case leaves one out.
 */
const leer = (manifiesto: unknown, identidad = {}) => {
  const bytes = Buffer.from(JSON.stringify(manifiesto));
  return leerManifiesto(bytes, firmar(bytes, PRIVADA), LLAVE, identidad);
};

describe('el manifiesto', () => {
  const veces = <T>(cuantos: number, valor: T) => Array.from({ length: cuantos }, () => valor);

  // A null reason means the manifest is accepted. Limits come in pairs: 2 GiB passes and one byte
  // more fails, 200 history entries pass and 201 fail. A download of 101 fails because the whole
  // file is 100, and a hidden version must carry null notes while a visible one needs them.
  it.each<[string | null, Record<string, unknown>]>([
    [null, { deMas: 'se ignora' }],
    [null, { tamano: 2 * GIB, descargaDesde: undefined }],
    [null, { visible: false, notas: null }],
    [null, { historial: veces(200, renglon('1.0.0')) }],
    ['formato 1 (se esperaba 1)', { formato: '1' }],
    ['appId mx.otro', { appId: 'mx.otro' }],
    ['paquete {"toString":1}', { paquete: { toString: 1 } }],
    ['versión 1.3.0-beta', { version: '1.3.0-beta' }],
    ['archivo Tarvi-Setup-1.2.0.exe', { archivo: 'Tarvi-Setup-1.2.0.exe' }],
    ['archivo ../Tarvi-Setup-1.3.0.exe', { archivo: '../Tarvi-Setup-1.3.0.exe' }],
    ['sha512', { sha512: 'a'.repeat(88) }],
    ['tamaño', { tamano: 0 }],
    ['tamaño', { tamano: 1.5 }],
    ['tamaño', { tamano: 2 * GIB + 1 }],
    ['fecha', { publicada: 'ayer' }],
    ['visible', { visible: 'sí' }],
    ['notas', { visible: false }],
    ['notas', { notas: null }],
    ['notas', { notas: { titulo: ' ' } }],
    ['notas', { notas: { titulo: 'x'.repeat(121) } }],
    ['notas', { notas: { titulo: 'x', corregido: ['x'.repeat(301)] } }],
    ['notas', { notas: { titulo: 'x', agregado: veces(31, 'x') } }],
    ['historial', { historial: null }],
    ['historial', { historial: veces(201, renglon('1.0.0')) }],
    ['renglón del historial', { historial: [{ ...renglon('1.0.0'), tamano: 0 }] }],
    ['renglón del historial', { historial: [{ ...renglon('1.0.0'), notas: null }] }],
    ['descargaDesde', { descargaDesde: [] }],
    ['descargaDesde', { descargaDesde: { '1.0.0': 101 } }],
    ['descargaDesde', { descargaDesde: { '1.0.0': -1 } }],
    ['descargaDesde', { descargaDesde: { uno: 1 } }],
  ])('%s ← %j', (motivo, cambios) => {
    // The spread replaces whole top-level fields, so a case that gives notes with just a title
    // loses the original ones.
    const lectura = leer({ ...BUENO, ...cambios });
    // A good reading becomes null, and so does the expected value when the reason is null, so one
    // assertion covers both outcomes.
    expect(lectura.ok ? null : lectura).toEqual(
      motivo && { ok: false, codigo: 'ManifiestoInvalido', motivo },
    );
  });

  // The last row passes an array holding a valid manifest, which must be refused like null or
  // plain text.
  it.each([[null], ['texto'], [[BUENO]]])('%j no es un manifiesto', (valor) =>
    expect(leer(valor)).toMatchObject({ motivo: 'vacío' }),
  );
  // The signature over these bytes is good, so the failure comes from parsing and has a different
  // code from invalid content.
  it('lo firmado que no es JSON', () => {
    const bytes = Buffer.from('{');
    expect(leerManifiesto(bytes, firmar(bytes, PRIVADA), LLAVE)).toMatchObject({
      codigo: 'ManifiestoIlegible',
    });
  });
});

describe('la firma', () => {
  const bytes = Buffer.from('hola');
  const firma = firmar(bytes, PRIVADA);
  const rsa = generateKeyPairSync('rsa', { modulusLength: 1024 }).publicKey.export({
    type: 'spki',
    format: 'pem',
  });

  // Whitespace around the signature is tolerated, but its text must be exact: without padding,
  // split by a line break or in the URL alphabet, Node would still decode the same bytes, yet they
  // are refused. A different key, an RSA key or text that is no key gives false instead of
  // throwing.
  it.each<[boolean, string, string | Buffer]>([
    [true, `\n ${firma}\n`, LLAVE],
    [false, `${firma}AAAA`, LLAVE],
    [false, firma.replace(/=+$/, ''), LLAVE],
    [false, `${firma.slice(0, 40)}\n${firma.slice(40)}`, LLAVE],
    [false, Buffer.from(firma, 'base64').toString('base64url'), LLAVE],
    [false, '', LLAVE],
    [false, firma, LLAVE_PUBLICA],
    [false, firma, rsa],
    [false, firma, 'no es una llave'],
  ])('%s: %j', (buena, texto, llave) => expect(verificarFirma(bytes, texto, String(llave))).toBe(buena));

  it('la llave se reconoce aunque cambien sus saltos de línea', () => {
    expect(mismaLlave(LLAVE, LLAVE.replaceAll('\n', '\r\n'))).toBe(true);
    expect(mismaLlave(LLAVE, LLAVE_PUBLICA)).toBe(false);
    expect(mismaLlave(LLAVE, '')).toBe(false);
  });
});

describe('las versiones', () => {
  it.each(['v1.0.0', '1.0', '1.0.0-beta', '01.0.0', '1.0.0\n', 100])('%j no es una versión', (valor) =>
    expect(esVersion(valor)).toBe(false),
  );
  // As text, 1.10.0 would sort before 1.9.9. Two identical but unreadable versions still throw, so
  // equality is no shortcut past validation.
  it('se comparan como números', () => {
    expect(compararVersiones('1.10.0', '1.9.9')).toBe(1);
    expect(compararVersiones('0.0.9', '0.0.10')).toBe(-1);
    expect(compararVersiones('1.0.0', '1.0.0')).toBe(0);
    expect(() => compararVersiones('1.0', '1.0')).toThrow('Versión ilegible: 1.0 / 1.0');
  });
  it('la siguiente sube la parte que se pide', () =>
    expect([
      siguienteVersion('1.2.3'),
      siguienteVersion('1.2.3', 'menor'),
      siguienteVersion('1.2.3', 'mayor'),
    ]).toEqual(['1.2.4', '1.3.0', '2.0.0']));
  it('la historia llega hasta la instalada', () => {
    // With 1.2.0 installed, 1.3.0 is left out and the rest come newest first, although the
    // manifest lists them unordered.
    expect(historialVisible(BUENO, '1.2.0').map(({ version }) => version)).toEqual([
      '1.2.0',
      '1.1.5',
      '1.0.0',
    ]);
    // An installed version that is not a number yields an empty history, not an error.
    expect(historialVisible(BUENO, 'desarrollo')).toEqual([]);
  });
});

it('la descripción del servidor tiene que decir lo firmado, en su primer archivo', () => {
  const archivo = { url: BUENO.archivo, sha512: BUENO.sha512, size: BUENO.tamano };
  const cotejar = (version: string, ...files: (typeof archivo)[]) =>
    cotejarConFeed(BUENO, { version, files });
  expect(cotejar('1.3.0', archivo)).toEqual({ ok: true });
  // The second file matches what was signed, but the first one decides.
  expect(cotejar('1.3.0', { ...archivo, url: 'otro.exe' }, archivo)).toEqual({
    ok: false,
    motivo: 'archivo otro.exe',
  });
  expect(cotejar('1.3.0', { ...archivo, size: 1 })).toMatchObject({ ok: false });
  // With no files passed, the feed's list is empty, and that counts as a mismatch.
  expect(cotejar('1.3.0')).toMatchObject({ ok: false });
  expect(cotejarConFeed(BUENO, null)).toEqual({
    ok: false,
    motivo: 'el servidor ofrece nada y lo firmado es 1.3.0',
  });
});

it('lo que baja cada computadora', () => {
  expect(bytesADescargar(BUENO, '1.2.0')).toBe(0);
  // No entry exists for 1.1.5, so it falls back to the full size of 100.
  expect(bytesADescargar(BUENO, '1.1.5')).toBe(100);
  const mapa = (checksums: string[], sizes: number[]) =>
    leerBlockmap(gzipSync(JSON.stringify({ files: [{ checksums, sizes }] })));
  // Block b is already in the old file, so c and d are fetched: 7 + 8 = 15.
  expect(descargaDiferencial(mapa(['a', 'b'], [5, 6]), mapa(['b', 'c', 'd'], [6, 7, 8]))).toBe(15);
  expect(() => leerBlockmap(gzipSync('{"files":[]}'))).toThrow('blockmap sin archivos');
  // The unit is chosen before rounding, so one byte under a megabyte reads 1024 KB. Negative sizes
  // and NaN give a dash, while zero is a real size.
  const pesos = [-1, Number.NaN, 0, 1023, 1024, 1024 ** 2 - 1, 1024 ** 2, 13_002_342].map(pesoLegible);
  expect(pesos).toEqual(['—', '—', '0 B', '1023 B', '1 KB', '1024 KB', '1.0 MB', '12.4 MB']);
});
