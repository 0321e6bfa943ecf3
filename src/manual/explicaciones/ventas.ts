import type { TemaDelManual } from './crearExplicacion.ts';

export const TEMA_VENTAS: TemaDelManual = {
  id: 'ventas',
  titulo: 'Ventas y cobro',
  desc: 'El punto de venta, el ticket y el cobro',
  tutoriales: [],
};
