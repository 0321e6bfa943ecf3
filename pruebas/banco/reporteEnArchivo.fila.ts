/*
 * Times saving the month's report, from the click to the saved notice.
 */
import type { Fila } from './filas.ts';
import { guardarReporteDelMes } from './reporteDelMes.ts';

export default {
  nombre: 'De pedir ese reporte en un archivo a tenerlo',
  unidad: 'ms',
  medir: ({ programa }) => guardarReporteDelMes(programa),
} satisfies Fila;
