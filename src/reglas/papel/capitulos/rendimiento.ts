/*
 * Shows how sales moved over the period, as a chart and as a day-by-day table. Both read
 * `v.porDia`, whose order sets the points of the chart and which day counts as the previous one.
 * With fewer than two days the chart gives way to two plain figures. `tapado` removes the cost
 * series from the chart and covers the cost figure.
 */
import { aCentavos, aPesos } from '../../../base/dinero.ts';
import { formatearPesos } from '../../../base/formatos.ts';
import type { SeccionCifras, SeccionGrafica, SerieGrafica } from '../../../base/tipos/reporte.ts';
import { cifras, cuadro, mayorDe } from '../cuadros.ts';
import { fechaDeReporte } from '../formatos.ts';
import { capitulo, deCosto, type ReporteEnCurso } from './capitulo.ts';

export const RENDIMIENTO = capitulo('Rendimiento', {
  graficas: (reporte) => [
    reporte.cifras.v.porDia.length < 2 ? unSoloDia(reporte) : vendidoContraCosto(reporte),
  ],
  // `antes` is the total of the element just before, so `porDia` has to come in date order. The
  // first day has none: index -1 gives undefined.
  tendencia: ({ cifras: { v } }) => [
    cuadro({
      titulo: 'Día por día',
      registros: v.porDia.map((dia, i) => ({ ...dia, antes: v.porDia[i - 1]?.total })),
      vacio: 'Sin días en el rango',
      columnas: [
        { titulo: 'Día', celda: (dia) => fechaDeReporte(dia.fecha) },
        { titulo: 'Vendido', der: true, celda: (dia) => formatearPesos(dia.total) },
        {
          titulo: 'Contra el día anterior',
          der: true,
          celda: (dia) => contraElDiaAnterior(dia.total, dia.antes),
        },
      ],
    }),
  ],
});

function unSoloDia(reporte: ReporteEnCurso): SeccionCifras {
  const { v } = reporte.cifras;
  return cifras('Rendimiento del periodo', [
    { etiqueta: 'Vendido', valor: formatearPesos(v.vendido), tono: 'bueno' },
    deCosto(reporte, {
      etiqueta: 'Costo de la mercancía',
      valor: formatearPesos(v.costo),
      nota: 'Una línea de tendencia necesita al menos dos días',
    }),
  ]);
}

function vendidoContraCosto({ cifras: { v }, tapado }: ReporteEnCurso): SeccionGrafica {
  const vendido = v.porDia.map((dia) => dia.total);
  const series: SerieGrafica[] = [{ nombre: 'Vendido', tono: 'bueno', puntos: vendido }];
  // The series is left out before the maximum is taken from `series`, so the scale of the chart
  // doesn't hint at the cost either.
  if (!tapado)
    series.push({
      nombre: 'Costo de la mercancía',
      tono: 'neutro',
      puntos: v.porDia.map((dia) => dia.costo),
    });
  const etiquetasX = v.porDia.map((dia) => fechaDeReporte(dia.fecha));
  // On a tie `indexOf` names the earliest day: with 400, 900 and 900 it is the second.
  const mejor = mayorDe(vendido);
  return {
    tipo: 'grafica',
    titulo: tapado ? 'Vendido día por día' : 'Vendido contra costo',
    nota: mejor > 0 ? `Mejor día: ${etiquetasX[vendido.indexOf(mejor)]} · ${formatearPesos(mejor)}` : '',
    max: Math.max(1, mayorDe(series.flatMap((serie) => serie.puntos))),
    series,
    etiquetasX,
    etiquetas: [etiquetasX[0] ?? '', etiquetasX.at(-1) ?? ''],
  };
}

function contraElDiaAnterior(total: number, antes: number | undefined): string {
  if (antes === undefined) return '—';
  // Compared in cents so that a floating-point residue doesn't read as a change: 150.50 against
  // 120 leaves 3050 cents, printed as 30.50 more.
  const cambioC = aCentavos(total) - aCentavos(antes);
  if (cambioC === 0) return 'igual';
  return `${cambioC > 0 ? 'MÁS' : 'MENOS'} (${formatearPesos(aPesos(Math.abs(cambioC)))})`;
}
