/*
 * Checks the failure-report queue from fingerprint and noise filter through storage, merging and
 * upload, plus the stack that names where the user is. The cloud and the legal acceptance are
 * mocked, and each test steers them through two hoisted objects. Time is faked, so an upload
 * scheduled by a report runs only when a test advances the timers or calls subirIncidencias
 * itself. Storage is cleared before each test, but the list of delivered reports lives in module
 * memory, so tests that deliver use messages of their own.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { esRuido, firmaDe, leerCola, reportarIncidencia, subirIncidencias } from './incidencias.ts';
import { abrirZona, ponerModulo, zonaActual } from './lugar.ts';

/** Lo que contesta la nube por cada reporte; sin respuesta, se queda esperando. */
const nube = vi.hoisted(() => ({
  llegaron: [] as string[],
  contesta: (_: string): Promise<void> => Promise.resolve(),
}));
/**
 * While true, uploads scheduled by a report return 0 and leave the queue intact. The setup turns
 * it on, and tests that want deliveries turn it off.
 */
const legal = vi.hoisted(() => ({ falta: false }));

vi.mock('../legal/aceptacion.ts', () => ({ faltaAceptar: () => legal.falta, alCambiarAceptacion: vi.fn() }));
vi.mock('../nube/subida.ts', () => ({
  plataforma: () => 'Electron 45',
  quienSube: async () => ({ tiendaId: 't1' }),
  // Waits for the answer before recording, so a rejected report never shows up in llegaron. The
  // count is the one sent, not what the queue holds by then.
  subirDocumento: async (_: string, datos: { mensaje: string; repeticiones: number }) => {
    await nube.contesta(datos.mensaje);
    nube.llegaron.push(`${datos.mensaje} ×${datos.repeticiones}`);
  },
}));

const MINUTO = 60_000;
const enCola = () => leerCola().map(({ mensaje, repeticiones }) => `${mensaje} ×${repeticiones}`);
/**
 * The upload loop looks only at the code: permission-denied drops that report and goes on, while
 * any other code ends the pass.
 */
const falla = (codigo: string) => Promise.reject(Object.assign(new Error(codigo), { code: codigo }));

