import type { TemaDelManual } from './crearExplicacion.ts';

export const TEMA_CAJA: TemaDelManual = {
  id: 'caja',
  titulo: 'Caja y dinero',
  desc: 'Abrir, cerrar, contar y mover efectivo',
  tutoriales: [],
};
