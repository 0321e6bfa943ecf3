/*
 * Checks the open session, the offline lockout and the offline passwords, all through one module
 * that gathers them. Each test loads that module afresh, so what it knows must come back from
 * storage, as on a real page load. The session itself lives in `sessionStorage`, while the
 * heartbeat, the failure count and the password verifiers live in `localStorage`; clearing only
 * the former stands for closing the window. The clock is faked before each test, so times can be
 * compared exactly, and two tests return to the real one.
 */
import 'fake-indexeddb/auto';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { abrirNube, PUERTOS_LIBRES } from '../../../plataforma/nube/index.ts';
import { usarNube } from '../../../plataforma/nube/nube.prueba.ts';
import type { AccesoEnSesion } from '../../base/tipos/accesos.ts';

const LUIS: AccesoEnSesion = { id: 'a1', nombre: 'Luis', rol: 'dueno', correo: '', telefono: '' };

/** Carga la página de nuevo: con `cerrada`, como quien cerró la ventana y la volvió a abrir. */
async function recargar({ cerrada = false } = {}) {
  if (cerrada) sessionStorage.clear();
  // The session is read while its module is evaluated; without this the import would return the
  // cached instance, with its memory intact.
  vi.resetModules();
  return import('./sesionDeAcceso.ts');
}

beforeEach(() => {
  // Con `setImmediate` de verdad: lo que una prueba dejó escribiéndose en el disco termina.
  vi.useFakeTimers({
    now: new Date('2026-12-21T18:00:00Z'),
    toFake: ['Date', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'],
  });
  localStorage.clear();
  sessionStorage.clear();
  history.replaceState(null, '', '/');
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
  // Puts back `Storage.prototype.setItem`, which one test makes throw; left that way, it would
  // break saving in later tests.
  vi.restoreAllMocks();
});

test('la sesión sigue al recargar', async () => {
  let pagina = await recargar();
  pagina.iniciarSesion({ acceso: LUIS, token: 'pase', modo: 'en línea', tiendaId: 't1' });
  // Only the email is passed: the access is merged field by field, so the name must survive.
  pagina.tocarSesion({ aviso: 'cerrar', acceso: { correo: 'luis@t.mx' } });
  const antes = pagina.sesionActual();
  expect(antes).toMatchObject({ sesionId: expect.stringMatching(/^ses_/), acceso: { nombre: 'Luis' } });
  pagina = await recargar();
  // `desde` is stored as JSON text and has to come back as an equal `Date`.
  expect(pagina.sesionActual()).toEqual(antes);
  // The heartbeat is stored too, but it is collected as orphaned only when the window has no
  // session.
  expect(pagina.sesionHuerfana()).toBeNull();
  pagina.terminarSesion();
  expect((await recargar()).sesionActual()).toBeNull();
});

test('una ventana cerrada con la sesión abierta deja su rastro una sola vez', async () => {
  let pagina = await recargar();
  pagina.iniciarSesion({ acceso: LUIS, token: 'pase', modo: 'en línea', tiendaId: 't1' });
  const { sesionId } = pagina.sesionActual()!;
  // Beats come every 60 s, so 150 s gives them at 18:01 and 18:02; the last 30 s leave no trace.
  vi.advanceTimersByTime(150_000);
  pagina = await recargar({ cerrada: true });
  expect(pagina.sesionActual()).toBeNull();
  const visto = Date.parse('2026-12-21T18:02:00Z');
  expect(pagina.sesionHuerfana()).toEqual({ sesionId, token: 'pase', tiendaId: 't1', visto });
  // Collecting the trace also erases it, so a second opening finds nothing.
  expect((await recargar({ cerrada: true })).sesionHuerfana()).toBeNull();
});

test('con la hora de esta computadora mal, la entrada y la salida llevan la de la tienda', async () => {
  localStorage.setItem('tarvi.reloj.desfase', String(3 * 3_600_000));
  let pagina = await recargar();
  pagina.iniciarSesion({ acceso: LUIS, modo: 'en línea' });
  const enLaTienda = new Date('2026-12-21T21:00:00Z');
  expect(pagina.sesionActual()?.desde).toEqual(enLaTienda);
  pagina = await recargar({ cerrada: true });
  expect(pagina.sesionHuerfana()?.visto).toBe(enLaTienda.getTime());
});

test('sin dónde guardar, la sesión vive en la memoria', async () => {
  const pagina = await recargar();
  // Fails only after loading. The new session still reaches memory, because `cambiar` sets the
  // live value after trying to save.
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new Error('lleno');
  });
  pagina.iniciarSesion({ acceso: LUIS, modo: 'sin conexión' });
  expect(pagina.sesionActual()).toMatchObject({ token: null, recuperacion: false });
});

test('al cambiar de tienda termina la sesión de la anterior', async () => {
  vi.useRealTimers();
  const nube = await abrirNube({ puertos: PUERTOS_LIBRES });
  const pagina = await recargar();
  // Imported after the reload to share its module instances; an earlier instance would not notify
  // this page's session of the change.
  const { comprobarIdentidad } = await import('../nube/identidad.ts');
  const { entrarConLlave } = await import('../nube/llave.ts');
  pagina.iniciarSesion({ acceso: LUIS, modo: 'sin conexión', tiendaId: 't1' });
  // Mientras no se sepa de qué tienda es el equipo, la sesión sigue.
  expect((await comprobarIdentidad()).ok).toBe(false);
  expect(pagina.sesionActual()).not.toBeNull();

  usarNube(nube);
  await entrarConLlave(nube.crearTienda({ id: 't2' }).llave);
  await comprobarIdentidad();
  expect(pagina.sesionActual()).toBeNull();
  // Ask the same page: the orphan is held in memory, and ending the session clears the stored
  // heartbeat.
  expect(pagina.sesionHuerfana()).toMatchObject({ tiendaId: 't1' });
  await nube.cerrar();
});

