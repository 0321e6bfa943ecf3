/*
 * Turns calculated series into the chart library's options by one of two roads: round forms add up
 * each series into a slice, the rest draw them against a pair of axes. The enPapel flag runs
 * through both: on paper, fills get a pattern and lines take their dash and mark from their index,
 * so color is not the only difference. Written values travel with the data as texto, already
 * formatted. Callers must expect null, given when there are no series or the slices add up to
 * nothing.
 */
import type { CustomSeriesRenderItemAPI } from 'echarts';
import { trazoDeSerie } from '../../../base/hoja/trazos.ts';
import type { PaletaGrafica } from '../../../base/tipos/grafica.ts';
import { formatearValor, unDecimal } from '../../../reglas/piezas/formatos.ts';
import { esDeLineas, esFormaCircular } from '../../../reglas/taller/crear.ts';
import { paletaDeSeries } from '../../../reglas/taller/papel/colores.ts';
import type { DatosDeElemento, SerieCalculada } from '../../../reglas/taller/series.ts';
import type { FormaGrafica } from '../../../reglas/taller/tipos.ts';
import type { OpcionGrafica } from '../../componentes/grafica/opcion.ts';
import { tramaDeSerie } from '../mesa/aPapel/tramas.ts';
import {
  ejeCategorias,
  ejeValores,
  esquinas,
  margenes,
  opcionesBase,
  pista,
  pistasPorCategoria,
  verTexto,
} from '../mesa/opciones/base.ts';

interface Aspecto {
  paleta: PaletaGrafica;
  /** Impresa no depende del color. */
  enPapel: boolean;
}

const TAMANO_LETRA = 11;

/** Lo que dibuja la librería para una gráfica de series, o null si no hay qué dibujar. */
export function opcionDeGrafica(
  forma: FormaGrafica,
  datos: DatosDeElemento,
  paleta: PaletaGrafica,
  { enPapel = false }: { enPapel?: boolean } = {},
): OpcionGrafica | null {
  const { series } = datos;
  if (series.length === 0) return null;
  const aspecto = { paleta, enPapel };
  return esFormaCircular(forma) ? redonda(forma === 'dona', series, aspecto) : conEjes(forma, datos, aspecto);
}

const letra = ({ apoyo, fuente }: PaletaGrafica) => ({
  color: apoyo,
  fontFamily: fuente,
  fontSize: TAMANO_LETRA,
});

function redonda(
  conHueco: boolean,
  series: readonly SerieCalculada[],
  { paleta, enPapel }: Aspecto,
): OpcionGrafica | null {
  const colores = paletaDeSeries(paleta, series.length);
  // Nulls count as 0 and a negative sum becomes 0, since a slice cannot be less than nothing: [3,
  // null, 2] gives 5 and [1, -4] gives 0.
  const valores = series.map((serie) =>
    Math.max(
      0,
      serie.valores.reduce<number>((suma, valor) => suma + (valor ?? 0), 0),
    ),
  );
  const total = valores.reduce((suma, valor) => suma + valor, 0);
  if (total <= 0) return null;
  return {
    ...opcionesBase(paleta, true),
    series: [
      {
        type: 'pie',
        radius: [conHueco ? '46%' : 0, '74%'],
        center: ['50%', '52%'],
        itemStyle: { borderColor: paleta.fondo, borderWidth: 2 },
        label: { ...letra(paleta), formatter: verTexto },
        labelLine: { lineStyle: { color: paleta.linea2 } },
        data: series.map(({ nombre, formato }, i) => {
          // With slices of 5 and 15 the total is 20, and the parts are 25 and 75 before unDecimal
          // writes them. The total cannot be 0 here, as that case has already returned.
          const parte = `${unDecimal((valores[i]! / total) * 100)}%`;
          return {
            name: nombre,
            value: valores[i]!,
            texto: parte,
            pista: pista([`${nombre}: `, formatearValor(valores[i], formato), ` · ${parte}`]),
            itemStyle: { color: colores[i], decal: enPapel ? tramaDeSerie(i) : undefined },
          };
        }),
      },
    ],
  };
}

const PUNTOS_A_LA_VISTA = 31;

