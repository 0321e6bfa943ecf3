/*
 * Writes the searchable entries for reports: comparing periods, exporting and seeing what was
 * sold. The rows name no tarea, so deSeccion adds only the section and the steps are the whole
 * guide.
 */
import { pasoClic, pasoPestana, pasoSenalar } from '../../guia/pasos.ts';
import { deSeccion } from './deSeccion.ts';

/**
 * Shared by both comparison entries: one ends here, and the advanced one goes on to a second tab,
 * so this step must come first.
 */
const COMPARAR = pasoPestana('comparar', 'Comparar periodos');

/**
 * The PDF step presses its button, while the Excel one only points. rp-comparar is also listed by
 * id in LO_MAS_USADO.
 */
export const ENTRADAS_DE_REPORTES = deSeccion('reportes', [
  {
    id: 'rp-comparar',
    tipo: 'sub',
    titulo: 'Comparar periodos',
    k: 'contra el mes pasado semana anterior comparacion',
    dicho: 'vendi mas menos que antes ayer ano subieron bajaron ventas',
    pasos: [COMPARAR],
  },
  {
    id: 'rp-avanzada',
    tipo: 'sub',
    titulo: 'Comparación avanzada',
    k: 'graficas a mi medida comparar productos',
    dicho: 'hacer grafica propia ventas',
    pasos: [COMPARAR, pasoPestana('avanzada', 'Comparación avanzada')],
  },
  {
    id: 'rp-pdf',
    tipo: 'accion',
    titulo: 'Exportar un reporte a PDF',
    k: 'imprimir reporte documento contador hoja',
    dicho: 'sacar mandar guardar contadora banco hacer reportes ventas mes',
    pasos: [pasoClic('rp-pdf', 'Exportar a PDF')],
  },
  {
    id: 'rp-excel',
    tipo: 'accion',
    titulo: 'Exportar reportes a Excel',
    k: 'descargar contador archivo hoja',
    dicho: 'sacar mandar contadora cuentas ventas',
    pasos: [pasoSenalar('rp-excel', 'Excel')],
  },
  {
    id: 'rp-vendido',
    tipo: 'sub',
    titulo: 'Lo vendido producto por producto',
    k: 'que se vendio vende vendo cuanto vendi de cada producto ganancia por producto',
    dicho: 'mas menos vendo vende vendido gane deja mejor hoy ayer lista tickets',
    pasos: [pasoSenalar('rp-vendido', 'Lo vendido')],
  },
]);
