import type { TemaDelManual } from './crearExplicacion.ts';

export const TEMA_PROVEEDORES: TemaDelManual = {
  id: 'proveedores',
  titulo: 'Proveedores y compras',
  desc: 'Qué traer, a quién y cuánto le debes',
  tutoriales: [],
};
