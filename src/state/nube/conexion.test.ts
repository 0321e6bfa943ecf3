/*
 * Runs the connection, identity, store key and profile code against one test cloud that is opened
 * once for all the tests. The tests depend on their order: the first enters a store with its key,
 * later ones reuse the store and user left behind, and the last closes the cloud's service.
 * Failures are staged by moving the cloud's clock, refusing writes, or replacing the answers to
 * token requests while other traffic goes through.
 */
import 'fake-indexeddb/auto';
import type { User } from '@firebase/auth';
import { doc, setDoc } from '@firebase/firestore/lite';
import { expect, onTestFinished, test, vi } from 'vitest';
import { abrirNubeDePrueba, usarNube } from '../../../plataforma/nube/nube.prueba.ts';
import { type IdentidadDeEntorno, vigilarIdentidad } from '../publicar/vigilarIdentidad.ts';
import { obtenerAuth, obtenerDbDirecta, reiniciarFirebase } from './conexion.ts';
import { rutaDoc } from './esquema.ts';
import { comprobarIdentidad, estadoIdentidad, identificarEquipo, leerTiendaDelAcceso } from './identidad.ts';
import { entrarConLlave, llamarLlaveTienda } from './llave.ts';
import { guardarTienda, tiendaGuardada } from './recordada.ts';
import { salidaDe } from './salidaDeLaPagina.ts';
import { correoPropietario, reintentarPerfilPendiente, subirPerfilTienda } from './tienda.ts';

/** Lo que el reloj de la nube va adelante del de aquí. */
let adelanto = 0;
/**
 * The function reads adelanto each time it is called, so a test can move the cloud's clock after
 * opening it.
 */
const nube = await abrirNubeDePrueba({ reloj: () => Date.now() + adelanto });
usarNube(nube);

test('una computadora nueva entra con la llave y queda en su tienda', async () => {
  const { tiendaId, llave } = nube.crearTienda({ nombre: 'La Luz' });
  expect(estadoIdentidad().comprobado).toBe(false);
  // Both are started together on purpose: each needs a signed-in user, and they must end up
  // sharing one.
  const [revision, equipo] = await Promise.all([comprobarIdentidad(), identificarEquipo()]);
  expect(revision).toEqual({ ok: true, codigo: 'SinTienda' });
  // Aunque se la pidan dos a la vez, la identidad es una.
  expect(equipo).toEqual({ ok: true, uid: obtenerAuth().currentUser?.uid });
  expect(estadoIdentidad()).toEqual({ comprobado: true, tiendaId: null, codigo: 'SinTienda' });

  expect(await entrarConLlave('TRV-AAAA')).toMatchObject({
    ok: false,
    codigo: 'LlaveInvalida',
    motivo: 'Esa llave no abre ninguna tienda. Revísala e inténtalo otra vez.',
  });
  // A rejected key must leave no store remembered on this computer.
  expect(tiendaGuardada()).toBeNull();
  expect(await entrarConLlave(llave)).toEqual({ ok: true, tiendaId, nombre: 'La Luz' });
  expect(await comprobarIdentidad()).toEqual({ ok: true });
  expect(estadoIdentidad()).toEqual({ comprobado: true, tiendaId, codigo: null });
  expect(await llamarLlaveTienda('ver')).toMatchObject({ ok: true, llave });

  // Volver a pedir las conexiones no pierde la nube ni la identidad.
  reiniciarFirebase();
  // Restarting only empties the module's variables. The default Firebase app stays registered, so
  // obtenerApp finds it again and its signed-in user is still there.
  expect(await comprobarIdentidad()).toEqual({ ok: true });
  await setDoc(doc(obtenerDbDirecta(), rutaDoc(tiendaId, 'ventas', 'v1')), { total: 5 });
  // It can be read at once because the direct database has no local queue: the awaited setDoc ends
  // when the cloud has answered.
  expect(nube.leer(`tiendas/${tiendaId}/ventas/v1`)).toEqual({ total: 5 });
});

