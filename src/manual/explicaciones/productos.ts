import type { TemaDelManual } from './crearExplicacion.ts';

export const TEMA_PRODUCTOS: TemaDelManual = {
  id: 'productos',
  titulo: 'Productos',
  desc: 'Dar de alta, cambiar precios y dar de baja',
  tutoriales: [],
};
