/*
 * Assembles the guided flow that produces a report: the steps collect answers, the derivation
 * interprets them, and the summary, objection and execution work from that derived result.
 */
import { contarCon } from '../../base/texto.ts';
import type { FlujoGuiado, RenglonResumen } from '../../ui/compartido/guiado/tipos.ts';
import {
  type DatosReportePDF,
  derivarReportePDF,
  inicialReportePDF,
  objecionReportePDF,
  type ReporteDerivado,
} from './datos.ts';
import { ejecutarReportePDF } from './ejecutar.ts';
import { PASOS_REPORTE } from './pasos.tsx';

/**
 * Values still missing are passed as empty, not as made-up text: with no name, the && keeps the
 * empty string instead of showing a bare ".pdf".
 */
const resumenReportePDF = (_: DatosReportePDF, d: ReporteDerivado): RenglonResumen[] => [
  {
    clave: 'periodo',
    etiqueta: 'Periodo',
    valor: d.periodo?.titulo,
    detalle: d.periodo?.detalle,
    fuerte: true,
  },
  {
    clave: 'incluye',
    etiqueta: 'Incluye',
    valor: d.incluye.length > 0 ? contarCon(d.incluye.length, 'sección') : null,
    detalle: d.incluyeTitulos.join(' · '),
  },
  { clave: 'nombre', etiqueta: 'Archivo', valor: d.nombre && `${d.nombre}.pdf` },
];

/** El reporte de un periodo, preguntado paso por paso. */
export const FLUJO_REPORTE: FlujoGuiado<DatosReportePDF, ReporteDerivado> = {
  id: 'reporte_pdf',
  titulo: 'Reporte en PDF',
  rapido: false,
  exito: 'Reporte guardado',
  pasos: PASOS_REPORTE,
  inicial: inicialReportePDF,
  derivar: derivarReportePDF,
  resumen: resumenReportePDF,
  objecion: objecionReportePDF,
  ejecutar: ejecutarReportePDF,
  // Uses the cleaned name, which can differ from the one typed.
  hecho: (_, d) => `${d.nombre}.pdf`,
};
