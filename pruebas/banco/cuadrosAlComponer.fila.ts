import { cuadroMasLargo } from './cuadroMasLargo.ts';
import type { Fila } from './filas.ts';
import { verReporteDelMes } from './reporteDelMes.ts';

export default {
  nombre: 'El cuadro más largo al componer ese reporte',
  unidad: 'ms',
  medir: ({ programa }) => cuadroMasLargo(programa, () => verReporteDelMes(programa)),
} satisfies Fila;
