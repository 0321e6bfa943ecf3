/*
 * Adds up the memory of the processes procesosDe returns, without forcing a garbage collection
 * first.
 */
import type { Fila } from './filas.ts';
import { memoriaDe, procesosDe } from './procesos.ts';

export default {
  nombre: 'Memoria de todo el programa',
  unidad: 'MB',
  async medir({ programa }) {
    const procesos = await procesosDe(programa);
    return procesos.reduce((suma, proceso) => suma + memoriaDe(proceso), 0);
  },
} satisfies Fila;
