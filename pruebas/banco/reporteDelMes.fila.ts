/*
 * Picks the hoja figure, the wait until the sheet shows.
 */
import { alComponer } from './reporteDelMes.ts';

export default alComponer('De pedir el reporte de un mes a ver su hoja', 'ms', 'hoja');
