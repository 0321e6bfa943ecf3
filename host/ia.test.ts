/*
 * Exercises the key loader and the local assistant's channels inside a temporary folder that is
 * created before each test and deleted after it. The key tests write env files there. One
 * assistant test writes two small CommonJS modules so the default loader really runs, and the
 * other passes in an engine that always fails.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { cargarEntorno } from './entorno.ts';
import { canalesSimulados } from './escritorio.simulado.ts';
import { registrarIA } from './ia.ts';

let raiz = '';
beforeEach(() => {
  raiz = mkdtempSync(join(tmpdir(), 'tarvi-ia-'));
});
afterEach(() => rmSync(raiz, { recursive: true }));

const escribir = (ruta: string, texto: string) => {
  // The '..' drops the file name, so 'backend/.env' creates `backend`. With `recursive`, a folder
  // that already exists is no error on the second call.
  mkdirSync(join(raiz, ruta, '..'), { recursive: true });
  writeFileSync(join(raiz, ruta), texto);
};

describe('las llaves del asistente local', () => {
  it('lo de afuera gana a .env.local, y .env.local a .env', () => {
    // Mixes both line endings, quotes, spaces around the equals sign and a line without one. An
    // empty value does not count as set, which is why VACIA ends up as 'llena' from the weaker
    // file.
    escribir('backend/.env.local', 'A = "uno"\r\nB=dos\nsin igual\nVACIA=\n');
    escribir('backend/.env', "A=otro\nB=otro\nC='tres'\nVACIA=llena\n");
    const entorno: NodeJS.ProcessEnv = { B: 'de afuera' };
    expect(cargarEntorno(raiz, entorno).cargado).toEqual(['.env.local', '.env']);
    expect(entorno).toEqual({ A: 'uno', B: 'de afuera', C: 'tres', VACIA: 'llena' });
  });

  // The folder has no env files here, so `cargado` is empty. 'DeepSeek ' matches after trimming
  // and lowercasing, while the unknown 'otro' falls back to the AWS pair.
  it.each([
    [{ IA_PROVEEDOR: 'DeepSeek ' }, ['DEEPSEEK_API_KEY']],
    [{ IA_PROVEEDOR: 'openrouter', OPENROUTER_API_KEY: 'x' }, []],
    [{ IA_PROVEEDOR: 'otro', AWS_ACCESS_KEY_ID: 'x' }, ['AWS_SECRET_ACCESS_KEY']],
    [{}, ['AWS_ACCESS_KEY_ID', 'AWS_SECRET_ACCESS_KEY']],
  ])('con %o faltan %o', (entorno, faltan) =>
    expect(cargarEntorno(raiz, entorno)).toEqual({ cargado: [], faltan }),
  );
});

describe('el asistente local', () => {
  it('contesta con lo que dice el motor, que se carga una sola vez', async () => {
    escribir(
      'functions/ia/asistente.js',
      'exports.turnoDeTexto = (p) => ({ texto: p.texto, ok: p.texto !== "" });',
    );
    escribir('functions/ia/analisis.js', 'exports.analizarFinanzas = async ({ datos }) => ({ datos });');
    const { ipcMain, pedir } = canalesSimulados();
    registrarIA({ ipcMain }, raiz, { cargado: [], faltan: ['X'] });
    expect(await pedir('ia:disponible')).toEqual({
      ok: true,
      disponible: false,
      faltan: ['X'],
      modo: 'local',
    });
    expect(await pedir('ia:chatear', { texto: 'hola' })).toEqual({ ok: true, texto: 'hola' });
    // The module's own `ok: false` must win over the `ok: true` the handler starts from.
    expect(await pedir('ia:chatear', { texto: '' })).toMatchObject({ ok: false });
    // Without a payload the engine receives `{}`, so `datos` is undefined, and `toEqual` ignores
    // undefined properties.
    expect(await pedir('ia:analizar')).toEqual({ ok: true });
  });

  it('una falla vuelve con su código y no deja ver el mensaje interno', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const { ipcMain, pedir } = canalesSimulados();
    // Only an error carrying `codigo` may show its message to the page; the TypeError below keeps
    // just its name, and 'llave 1234' must not appear in the reply.
    const conCodigo = Object.assign(new Error('Se acabó el saldo.'), { codigo: 'SinSaldo' });
    registrarIA({ ipcMain }, raiz, { cargado: [], faltan: [] }, async () => ({
      turnoDeTexto: () => Promise.reject(conCodigo),
      analizarFinanzas: () => Promise.reject(new TypeError('llave 1234')),
    }));
    expect(await pedir('ia:chatear')).toEqual({ ok: false, codigo: 'SinSaldo', error: 'Se acabó el saldo.' });
    expect(await pedir('ia:analizar')).toEqual({
      ok: false,
      codigo: 'TypeError',
      error: 'No se pudo hablar con el asistente. Revisa la conexión.',
    });
  });
});