test('el perfil sube solo lo que trae; si falla, se reintenta en otro arranque', async () => {
  const ruta = `tiendas/${tiendaGuardada()}`;
  expect(await subirPerfilTienda({ nombre: '', correo: ' ' })).toEqual({ ok: true, codigo: 'NadaQueSubir' });
  // Refuses writes but allows reads, so the upload fails with permission-denied and remains
  // pending for the retry.
  nube.permitir(({ escribe }) => !escribe);
  const perfil = { correo: ' Dueno@Tienda.MX ' };
  expect(await subirPerfilTienda(perfil)).toMatchObject({ ok: false, codigo: 'permission-denied' });
  nube.permitir();
  expect(await reintentarPerfilPendiente(perfil)).toEqual({ ok: true, codigo: 'Subido' });
  // The address arrives trimmed and in lower case, and the name survives because the profile did
  // not bring one.
  expect(nube.leer(ruta)).toEqual({ nombre: 'La Luz', correo_propietario: 'dueno@tienda.mx' });
  expect(await reintentarPerfilPendiente(perfil)).toEqual({ ok: true, codigo: 'NadaPendiente' });
  await comprobarIdentidad();
  await vi.waitFor(() => expect(correoPropietario()).toBe('dueno@tienda.mx'), { timeout: 10_000 });
});

test('si atrasan el reloj con la tienda abierta, se le sigue escribiendo y preguntando a la nube, con un pase nuevo', async () => {
  const tiendaId = tiendaGuardada() as string;
  const pedir = vi.spyOn(window, 'fetch');
  const salida = salidaDe(tiendaId);
  onTestFinished(() => {
    salida.cerrar();
    pedir.mockRestore();
  });
  const pases = () => pedir.mock.calls.filter(([recurso]) => String(recurso).includes('/v1/token')).length;
  // Putting the cloud two hours ahead equals setting this computer's clock back. Firebase ID
  // tokens last one hour, so the one held here still looks valid locally while the cloud takes it
  // as expired.
  adelanto = 2 * 3_600_000;
  for (const id of ['m1', 'm2']) salida.poner('mermas', id, { id });
  await vi.waitFor(() => expect(nube.leer(`tiendas/${tiendaId}/mermas/m2`)).toEqual({ id: 'm2' }), 10_000);
  const alEscribir = pases();
  expect(alEscribir).toBeGreaterThan(0);
  // From two hours ahead to four: the token renewed for the writes is now expired too, so the read
  // has to obtain another.
  adelanto *= 2;
  expect(await salida.leer('mermas', 'm2')).toEqual({ id: 'm2' });
  expect(pases()).toBeGreaterThan(alEscribir);
  // Con el pase nuevo, las que siguen ya no piden otro.
  const alLeer = pases();
  for (let i = 0; i < 10; i++) await salida.leer('mermas', 'm2');
  // A token request per read would add ten; the margin leaves room for an isolated renewal.
  expect(pases() - alLeer).toBeLessThan(3);
});

/** Quien da los pases contesta eso hasta que se le quite. */
function descomponerPases(contestar: () => Promise<Response>) {
  // Keeps the fetch in place before the spy is installed. Calling window.fetch inside the mock
  // would call the mock itself.
  const pedir = window.fetch;
  return vi
    .spyOn(window, 'fetch')
    .mockImplementation((recurso, opciones) =>
      String(recurso).includes('/v1/token') ? contestar() : pedir(recurso, opciones),
    );
}
const sinRespuesta = () => Promise.reject(new TypeError('sin red'));
const caido = async () =>
  new Response('{"error":{"code":503,"message":"The service is currently unavailable."}}', { status: 503 });

test.each([
  ['el internet falla', sinRespuesta],
  ['la nube falla', caido],
])('si %s justo al entrar, la computadora llega a su tienda cuando vuelve', async (_, falla) => {
  const { tiendaId, llave } = nube.crearTienda({ nombre: 'El Sol' });
  const sinPase = descomponerPases(() => {
    // Restores fetch on the first token request, so just that one fails and the following ones
    // reach the cloud.
    sinPase.mockRestore();
    return falla();
  });
  expect(await entrarConLlave(llave)).toMatchObject({ ok: true, tiendaId });
  await vi.waitFor(
    async () => {
      // Asked again on each attempt, because the store is known only once a token can be obtained
      // after the failure.
      await comprobarIdentidad();
      expect(estadoIdentidad().tiendaId).toBe(tiendaId);
    },
    { timeout: 10_000 },
  );
});

