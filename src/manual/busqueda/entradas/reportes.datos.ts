import { pasoClic, pasoPestana, pasoSenalar } from '../../guia/pasos.ts';
import { deSeccion } from './deSeccion.ts';

const COMPARAR = pasoPestana('comparar', 'Comparar periodos');

export const ENTRADAS_DE_REPORTES = deSeccion('reportes', [
  {
    id: 'rp-comparar',
    tipo: 'sub',
    titulo: 'Comparar periodos',
    k: 'contra el mes pasado semana anterior comparacion',
    pasos: [COMPARAR],
  },
  {
    id: 'rp-avanzada',
    tipo: 'sub',
    titulo: 'Comparación avanzada',
    k: 'graficas a mi medida comparar productos',
    pasos: [COMPARAR, pasoPestana('avanzada', 'Comparación avanzada')],
  },
  {
    id: 'rp-pdf',
    tipo: 'accion',
    titulo: 'Exportar un reporte a PDF',
    k: 'imprimir reporte documento contador hoja',
    pasos: [pasoClic('rp-pdf', 'Exportar a PDF')],
  },
  {
    id: 'rp-excel',
    tipo: 'accion',
    titulo: 'Exportar reportes a Excel',
    k: 'descargar contador archivo hoja',
    pasos: [pasoSenalar('rp-excel', 'Excel')],
  },
  {
    id: 'rp-vendido',
    tipo: 'sub',
    titulo: 'Lo vendido producto por producto',
    k: 'que se vendio cuanto vendi de cada producto ganancia por producto',
    pasos: [pasoSenalar('rp-vendido', 'Lo vendido')],
  },
]);