function conEjes(
  forma: FormaGrafica,
  { etiquetas, series }: DatosDeElemento,
  { paleta, enPapel }: Aspecto,
): OpcionGrafica {
  const colores = paletaDeSeries(paleta, series.length);
  // Lying bars swap the axes, and the names axis is inverted so that the first label stays on top.
  const acostada = forma === 'barras';
  const enLinea = esDeLineas(forma);
  // The axis takes a format when all the series share it. If they differ it gets undefined, and
  // each value still carries its own format in texto.
  const formato = series.every((serie) => serie.formato === series[0]!.formato)
    ? series[0]!.formato
    : undefined;

  const nombres = ejeCategorias(paleta, etiquetas);
  const cantidades = ejeValores(paleta, formato);
  const ejeDeNombres = {
    ...nombres,
    inverse: acostada,
    axisLabel: { ...nombres.axisLabel, ...letra(paleta) },
  };
  const ejeDeCantidades = {
    ...cantidades,
    splitLine: { lineStyle: { color: paleta.linea, opacity: 0.5 } },
    axisLabel: { ...cantidades.axisLabel, ...letra(paleta) },
  };

  // En papel siempre llevan marca, aunque sea en uno de cada tantos puntos.
  const cada = Math.ceil(etiquetas.length / PUNTOS_A_LA_VISTA);
  // 31 labels give cada 1 and 32 give 2. On screen, 2 already hides the marks; on paper they stay,
  // on one of every 2 points.
  const conPuntos = enLinea && (enPapel || cada === 1);
  // Sharing a stack name piles the bars up; without it they stand side by side.
  const barra = (i: number) => ({
    type: 'bar' as const,
    stack: forma === 'apiladas' ? 'todas' : undefined,
    barMaxWidth: 34,
    itemStyle: {
      color: colores[i],
      borderRadius: forma === 'apiladas' ? 0 : esquinas(3, acostada),
      decal: enPapel ? tramaDeSerie(i) : undefined,
    },
  });
  // On screen the lines share stroke 0 and color tells them apart; on paper the index picks the
  // stroke.
  const trazo = (i: number) => trazoDeSerie(enPapel ? i : 0);
  // A null breaks the line instead of being bridged. The library's own symbols are off because
  // puntos draws the marks.
  const linea = (i: number) => ({
    type: 'line' as const,
    smooth: 0.25,
    smoothMonotone: 'x' as const,
    connectNulls: false,
    symbol: 'circle',
    symbolSize: 5,
    showSymbol: false,
    lineStyle: {
      color: colores[i],
      width: 2,
      type: trazo(i).corte.length ? [...trazo(i).corte] : ('solid' as const),
    },
    itemStyle: { color: colores[i] },
    areaStyle: forma === 'area' ? { color: colores[i], opacity: 0.16 } : undefined,
  });
  return {
    ...opcionesBase(paleta, true),
    tooltip: pistasPorCategoria(paleta, !enLinea),
    grid: margenes(8, 12, 14, 4),
    xAxis: acostada ? ejeDeCantidades : ejeDeNombres,
    yAxis: acostada ? ejeDeNombres : ejeDeCantidades,
    series: [
      ...series.map((serie, i) => ({
        ...(enLinea ? linea(i) : barra(i)),
        name: serie.nombre,
        data: serie.valores.map((valor) => ({
          value: valor,
          texto: valor === null ? '' : formatearValor(valor, serie.formato),
        })),
      })),
      ...(conPuntos
        ? series.map(({ valores }, i) =>
            puntos(valores, { cada, marca: trazo(i).marca, color: colores[i]! }, paleta),
          )
        : []),
    ],
  };
}

/** Todos los puntos de una línea en un solo trazo. Uno por uno, la librería tarda el doble en dibujar la gráfica. */
function puntos(
  valores: readonly (number | null)[],
  { cada, marca, color }: { cada: number; marca: string; color: string },
  { fondo }: PaletaGrafica,
) {
  // Keeps the original index next to the value, because it is the position on the names axis: with
  // cada 2, [4, null, 6, 7] gives [[0, 4], [2, 6]].
  const datos = valores.flatMap((valor, i) => (valor === null || i % cada > 0 ? [] : [[i, valor]]));
  // The data is cut to one item because renderItem runs per item and already draws the whole path
  // from datos. With no points the list is empty and nothing is drawn.
  return {
    type: 'custom' as const,
    silent: true,
    tooltip: { show: false },
    z: 3,
    data: datos.slice(0, 1),
    // coord turns index and value into pixels; M moves there and marca continues the path from
    // that spot.
    renderItem: (_: unknown, { coord }: CustomSeriesRenderItemAPI) => ({
      type: 'path' as const,
      shape: { pathData: datos.map((dato) => `M${coord(dato).join(' ')}${marca}`).join('') },
      style: { fill: fondo, stroke: color, lineWidth: 1.5 },
    }),
  };
}
