import type { TemaDelManual } from './crearExplicacion.ts';

export const TEMA_PROMOCIONES: TemaDelManual = {
  id: 'promociones',
  titulo: 'Promociones',
  desc: 'Dos por uno, precios por cantidad y regalos',
  tutoriales: [],
};
