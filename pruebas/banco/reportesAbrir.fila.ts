/*
 * Measures reaching Reportes with key 6, looking for .rp-cifras through desdeOtraSeccion.
 */
import type { Fila } from './filas.ts';
import { desdeOtraSeccion } from './mostrador.ts';

export default {
  nombre: 'De ir a Reportes a ver sus cifras',
  unidad: 'ms',
  medir: ({ programa }) => desdeOtraSeccion(programa, { tecla: '6', donde: '.rp-cifras' }),
} satisfies Fila;
