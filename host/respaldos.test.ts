/*
 * Tests the backup handlers with a simulated Electron and a real temporary folder, so names,
 * order, replacement and cleanup are checked on disk. Most tests go through `pedir`, as the page
 * would: they save, list and read back. Calling `abrirPrograma` again registers new handlers over
 * the same folder, which stands for restarting the program. The last test leaves the handlers
 * aside for writing and kills a separate process that saves without pause.
 */
import { fork } from 'node:child_process';
import { once } from 'node:events';
import { mkdirSync, mkdtempSync, readdirSync, rmSync, utimesSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as esperar } from 'node:timers/promises';
import { gzipSync } from 'node:zlib';
import { build } from 'vite';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { TOPE_DE_COPIA } from '../src/base/topeDeCopia.ts';
import { canalesSimulados } from './escritorio.simulado.ts';
import type { Escritorio } from './escritorio.ts';
import { registrarRespaldos } from './respaldos.ts';
import { esContenido, leerCopia } from './respaldos-archivos.ts';

/**
 * Plays the part of `userData`; the backups and the pending notes live in folders beneath it.
 */
let datos = '';
/**
 * Only its path is set before each test. The folder does not exist until something creates it, and
 * some tests depend on that.
 */
let carpeta = '';
/** Lo que la dueña elige en el diálogo; null es cancelar. */
let elegida: string | null = null;
/**
 * Points to the channels of the latest `abrirPrograma`.
 */
let pedir: ReturnType<typeof canalesSimulados>['pedir'];

beforeEach(() => {
  datos = mkdtempSync(join(tmpdir(), 'tarvi-respaldos-'));
  carpeta = join(datos, 'respaldos');
  elegida = null;
  abrirPrograma();
});

/**
 * Needs `datos` and `carpeta` already set. It leaves the disk as it was, except for what
 * registration itself cleans.
 */
function abrirPrograma(): void {
  const canales = canalesSimulados();
  pedir = canales.pedir;
  registrarRespaldos({
    ipcMain: canales.ipcMain,
    app: { getPath: (cual: string) => (cual === 'userData' ? datos : join(datos, cual)) },
    BrowserWindow: { fromWebContents: () => null },
    dialog: {
      showSaveDialog: async () => ({ canceled: !elegida, filePath: elegida ?? '' }),
      showOpenDialog: async () => ({ canceled: !elegida, filePaths: elegida ? [elegida] : [] }),
    },
    shell: { openPath: async (ruta: string) => (ruta === carpeta ? '' : 'no existe') },
  } as unknown as Escritorio);
}
// The clock goes back to real even when the test did not touch it, so a frozen date cannot leak
// into the next one.
afterEach(() => {
  vi.useRealTimers();
  rmSync(datos, { recursive: true });
});

/**
 * Without `etiqueta` the copy takes the plain name of the day.
 */
const guardar = (tiendaId: unknown, contenido: unknown = '{"a":1}', etiqueta?: unknown) =>
  pedir('respaldos:guardar', { tiendaId, contenido, etiqueta });
/**
 * Keeps the order of the list, from newest to oldest.
 */
const nombresDe = async (tiendaId: unknown) =>
  (await pedir('respaldos:lista', tiendaId)).respaldos.map((copia: { nombre: string }) => copia.nombre);

