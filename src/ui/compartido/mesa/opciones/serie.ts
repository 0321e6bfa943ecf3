/*
 * Turns the points of a time series into chart options, as columns or as lines. Both values and
 * references pass through the same conversion, which keeps each raw number beside its formatted
 * text. The current period becomes the series in front and carries the mark on its peak, while the
 * reference goes behind it. The reference is placed first in the list so that it can be cut off
 * when no point has one.
 */
import type { PaletaGrafica } from '../../../../base/tipos/grafica.ts';
import { formatearValor } from '../../../../reglas/piezas/formatos.ts';
import {
  type ArmarOpcion,
  degradado,
  ejeCategorias,
  ejeValores,
  esquinas,
  estiloLetrero,
  margenes,
  opcionesBase,
  pistasPorCategoria,
  verTexto,
} from './base.ts';

/**
 * Up to 14 points, each one on the current line shows its circle; from 15 on, showSymbol is off.
 */
const PUNTOS_A_LA_VISTA = 14;

export const opcionSerie: ArmarOpcion<'serie'> = (datos, paleta, sinAnimacion) => {
  const { puntos, periodo, comparar, vista, formato, porVenir } = datos;
  const enColumnas = vista === 'columnas';
  const rellena = vista === 'area' || vista === 'acumulada';
  const trazo =
    vista === 'escalones' ? { step: 'middle' as const } : { smooth: 0.35, smoothMonotone: 'x' as const };
  // Labels are taken from puntos by index, so the list passed in must follow the same order and
  // length.
  const datosDe = (valores: readonly (number | null)[]) =>
    valores.map((valor, i) => ({
      name: puntos[i]!.etiqueta,
      value: valor,
      texto: valor === null ? '' : formatearValor(valor, formato),
    }));
  // Las horas que faltan no son ceros: la línea de hoy termina en la hora actual.
  const llegadas = puntos.length - porVenir;
  // With 24 points and porVenir 9, llegadas is 15: indexes 0 to 14 keep their value and 15 to 23
  // become null. The reference is not cut, so it can run the full width.
  const valores = datosDe(puntos.map(({ valor }, i) => (i < llegadas ? valor : null)));
  const eje = ejeCategorias(
    paleta,
    puntos.map((punto) => punto.etiqueta),
  );
  const principal = { name: periodo, z: 3, markPoint: marcaDelMasAlto(valores, paleta), data: valores };
  const antes = { name: comparar ?? '', z: 2, data: datosDe(puntos.map(({ referencia }) => referencia)) };
  const columna = { type: 'bar' as const, barMaxWidth: 22, barGap: '12%' };
  const redondeada = { borderRadius: esquinas(3, false) };
  const series = enColumnas
    ? [
        { ...columna, ...antes, itemStyle: { ...redondeada, color: paleta.alfa('tenue', 0.35) } },
        { ...columna, ...principal, itemStyle: { ...redondeada, color: degradado(paleta, 'acento') } },
      ]
    : [
        {
          type: 'line' as const,
          ...trazo,
          ...antes,
          symbol: 'none',
          lineStyle: { color: paleta.tenue, width: 1.5, type: 'dashed' as const },
          itemStyle: { color: paleta.tenue },
        },
        {
          type: 'line' as const,
          ...trazo,
          ...principal,
          symbol: 'circle',
          symbolSize: 6,
          showSymbol: puntos.length <= PUNTOS_A_LA_VISTA,
          lineStyle: { color: paleta.acento, width: 2.5 },
          itemStyle: { color: paleta.acento },
          areaStyle: rellena ? { color: degradado(paleta, 'acento', { punta: 0.32, base: 0 }) } : undefined,
        },
      ];
  return {
    ...opcionesBase(paleta, sinAnimacion),
    tooltip: pistasPorCategoria(paleta, enColumnas),
    grid: margenes(6, 12, 26, 4),
    xAxis: {
      ...eje,
      boundaryGap: enColumnas,
      axisLabel: { ...eje.axisLabel, alignMaxLabel: enColumnas ? undefined : 'right' },
    },
    yAxis: ejeValores(paleta, formato),
    series: puntos.some(({ referencia }) => referencia !== null) ? series : series.slice(1),
  };
};

/**
 * Nulls become minus infinity so that they lose to real numbers; on a tie the first index wins. An
 * empty list, a list of nulls or a peak of zero gives no mark.
 */
function marcaDelMasAlto(
  datos: readonly { name: string; value: number | null; texto: string }[],
  paleta: PaletaGrafica,
) {
  const valores = datos.map(({ value }) => value ?? Number.NEGATIVE_INFINITY);
  const lugar = valores.indexOf(Math.max(...valores));
  const masAlto = datos[lugar];
  if (!masAlto?.value) return undefined;
  // Position from 0 to 1; the floor of 1 avoids dividing by zero with a single point. Among 24
  // points, index 2 gives 0.087 and aligns left, index 21 gives 0.913 and aligns right.
  const orilla = lugar / Math.max(1, datos.length - 1);
  return {
    symbol: 'circle',
    symbolSize: 9,
    itemStyle: { color: paleta.acentoAlto, borderColor: paleta.fondo, borderWidth: 2 },
    label: {
      show: true,
      position: 'top' as const,
      distance: 6,
      formatter: verTexto,
      ...estiloLetrero(paleta),
      // En una orilla la cifra se escribe hacia adentro.
      align: orilla < 0.1 ? ('left' as const) : orilla > 0.9 ? ('right' as const) : undefined,
    },
    data: [{ name: masAlto.name, coord: [lugar, masAlto.value], value: masAlto.value, texto: masAlto.texto }],
  };
}
