/*
 * Draws a list of figures as bars, columns, a funnel or a mosaic. Before the view is chosen, each
 * row receives its written figure and its hover text, so the builders share the same wording and
 * decide only shape and color. Highlight and colors follow the position of a row and not its
 * value, so the rows are expected to arrive already sorted.
 */
import type { PaletaGrafica } from '../../../../base/tipos/grafica.ts';
import { formatearValor } from '../../../../reglas/piezas/formatos.ts';
import type { PiezaDe } from '../../../../reglas/piezas/tipos.ts';
import { contraste, luzDe, mezclar } from '../../../componentes/grafica/colores.ts';
import type { OpcionGrafica } from '../../../componentes/grafica/opcion.ts';
import {
  type ArmarOpcion,
  colorDeTramo,
  degradado,
  ejeDeColumnas,
  ejeDeNombres,
  ejeEscondido,
  esquinas,
  estiloLetrero,
  letreroDeCuadro,
  MOSAICO,
  margenes,
  opcionesBase,
  orillaDeCifras,
  pista,
  textoDeCuadro,
  verTexto,
} from './base.ts';

type Fila = PiezaDe<'ranking'>['filas'][number] & { texto: string; pista: string };

export const opcionRanking: ArmarOpcion<'ranking'> = (datos, paleta, sinAnimacion) => {
  const filas = datos.filas.map((fila): Fila => {
    const cifra = formatearValor(fila.valor, datos.formato);
    // The unit is added only when there is one, so a row without it gets no trailing space.
    const texto = fila.unidad ? `${cifra} ${fila.unidad}` : cifra;
    return { ...fila, texto, pista: pista([`${fila.nombre}: `, texto]) };
  });
  return { ...opcionesBase(paleta, sinAnimacion), ...porVista(datos, filas, paleta) };
};

/**
 * A view that is neither embudo nor mosaico ends up as bars, and only columnas makes them
 * vertical, so a null view gives horizontal ones. The order 'menos' turns the funnel over; 'mas'
 * is the one that highlights the first bar.
 */
function porVista({ vista, orden }: PiezaDe<'ranking'>, filas: readonly Fila[], paleta: PaletaGrafica) {
  if (vista === 'embudo') return embudo(filas, orden === 'menos', paleta);
  if (vista === 'mosaico') return mosaico(filas, paleta);
  return barras(filas, orden === 'mas', vista !== 'columnas', paleta);
}

/** Lo menos que se distingue una letra clara. */
const SE_LEE = 3;

/** Un nombre largo se sale de su capa: por eso lleva contorno. En la paleta clara la letra se aclara sobre lo oscuro. */
function letraDeCapa(capa: string, { texto, fondo, alfa }: PaletaGrafica) {
  // A palette counts as light when its background is lighter than its text. Only then may the
  // letter take the background color, and it must reach a contrast of 3 against the layer already
  // mixed with that background, because the layer is translucent and its visible tone depends on
  // what lies behind it.
  const esClara = luzDe(fondo) > luzDe(texto);
  return esClara && contraste(fondo, mezclar(capa, fondo)) >= SE_LEE
    ? { color: fondo, textBorderColor: alfa('acento', 0.7), textBorderWidth: 2.5 }
    : { color: texto, textBorderColor: alfa('fondo', 0.7), textBorderWidth: 2.5 };
}

/**
 * The library orders the layers by value, while their opacity follows the index in filas. Both
 * have to agree for the color to fade evenly from one end to the other.
 */
const embudo = (filas: readonly Fila[], alReves: boolean, paleta: PaletaGrafica): OpcionGrafica => ({
  series: [
    {
      type: 'funnel',
      left: '4%',
      right: '4%',
      top: 6,
      bottom: 6,
      sort: alReves ? 'ascending' : 'descending',
      gap: 3,
      minSize: '18%',
      itemStyle: { borderWidth: 0 },
      label: {
        position: 'inside',
        formatter: verTexto,
        ...estiloLetrero(paleta),
      },
      data: filas.map(({ nombre, valor, texto, pista: alPasar }, i) => {
        // The opacity falls by 0.6 divided among the rows: with four of them it goes 0.85, 0.70,
        // 0.55 and 0.40.
        const color = paleta.alfa('acento', 0.85 - (0.6 * i) / Math.max(1, filas.length));
        return {
          name: nombre,
          value: valor,
          texto: `${nombre}  ·  ${texto}`,
          pista: alPasar,
          itemStyle: { color },
          label: letraDeCapa(color, paleta),
        };
      }),
    },
  ],
});

/**
 * Area stands for value, so a row at zero or below is given 0.0001 instead of its figure, while
 * its text still shows the real one. Colors start over from the first ink when there are more rows
 * than inks.
 */
const mosaico = (filas: readonly Fila[], paleta: PaletaGrafica): OpcionGrafica => {
  // Negative figures add nothing here, so they do not shrink the total against which the other
  // shares are measured.
  const total = filas.reduce((suma, { valor }) => suma + Math.max(0, valor), 0);
  return {
    series: [
      {
        ...MOSAICO,
        itemStyle: { borderColor: paleta.fondo, borderWidth: 2, gapWidth: 2, borderRadius: 3 },
        label: letreroDeCuadro(paleta, 11),
        data: filas.map(({ nombre, valor, texto, pista: alPasar }, i) => ({
          name: nombre,
          value: Math.max(valor, 0.0001),
          texto: textoDeCuadro(nombre, texto, valor / total),
          pista: alPasar,
          itemStyle: { color: colorDeTramo(paleta, i % paleta.tintas.length) },
        })),
      },
    ],
  };
};

function barras(
  filas: readonly Fila[],
  destaca: boolean,
  horizontal: boolean,
  paleta: PaletaGrafica,
): OpcionGrafica {
  const nombres = filas.map((fila) => fila.nombre);
  const textos = filas.map((fila) => fila.texto);
  const valores = ejeEscondido(filas.map((fila) => fila.valor));
  const eje = horizontal ? ejeDeNombres(paleta, nombres, 150) : ejeDeColumnas(paleta, nombres, 70);
  // The inner spread keeps the rest of axisLabel; replacing it whole would lose what ejeDeNombres
  // had set.
  const deNombres = horizontal
    ? { ...eje, axisLabel: { ...eje.axisLabel, color: paleta.texto2, fontSize: 11.5 } }
    : eje;
  // Names and values trade axes with the orientation. Labels that would collide are hidden, and
  // the figure can still be read in the hover text.
  return {
    grid: horizontal ? margenes(4, orillaDeCifras(64, textos), 2, 2) : margenes(4, 4, 22, 2),
    xAxis: horizontal ? valores : deNombres,
    yAxis: horizontal ? deNombres : valores,
    series: [
      {
        type: 'bar',
        barMaxWidth: horizontal ? 14 : 34,
        showBackground: horizontal,
        backgroundStyle: { color: paleta.alfa('tenue', 0.08), borderRadius: esquinas(4, true) },
        label: {
          show: true,
          position: horizontal ? 'right' : 'top',
          formatter: verTexto,
          ...estiloLetrero(paleta, paleta.texto2),
        },
        labelLayout: { hideOverlap: true },
        data: filas.map(({ nombre, valor, texto, pista: alPasar }, i) => ({
          name: nombre,
          value: valor,
          texto,
          pista: alPasar,
          itemStyle: {
            color:
              destaca && i === 0 ? degradado(paleta, 'acento', { horizontal }) : paleta.alfa('acento', 0.38),
            borderRadius: esquinas(4, horizontal, valor),
          },
        })),
      },
    ],
  };
}
