import type { Fila } from './filas.ts';
import { verReporteDelMes } from './reporteDelMes.ts';
import { tareasLargas } from './tareasLargas.ts';

export default {
  nombre: 'Tareas de más de 50 ms al componer ese reporte',
  unidad: 'tareas',
  medir: ({ programa }) => tareasLargas(programa, () => verReporteDelMes(programa)),
} satisfies Fila;
