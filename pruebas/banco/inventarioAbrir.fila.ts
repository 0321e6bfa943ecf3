/*
 * Times the 3 key from another section until the text of the product table changes.
 */
import type { Fila } from './filas.ts';
import { desdeOtraSeccion } from './mostrador.ts';

export default {
  nombre: 'De ir a Inventario a ver sus productos',
  unidad: 'ms',
  medir: ({ programa }) => desdeOtraSeccion(programa, { tecla: '3', donde: '.inv-tabla' }),
} satisfies Fila;
