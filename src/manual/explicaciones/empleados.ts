import type { TemaDelManual } from './crearExplicacion.ts';

export const TEMA_EMPLEADOS: TemaDelManual = {
  id: 'empleados',
  titulo: 'Empleados',
  desc: 'Accesos, permisos y lo que hizo cada quien',
  tutoriales: [],
};
