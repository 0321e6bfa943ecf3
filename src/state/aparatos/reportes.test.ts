/*
 * Follows a device failure from the bridge to support: a call becomes a result, a failed result
 * leaves at most one report per device and code within twelve hours, and the report is read back
 * with leerCola. Bridge answers come from ponerPuente, which replaces the global app, while the
 * reporting code runs as it is. Other cases hand event lists straight to ultimoResultadoAparato.
 */
import { beforeEach, expect, it, test, vi } from 'vitest';
import type { SucesoBitacora } from '../../base/tipos/aparatos.ts';
import { leerCola } from '../incidencias/cola.ts';
import { ultimoResultadoAparato } from './bitacora.ts';
import { interrogarAparato } from './interrogar.ts';
import { ponerPuente } from './puente.prueba.ts';
import { llamarPuenteAparatos, mensajeDeAparato } from './puente.ts';
import { reportarFalloAparato, yaSeReporto } from './reportes.ts';

const HORA = 3_600_000;

// yaSeReporto keeps its notes between calls, so a leftover ticketera|SinRespuesta would turn the
// expected true into false.
beforeEach(() => localStorage.clear());

test('un canal roto es una falla con su frase', async () => {
  // The thrown message has 300 characters and detalle keeps the first 200.
  expect(await llamarPuenteAparatos(() => Promise.reject(new Error('x'.repeat(300))))).toEqual({
    ok: false,
    codigo: 'NoSePudo',
    detalle: 'x'.repeat(200),
  });
  // An answer that is not an object is a failure too, without detalle because nothing was thrown.
  expect(await llamarPuenteAparatos(async () => 'hola' as never)).toEqual({ ok: false, codigo: 'NoSePudo' });
  expect(mensajeDeAparato({ ok: false, codigo: 'FaltaConfigurar', detalle: 'Elige el puerto.' })).toBe(
    'Elige el puerto.',
  );
  // Plain objects inherit toString, so a bare lookup would return a function; Object.hasOwn turns
  // it away and the NoSePudo phrase is used.
  expect(mensajeDeAparato({ codigo: 'toString' as never })).toMatch(/^No se pudo/);
  expect(mensajeDeAparato({ ok: true })).toBe('');
});

test('soporte se entera una vez de cada falla, con lo que pasó y sin el mensaje de los tickets', async () => {
  ponerPuente({
    bitacora: async () => ({
      ok: true,
      sucesos: [
        { ts: 0, aparato: 'ticketera', accion: 'imprimir', ok: false },
        { ts: 0, aparato: 'bascula', accion: 'lectura', kg: 1 },
      ],
    }),
  });
  const fallar = (codigo: 'SinPapel' | 'SinRespuesta') =>
    reportarFalloAparato('ticketera', { ok: false, codigo });
  expect(await fallar('SinPapel')).toBe(false);
  expect(await fallar('SinRespuesta')).toBe(true);
  // Same device and code as the call before, so yaSeReporto stops it.
  expect(await fallar('SinRespuesta')).toBe(false);
  const [reporte, ...mas] = leerCola();
  expect(mas).toEqual([]);
  // ts 0 is midnight UTC, hence 00:00:00; ts, aparato and accion form the prefix and only the
  // remaining fields go into the JSON.
  expect(reporte?.pila).toContain('00:00:00 ticketera/imprimir {"ok":false}');
  expect(reporte?.pila).not.toMatch(/bascula|Gracias/);
  // Eleven hours is still inside the window. The 13-hour call goes last because it notes the key
  // again with its own later time.
  expect(yaSeReporto('ticketera|SinRespuesta', Date.now() + 11 * HORA)).toBe(true);
  expect(yaSeReporto('ticketera|SinRespuesta', Date.now() + 13 * HORA)).toBe(false);
});

it.each<[string, Partial<SucesoBitacora>[], unknown]>([
  [
    'un ticket con la señal adentro',
    [{ accion: 'imprimir', cajon: 0, ok: false, codigo: 'SinPapel' }],
    'SinPapel',
  ],
  ['un ticket sin señal', [{ accion: 'imprimir', cajon: null, ok: false }], undefined],
  ['el último que dice algo', [{ aparato: 'cajon', accion: 'abrir', ok: true }, { accion: 'estado' }], null],
])('cómo le fue al cajón: %s', (_, sucesos, codigo) => {
  // The spread comes last so that a row can name another aparato, as the drawer's own event does.
  const completos = sucesos.map((suceso, ts) => ({ ts, aparato: 'ticketera', accion: '', ...suceso }));
  expect(ultimoResultadoAparato(completos as SucesoBitacora[], 'cajon')?.codigo).toBe(codigo);
});

test('un plato que se mueve no es una báscula descompuesta', () => {
  const sucesos = [{ accion: 'conecto' }, { accion: 'lectura', kg: null, aviso: 'movimiento' }];
  const deLaBascula = sucesos.map((suceso, ts) => ({ ts, aparato: 'bascula' as const, ...suceso }));
  expect(ultimoResultadoAparato(deLaBascula, 'bascula')).toMatchObject({ bien: true });
});

test('un aparato que nadie conoce se interroga, y su ficha queda con folio', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const ficha = { aparato: 'bascula', motivo: 'BasculaIlegible', nombre: 'Rhino', via: 'por USB' };
  ponerPuente({ interrogar: async () => ({ ok: true, ficha }) });
  const reporte = await interrogarAparato('bascula', { motivo: 'BasculaIlegible' });
  expect(reporte).toEqual({
    ok: true,
    folio: expect.stringMatching(/^AP-/),
    nombre: 'Rhino',
    via: 'por USB',
  });
  expect(leerCola()[0]?.mensaje).toBe('No está en el catálogo · bascula: BasculaIlegible («Rhino»)');
});