beforeEach(() => {
  // The merge windows compare Date.now() values, so the clock has to be faked together with the
  // timers.
  vi.useFakeTimers({ now: new Date(2026, 11, 21, 10) });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  localStorage.clear();
  legal.falta = true;
  nube.llegaron.length = 0;
  nube.contesta = () => Promise.resolve();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('dos fallas que solo cambian de número son la misma', () => {
  // Only the first line counts, in lower case and with each run of digits turned into #, so both
  // sides hash "caja|renglón #".
  expect(firmaDe('Caja', 'Renglón 12\n  en x')).toBe(firmaDe('caja', 'renglón 9'));
  expect(firmaDe('Caja', 'Renglón 12')).not.toBe(firmaDe('Fiado', 'Renglón 12'));
  // La del mismo texto en cualquier otra versión de Tarvi: soporte las junta por ella.
  expect(firmaDe('a', '')).toBe('lyjy0g');
});

// Columns are message, online and expected noise. A chunk that fails to load is noise only while
// offline; with internet it is a real failure.
test.each<[string, boolean, boolean]>([
  ['ResizeObserver loop completed with undelivered notifications.', true, true],
  ['Failed to get document because the client is offline.', true, true],
  ['Loading chunk 7 failed', true, false],
  ['Loading chunk 7 failed', false, true],
  ['x is not a function', false, false],
  ['', true, true],
])('"%s" con internet %s: ¿es ruido?', (mensaje, enLinea, ruido) => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(enLinea);
  expect(esRuido(mensaje)).toBe(ruido);
});

// The merge window is 10 minutes for leve and 1 for grave, so each row tests just inside and just
// outside it.
test.each([
  ['leve', 9, 11],
  ['grave', 0.9, 1.1],
] as const)('una falla %s se junta con la de hace poco', (gravedad, poco, mucho) => {
  const reportar = () => reportarIncidencia({ gravedad, mensaje: 'se rompió', donde: 'Caja' });
  expect(reportar()).toMatchObject({ gravedad, donde: 'Caja', repeticiones: 1 });
  vi.advanceTimersByTime(poco * MINUTO);
  expect(reportar()).toBeNull();
  expect(enCola()).toEqual(['se rompió ×2']);
  // A repeat does not renew the time of the first one. For leve this lands 11 minutes after the
  // first report, past the window, even though the repeat was only 2 minutes ago.
  vi.advanceTimersByTime((mucho - poco) * MINUTO);
  expect(reportar()).not.toBeNull();
  expect(enCola()).toEqual(['se rompió ×2', 'se rompió ×1']);
});

test('caben treinta; un reporte sin mensaje también cuenta', () => {
  // Each place is a different letter, so no two reports merge. Saving keeps the last 30, which
  // pushes out "a" and leaves "b" first.
  for (let i = 0; i < 31; i++)
    reportarIncidencia({ mensaje: 'x', donde: 'abcdefghijklmnopqrstuvwxyzñáéíóú'[i] });
  expect(leerCola().map((i) => i.donde)).toHaveLength(30);
  expect(leerCola()[0]?.donde).toBe('b');
  // A missing message gets its default before the noise check; an explicit empty string would be
  // discarded as noise.
  expect(reportarIncidencia({ pila: 'en cobrar' })).toMatchObject({ mensaje: 'Falla sin mensaje' });
});

test('nada sale antes de aceptar el aviso; después, en orden y hasta el primero que no llegue', async () => {
  for (const mensaje of ['uno', 'prohibido', 'dos', 'tarda', 'tres']) reportarIncidencia({ mensaje });
  await vi.runOnlyPendingTimersAsync();
  expect(await subirIncidencias()).toBe(0);
  expect(leerCola()).toHaveLength(5);

  legal.falta = false;
  nube.contesta = (mensaje) =>
    mensaje === 'prohibido'
      ? falla('permission-denied')
      : mensaje === 'tarda'
        ? falla('')
        : Promise.resolve();
  // "uno" and "dos" arrive; "prohibido" is removed without being counted; "tarda" stops the pass,
  // so "tres" is not even tried and both stay queued.
  expect(await subirIncidencias()).toBe(2);
  expect(nube.llegaron).toEqual(['uno ×1', 'dos ×1']);
  expect(enCola()).toEqual(['tarda ×1', 'tres ×1']);
});

test('una falla que no para de repetirse junta sus repeticiones en un solo reporte más', async () => {
  legal.falta = false;
  // The first report goes out at once. The second enters the queue but schedules no upload because
  // its twin was just delivered, and the next three add to it: 1 sent plus 4 waiting.
  for (let i = 0; i < 5; i++) {
    reportarIncidencia({ mensaje: 'otra vez' });
    await vi.runOnlyPendingTimersAsync();
  }
  expect(nube.llegaron).toEqual(['otra vez ×1']);
  expect(await subirIncidencias()).toBe(1);
  expect(nube.llegaron).toEqual(['otra vez ×1', 'otra vez ×4']);
  expect(leerCola()).toEqual([]);
});

test('lo que se repite mientras un reporte sale va en otro, con su propia cuenta', async () => {
  legal.falta = false;
  const primera = reportarIncidencia({ mensaje: 'lenta' })!;
  // Replaces itself first, then repeats the failure in the middle of the upload. The queued copy
  // reaches 2 while the one being sent says 1, so 2 - 1 = 1 stays behind under a new id.
  nube.contesta = async () => {
    nube.contesta = () => Promise.resolve();
    reportarIncidencia({ mensaje: 'lenta' });
  };
  expect(await subirIncidencias()).toBe(1);
  expect(enCola()).toEqual(['lenta ×1']);
  expect(leerCola()[0]?.id).not.toBe(primera.id);
});

test('si la nube rechaza uno que ya había salido, es que llegó', async () => {
  legal.falta = false;
  reportarIncidencia({ mensaje: 'sin respuesta' });
  nube.contesta = () => falla('');
  // The failure without a code leaves the report queued and remembers its id. That memory is what
  // makes the later permission-denied count as delivered instead of reaching console.error.
  expect(await subirIncidencias()).toBe(0);
  nube.contesta = () => falla('permission-denied');
  expect(await subirIncidencias()).toBe(1);
  expect(leerCola()).toEqual([]);
  expect(console.error).not.toHaveBeenCalled();
});

test('el lugar es la ventana de encima, se cierren en el orden que sea', () => {
  expect(zonaActual().donde).toBe('la pantalla principal');
  ponerModulo('Inventario');
  const cerrarAbajo = abrirZona('Reabastecer');
  const cerrarArriba = abrirZona('Elegir producto');
  expect(zonaActual()).toEqual({
    donde: 'Elegir producto',
    modulo: 'Inventario',
    ventana: 'Elegir producto',
  });
  // Closing removes that window's own entry, not the top one, so the window above still names the
  // place.
  cerrarAbajo();
  expect(zonaActual().donde).toBe('Elegir producto');
  cerrarArriba();
  expect(zonaActual()).toEqual({ donde: 'Inventario', modulo: 'Inventario', ventana: null });
});
