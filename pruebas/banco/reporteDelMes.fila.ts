import type { Fila } from './filas.ts';
import { verReporteDelMes } from './reporteDelMes.ts';

export default {
  nombre: 'De pedir el reporte de un mes a ver su hoja',
  unidad: 'ms',
  medir: ({ programa }) => verReporteDelMes(programa),
} satisfies Fila;
