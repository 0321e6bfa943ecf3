/*
 * Tests the two channels that pass text from the page to the computer: copying and opening
 * WhatsApp. `conectar` registers both over simulated channels with one fake receiver, so each case
 * can check the reply and also whether anything really went out.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { canalesSimulados } from './escritorio.simulado.ts';
import type { Escritorio } from './escritorio.ts';
import { registrarMensajeria } from './mensajeria.ts';
import { registrarPortapapeles } from './portapapeles.ts';

beforeEach(() => void vi.spyOn(console, 'warn').mockImplementation(() => {}));

/**
 * With `falla`, the clipboard and the link opener both reject with that error.
 */
function conectar(falla?: Error) {
  const canales = canalesSimulados();
  const recibidos: string[] = [];
  const recibir = async (texto: string) => {
    if (falla) throw falla;
    recibidos.push(texto);
  };
  const escritorio = {
    ipcMain: canales.ipcMain,
    clipboard: { writeText: recibir },
    shell: { openExternal: recibir },
  } as unknown as Escritorio;
  registrarPortapapeles(escritorio);
  registrarMensajeria(escritorio);
  return { ...canales, recibidos };
}

// The limit is inclusive: 5000 characters pass and 5001 do not. Values of other types are refused,
// not converted, or `['a']` would be copied as 'a'.
it.each([
  ['x'.repeat(5000), true],
  ['x'.repeat(5001), false],
  ['', false],
  [5, false],
  [null, false],
  [['a'], false],
])('copiar %#: %s', async (texto, copia) => {
  const { pedir, recibidos } = conectar();
  const respuesta = await pedir('portapapeles:copiar', texto);
  expect(respuesta).toEqual(copia ? { ok: true } : { ok: false, codigo: 'TextoInvalido' });
  expect(recibidos).toEqual(copia ? [texto] : []);
});

it.each([
  ['https://wa.me/5215512345678?text=Hola%20Lupe', true],
  ['https://otro.web.whatsapp.com/', true],
  ['http://wa.me/52', false],
  ['file:///wa.me/', false],
  ['https://wa.me.ejemplo.mx/52', false],
  ['https://ejemplo.mx/wa.me', false],
  ['https://ejemplowa.me/', false],
  ['https://wa.me@ejemplo.mx/', false],
  ['javascript:alert(1)//wa.me', false],
  ['calc.exe', false],
  [{ toString: 1 }, false],
  [undefined, false],
])('WhatsApp %#: %s', async (enlace, abre) => {
  const { pedir, recibidos } = conectar();
  const respuesta = await pedir('mensajeria:abrir-whatsapp', enlace);
  expect(respuesta).toEqual(abre ? { ok: true } : { ok: false, codigo: 'URLNoPermitida' });
  // The accepted links are already in normalized form, so the `href` that is opened equals the
  // text sent.
  expect(recibidos).toEqual(abre ? [enlace] : []);
});

it('lo que la computadora rechaza vuelve con su código', async () => {
  const { pedir } = conectar(new Error('ocupado'));
  expect(await pedir('portapapeles:copiar', 'a')).toEqual({
    ok: false,
    codigo: 'NoSePudoCopiar',
    motivo: 'ocupado',
  });
  expect(await pedir('mensajeria:abrir-whatsapp', 'https://wa.me/52')).toMatchObject({
    codigo: 'NoSePudoAbrir',
  });
});