describe('la copia del día', () => {
  // Month 9 is October, as months count from zero. Only `Date` is frozen, so timers and disk work
  // keep running normally.
  beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 9, 8, 9, 5, 7), toFake: ['Date'] }));

  // Only the known label changes the name; "otra" is ignored. The shop loses everything but
  // unaccented letters, digits, "_" and "-": "../../a b:c" becomes "abc", while "ñ/.." is left
  // empty and becomes "tienda". Sixty letters are cut to 48.
  it.each([
    ['abc123', null, 'tarvi-abc123-2026-10-08.json.gz'],
    ['abc123', 'otra', 'tarvi-abc123-2026-10-08.json.gz'],
    ['abc123', 'antes-de-restaurar', 'tarvi-abc123-2026-10-08-antes-de-restaurar-090507.json.gz'],
    ['../../a b:c', null, 'tarvi-abc-2026-10-08.json.gz'],
    [undefined, null, 'tarvi-tienda-2026-10-08.json.gz'],
    ['ñ/..', null, 'tarvi-tienda-2026-10-08.json.gz'],
    ['x'.repeat(60), null, `tarvi-${'x'.repeat(48)}-2026-10-08.json.gz`],
  ])('de %s con etiqueta %s se llama %s', async (tienda, etiqueta, nombre) => {
    expect(await guardar(tienda, 'hola', etiqueta)).toMatchObject({ ok: true, carpeta, nombre });
    expect(readdirSync(carpeta)).toEqual([nombre]);
    // Reading receives the shop as it was written, not cleaned, and must still reach the same
    // file.
    expect(await pedir('respaldos:leer', { tiendaId: tienda, nombre })).toMatchObject({
      contenido: 'hola',
      nombre,
    });
  });

  it('la segunda del día toma el lugar de la primera, y dos a la vez no se estorban', async () => {
    // Texts large enough to overlap while they are compressed, each starting with its own number.
    const textos = Array.from({ length: 20 }, (_, i) => `${i}-`.repeat(20_000));
    const respuestas = await Promise.all(textos.map((texto) => guardar('abc', texto)));
    expect(respuestas.every((respuesta) => respuesta.ok)).toBe(true);
    const [nombre] = readdirSync(carpeta);
    expect(readdirSync(carpeta)).toHaveLength(1);
    const copia = await pedir('respaldos:leer', { tiendaId: 'abc', nombre });
    // The last one requested must win, whichever finishes compressing first. That rests on
    // `guardar` reaching the write without waiting for anything before it.
    expect(copia.contenido.slice(0, 3)).toBe('19-');
  });

  // An automatic copy names in `reemplaza` the file it knows as its own. With null, the manual
  // copy under that name is set aside first; with the matching name it is overwritten, and nothing
  // more is set aside.
  it('la automática aparta la que no es suya, y después solo le toma el lugar a la suya', async () => {
    const automatica = (contenido: string, reemplaza: string | null) =>
      pedir('respaldos:guardar', { tiendaId: 'abc', contenido, etiqueta: 'automatica', reemplaza });
    await guardar('abc', 'a mano');
    const { nombre } = await automatica('primer corte', null);
    await automatica('segundo corte', nombre);
    const copias = (await nombresDe('abc')).map(async (una: string) => {
      const { contenido } = await pedir('respaldos:leer', { tiendaId: 'abc', nombre: una });
      return [una, contenido];
    });
    // The copy set aside ends in 090507 because the frozen clock reads 09:05:07.
    expect(Object.fromEntries(await Promise.all(copias))).toEqual({
      'tarvi-abc-2026-10-08.json.gz': 'segundo corte',
      'tarvi-abc-2026-10-08-antes-de-restaurar-090507.json.gz': 'a mano',
    });
  });

  it('llega como texto o ya comprimida, y una dañada no toma su lugar', async () => {
    const buena = gzipSync('la tienda');
    // Bytes that arrive compressed are stored as they are, so the size on disk equals the size
    // sent.
    expect(await guardar('abc', buena)).toMatchObject({ ok: true, bytes: buena.length });
    // Cutting nine bytes takes the whole eight-byte gzip trailer and one byte of data. The header
    // is intact, so it passes the first check and fails on trial decompression, before replacing
    // the good copy.
    expect(await guardar('abc', buena.subarray(0, -9))).toMatchObject({ ok: false, codigo: 'NoSePudo' });
    const [nombre] = await nombresDe('abc');
    expect(await pedir('respaldos:leer', { tiendaId: 'abc', nombre })).toMatchObject({
      contenido: 'la tienda',
    });
  });
});

describe('las diez que se conservan', () => {
  // Leaves one copy per day from January 1, with real gzip content.
  const sembrar = (tienda: string, dias: number, anio = 2020) => {
    mkdirSync(carpeta, { recursive: true });
    for (let dia = 1; dia <= dias; dia++) {
      const fecha = new Date(anio, 0, dia);
      const ruta = join(carpeta, `tarvi-${tienda}-${anio}-01-${String(dia).padStart(2, '0')}.json.gz`);
      writeFileSync(ruta, gzipSync('hola'));
      // The list sorts by modification time and not by name, so the file's time must match its
      // date.
      utimesSync(ruta, fecha, fecha);
    }
  };

  // Twelve old copies and the new one make 13. The new one stays with the nine latest, days 12 to
  // 4, so days 1 to 3 go. The files of "abc-2" also start with "tarvi-abc-", but what follows is
  // not a date, so they are not counted.
  it('son de cada tienda, aunque el nombre de una empiece como el de otra', async () => {
    sembrar('abc', 12);
    sembrar('abc-2', 3);
    const { nombre } = await guardar('abc');
    const quedan = await nombresDe('abc');
    expect(quedan).toHaveLength(10);
    expect(quedan[0]).toBe(nombre);
    expect(quedan.at(-1)).toContain('2020-01-04');
    expect(await nombresDe('abc-2')).toHaveLength(3);
  });

  // The copies from 2099 look newer than today's, which would come last in the list. It is kept
  // apart from the count, and of the other ten only the oldest is removed.
  it('incluyen la recién guardada aunque el reloj esté atrasado', async () => {
    sembrar('abc', 10, 2099);
    const { nombre } = await guardar('abc');
    expect(await nombresDe('abc')).toContain(nombre);
    expect(readdirSync(carpeta)).toHaveLength(10);
    expect(readdirSync(carpeta)).not.toContain('tarvi-abc-2099-01-01.json.gz');
  });
});

