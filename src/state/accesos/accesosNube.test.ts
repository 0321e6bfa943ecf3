/*
 * One long test walks llamarAcceso through its outcomes against a test cloud: not configured,
 * success, rejected by the service, offline, too slow and server closed. The steps share that
 * cloud and the session built along the way, so their order matters, and closing the service has
 * to come last.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { abrirNubeDePrueba, usarNube } from '../../../plataforma/nube/nube.prueba.ts';
import { obtenerAuth } from '../nube/conexion.ts';
import { comprobarIdentidad } from '../nube/identidad.ts';
import { entrarConLlave } from '../nube/llave.ts';
import { llamarAcceso } from './accesosNube.ts';

const nube = await abrirNubeDePrueba();
afterEach(() => vi.restoreAllMocks());

test('toda respuesta del servicio llega como resultado, con su frase y sus datos', async () => {
  expect(await llamarAcceso('salir')).toMatchObject({ ok: false, codigo: 'SinConfigurar', sinRed: true });
  usarNube(nube);
  await comprobarIdentidad();
  await entrarConLlave(nube.crearTienda({ iniciada: true }).llave);

  const primero = await llamarAcceso('crear', { nombre: 'Luis', rol: 'dueno', contrasena: 'luis-1' });
  expect(primero).toMatchObject({
    ok: true,
    acceso: { nombre: 'Luis', rol: 'dueno' },
    sesion: expect.any(String),
  });
  // restantes travels in the details of the error, which falloDe spreads into the result.
  expect(await llamarAcceso('entrar', { contrasena: 'otra' })).toEqual({
    ok: false,
    codigo: 'Incorrecta',
    motivo: 'Esa contraseña no es correcta. Te quedan 4 intentos.',
    sinRed: false,
    restantes: 4,
  });

  const sinRed = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  expect(await llamarAcceso('salir')).toMatchObject({
    codigo: 'SinRed',
    motivo: 'No hay internet en este equipo.',
  });
  sinRed.mockRestore();

  // Con el módem prendido y sin internet, renovar el pase del equipo no termina.
  const pase = vi.spyOn(obtenerAuth().currentUser!, 'getIdToken').mockReturnValue(new Promise(() => {}));
  // Fake timers go in before the call, so that its 12-second limit is created on the fake clock
  // and can be advanced by hand.
  vi.useFakeTimers();
  const tardada = llamarAcceso('entrar', { contrasena: 'luis-1' });
  await vi.advanceTimersByTimeAsync(12_000);
  expect(await tardada).toMatchObject({ codigo: 'SinServidor', sinRed: true });
  vi.useRealTimers();
  // The stuck token is undone here, so the next failure comes from the closed server.
  pase.mockRestore();

  await nube.servicio.cerrar();
  expect(await llamarAcceso('entrar', { contrasena: 'luis-1' })).toEqual({
    ok: false,
    codigo: 'SinServidor',
    motivo: 'El servidor de Tarvi no responde ahora mismo.',
    sinRed: true,
  });
});
