/*
 * Builds the heat map of hours across and days down, plus the hidden colour scale that the
 * calendar shares. Each cell carries positions, not names: hora and dia place it on the axes and
 * also look up the names for its tooltip. The scale starts at 0 and ends at 1 when max is 0, so
 * its range never collapses.
 */
import type { PaletaGrafica } from '../../../../base/tipos/grafica.ts';
import { formatearValor } from '../../../../reglas/piezas/formatos.ts';
import { type ArmarOpcion, ejeCategorias, ejeDeNombres, margenes, opcionesBase, pista } from './base.ts';

/**
 * From 13 hours on, an interval of 1 skips every other label.
 */
const HORAS_QUE_CABEN = 12;

/** La escala escondida que pinta cada celda según su valor. */
export const escalaDeColor = (paleta: PaletaGrafica, max: number, nada: number, medio: number) => ({
  type: 'continuous' as const,
  show: false,
  min: 0,
  max: max || 1,
  inRange: { color: [paleta.alfa('acento', nada), paleta.alfa('acento', medio), paleta.acentoAlto] },
});

/** A qué horas de qué días se vende más. */
export const opcionCalor: ArmarOpcion<'calor'> = (
  { horas, dias, celdas, max, formato },
  paleta,
  sinAnimacion,
) => {
  // Kept apart because its axisLabel is spread again below; replacing it whole would lose the
  // lettering.
  const eje = ejeCategorias(paleta, horas);
  return {
    ...opcionesBase(paleta, sinAnimacion),
    grid: margenes(4, 4, 4, 4),
    xAxis: {
      ...eje,
      axisLine: { show: false },
      splitArea: { show: false },
      axisLabel: { ...eje.axisLabel, interval: horas.length > HORAS_QUE_CABEN ? 1 : 0 },
    },
    yAxis: ejeDeNombres(paleta, dias),
    visualMap: escalaDeColor(paleta, max, 0.05, 0.45),
    series: [
      {
        type: 'heatmap',
        itemStyle: { borderColor: paleta.fondo, borderWidth: 2, borderRadius: 3 },
        emphasis: { itemStyle: { borderColor: paleta.texto, borderWidth: 1 } },
        data: celdas.map(([hora, dia, valor]) => ({
          value: [hora, dia, valor],
          pista: pista(`${dias[dia]} · ${horas[hora]}`, ['', formatearValor(valor, formato)]),
        })),
      },
    ],
  };
};
