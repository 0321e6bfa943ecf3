/*
 * Mounts the hook under an employee, logs that employee out and the owner in, and checks which
 * section is drawn. The payment flag is set before the session changes, because the hook consults
 * it when it notices the new session id.
 */
import { expect, it } from 'vitest';
import type { Acceso, Sesion } from '../../base/tipos/accesos.ts';
import { abrirTienda } from '../compartido/pruebas/tiendaDePrueba.tsx';
import { dibujar, uno } from '../componentes/pruebas/dibujar.tsx';
import { useSeccionActual } from './useSeccionActual.ts';

const persona = (id: string, rol: Acceso['rol']) =>
  ({ id, nombre: id, rol, activo: true, tieneContrasena: true }) as Acceso;
const LUZ = persona('luz', 'dueno');
const BETO = persona('beto', 'empleado');

const Donde = () => <p>{useSeccionActual().seccion.id}</p>;

it.each([
  ['sin cobro, en lo suyo', false, 'resumen'],
  ['con un pago a medias, donde se termina', true, 'pos'],
])('al entrar la dueña después de un empleado: %s', async (_, cobrando, seccion) => {
  const tienda = abrirTienda({ accesos: [LUZ, BETO] });
  // Passing null logs out; the wait lets the store catch up before the next step.
  const entrar = async (acceso: Acceso | null) => {
    tienda.computadora.cambiarSesion(
      acceso && ({ acceso, sesionId: acceso.id, desde: new Date() } as Sesion),
    );
    await tienda.alDia();
  };
  await entrar(BETO);
  dibujar(tienda.con(<Donde />));
  tienda.t().setCobroEnCurso(cobrando);
  await entrar(null);
  await entrar(LUZ);
  expect(uno('p').textContent).toBe(seccion);
});
