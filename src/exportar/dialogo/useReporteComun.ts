import { useState } from 'react';
import { reportePorPasos } from '../../reglas/papel/armarReporte.ts';
import { puedeGuardarPDF } from '../../state/guardarPDF.ts';
import { useStore } from '../../state/publicar/useStore.tsx';
import {
  type DatosReportePDF,
  derivarReportePDF,
  inicialReportePDF,
  objecionReportePDF,
} from '../flujo-reporte/datos.ts';
import { ejecutarReportePDF } from '../flujo-reporte/ejecutar.ts';
import type { HojaPorExportar } from './hojaPorExportar.ts';

export type CambiarReporte = (cambios: Partial<DatosReportePDF>) => void;

const alAbrir = (): DatosReportePDF => ({
  ...inicialReportePDF(),
  periodo: 'mes',
  incluye: ['ventas', 'productos', 'gastos', 'tendencia'],
});

/** El reporte de siempre: un periodo y las secciones que se marquen. */
export function useReporteComun() {
  const puede = useStore((t) => t.puede);
  const [datos, setDatos] = useState(alAbrir);
  const cambiar: CambiarReporte = (cambios) => setDatos((antes) => ({ ...antes, ...cambios }));
  const d = derivarReportePDF(datos, { puede, puedeExportar: puedeGuardarPDF() });
  const { periodo, incluye } = d;

  const hoja: HojaPorExportar = {
    falta: objecionReportePDF(datos, d),
    desde: periodo?.rango(new Date()).desde ?? null,
    componer(tienda) {
      if (!periodo) throw new Error('falta elegir los días');
      // Redactar cuesta: la vista previa solo enseña dónde irá.
      const analisis = { motivo: 'La escribe el asistente al guardar el archivo.' };
      return reportePorPasos(tienda, { periodo, incluye }, { ahora: new Date(), analisis });
    },
    guardar: async (tienda, medios) => (await ejecutarReportePDF(tienda, datos, d, medios)).mensaje,
  };
  return { datos, cambiar, d, hoja };
}
