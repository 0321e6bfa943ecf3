/*
 * Checks that the log filter chosen in a person's card survives a change of period.
 */
import { expect, it } from 'vitest';
import type { Acceso } from '../../../../base/tipos/accesos.ts';
import { abrirTienda } from '../../../compartido/pruebas/tiendaDePrueba.tsx';
import { boton, dibujar, tocar } from '../../../componentes/pruebas/dibujar.tsx';
import { TarjetaPersona } from './TarjetaPersona.tsx';

const BETO = { id: 'beto', nombre: 'Beto', rol: 'empleado', activo: true, tieneContrasena: true } as Acceso;

it('lo que se está revisando de alguien sigue así al cambiar de fechas', () => {
  dibujar(abrirTienda({ accesos: [BETO] }).con(<TarjetaPersona accesoId="beto" onClose={() => {}} />));
  tocar(boton('Lo delicado'));
  tocar(boton('Periodo'));
  tocar(boton('Ayer'));
  expect(boton('Lo delicado').ariaPressed).toBe('true');
});
