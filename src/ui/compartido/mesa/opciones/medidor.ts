/*
 * Draws a gauge out of two series laid one over the other: the first paints the track, the
 * progress arc and the figure, the second only a short mark at the goal. The arc is hidden when
 * the value is zero or less.
 */
import { formatearValor } from '../../../../reglas/piezas/formatos.ts';
import { type ArmarOpcion, degradado, estiloLetrero, opcionesBase } from './base.ts';

const NADA = { show: false };

/** Cuánto se lleva y, con una raya, a cuánto se quiere llegar. */
export const opcionMedidor: ArmarOpcion<'medidor'> = (
  { valor, meta, escala, formato },
  paleta,
  sinAnimacion,
) => {
  // Spread into both series, because a different angle, radius or scale in one of them would move
  // the mark away from its place on the arc. The dial sweeps 240 degrees, from 210 down to -30:
  // with escala 200, a value of 100 ends at 90 degrees, straight up.
  const caratula = {
    type: 'gauge' as const,
    startAngle: 210,
    endAngle: -30,
    center: ['50%', '60%'],
    radius: '92%',
    min: 0,
    max: escala,
    axisTick: NADA,
    splitLine: NADA,
    axisLabel: NADA,
    title: NADA,
    anchor: NADA,
  };
  return {
    ...opcionesBase(paleta, sinAnimacion),
    tooltip: NADA,
    series: [
      {
        ...caratula,
        axisLine: { roundCap: true, lineStyle: { width: 12, color: [[1, paleta.alfa('tenue', 0.14)]] } },
        progress: {
          show: valor > 0,
          width: 12,
          roundCap: true,
          itemStyle: { color: degradado(paleta, 'acento', { horizontal: true, base: 0.6 }) },
        },
        pointer: NADA,
        detail: {
          ...estiloLetrero(paleta, paleta.texto, 21),
          fontWeight: 400,
          offsetCenter: [0, '4%'],
          valueAnimation: !sinAnimacion,
          // While the figure is animated, n passes through intermediate values, so the text has to
          // come from n and not from valor.
          formatter: (n: number) => formatearValor(n, formato),
        },
        data: [{ value: valor }],
      },
      {
        ...caratula,
        silent: true,
        axisLine: NADA,
        progress: NADA,
        detail: NADA,
        pointer: {
          icon: 'rect',
          width: 3,
          length: 20,
          offsetCenter: [0, '-86%'],
          itemStyle: { color: paleta.texto2 },
        },
        data: [{ value: meta }],
      },
    ],
  };
};
