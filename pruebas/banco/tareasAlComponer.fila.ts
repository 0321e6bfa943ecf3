/*
 * Picks the count of long tasks while composing the sheet.
 */
import { alComponer } from './reporteDelMes.ts';

export default alComponer('Tareas de más de 50 ms al componer ese reporte', 'tareas', 'largas');
