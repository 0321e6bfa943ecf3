/*
 * Exercises what comes back after a failure, a reload or a power cut, first on the pure decision
 * and then on whole pages. A page load is imitated by dropping the modules and importing them
 * again: what lived in memory is lost, and what reached localStorage or the fake IndexedDB
 * remains. Putting an older record back in localStorage leaves the disk copy ahead, as a power cut
 * would.
 */
import 'fake-indexeddb/auto';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { decidirRecuperacion, type RegistroDeRecuperacion } from './decision.ts';

const CLAVE = 'tarvi.recuperacion.v1';
const AHORA = new Date(2026, 11, 21, 10).getTime();
const hace = (minutos: number) => AHORA - minutos * 60_000;
const COLGADA = { motivo: 'colgada', ts: hace(0.1) };
const PEDIDA = { motivo: 'Inventario', ts: hace(0.01) };

const abierto: RegistroDeRecuperacion = {
  modulo: 'inventario',
  ventana: { id: 'merma', titulo: 'Registrar merma' },
  borradores: { merma: { prodId: 'p1' } },
  ts: hace(1),
};

// Expected objects name just the fields that matter to the case; null means there is no failure to
// return from. Limits are strict: a record exactly 20 minutes old is already too old, and with a
// limit of 45 seconds, a crash 30 seconds after the last recovery (0.5) counts as a repeat, but
// one after 48 (0.8) does not.
test.each<[string, Partial<RegistroDeRecuperacion>, typeof COLGADA | null, object | null]>([
  ['sin falla', {}, null, null],
  ['el programa la vio colgada', {}, COLGADA, { motivo: 'colgada', desdeVentana: true, intentos: 1 }],
  ['se cayó sin decir por qué', {}, { motivo: '', ts: 1 }, { motivo: 'ventana', desdeVentana: true }],
  [
    'la pidió la pantalla de falla',
    { recuperar: PEDIDA },
    null,
    { motivo: 'Inventario', desdeVentana: false, ventana: abierto.ventana, borradores: abierto.borradores },
  ],
  ['lo guardado es de hace 20 minutos', { recuperar: PEDIDA, ts: hace(20) }, COLGADA, null],
  [
    'se volvió a caer enseguida',
    { recuperadoEn: hace(0.5), intentos: 1 },
    COLGADA,
    { modulo: 'inventario', ventana: null, borradores: {}, intentos: 2 },
  ],
  [
    'se volvió a caer más tarde',
    { recuperadoEn: hace(0.8), intentos: 2 },
    COLGADA,
    { ventana: abierto.ventana, intentos: 1 },
  ],
])('después de una falla: %s', (_, registro, marca, esperada) => {
  const decision = decidirRecuperacion({ ...abierto, ...registro }, marca, AHORA);
  if (esperada) expect(decision.falla).toMatchObject(esperada);
  else expect(decision.falla).toBeNull();
  // Even a record too old to return to must lose the request, or the next load would find it
  // again.
  expect(decision.registro).not.toHaveProperty('recuperar');
});

/** Otra carga de la página, con lo que quedó guardado en la computadora; en un apagón, la anterior no se despide. */
async function recargar({ apagon = false } = {}) {
  // Leaving writes the page's id as `cerrada`. Earlier pages still listen and save too, in the
  // order they loaded, so the newest one's record is what stays.
  if (!apagon) window.dispatchEvent(new Event('pagehide'));
  vi.resetModules();
  return { ...(await import('./registro.ts')), ...(await import('./recuperado.ts')) };
}
const escrito = () => JSON.parse(localStorage.getItem(CLAVE) ?? '{}');

beforeEach(() => {
  localStorage.clear();
  vi.useFakeTimers({ now: AHORA });
});
afterEach(() => vi.useRealTimers());

test('el ticket vuelve una sola vez, y solo si es de hace menos de tres horas', async () => {
  const antes = await recargar();
  antes.anotarRecuperacion('carrito', [{ uid: 'l1' }]);
  antes.anotarRecuperacion('espera', []);
  vi.advanceTimersByTime(349);
  expect(escrito()).not.toHaveProperty('carrito');
  vi.advanceTimersByTime(1);

  vi.advanceTimersByTime(2 * 60 * 60_000);
  const despues = await recargar();
  expect(despues.tomarCarritoRecuperado()).toEqual([{ uid: 'l1' }]);
  expect(despues.tomarCarritoRecuperado()).toBeNull();
  expect(despues.tomarEsperaRecuperada()).toBeNull();
  // Taking the ticket did not erase it from the record; at three hours and 350 ms, its age alone
  // keeps it back.
  vi.advanceTimersByTime(60 * 60_000);
  expect((await recargar()).tomarCarritoRecuperado()).toBeNull();
});

