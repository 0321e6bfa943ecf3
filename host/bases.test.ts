/*
 * Writes small damaged browser databases into temporary folders, runs repararBases on them and
 * compares the files that remain. The cases follow the repair's stages: the file that says where
 * to start, the unfinished end of a change log, and the list of tables. One test also simulates a
 * power cut at each flush and repairs every resulting copy. The helpers build on each other:
 * reparada uses conBase, which uses carpeta.
 */
import fs, {
  cpSync,
  fstatSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  statSync,
  truncateSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { repararBases } from './bases.ts';

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});

// queda is the last digit of the manifest that CURRENT must name, or null when CURRENT has to
// disappear. In the first row 4 stays although 9 exists, because a valid pointer is not touched;
// the highest number is chosen only when the pointer is wrong or absent.
test.each<[string, archivos: Record<string, string>, queda: string | null]>([
  ['que está bien', { CURRENT: 'MANIFEST-000004\n', 'MANIFEST-000004': '', 'MANIFEST-000009': '' }, '4'],
  [
    'con una letra cambiada',
    { CURRENT: 'MANIFEST=000009\n', 'MANIFEST-000004': '', 'MANIFEST-000009': '' },
    '9',
  ],
  ['que perdió el renglón', { 'MANIFEST-000004': '' }, '4'],
  ['que perdió por dónde empezar', { CURRENT: 'MANIFEST-000004\n', '000003.log': '' }, null],
])('una base %s se puede abrir', (_, archivos, queda) => {
  const base = reparada(archivos);
  if (queda) expect(readFileSync(join(base, 'CURRENT'), 'utf8')).toBe(`MANIFEST-00000${queda}\n`);
  else expect(readdirSync(base)).toEqual(['000003.log']);
});

/** "Agua 1 L, $12.50" y ocho ceros, como los escribe el navegador. */
const REGISTRO = Buffer.from('79981dd0180001416775612031204c2c202431322e35300000000000000000', 'hex');
/** Un bloque: al final queda un byte, donde ya no empieza ninguno. */
const BLOQUE = Buffer.concat([...Array<Buffer>(1057).fill(REGISTRO), Buffer.alloc(1)]);
/**
 * Keeps the 7-byte header and 5 bytes of data, then 19 zeros. The header still announces 24 bytes,
 * so the record has its full 31-byte length but its checksum fails.
 */
const A_MEDIAS = Buffer.concat([REGISTRO.subarray(0, 12), Buffer.alloc(REGISTRO.length - 12)]);

// queda is the length left, and cutting starts at the first bad record. With 20 of its 31 bytes,
// the last record would end at 62 in a 51-byte file; the browser already takes that as unfinished,
// so all 51 stay. In the last row good data follows the damage, so nothing is cut and all 93 bytes
// remain.
test.each<[string, partes: Buffer[], queda: number]>([
  ['está bien, aunque termine en ceros', [REGISTRO, REGISTRO], 62],
  ['tiene el último a medias', [REGISTRO, A_MEDIAS], 31],
  ['tiene varios en ceros', [REGISTRO, A_MEDIAS, Buffer.alloc(5000)], 31],
  ['tiene el último a medias en otro bloque', [BLOQUE, REGISTRO, A_MEDIAS], 32_768 + 31],
  ['todavía no tiene completo el último', [REGISTRO, A_MEDIAS.subarray(0, 20)], 51],
  ['tiene uno dañado antes de otros', [REGISTRO, A_MEDIAS, REGISTRO], 93],
])('a un registro de cambios que %s solo se le quita lo que no se terminó', (_, partes, queda) => {
  const datos = Buffer.concat(partes);
  const base = reparada({ '000003.log': datos });
  expect(readFileSync(join(base, '000003.log'))).toEqual(datos.subarray(0, queda));
});

/**
 * The table list is rebuilt only under IndexedDB, so these tests cannot use the default place of
 * reparada.
 */
const LISTAS = 'IndexedDB/file__0.indexeddb.leveldb';
/** La segunda no se terminó de escribir. */
const TABLAS = { '000007.ldb': Buffer.from('57fb808b247547db', 'hex'), '000008.ldb': Buffer.alloc(8) };

