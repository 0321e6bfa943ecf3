/*
 * Exercises the real report and legal handlers against a simulated desktop, with real files in a
 * temporary folder. Each test sets `elegida` for the save dialog and, when it matters, replaces
 * `imprimir` to decide how printing ends. It then sends a request through `canales` and checks the
 * answer, the folder and the count of living windows. `beforeEach` resets all that shared state
 * and registers the handlers again, so no chosen route passes from one test to another.
 */
import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { PrintToPDFOptions, SaveDialogOptions } from 'electron';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { canalesSimulados, ventanaSimulada } from './escritorio.simulado.ts';
import type { Escritorio } from './escritorio.ts';
import { plantillaLegal, registrarLegal } from './legal.ts';
import { registrarReportes } from './reportes.ts';

let carpeta = '';
/**
 * Empty means the dialog was cancelled; any other text is the route it returns.
 */
let elegida = '';
let preguntas: SaveDialogOptions[] = [];
let canales: ReturnType<typeof canalesSimulados>;
/** Ventanas ocultas que siguen vivas. */
let abiertas = 0;
/**
 * Looked up at the moment of printing, so a test can replace it after the handlers are registered.
 */
let imprimir: (opciones: PrintToPDFOptions) => Promise<Buffer>;

beforeEach(() => {
  // The failures provoked here are logged by the handler, and would fill the test output.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  carpeta = mkdtempSync(join(tmpdir(), 'tarvi-pdf-'));
  elegida = '';
  preguntas = [];
  abiertas = 0;
  imprimir = async () => Buffer.from('%PDF');
  canales = canalesSimulados();
  // Counts up on creation and down on `destroy`, so a window that is never destroyed leaves
  // `abiertas` above zero.
  const construir = () => {
    abiertas++;
    const { ventana } = ventanaSimulada();
    return Object.assign(ventana, {
      destroy: () => void abiertas--,
      webContents: Object.assign(ventana.webContents, {
        executeJavaScript: async () => {},
        printToPDF: (opciones: PrintToPDFOptions) => imprimir(opciones),
      }),
    });
  };
  // The proxy makes `new BrowserWindow()` return the simulated window while the static
  // `fromWebContents` stays reachable. As that one answers null, the "composing" notice to the
  // page is skipped.
  const escritorio = {
    ipcMain: canales.ipcMain,
    BrowserWindow: new Proxy(Object.assign(class {}, { fromWebContents: () => null }), {
      construct: construir,
    }),
    dialog: {
      showSaveDialog: async (opciones: SaveDialogOptions) => {
        preguntas.push(opciones);
        return { canceled: !elegida, filePath: elegida };
      },
    },
  } as unknown as Escritorio;
  registrarReportes(escritorio);
  registrarLegal(escritorio);
});
afterEach(() => rmSync(carpeta, { recursive: true }));

// The ending is removed in any case and added back in lowercase, so "caja.PDF" ends as "caja.pdf".
// Names are cut to 80 characters before the extension, and a blank name or a null request falls
// back to "reporte".
it.each([
  ['reportes:guardar-pdf', { nombre: 'Corte 8/10: caja.PDF' }, 'Corte 8_10_ caja.pdf'],
  ['reportes:guardar-pdf', { nombre: '../../secreto' }, '.._.._secreto.pdf'],
  ['reportes:guardar-pdf', { nombre: 'x'.repeat(100) }, `${'x'.repeat(80)}.pdf`],
  ['reportes:elegir-ruta', { nombre: '  ' }, 'reporte.pdf'],
  ['reportes:elegir-ruta', null, 'reporte.pdf'],
  ['legal:guardar-pdf', { documento: { titulo: 'Aviso: a/b', version: 3 } }, 'Aviso a b (versión 3).pdf'],
])('%s con %j propone "%s"', async (canal, carga, nombre) => {
  expect(await canales.pedir(canal, carga)).toEqual({ ok: false, codigo: 'Cancelado' });
  expect(preguntas[0]?.defaultPath).toBe(nombre);
  expect(abiertas).toBe(0);
});

it('guarda donde se eligió, con su extensión, y no deja ventanas abiertas', async () => {
  // Chosen without an extension: the answer and the file on disk must both carry the added ".pdf".
  elegida = join(carpeta, 'corte');
  const respuesta = await canales.pedir('reportes:guardar-pdf', { documento: { tienda: 'Doña Lupe' } });
  expect(respuesta).toEqual({ ok: true, ruta: `${elegida}.pdf`, nombre: 'corte.pdf' });
  expect(readdirSync(carpeta)).toEqual(['corte.pdf']);
  expect(abiertas).toBe(0);
});

