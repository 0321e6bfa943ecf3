import type { TemaDelManual } from './crearExplicacion.ts';

export const TEMA_CUENTA: TemaDelManual = {
  id: 'cuenta',
  titulo: 'Tu cuenta y sucursales',
  desc: 'La llave de la tienda y tus otras computadoras',
  tutoriales: [],
};