test('sin conexión entra quien ya había entrado, con su contraseña vigente', async () => {
  const { guardarVerificador, hayVerificadores, verificarSinConexion } = await recargar();
  expect(hayVerificadores('t1')).toBe(false);
  await guardarVerificador('t1', 'luis', 'camión', 1);
  await guardarVerificador('t1', 'ana', 'ana-1');
  expect(hayVerificadores('t1')).toBe(true);
  expect(localStorage.getItem('tarvi.verificadores.t1')).not.toContain('ana-1');
  const entrar = (contrasena: string, cambiosContrasena = 1, activo = true) =>
    verificarSinConexion('t1', contrasena, [{ id: 'luis', cambiosContrasena, activo }, { id: 'ana' }]);
  // Here the accent is a separate character; NFC normalization makes both spellings derive the
  // same hash.
  expect((await entrar('camio\u0301n'))?.id).toBe('luis');
  expect((await entrar('ana-1'))?.id).toBe('ana');
  // The list counts 2 password changes and the verifier carries 1, so the old password no longer
  // works.
  expect(await entrar('camión', 2)).toBeNull();
  // Después de un apagón la lista puede venir atrasada: cuando se ponga al día, nadie tiene que salir.
  expect(await entrar('camión', 0)).toMatchObject({ id: 'luis', cambiosContrasena: 1 });
  expect(await entrar('camión', 1, false)).toBeNull();
  expect(await verificarSinConexion(null, 'ana-1', [{ id: 'ana' }])).toBeNull();
});

test('cinco fallos sin conexión bloquean tres minutos, también tras recargar', async () => {
  const { sumarFalloLocal } = await recargar();
  const hasta = Date.now() + 180_000;
  const fallos = Array.from({ length: 5 }, () => sumarFalloLocal('t1'));
  expect(fallos.map(({ restantes }) => restantes)).toEqual([4, 3, 2, 1, 0]);
  expect(fallos.at(-1)).toEqual({ restantes: 0, hasta });
  const { bloqueoLocal, limpiarBloqueoLocal } = await recargar();
  // The fifth failure sets the lock and returns the count to 0.
  expect(bloqueoLocal('t1')).toEqual({ fallos: 0, hasta });
  limpiarBloqueoLocal('t1');
  expect(bloqueoLocal('t1')).toEqual({ fallos: 0, hasta: 0 });
});

test('entrar con la propia no da intentos sin fin para adivinar la ajena, ni cerrando el programa de golpe', async () => {
  vi.useRealTimers();
  const { limpiarBloqueoLocal, sumarFalloLocal } = await recargar();
  for (let vez = 0; vez < 6; vez++) {
    for (let i = 0; i < 4; i++) sumarFalloLocal('t1');
    // Four failures stay one short of the lock. Rounds 0 to 4 are pardoned, which uses up the
    // allowance, so the pardon after round 5 is refused and 4 failures remain.
    if (vez < 5) limpiarBloqueoLocal('t1');
  }
  limpiarBloqueoLocal('t1');
  const { recordarLoFirme } = await import('../memoriaFirme.ts');
  await vi.waitFor(async () => {
    // Clearing inside the retry means each attempt sees only what firm memory restores, whose
    // write may still be under way.
    localStorage.clear();
    sessionStorage.clear();
    await recordarLoFirme();
    expect((await recargar()).bloqueoLocal('t1').fallos).toBe(4);
  }, 10_000);
  const pagina = await recargar();
  // Fifteen minutes later the five pardons no longer count as recent, so a new one is granted.
  vi.useFakeTimers({ now: Date.now() + 15 * 60_000 });
  pagina.limpiarBloqueoLocal('t1');
  expect(pagina.bloqueoLocal('t1').fallos).toBe(0);
});

test('con el reloj mal puesto, un bloqueo dura tres minutos y no días', async () => {
  const { bloqueoLocal, fijarBloqueoLocal, sumarFalloLocal } = await recargar();
  const ahora = Date.now();
  const MINUTO = 60_000;
  // El reloj del servicio y el de la computadora: iguales, esta adelantada, esta atrasada.
  expect([1, -10, 600].map((minutos) => fijarBloqueoLocal('t1', ahora + minutos * MINUTO) - ahora)).toEqual([
    MINUTO,
    3 * MINUTO,
    3 * MINUTO,
  ]);
  for (let i = 0; i < 5; i++) sumarFalloLocal('t1');
  // The stored end is now years ahead, beyond the three-minute maximum, so reading the lock
  // rewrites it from the current time.
  vi.setSystemTime(new Date('2010-01-01T06:00:00Z'));
  const { hasta } = bloqueoLocal('t1');
  expect(hasta - Date.now()).toBe(3 * MINUTO);
  vi.advanceTimersByTime(MINUTO);
  // With two minutes left the end is within range and is kept; reading again must not restart the
  // wait.
  expect(bloqueoLocal('t1').hasta).toBe(hasta);
});