describe('lo que no se acepta', () => {
  // "{}" fails for length, since a text needs more than two characters. The last one is a real
  // byte array, but lacks the gzip header.
  it.each([[null], ['{}'], [5], [{ length: 9 }], [['a', 'b', 'c']], [Buffer.from('hola')]])(
    'guardar %j',
    async (contenido) => {
      expect(await guardar('abc', contenido)).toEqual({ ok: false, codigo: 'Invalido' });
      expect(await pedir('respaldos:guardar-como', { contenido })).toEqual({ ok: false, codigo: 'Invalido' });
      expect(await pedir('respaldos:guardar', null)).toEqual({ ok: false, codigo: 'Invalido' });
    },
  );

  // Both texts are within the limit in characters. "ñ" takes two bytes in UTF-8, so half the limit
  // plus one goes over it in bytes.
  it('un texto que cabe en letras pero no en bytes: después no se podría leer', () => {
    expect(esContenido('a'.repeat(TOPE_DE_COPIA / 2))).toBe(true);
    expect(esContenido('ñ'.repeat(TOPE_DE_COPIA / 2 + 1))).toBe(false);
  });

  it.each([
    '../secreto.json',
    'secreto.json',
    'tarvi-otra-2020-01-01.json.gz',
    '',
    null,
    { toString: () => 'tarvi-abc-2020-01-01.json.gz' },
  ])('leer %j', async (nombre) => {
    // The file does exist one level above the backups, so "../secreto.json" is refused for its
    // name and not for being absent.
    writeFileSync(join(datos, 'secreto.json'), 'secreto');
    await guardar('otra');
    await guardar('abc');
    expect(await pedir('respaldos:leer', { tiendaId: 'abc', nombre })).toEqual({
      ok: false,
      codigo: 'NoExiste',
    });
  });
});

describe('la copia en un archivo elegido', () => {
  it('se escribe donde se dijo y se vuelve a leer, también ya descomprimida', async () => {
    elegida = join(datos, 'memoria');
    expect(await pedir('respaldos:guardar-como', { contenido: 'mi tienda' })).toMatchObject({
      ruta: elegida,
    });
    expect(await pedir('respaldos:elegir')).toMatchObject({ contenido: 'mi tienda', nombre: 'memoria' });
    // The leading mark must not appear in what is read, and text without a gzip header is taken as
    // it is.
    writeFileSync(elegida, '\uFEFFa mano');
    expect(await pedir('respaldos:elegir')).toMatchObject({ contenido: 'a mano' });
    // Two bytes are too few to count as gzip, so they are read as text instead of failing on
    // decompression.
    writeFileSync(elegida, Buffer.from([0x1f, 0x8b]));
    expect(await pedir('respaldos:elegir')).toMatchObject({ ok: true });
  });

  it('cancelar, una carpeta, una que no está y una que al abrirse llenaría la memoria', async () => {
    expect(await pedir('respaldos:elegir')).toEqual({ ok: false, codigo: 'Cancelado' });
    expect(await pedir('respaldos:guardar-como', { contenido: 'hola' })).toEqual({
      ok: false,
      codigo: 'Cancelado',
    });
    // A folder can be examined but is not a file, hence `NoExiste`; a missing path fails on being
    // examined, hence `NoSePudo`.
    elegida = datos;
    expect(await pedir('respaldos:elegir')).toEqual({ ok: false, codigo: 'NoExiste' });
    elegida = join(datos, 'nada');
    expect(await pedir('respaldos:elegir')).toMatchObject({ ok: false, codigo: 'NoSePudo' });
    elegida = join(datos, 'bomba');
    // Zeros compress to very little, so the file passes the size check and is stopped by the
    // output limit when decompressing.
    writeFileSync(elegida, gzipSync(Buffer.alloc(TOPE_DE_COPIA + 1)));
    expect(await pedir('respaldos:elegir')).toMatchObject({ ok: false, codigo: 'NoSePudo' });
  });
});

