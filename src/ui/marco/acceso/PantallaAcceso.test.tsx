/*
 * Checks when PantallaAcceso expels a person whose password was changed elsewhere and when it must
 * wait. The deciding figure is cambiosContrasena: the store's list says 2, and each test picks the
 * number the session carries. An open payment, unfinished typing or a change made on this computer
 * each delay the exit, and fake timers stand in for the waits.
 */
import { act } from 'react';
import { afterEach, expect, it, vi } from 'vitest';
import type { Acceso, Sesion } from '../../../base/tipos/accesos.ts';
import { seguirDentro } from '../../../state/accesos/miContrasena.ts';
import { cobroAbierto } from '../../../state/cobroAbierto.ts';
import { iniciarSesion, sesionActual } from '../../../state/sesion/sesion.ts';
import { abrirTienda } from '../../compartido/pruebas/tiendaDePrueba.tsx';
import { useAntesDeSalir } from '../../componentes/capas/salirDelPrograma.ts';
import { dibujar } from '../../componentes/pruebas/dibujar.tsx';
import { PantallaAcceso } from './PantallaAcceso.tsx';

const LUIS = { id: 'luis', nombre: 'Luis', rol: 'empleado', activo: true, tieneContrasena: true } as Acceso;

/** Luis entró cuando llevaba `alEntrar` cambios de contraseña; la tienda dice que ya van dos. */
async function entrarConCambios(alEntrar: number) {
  const tienda = abrirTienda({ accesos: [{ ...LUIS, cambiosContrasena: 2 }] });
  const acceso = { ...LUIS, cambiosContrasena: alEntrar };
  tienda.computadora.cambiarSesion({ acceso, sesionId: `ses_${alEntrar}`, desde: new Date() } as Sesion);
  dibujar(tienda.con(<PantallaAcceso />));
  await tienda.alDia();
  // Reads the session from the test computer, so it reports whether the person is really signed in
  // and not just what the screen shows.
  return { ...tienda, adentro: () => tienda.computadora.sesion.actual() !== null };
}

/**
 * Draws nothing; it only registers unfinished work through useAntesDeSalir. Rendering it again
 * with algo false is how a test says the person has finished.
 */
function Escribiendo({ algo }: { algo: boolean }) {
  useAntesDeSalir(algo, () => {});
  return null;
}

// cobroAbierto lives outside the test store, so a value left at true would carry over into the
// next test.
afterEach(() => {
  cobroAbierto.poner(false);
  vi.useRealTimers();
});

it('a quien le cambiaron la contraseña se le pide la nueva, cuando termina con su cliente', async () => {
  vi.useFakeTimers();
  cobroAbierto.poner(true);
  const { adentro, alDia } = await entrarConCambios(1);
  // Closing the payment is not enough by itself: Luis is still inside right after it and is out
  // once 10 seconds have gone by.
  act(() => cobroAbierto.poner(false));
  await alDia();
  expect(adentro()).toBe(true);
  act(() => vi.advanceTimersByTime(10_000));
  await alDia();
  expect(adentro()).toBe(false);
  expect(document.querySelector('[role=alert]')?.textContent).toBe(
    'La contraseña de Luis cambió. Entra con la nueva.',
  );
});

it('a quien escribe algo en una ventana se le pide la nueva cuando termina', async () => {
  const conAlgo = dibujar(<Escribiendo algo />);
  const { adentro, alDia } = await entrarConCambios(1);
  expect(adentro()).toBe(true);
  conAlgo(<Escribiendo algo={false} />);
  await alDia();
  expect(adentro()).toBe(false);
});

it('una ventana a medio escribir no deja dentro para siempre a quien ya no tiene su contraseña', async () => {
  vi.useFakeTimers();
  dibujar(<Escribiendo algo />);
  const { adentro, alDia } = await entrarConCambios(1);
  // Matches the limit in PantallaAcceso, counted from the moment the password stops being current.
  // The typing never ends in this test, so only the timer can let the exit through.
  act(() => vi.advanceTimersByTime(5 * 60_000));
  await alDia();
  expect(adentro()).toBe(false);
});

it('sigue dentro quien la cambió aquí, aunque la lista llegue antes que la respuesta', async () => {
  iniciarSesion({ acceso: { ...LUIS, cambiosContrasena: 1 }, modo: 'en línea' });
  const respuesta = { ok: true as const, cambiosContrasena: 2 };
  // The Promise executor runs at once and replaces this empty function, so the test can choose the
  // moment the server answers.
  let contestar = () => {};
  const pedida = new Promise<typeof respuesta>((listo) => {
    contestar = () => listo(respuesta);
  });
  // The change is still pending when the list with 2 arrives while the session says 1, a gap that
  // would otherwise expel Luis. After the answer the session itself must say 2.
  const cambio = seguirDentro('luis-2', pedida);
  const { adentro } = await entrarConCambios(1);
  expect(adentro()).toBe(true);
  contestar();
  await act(() => cambio);
  expect(sesionActual()?.acceso.cambiosContrasena).toBe(2);
});

// Here the session carries 3 and the list still says 2. A session ahead of the list is kept,
// because it is the list that is behind.
it('una lista atrasada no saca a quien acaba de entrar con la nueva', async () => {
  expect((await entrarConCambios(3)).adentro()).toBe(true);
});
