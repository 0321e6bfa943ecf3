import type { TemaDelManual } from './crearExplicacion.ts';

export const TEMA_REPORTES: TemaDelManual = {
  id: 'reportes',
  titulo: 'Reportes',
  desc: 'Cómo va tu negocio',
  tutoriales: [],
};
