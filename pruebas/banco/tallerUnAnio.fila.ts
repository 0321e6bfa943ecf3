/*
 * Reports the time sumarUnAnio takes over a year of 40 products.
 */
import type { Fila } from './filas.ts';
import { sumarUnAnio } from './taller.ts';

export default {
  nombre: 'Un año de 40 productos en el taller',
  unidad: 'ms',
  medir: ({ programa }) => sumarUnAnio(programa),
} satisfies Fila;
