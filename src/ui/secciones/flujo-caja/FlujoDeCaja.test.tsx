/*
 * Checks that asking for a cash task without its permission brings up a notice naming that
 * permission and leaves no request pending. The employee is opened with an empty permission list,
 * so both cases are refused, each through a different permission.
 */
import { act } from 'react';
import { expect, it } from 'vitest';
import { navegacionPendiente, pedirNavegacion } from '../../../state/navegacion/navegacion.ts';
import { abrirTiendaComoEmpleado } from '../../compartido/pruebas/tiendaDePrueba.tsx';
import { dibujar } from '../../componentes/pruebas/dibujar.tsx';
import { FlujoDeCaja } from './FlujoDeCaja.tsx';

it.each([
  ['cerrar-caja', 'Abrir la caja y hacer cortes'],
  ['gasto', 'Meter y sacar dinero del cajón'],
] as const)(
  'lo que no le toca a la persona se le dice, y nadie lo sigue esperando: %s',
  (accion, permiso) => {
    const tienda = abrirTiendaComoEmpleado([]);
    dibujar(tienda.con(<FlujoDeCaja />));
    act(() => pedirNavegacion({ modulo: 'flujo-caja', accion }));
    expect(tienda.avisos()).toEqual([`No tienes permiso para «${permiso}». Pídeselo al dueño.`]);
    expect(navegacionPendiente()).toBeNull();
  },
);
