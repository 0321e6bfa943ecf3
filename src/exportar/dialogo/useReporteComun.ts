/*
 * Holds the choices of the common report and turns them into a HojaPorExportar that the dialog can
 * preview and save. On opening, the state starts from the period on view; afterwards `cambiar`
 * merges partial changes, and `derivarReportePDF` is worked out again on each render. Preview and
 * saving share that derived result but take separate paths.
 */
import { useState } from 'react';
import { claveDia } from '../../base/fechas.ts';
import { reportePorPasos } from '../../reglas/papel/armarReporte.ts';
import { PERIODOS_REPORTE } from '../../reglas/papel/periodos.ts';
import { tipoDeRango } from '../../reglas/periodo/periodo.ts';
import { puedeGuardarPDF } from '../../state/guardarPDF.ts';
import { periodoALaVista } from '../../state/periodoALaVista.ts';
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

/** Lo que se está viendo en Reportes; hoy es con lo que esa página abre, sin que nadie lo eligiera. */
function periodoInicial(hoy: Date): Pick<DatosReportePDF, 'periodo' | 'desde' | 'hasta'> {
  const visto = periodoALaVista();
  const sinFechas = { desde: '', hasta: '' } as const;
  if (!visto || tipoDeRango(visto, hoy) === 'hoy') return { periodo: 'mes', ...sinFechas };
  // Compared by day and not by Date, since two ranges can cover the same days with different
  // hours. A match is stored by name and without dates; anything else becomes 'personalizado' with
  // both.
  const [desde, hasta] = [claveDia(visto.desde), claveDia(visto.hasta)];
  const igual = PERIODOS_REPORTE.find(({ rango }) => {
    const suyo = rango?.(hoy);
    return suyo && claveDia(suyo.desde) === desde && claveDia(suyo.hasta) === hasta;
  });
  return igual ? { periodo: igual.id, ...sinFechas } : { periodo: 'personalizado', desde, hasta };
}

/**
 * The order of the spreads matters: the period on view and the sections replace what
 * inicialReportePDF brings.
 */
const alAbrir = (): DatosReportePDF => ({
  ...inicialReportePDF(),
  ...periodoInicial(new Date()),
  incluye: ['ventas', 'productos', 'gastos', 'tendencia'],
});

/** El reporte de siempre: un periodo y las secciones que se marquen. */
export function useReporteComun() {
  const puede = useStore((t) => t.puede);
  // The function is passed without calling it, so the visible period is read only on the first
  // render and later changes do not overwrite what the person chose.
  const [datos, setDatos] = useState(alAbrir);
  const cambiar: CambiarReporte = (cambios) => setDatos((antes) => ({ ...antes, ...cambios }));
  const d = derivarReportePDF(datos, { puede, puedeExportar: puedeGuardarPDF() });
  const { periodo, incluye } = d;

  const hoja: HojaPorExportar = {
    falta: objecionReportePDF(datos, d),
    desde: periodo?.rango(new Date()).desde ?? null,
    // `falta` is only a text for the dialog and stops nobody from calling this, so the period is
    // checked again here.
    componer(tienda) {
      if (!periodo) throw new Error('falta elegir los días');
      // Redactar cuesta: la vista previa solo enseña dónde irá.
      const analisis = { motivo: 'La escribe el asistente al guardar el archivo.' };
      return reportePorPasos(tienda, { periodo, incluye }, { ahora: new Date(), analisis });
    },
    // Uses the `datos` and `d` of the render that made this sheet: what is changed while saving
    // does not enter that file.
    guardar: async (tienda, medios) => (await ejecutarReportePDF(tienda, datos, d, medios)).mensaje,
  };
  return { datos, cambiar, d, hoja };
}