// A rebuilt list takes the number after the highest in any file name: with 4, 7 and 8 present it
// is 9. A '4' means the original list was kept.
test.each<[string, lista: Buffer, queda: string]>([
  ['está bien, aunque termine en ceros', REGISTRO, '4'],
  ['tiene el último cambio a medias', Buffer.concat([REGISTRO, A_MEDIAS]), '9'],
  ['quedó toda en ceros', Buffer.alloc(60), '9'],
])('la lista de las tablas de una base solo se hace otra vez si no sirve: %s', (_, lista, queda) => {
  const base = reparada({ ...TABLAS, CURRENT: 'MANIFEST-000004\n', 'MANIFEST-000004': lista }, LISTAS);
  expect(readFileSync(join(base, 'CURRENT'), 'utf8')).toBe(`MANIFEST-00000${queda}\n`);
  // 000008.ldb lacks the ending of a complete table, so the new list must leave it out.
  if (queda === '9') expect(tablasQueDice(base)).toEqual(['000007.ldb']);
});

test('si la luz se va otra vez mientras se repara, la lista de las tablas se puede volver a hacer', () => {
  const datos = conBase(
    { ...TABLAS, CURRENT: 'MANIFEST-000004\n', 'MANIFEST-000004': Buffer.alloc(60) },
    LISTAS,
  );
  const base = join(datos, LISTAS);
  const leer = (archivo: string) => readFileSync(join(base, archivo), 'latin1');
  // Holds contents rather than names, so a flushed temporary file still counts as secured after it
  // is renamed to CURRENT. Everything present before the repair starts out secured.
  const asegurado = new Set(readdirSync(base).map(leer));
  const apagones: string[] = [];
  /** De lo que se escribió quedan los nombres; lo que dicen, solo si ya se aseguró. */
  const apagar = () => {
    // Each cut works on a copy, so the repair under way continues undisturbed.
    const copia = carpeta();
    cpSync(datos, copia, { recursive: true });
    for (const archivo of readdirSync(base))
      if (!asegurado.has(leer(archivo))) truncateSync(join(copia, LISTAS, archivo));
    apagones.push(copia);
  };
  // writeFileSync with flush goes through this function. The cut is taken before the content is
  // marked as secured, which is the worst moment: the name exists but its data may be lost.
  const asegurar = vi.spyOn(fs, 'fsyncSync').mockImplementation((abierto) => {
    apagar();
    // Only a descriptor arrives here, so the file is found by comparing inodes.
    const cual = readdirSync(base).find((a) => statSync(join(base, a)).ino === fstatSync(abierto).ino);
    asegurado.add(leer(cual!));
  });
  repararBases(datos);
  // One more cut after the repair has finished catches anything that was renamed or written
  // without a flush.
  apagar();
  // Restored first, because the repairs below flush too and would otherwise keep adding cuts to
  // the array being walked.
  asegurar.mockRestore();
  for (const copia of apagones) {
    repararBases(copia);
    expect(tablasQueDice(join(copia, LISTAS))).toEqual(['000007.ldb']);
  }
});

function tablasQueDice(base: string): string[] {
  const lista = readFileSync(join(base, readFileSync(join(base, 'CURRENT'), 'utf8').trim()));
  // Looks for the bytes of a table entry: tag 7, level 0, file number and size 8. For 000007.ldb
  // that is 07 00 07 08. It works only while number and size stay below 128, where each takes one
  // byte.
  return Object.keys(TABLAS).filter((tabla) =>
    lista.includes(Buffer.from([7, 0, Number.parseInt(tabla, 10), 8])),
  );
}

function carpeta(): string {
  const ruta = mkdtempSync(join(tmpdir(), 'tarvi-bases-'));
  // Registers the cleanup with the running test, so call this only from inside one.
  onTestFinished(() => rmSync(ruta, { recursive: true }));
  return ruta;
}

/**
 * Returns the data folder that repararBases expects, not the database folder, and leaves the files
 * unrepaired so a test can choose when to repair.
 */
function conBase(archivos: Record<string, string | Buffer>, lugar: string): string {
  const datos = carpeta();
  mkdirSync(join(datos, lugar), { recursive: true });
  for (const [archivo, dice] of Object.entries(archivos)) writeFileSync(join(datos, lugar, archivo), dice);
  return datos;
}

/**
 * The default place is nested under WebStorage, so these cases also depend on the recursive
 * search. It returns the database folder itself.
 */
function reparada(
  archivos: Record<string, string | Buffer>,
  lugar = 'WebStorage/1/IndexedDB/indexeddb.leveldb',
): string {
  const datos = conBase(archivos, lugar);
  repararBases(datos);
  return join(datos, lugar);
}