test('la tienda de ayer se abre sin esperar a que la nube diga quién es la computadora', async () => {
  const uid = obtenerAuth().currentUser?.uid;
  const tiendaId = tiendaGuardada();
  reiniciarFirebase();
  const avisos: IdentidadDeEntorno[] = [];
  const vigilar = () => vigilarIdentidad((identidad) => avisos.push(identidad));
  const dejar = vigilar();
  // Checked with no wait in between: the remembered identity has to be delivered during the call
  // to vigilarIdentidad itself.
  expect(avisos).toEqual([{ cargando: false, uid, tiendaId, error: null }]);
  await vi.waitFor(() => expect(avisos.length).toBeGreaterThan(1));
  dejar();
  // Later notices may confirm the identity, but none may send an already open store back to
  // loading.
  expect(avisos.filter(({ cargando }) => cargando)).toEqual([]);

  // La de una computadora que ya pasó a otra tienda no sirve.
  guardarTienda('otra');
  // Emptied in place because the callback keeps adding to this same array.
  avisos.length = 0;
  // Subscribes and stops immediately, so only a notice given during the call could be recorded.
  vigilar()();
  expect(avisos).toEqual([]);
  guardarTienda(tiendaId);
});

test('una tienda que ya se conoce sigue abierta aunque falle quien da los pases', async () => {
  const vencido = obtenerAuth().currentUser as unknown as { stsTokenManager: { expirationTime: number } };
  // Makes the library treat its token as expired, which forces a request to the failing token
  // service.
  vencido.stsTokenManager.expirationTime = 0;
  const contestar = vi.fn(caido);
  const sinPase = descomponerPases(contestar);
  const avisos: IdentidadDeEntorno[] = [];
  const dejar = vigilarIdentidad((identidad) => avisos.push(identidad));
  await vi.waitFor(() => expect(contestar).toHaveBeenCalled());
  // Gives a mistaken notice time to arrive after the failure; without the pause the single
  // expected notice would prove little.
  await new Promise((seguir) => setTimeout(seguir, 50));
  dejar();
  sinPase.mockRestore();
  expect(avisos).toEqual([
    { cargando: false, uid: expect.any(String), tiendaId: tiendaGuardada(), error: null },
  ]);
});

test('sin internet vale la última tienda leída a ese mismo usuario', async () => {
  const usuario = (uid: string, respuesta: () => Promise<unknown>) =>
    ({ uid, getIdTokenResult: respuesta }) as unknown as User;
  const sinRed = () => Promise.reject(Object.assign(new Error(), { code: 'auth/network-request-failed' }));
  const conPase = (claims: object) => () => Promise.resolve({ claims });

  expect(await leerTiendaDelAcceso(usuario('A', conPase({ tiendaId: 't9' })))).toBe('t9');
  expect(await leerTiendaDelAcceso(usuario('A', sinRed))).toBe('t9');
  // The remembered store belongs to user A, so B gets the network error instead of another user's
  // store.
  await expect(leerTiendaDelAcceso(usuario('B', sinRed))).rejects.toThrow();
  // Only a network failure falls back to the remembered store. Any other error is passed on, even
  // for A.
  await expect(leerTiendaDelAcceso(usuario('A', () => Promise.reject(new Error('otro'))))).rejects.toThrow(
    'otro',
  );
  expect(await leerTiendaDelAcceso(null)).toBeNull();

  // Una identidad nueva no sabe de qué tienda es la computadora; la que ya era de ella, sí.
  guardarTienda('t9');
  expect(await leerTiendaDelAcceso(usuario('nueva', conPase({})))).toBeNull();
  expect(tiendaGuardada()).toBe('t9');
  // A was known to belong to t9, so a token without a store means it no longer does, and the saved
  // store is erased. The new user above had no such past, so its empty token changed nothing.
  expect(await leerTiendaDelAcceso(usuario('A', conPase({})))).toBeNull();
  expect(tiendaGuardada()).toBeNull();
});

test('sin la nube, la llave contesta que no se pudo', async () => {
  guardarTienda('t1');
  // Nothing after this point can reach the cloud, so this test has to stay last.
  await nube.servicio.cerrar();
  expect(await llamarLlaveTienda('ver')).toMatchObject({
    ok: false,
    motivo: expect.stringMatching(/^No se pudo/),
  });
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  expect(await llamarLlaveTienda('ver')).toMatchObject({ ok: false, codigo: 'SinRed' });
});
