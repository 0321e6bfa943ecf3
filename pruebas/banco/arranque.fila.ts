import type { Fila } from './filas.ts';

export default {
  nombre: 'Del arranque a la ventana lista',
  unidad: 'ms',
  medir: (tienda) => tienda.reabrir(),
} satisfies Fila;