it('sin carpeta todavía la lista está vacía, y abrirla la crea', async () => {
  expect(await pedir('respaldos:lista', 'abc')).toEqual({ ok: true, carpeta, respaldos: [] });
  // The simulated `openPath` gives the empty answer, which in Electron means success, only for the
  // backups folder.
  expect(await pedir('respaldos:abrir-carpeta')).toEqual({ ok: true });
  expect(readdirSync(datos)).toEqual(['respaldos']);
});

it('lo que cada tienda tenía por subir se recuerda aparte, y dice que aquí hubo una', async () => {
  const hay = async () => (await pedir('respaldos:hay')).hay;
  const anotar = (tiendaId: string, nota: unknown) => pedir('respaldos:anotar-por-subir', { tiendaId, nota });
  expect(await hay()).toBe(false);
  expect(await pedir('respaldos:por-subir', 'abc')).toEqual({ ok: true, nota: null });
  // The long one exceeds the 1000 characters allowed for a note.
  for (const nota of [null, 5, 'x'.repeat(100_000)])
    expect(await anotar('abc', nota)).toEqual({ ok: false, codigo: 'Invalido' });
  // A refused note must not leave a file behind, because any such file would count as a shop.
  expect(await hay()).toBe(false);

  await anotar('abc', 'una venta');
  // Cleaned, this shop is "abc-2" and has its own file, so it does not overwrite the note of
  // "abc".
  await anotar('../abc-2', 'nada');
  expect(await pedir('respaldos:por-subir', 'abc')).toEqual({ ok: true, nota: 'una venta' });
  expect(await hay()).toBe(true);
  // With the notes gone and no copies yet, nothing is left to tell; below, a copy alone is enough
  // again.
  rmSync(join(datos, 'por-subir'), { recursive: true });
  expect(await hay()).toBe(false);
  await guardar('abc');
  expect(await hay()).toBe(true);
});

it('lo que un corte de luz dejó a medias se quita al abrir, y nada más', async () => {
  const { nombre } = await guardar('abc');
  writeFileSync(join(carpeta, `${nombre}.tmp`), 'a med');
  writeFileSync(join(carpeta, 'mis notas.tmp'), '');
  // The leftovers are removed during registration, before it returns: the folder is read on the
  // next line without waiting. "mis notas.tmp" stays because it does not have the form of a backup
  // name.
  abrirPrograma();
  expect(readdirSync(carpeta).sort()).toEqual(['mis notas.tmp', nombre]);
});

it('matar el programa a media copia nunca deja una copia que no se pueda leer', {
  timeout: 60_000,
}, async () => {
  const entrada = join(datos, 'escritor.ts');
  // Writes a small program that saves over the same daily copy endlessly and gives notice after
  // each one. `fin` goes last in a text of over a million characters, so a truncated copy could
  // not be parsed up to it.
  writeFileSync(
    entrada,
    `import { guardar } from ${JSON.stringify(join(import.meta.dirname, 'respaldos-archivos.ts'))};
     for (let vuelta = 0; ; vuelta++) {
       await guardar(${JSON.stringify(carpeta)}, 'abc', JSON.stringify({ vuelta, relleno: 'fiado '.repeat(200_000), fin: true }), null);
       process.send('guardada');
     }`,
  );
  // Bundles the program and its TypeScript imports into one module that the child process can run.
  // `emptyOutDir` must be false because the output folder is `datos`, where the entry file itself
  // lives.
  await build({
    configFile: false,
    logLevel: 'error',
    build: {
      ssr: entrada,
      outDir: datos,
      emptyOutDir: false,
      rolldownOptions: { output: { entryFileNames: 'escritor.mjs' } },
    },
  });
  // The 25 rounds kill at different moments, from 0 to about 31 ms after the notice, to land on
  // different steps of the next save.
  for (let muerte = 0; muerte < 25; muerte++) {
    const escritor = fork(join(datos, 'escritor.mjs'));
    // The first notice guarantees that a complete copy exists before the kill.
    await once(escritor, 'message');
    await esperar(muerte * 1.3);
    // SIGKILL cannot be caught, so the child has no chance to finish or tidy up.
    escritor.kill('SIGKILL');
    // Reads only once the child is gone, so nothing is still writing.
    await once(escritor, 'exit');
    // A temporary file left halfway does not appear here, as the list requires names ending in
    // ".json.gz".
    const [nombre] = await nombresDe('abc');
    const copia = await leerCopia(join(carpeta, nombre));
    expect(copia.ok && JSON.parse(copia.contenido).fin).toBe(true);
  }
});
