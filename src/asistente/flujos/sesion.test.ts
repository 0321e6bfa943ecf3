/*
 * Checks the sign-out flow against three states in turn: no protected access, a signed-in owner,
 * and a charge in progress. It ends by confirming that signing out leaves the user without a role.
 */
import { expect, it } from 'vitest';
import type { Acceso, Sesion } from '../../base/tipos/accesos.ts';
import { pedirFlujo } from './flujo.prueba.ts';
import { FLUJO_SESION } from './sesion.ts';

it('cierra la sesión de quien está, salvo a medio cobro', async () => {
  expect(pedirFlujo(FLUJO_SESION).objecion()).toContain('no hay sesión que cerrar');

  const luz = { id: 'luz', nombre: 'Luz', rol: 'dueno', tieneContrasena: true } as Acceso;
  const flujo = pedirFlujo(FLUJO_SESION, {}, { semillas: { accesos: [luz] } });
  flujo.computadora.cambiarSesion({ sesionId: 's', acceso: luz, token: null, desde: new Date() } as Sesion);
  expect([flujo.objecion(), flujo.propuesta()]).toEqual([null, 'cerrar la sesión de Luz']);
  // The flow reads the live store, so raising this flag changes the answer of the flow built above
  // without creating another one.
  flujo.t().setCobroEnCurso(true);
  expect(flujo.objecion()).toBe('Hay un cobro a medias. Termínalo antes de cerrar la sesión.');
  expect(await flujo.hacer()).toMatchObject({ ok: true, mensaje: 'Sesión cerrada.' });
  expect(flujo.t().usuario.rol).toBe('ninguno');
});