describe('escribir en dos pasos', () => {
  it('solo se puede en la ruta que esa página eligió', async () => {
    // Pages are told apart by object identity, since the handler keys its `WeakMap` by sender; the
    // `id` only helps to read them.
    const [una, otra] = [{ id: 1 }, { id: 2 }];
    elegida = join(carpeta, 'a.pdf');
    await canales.pedir('reportes:elegir-ruta', {}, una);
    const escribir = (ruta: unknown, pagina = una) =>
      canales.pedir('reportes:escribir-pdf', { ruta }, pagina);
    // The route must be the same string that was chosen. The array would turn into the right text
    // and "/./a.pdf" leads to the same file, yet both are refused.
    for (const ruta of [
      '',
      undefined,
      join(carpeta, 'b.pdf'),
      join(carpeta, 'a'),
      [elegida],
      `${carpeta}/./a.pdf`,
    ])
      expect(await escribir(ruta)).toMatchObject({ codigo: 'RutaInvalida' });
    // The route is right but this page never chose it.
    expect(await escribir(elegida, otra)).toMatchObject({ codigo: 'RutaInvalida' });
    expect(readdirSync(carpeta)).toEqual([]);
    expect(await escribir(elegida)).toMatchObject({ ok: true });
  });
});

it('quien lo pidió lo puede detener: no queda archivo ni ventana', async () => {
  const [una, otra] = [{ id: 1 }, { id: 2 }];
  elegida = join(carpeta, 'a.pdf');
  let empezo = () => {};
  const imprimiendo = new Promise<void>((listo) => {
    empezo = listo;
  });
  // Signals that printing began and then never finishes, so only the cancellation can settle the
  // request.
  imprimir = () => {
    empezo();
    return new Promise(() => {});
  };
  const respuesta = canales.pedir('reportes:guardar-pdf', {}, una);
  // Without this wait the notice could arrive before the request has its controller, and would
  // cancel nothing.
  await imprimiendo;
  // Another page has nothing in progress, so its notice must leave the first window alive.
  canales.avisar('reportes:detener', undefined, otra);
  expect(abiertas).toBe(1);
  canales.avisar('reportes:detener', undefined, una);
  expect(await respuesta).toEqual({ ok: false, codigo: 'Cancelado' });
  expect(readdirSync(carpeta)).toEqual([]);
  expect(abiertas).toBe(0);
});

// Both keep the old file, but only the report's answer carries the reason.
it.each([
  ['reportes:guardar-pdf', { ok: false, codigo: 'ErrorPDF', error: 'disco lleno' }],
  ['legal:guardar-pdf', { ok: false, codigo: 'ErrorPDF' }],
])('%s: si no se puede, el reporte anterior sigue ahí', async (canal, respuesta) => {
  elegida = join(carpeta, 'a.pdf');
  writeFileSync(elegida, 'el de ayer');
  imprimir = () => Promise.reject(new Error('disco lleno'));
  expect(await canales.pedir(canal, {})).toEqual(respuesta);
  expect(readFileSync(elegida, 'utf8')).toBe('el de ayer');
  // The temporary file beside the destination must not survive the failure either.
  expect(existsSync(`${elegida}.tmp`)).toBe(false);
  expect(abiertas).toBe(0);
});

// The same code can need different advice: EPERM on `open` speaks of the folder, on `rename` of a
// file in use. A code with no phrase, such as EIO, shows its own message.
it.each([
  ['ENOENT', 'open', 'la carpeta ya no está. Elige otra.'],
  ['ENOSPC', 'write', 'el disco está lleno.'],
  ['EPERM', 'open', 'no hay permiso para escribir ahí. Elige otra carpeta.'],
  ['EPERM', 'rename', 'el archivo está abierto en otro programa. Ciérralo y vuelve a guardar.'],
  ['EIO', 'write', 'EIO: i/o error'],
])('%s al hacer %s se dice: %s', async (code, syscall, error) => {
  elegida = join(carpeta, 'a.pdf');
  // Thrown from printing and not from the disk: the phrase depends on `code` and `syscall`,
  // wherever the error arises.
  imprimir = () => Promise.reject(Object.assign(new Error(`${code}: i/o error`), { code, syscall }));
  expect(await canales.pedir('reportes:guardar-pdf', {})).toEqual({ ok: false, codigo: 'ErrorPDF', error });
});

it('un documento legal lleva sus párrafos y viñetas en orden, sin volverse marcado', () => {
  const parrafos = ['uno', ['a', '<b>', 'c'], 'dos'];
  // One section plus 400 make 401, numbered from 1, so the last one falls outside the limit of
  // 400.
  const html = plantillaLegal({
    titulo: 'T',
    secciones: [{ titulo: 'S', parrafos }, ...Array(400).fill({ titulo: 'x' })],
  });
  expect(html).toContain('<h2>1. S</h2><p>uno</p><ul><li>a</li><li>&lt;b&gt;</li><li>c</li></ul><p>dos</p>');
  expect(html).toContain('400. x');
  expect(html).not.toContain('401. x');
});
