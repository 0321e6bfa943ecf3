import type { TemaDelManual } from './crearExplicacion.ts';

export const TEMA_GASTOS: TemaDelManual = {
  id: 'gastos',
  titulo: 'Gastos e ingresos',
  desc: 'Renta, luz, sueldos y lo que entra por fuera',
  tutoriales: [],
};