test('lo tecleado en una ventana vuelve a ella después de la falla', async () => {
  const antes = await recargar();
  antes.anotarBorrador('merma', { prodId: 'p1' });
  antes.anotarBorrador('conteo', { texto: '4' });
  antes.anotarBorrador('merma');
  antes.pedirRecuperacion('x'.repeat(300));

  const despues = await recargar();
  expect(despues.recuperacionDeFalla).toMatchObject({
    motivo: 'x'.repeat(200),
    ventana: { id: 'conteo', titulo: 'Pesar o contar' },
  });
  expect(despues.tomarBorrador('merma')).toBeNull();
  expect(despues.tomarBorrador('conteo')).toEqual({ texto: '4' });
  expect(despues.tomarBorrador('conteo')).toBeNull();
  expect((await recargar()).recuperacionDeFalla).toBeNull();
});

test('lo tecleado vuelve después de un apagón, aunque nada de esa página llegara a la memoria local', async () => {
  vi.useRealTimers();
  const conConteo = async (texto: string) => {
    // Taken before the new page exists, so putting it back later removes everything that page
    // wrote to localStorage.
    const viejo = localStorage.getItem(CLAVE) ?? '';
    const pagina = await recargar();
    pagina.anotarRecuperacion('modulo', 'inventario');
    pagina.anotarBorrador('conteo', { texto });
    pagina.guardarRecuperacion();
    await vi.waitFor(async () => {
      const { ventanaFirme } = await import('./apagon.ts');
      expect((await ventanaFirme.leer())?.borradores).toEqual({ conteo: { texto } });
    });
    return viejo;
  };

  localStorage.setItem(CLAVE, await conConteo('4'));
  // Se va dos veces seguidas.
  await (await recargar({ apagon: true })).interrumpidaPorApagon;
  // The first load put its own page id on the disk copy, and that page never said goodbye either,
  // so the copy still counts.
  const despues = await recargar({ apagon: true });
  expect(await despues.interrumpidaPorApagon).toMatchObject({
    modulo: 'inventario',
    ventana: { id: 'conteo' },
  });
  // The draft arrives together with the promise awaited above; asked for earlier, it would be
  // null.
  expect(despues.tomarBorrador('conteo')).toEqual({ texto: '4' });

  // Quien cierra la ventana ya no espera volver a ella, ni aunque después se vaya la luz.
  await conConteo('5');
  // The page said goodbye, so its id matches `cerrada` and this load forgets the disk copy; the
  // power cut that follows has nothing to bring back.
  expect(await (await recargar()).interrumpidaPorApagon).toBeNull();
  expect(await (await recargar({ apagon: true })).interrumpidaPorApagon).toBeNull();

  // Con Ctrl+R nadie se fue.
  await conConteo('6');
  vi.spyOn(performance, 'getEntriesByType').mockReturnValue([{ type: 'reload' } as never]);
  expect(await (await recargar()).interrumpidaPorApagon).toMatchObject({ ventana: { id: 'conteo' } });
  await conConteo('7');
  // 25 minutes fits the three hours allowed after a power cut, but not the 20 minutes allowed
  // after a reload. Just the date is faked, so the disk keeps working.
  vi.useFakeTimers({ now: Date.now() + 25 * 60_000, toFake: ['Date'] });
  expect(await (await recargar()).interrumpidaPorApagon).toBeNull();
  vi.restoreAllMocks();
});

test('después de un apagón vuelve el ticket con lo último que se pasó, y no el que ya se había cobrado', async () => {
  vi.useFakeTimers({ now: AHORA, toFake: ['Date'] });
  const alDisco = async (carrito: unknown[]) => {
    const { ticketsFirmes } = await import('./apagon.ts');
    await vi.waitFor(async () => expect((await ticketsFirmes.leer())?.carrito).toEqual(carrito));
  };
  const encender = async () => {
    const pagina = await recargar({ apagon: true });
    await pagina.recordarTickets();
    return pagina;
  };
  const antes = await recargar();
  antes.anotarRecuperacion('carrito', [{ uid: 'l1' }]);
  antes.guardarRecuperacion();
  const loQueAlcanzo = localStorage.getItem(CLAVE)!;
  // Puso en hora la computadora.
  vi.setSystemTime(hace(5));
  // Its time is five minutes older than the first change, but its change count is one higher, and
  // the count decides which copy is newer.
  antes.anotarRecuperacion('carrito', [{ uid: 'l1' }, { uid: 'l2' }]);
  await alDisco([{ uid: 'l1' }, { uid: 'l2' }]);
  localStorage.setItem(CLAVE, loQueAlcanzo);

  const despues = await encender();
  expect(despues.tomarCarritoRecuperado()).toEqual([{ uid: 'l1' }, { uid: 'l2' }]);

  despues.anotarRecuperacion('carrito', []);
  await alDisco([]);
  localStorage.setItem(CLAVE, loQueAlcanzo);
  // The empty ticket on disk has the higher count, so it displaces the old l1 from localStorage.
  expect((await encender()).tomarCarritoRecuperado()).toBeNull();
});
