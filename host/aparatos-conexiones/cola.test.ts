/*
 * Tests the Windows print queue against a Node script that stands in for powershell.exe. Each test
 * gets a temporary SystemRoot holding that script, and process.platform is made to say win32. The
 * real queue code then starts the script, which answers by printer name and logs its start and the
 * lines it reads to a file. The tests check both the answers and that log.
 */
import { chmodSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { crearColaDeWindows } from './index.ts';

/** Un "PowerShell" que contesta según la impresora y anota cada arranque y cada renglón que lee. */
const POWERSHELL = `#!${process.execPath}
const { appendFileSync } = require('node:fs');
const { join } = require('node:path');
const anotar = (texto) => appendFileSync(join(process.env.SystemRoot, 'renglones'), texto + '\\n');
anotar('arrancó');
const decir = (texto) => process.stdout.write(texto);
const de = (b64 = '') => Buffer.from(b64, 'base64').toString();
if (process.env.ARRANQUE !== 'nunca') decir('un aviso cualquiera\\r\\nLISTO\\r\\n');
const pausa = () => new Promise((seguir) => setTimeout(seguir, 10));
(async () => {
  for await (const renglon of require('node:readline').createInterface({ input: process.stdin })) {
    anotar(renglon);
    const [n, orden, uno] = renglon.split('|');
    const impresora = de(orden.length === 1 ? uno : orden);
    if (impresora === 'muda') continue;
    if (impresora === 'muere') { process.stderr.write('se rompió'); await pausa(); process.exit(3); }
    if (impresora === 'no está') decir(n + '|ABRIR:1801\\r\\n');
    else if (orden === 'E') decir(n + '|EST:{"sinPapel":true,"trabajos":2}\\r\\n');
    else if (orden === 'T') decir(n + '|SALIO\\r\\n');
    else {
      // Otra respuesta que llega tarde, y la buena en dos pedazos.
      decir('999|OK:1\\r\\n' + n + '|O');
      await pausa();
      decir('K:' + de(uno).length + '\\r\\n');
    }
  }
})();
`;

/**
 * Kept whole so afterEach can restore it. process.platform is read-only, so it has to be
 * redefined, not assigned.
 */
const plataforma = Object.getOwnPropertyDescriptor(process, 'platform')!;
let windows: string;

beforeEach(() => {
  windows = mkdtempSync(join(tmpdir(), 'tarvi-windows-'));
  // Has to match the path the queue code builds from SystemRoot.
  const carpeta = join(windows, 'System32/WindowsPowerShell/v1.0');
  mkdirSync(carpeta, { recursive: true });
  writeFileSync(join(carpeta, 'powershell.exe'), POWERSHELL);
  chmodSync(join(carpeta, 'powershell.exe'), 0o755);
  process.env.SystemRoot = windows;
  Object.defineProperty(process, 'platform', { ...plataforma, value: 'win32' });
});

afterEach(() => {
  delete process.env.SystemRoot;
  delete process.env.ARRANQUE;
  Object.defineProperty(process, 'platform', plataforma);
  rmSync(windows, { recursive: true });
});

const renglones = () => readFileSync(join(windows, 'renglones'), 'utf8').trim().split('\n');
const abrir = (plazos = {}) => crearColaDeWindows({ carpeta: windows, ...plazos });

// The requests are numbered 1, 2 and 3 in call order. For the first, the script sends a reply
// numbered 999, which is dropped because nobody waits for it, then '1|O' and 'K:5' separately,
// which must be joined into OK:5.
it('todas las peticiones van por un solo proceso, y los nombres llegan enteros', async () => {
  const cola = abrir();
  expect(
    await Promise.all([
      cola.enviar('Señal|ñ', Buffer.from('12345')),
      cola.estado('Caja'),
      cola.sigue('Caja', 7),
    ]),
  ).toEqual([5, { sinPapel: true, trabajos: 2 }, false]);
  const [arranque, envio, , sigue] = renglones();
  expect(arranque).toBe('arrancó');
  expect(Buffer.from(envio!.split('|')[1]!, 'base64').toString()).toBe('Señal|ñ');
  expect(sigue).toMatch(/^3\|T\|.+\|7$/);
  // The script file must begin with the UTF-8 mark.
  expect(readFileSync(join(windows, 'tarvi-cola-de-impresion.ps1'), 'utf8')).toMatch(/^\ufeff#/);
  await expect(cola.enviar('no está', Buffer.from('x'))).rejects.toMatchObject({
    codigo: 'ImpresoraNoExiste',
    detalle: 'ABRIR:1801',
  });
  cola.cerrar();
});

it('si muere a media impresión fallan los que esperaban, y la siguiente petición lo levanta', async () => {
  const cola = abrir();
  // Starts the process first, so both requests below are waiting in it when it exits with code 3.
  // The last request then has to start a second one, hence two 'arrancó' lines.
  await cola.estado('Caja');
  const falla = { codigo: 'SinColaDeWindows', detalle: 'PowerShell terminó (3) se rompió' };
  await Promise.all([
    expect(cola.enviar('muda', Buffer.from('x'))).rejects.toMatchObject(falla),
    expect(cola.enviar('muere', Buffer.from('x'))).rejects.toMatchObject(falla),
  ]);
  expect(await cola.enviar('Caja', Buffer.from('xy'))).toBe(2);
  expect(renglones().filter((renglon) => renglon === 'arrancó')).toHaveLength(2);
  cola.cerrar();
});

it('lo que no contesta se suelta, y cerrar no deja a nadie esperando', async () => {
  // The 50 ms limit reaches enviar, which sets none of its own. estado asks for 8000 ms, so it is
  // still waiting when cerrar runs.
  const cola = abrir({ plazoTrabajo: 50 });
  await cola.estado('Caja');
  await expect(cola.enviar('muda', Buffer.from('x'))).rejects.toMatchObject({ codigo: 'SinRespuesta' });
  const espera = expect(cola.estado('muda')).rejects.toMatchObject({ detalle: 'se cerró' });
  // Four lines are the start plus three requests. Waiting for the fourth ensures the last request
  // is registered before closing; otherwise cerrar would have nothing to reject.
  await expect.poll(() => renglones().length).toBe(4);
  cola.cerrar();
  await espera;
});

it('sin PowerShell se dice por qué', async () => {
  process.env.ARRANQUE = 'nunca';
  await expect(abrir({ plazoArranque: 50 }).estado('Caja')).rejects.toMatchObject({
    codigo: 'SinColaDeWindows',
    detalle: 'PowerShell no arrancó a tiempo',
  });
  // No program exists under this folder, so starting it fails at once instead of timing out.
  process.env.SystemRoot = join(windows, 'otra');
  await expect(abrir().estado('Caja')).rejects.toMatchObject({ codigo: 'SinColaDeWindows' });
  // Needs a host that is not Windows, since the real platform is back.
  Object.defineProperty(process, 'platform', plataforma);
  await expect(abrir().estado('Caja')).rejects.toMatchObject({ codigo: 'SoloEnWindows' });
});
