/*
 * Measures reaching Resumen with key 8, looking for .res-cifra through desdeOtraSeccion.
 */
import type { Fila } from './filas.ts';
import { desdeOtraSeccion } from './mostrador.ts';

export default {
  nombre: 'De ir a Resumen a ver las cifras de hoy',
  unidad: 'ms',
  medir: ({ programa }) => desdeOtraSeccion(programa, { tecla: '8', donde: '.res-cifra' }),
} satisfies Fila;
