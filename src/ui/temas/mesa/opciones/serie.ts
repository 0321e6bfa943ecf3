/*
 * Builds the option for a series over time, as columns or as a line, with an optional earlier
 * period behind it. Both periods pass through the same conversion, which pairs each value with its
 * formatted text. The main series also carries a mark on its highest point, worked out by a helper
 * from the same points. The view decides the shape, the fill and how the ends of the axis are
 * treated.
 */
import type { PaletaGrafica } from '../../../../base/tipos/grafica.ts';
import { formatearValor } from '../../../../reglas/piezas/formatos.ts';
import type { PiezaDe, PuntoDeSerie } from '../../../../reglas/piezas/tipos.ts';
import type { OpcionGrafica } from '../../../piezas/grafica/opcion.ts';
import {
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
 * Up to 14 points the line shows a dot on each one; from 15 on the dots are not shown by default.
 */
const PUNTOS_A_LA_VISTA = 14;

/** Sin valor: esa hora todavía no llega. */
export type SerieDibujable = Omit<PiezaDe<'serie'>, 'puntos'> & {
  puntos: (Omit<PuntoDeSerie, 'valor'> & { valor: number | null })[];
};

export const opcionSerie = (
  { puntos, periodo, comparar, vista, formato }: SerieDibujable,
  paleta: PaletaGrafica,
  sinAnimacion: boolean,
): OpcionGrafica => {
  const enColumnas = vista === 'columnas';
  const rellena = vista === 'area' || vista === 'acumulada';
  // Steps and smoothing exclude each other. The monotone setting on x keeps the smoothed curve
  // from swinging past the real values between points.
  const trazo =
    vista === 'escalones' ? { step: 'middle' as const } : { smooth: 0.35, smoothMonotone: 'x' as const };
  // A null value stays null, so nothing is drawn at that position, and its text is empty. The name
  // is kept so positions still match the axis.
  const datosDe = (campo: 'valor' | 'referencia') =>
    puntos.map((punto) => ({
      name: punto.etiqueta,
      value: punto[campo],
      texto: punto[campo] === null ? '' : formatearValor(punto[campo], formato),
    }));
  // Kept in a variable because axisLabel is extended below. Setting it without spreading the
  // original would lose the label style.
  const eje = ejeCategorias(
    paleta,
    puntos.map((punto) => punto.etiqueta),
  );
  const columnas = { type: 'bar' as const, barMaxWidth: 22, barGap: '12%' };

  const principal = {
    name: periodo,
    z: 3,
    markPoint: marcaDelMasAlto(puntos, datosDe('valor'), paleta),
    data: datosDe('valor'),
  };
  // Its z is lower than that of the main series, so the current period is drawn on top.
  const antes = { name: comparar ?? '', z: 2, data: datosDe('referencia') };
  // One reference value is enough to draw the comparison. With none, the whole series is left out.
  const hayAntes = puntos.some((punto) => punto.referencia !== null);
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
    series: enColumnas
      ? [
          ...(hayAntes
            ? [
                {
                  ...columnas,
                  ...antes,
                  itemStyle: { color: paleta.alfa('tenue', 0.35), borderRadius: esquinas(3, false) },
                },
              ]
            : []),
          {
            ...columnas,
            ...principal,
            itemStyle: { color: degradado(paleta, 'acento'), borderRadius: esquinas(3, false) },
          },
        ]
      : [
          ...(hayAntes
            ? [
                {
                  type: 'line' as const,
                  ...trazo,
                  ...antes,
                  symbol: 'none',
                  lineStyle: { color: paleta.tenue, width: 1.5, type: 'dashed' as const },
                  itemStyle: { color: paleta.tenue },
                },
              ]
            : []),
          {
            type: 'line',
            ...trazo,
            ...principal,
            symbol: 'circle',
            symbolSize: 6,
            showSymbol: puntos.length <= PUNTOS_A_LA_VISTA,
            lineStyle: { color: paleta.acento, width: 2.5 },
            itemStyle: { color: paleta.acento },
            areaStyle: rellena ? { color: degradado(paleta, 'acento', { punta: 0.32, base: 0 }) } : undefined,
          },
        ],
  };
};

/**
 * Expects datos in the same order as puntos, since the position found in one is used to read the
 * other. Returns undefined, and so no mark, when there are no points, when all values are null or
 * when the highest is 0.
 */
function marcaDelMasAlto(
  puntos: SerieDibujable['puntos'],
  datos: readonly { name: string; value: number | null; texto: string }[],
  paleta: PaletaGrafica,
) {
  // Nulls become minus infinity so that they cannot beat a real number, not even a negative one.
  // In a tie, indexOf marks the first.
  const valores = puntos.map((punto) => punto.valor ?? Number.NEGATIVE_INFINITY);
  const lugar = valores.indexOf(Math.max(...valores));
  const masAlto = datos[lugar];
  if (!masAlto?.value) return undefined;
  // Position from 0 to 1 along the axis. With 24 points, index 2 gives 2 / 23 ≈ 0.09 and aligns
  // left, while index 21 gives 0.91 and aligns right. The floor of 1 avoids 0 / 0 with a single
  // point.
  const orilla = lugar / Math.max(1, puntos.length - 1);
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
