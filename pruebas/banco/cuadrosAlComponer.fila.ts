/*
 * Builds a row through alComponer with its label, unit and measure.
 */
import { alComponer } from './reporteDelMes.ts';

export default alComponer('El cuadro más largo al componer ese reporte', 'ms', 'cuadro');
