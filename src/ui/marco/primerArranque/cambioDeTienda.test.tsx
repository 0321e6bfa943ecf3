/*
 * Checks that switching shops closes the session left open in the previous one, against a test
 * cloud and a fake IndexedDB. It mounts the real data environment and covers two routes: a switch
 * made here with a key, where the exit is written before leaving, and one made from the cloud
 * side, where it is written on return. The steps depend on each other, because the session list of
 * the first shop keeps growing.
 */
import 'fake-indexeddb/auto';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { abrirNubeDePrueba, usarNube } from '../../../../plataforma/nube/nube.prueba.ts';
import type { RegistroSesion } from '../../../base/tipos/sesiones.ts';
import { llamarAcceso } from '../../../state/accesos/accesosNube.ts';
import { obtenerAuth } from '../../../state/nube/conexion.ts';
import { EntornoDatos, valorDeLaTienda } from '../../../state/publicar/EntornoDatos.tsx';
import { iniciarSesion } from '../../../state/sesion/sesion.ts';
import { usarLlave } from './guardarInicio.ts';

/**
 * The changes arrive asynchronously, so each check is retried every 10 ms until it passes or 15
 * seconds run out.
 */
const hasta = (revisar: () => void) => vi.waitFor(revisar, { timeout: 15_000, interval: 10 });
const nube = await abrirNubeDePrueba();

test('al pasar a otra tienda, la sesión abierta en la anterior queda con su salida', async () => {
  usarNube(nube);
  const [luz, sol] = [nube.crearTienda({ iniciada: true }), nube.crearTienda({ iniciada: true })];
  // Reads the list again on each call, so the retried checks see new data.
  const sesiones = () => nube.leerTodos<RegistroSesion>(`tiendas/${luz.tiendaId}/sesiones`);
  const estarEn = ({ tiendaId }: typeof luz) =>
    hasta(() => expect(valorDeLaTienda()?.tiendaId).toBe(tiendaId));
  const pagina = createRoot(document.body);
  pagina.render(<EntornoDatos dibujarEspera={() => null}>{null}</EntornoDatos>);
  await hasta(() => expect(valorDeLaTienda()).not.toBeNull());

  await usarLlave(luz.llave);
  await estarEn(luz);
  const luis = await llamarAcceso('crear', { nombre: 'Luis', contrasena: 'luis-1' });
  if (!luis.ok) throw new Error(luis.motivo);
  const entrar = () =>
    iniciarSesion({ acceso: luis.acceso, modo: 'en línea', token: luis.sesion, tiendaId: luz.tiendaId });
  entrar();
  await hasta(() => expect(sesiones()).toMatchObject([{ salida: null }]));
  // A rejected key must not cost anyone their session: the next line checks it is still open.
  await expect(usarLlave('TRV-AAAA')).rejects.toThrow();
  expect(valorDeLaTienda()?.sesion).not.toBeNull();
  await usarLlave(sol.llave);
  await estarEn(sol);
  // Checked without waiting: by the time the new shop is open, the exit must already be in the
  // cloud.
  expect(sesiones()).toMatchObject([{ salida: expect.any(Date), motivoSalida: 'Cerró sesión' }]);

  // Si el cambio no se hizo aquí ya no se alcanza a escribir: la salida se anota al regresar.
  await usarLlave(luz.llave);
  await estarEn(luz);
  entrar();
  await hasta(() => expect(sesiones()).toHaveLength(2));
  const equipo = obtenerAuth().currentUser!;
  // Moves the computer to the other shop without going through usarLlave; the forced token refresh
  // lets the page notice. Nobody closes the second session, so its exit stays null until the
  // return.
  nube.vincular(equipo.uid, sol.tiendaId);
  await equipo.getIdToken(true);
  await estarEn(sol);
  expect(sesiones()[1]).toMatchObject({ salida: null });
  await usarLlave(luz.llave);
  await hasta(() => expect(sesiones()[1]).toMatchObject({ salida: expect.any(Date) }));

  pagina.unmount();
});
