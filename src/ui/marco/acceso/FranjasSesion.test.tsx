/*
 * Checks the session strips against a test store, in three areas: what the desktop shell is told
 * about open sessions, when the question after a cash cut may appear, and what an employee reads
 * after losing permissions. Each test changes the store or the session, waits with alDia for
 * effects to settle, and then looks at the spy, the DOM or the toasts.
 */
import { expect, it, vi } from 'vitest';
import type { Acceso, Sesion } from '../../../base/tipos/accesos.ts';
import type { Corte } from '../../../base/tipos/caja.ts';
import type { IdPermiso } from '../../../reglas/configuracion/permisos.datos.ts';
import { abrirTienda, abrirTiendaComoEmpleado } from '../../compartido/pruebas/tiendaDePrueba.tsx';
import { dibujar } from '../../componentes/pruebas/dibujar.tsx';
import { Modal } from '../../componentes/ventanas/Modal.tsx';
import { FranjasSesion } from './FranjasSesion.tsx';

const LUZ = { id: 'luz', nombre: 'Luz', rol: 'dueno', activo: true, tieneContrasena: true } as Acceso;

it.each([
  ['con contraseñas, la ventana se cierra hasta que se cierra sesión', [LUZ], [false, true, false]],
  ['sin contraseñas, se cierra como cualquier programa', [], [false]],
])('%s', async (_, accesos, avisos) => {
  const estado = vi.fn();
  // Stands in for the desktop bridge. alIntentarCerrar returns a function because the component
  // uses the result as its effect cleanup.
  vi.stubGlobal('app', { sesion: { estado, alIntentarCerrar: () => () => {} } });
  const tienda = abrirTienda({ accesos });
  dibujar(tienda.con(<FranjasSesion />));
  for (const sesion of [{ acceso: LUZ, sesionId: 'ses_1' } as Sesion, null]) {
    tienda.computadora.cambiarSesion(sesion);
    await tienda.alDia();
  }
  // With passwords the calls are false on mount, true on sign-in and false on sign-out. Without
  // them the reported value is false throughout, so the effect runs once and the list is just
  // [false].
  expect(estado.mock.calls.flat()).toEqual(avisos);
  vi.unstubAllGlobals();
});

it('tras un corte pregunta si se cierra la sesión, pero no con un pago a medias ni encima de otra ventana', async () => {
  const cortes = [{ id: 'de-hoy', cerroId: LUZ.id, hasta: new Date(), diferencia: 0 } as Corte];
  const tienda = abrirTienda({ accesos: [LUZ], cortes });
  // A session that began at the epoch makes the cut, dated now, fall after its start.
  tienda.computadora.cambiarSesion({ acceso: LUZ, sesionId: 'ses_1', desde: new Date(0) } as Sesion);
  const pregunta = () => document.querySelector('.tras-corte') !== null;
  // Set before the first render, so the question is held back by the payment from the outset.
  tienda.t().setCobroEnCurso(true);
  const pantalla = (open: boolean) =>
    tienda.con(
      <>
        <FranjasSesion />
        <Modal open={open} title="Cuadró exacto" />
      </>,
    );
  const conVentana = dibujar(pantalla(false));
  await tienda.alDia();
  expect(pregunta()).toBe(false);
  // The other window opens before the payment ends, so from here on the window alone is what holds
  // the question back.
  conVentana(pantalla(true));
  tienda.t().setCobroEnCurso(false);
  await tienda.alDia();
  expect(pregunta()).toBe(false);
  conVentana(pantalla(false));
  await tienda.alDia();
  expect(pregunta()).toBe(true);
  // Lo que se venía tecleando no la contesta.
  expect(document.activeElement?.className).toContain('tras-corte');
  // Ya abierta, se queda.
  conVentana(pantalla(true));
  // The blocking rule applies to opening only: a window that appears later does not take the
  // question away.
  await tienda.alDia();
  expect(pregunta()).toBe(true);
});

it('a quien le quitan un permiso se le dice por qué desapareció lo que hacía', async () => {
  const tienda = abrirTiendaComoEmpleado(['caja', 'efectivo', 'fiar']);
  dibujar(tienda.con(<FranjasSesion />));
  // Replaces Luis's whole permission list, as if it had arrived from the owner's side, and returns
  // the latest toast.
  const dejar = async (...luis: IdPermiso[]) => {
    tienda.llega('config', (c) => ({ ...c, equipo: { ...c.equipo, permisos: { luis } } }));
    await tienda.alDia();
    return tienda.avisos().at(-1);
  };
  // Gaining mermas says nothing. Losing efectivo alone is named in full, and going from caja, fiar
  // and mermas to caja loses two, so only the count is given.
  expect(await dejar('caja', 'efectivo', 'fiar', 'mermas')).toBeUndefined();
  expect(await dejar('caja', 'fiar', 'mermas')).toBe(
    'El dueño te quitó el permiso «Meter y sacar dinero del cajón».',
  );
  expect(await dejar('caja')).toBe('El dueño te quitó 2 permisos.');
});
