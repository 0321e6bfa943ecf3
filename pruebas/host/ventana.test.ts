/*
 * Checks when the host window may close, how its page recovers from a crash or a hang, and what it
 * refuses: a second copy on the same data, other pages, new windows and permissions. Each test
 * opens a program into the shared variable, acts through `window.app` or host events, and leaves
 * the closing to the hook.
 */
import { afterEach, expect, it } from 'vitest';
import { Programa } from '../ayudas/programa.ts';

let programa: Programa;
afterEach(() => programa.cerrar());

it('con una sesión abierta la ventana no se cierra, y sin ella sí', async () => {
  programa = await Programa.abrir();
  const intentos = await programa.pagina.evaluate(async () => {
    const { sesion, ventana } = window.app!;
    let avisos = 0;
    // The listener is in place before the close is requested; the promise then holds the count
    // until the notice arrives.
    const primero = new Promise<void>((listo) => {
      sesion.alIntentarCerrar(() => {
        avisos++;
        listo();
      });
    });
    sesion.estado(true);
    ventana.cerrar();
    await primero;
    return avisos;
  });
  expect(intentos).toBe(1);
  expect(programa.terminado).toBe(false);
  const cerrar = () =>
    programa.pagina.evaluate(() => {
      window.app!.sesion.estado(false);
      window.app!.ventana.cerrar();
    });
  // `finalizar` receives the action that ends the program, and its result must be 0.
  expect(await programa.finalizar(cerrar)).toBe(0);
});

it('al apagar Windows la ventana se cierra aunque haya sesión', async () => {
  programa = await Programa.abrir();
  await programa.pagina.evaluate(() => window.app!.sesion.estado(true));
  // The session stays marked as open, so only this event explains why the same close now goes
  // through.
  await programa.evento('query-session-end');
  const cerrar = () => programa.pagina.evaluate(() => window.app!.ventana.cerrar());
  expect(await programa.finalizar(cerrar)).toBe(0);
});

it('la página que se cae o se cuelga vuelve sabiendo de qué falla viene', async () => {
  programa = await Programa.abrir();
  const fallaPrevia = () => programa.pagina.evaluate(() => window.app!.fallaPrevia?.motivo);
  expect(await fallaPrevia()).toBeUndefined();
  await programa.tumbarPagina();
  expect(await fallaPrevia()).toBe('crashed');
  // The first failure is acknowledged before the second is caused, so the two are not confused.
  await programa.pagina.evaluate(() => window.app!.fallaRecibida());

  // Not awaited yet: the event below has to be sent while the page is still hung.
  const vuelve = programa.colgarPagina();
  // El clic que nadie contesta lo avisa el sistema; sin él se tardaría más en notar.
  await programa.evento('unresponsive');
  await vuelve;
  expect(await fallaPrevia()).toBe('colgada');
});

it('abrir Tarvi otra vez no abre otra ventana de la misma tienda', async () => {
  programa = await Programa.abrir();
  // Sharing the data folder is what makes it the same shop; the second start must end and leave
  // the first working.
  await expect(Programa.abrir({ datos: programa.datos })).rejects.toThrow('terminó');
  expect(programa.terminado).toBe(false);
  expect(await programa.pagina.evaluate(() => typeof window.app)).toBe('object');
});

it('la ventana no sale de su página, no abre otra y no concede permisos', async () => {
  programa = await Programa.abrir();
  const { pagina } = programa;
  const casa = pagina.url();
  const permiso = () => navigator.permissions.query({ name: 'geolocation' }).then(({ state }) => state);
  expect(await pagina.evaluate(permiso)).toBe('denied');

  await pagina.evaluate(() => void window.open('http://127.0.0.1:9/otra'));
  await expect.poll(() => pagina.context().pages().length).toBe(1);

  // Listening starts before the navigation, so a quick failure is not missed.
  const rechazada = pagina.waitForEvent('requestfailed', (pedido) => pedido.url().endsWith('/afuera'));
  await pagina.evaluate(() => {
    // The timer lets `evaluate` return before the navigation is attempted.
    setTimeout(() => location.assign('http://127.0.0.1:9/afuera'));
  });
  await rechazada;
  expect(await pagina.evaluate(() => location.href)).toBe(casa);
});
