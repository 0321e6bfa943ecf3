/*
 * Shows how a total is divided, either as a round chart of the flat tramos or as a mosaic or
 * sunburst of the two-level jerarquia. The hierarchical views share ramas, which turns categories
 * and their products into nodes with text, hover text and color; each view then adjusts what its
 * shape needs. Percentages in the hover texts are measured against the overall total, also for a
 * product inside a category.
 */
import type { PaletaGrafica } from '../../../../base/tipos/grafica.ts';
import { formatearValor, unDecimal } from '../../../../reglas/piezas/formatos.ts';
import type { PiezaDe, Tramo } from '../../../../reglas/piezas/tipos.ts';
import { mezclar } from '../../../componentes/grafica/colores.ts';
import type { OpcionGrafica } from '../../../componentes/grafica/opcion.ts';
import {
  type ArmarOpcion,
  colorDeTramo,
  estiloLetrero,
  letreroDeCuadro,
  MOSAICO,
  opcionesBase,
  pista,
  textoDeCuadro,
  verTexto,
} from './base.ts';

export const opcionReparto: ArmarOpcion<'reparto'> = (datos, paleta, sinAnimacion) => ({
  ...opcionesBase(paleta, sinAnimacion),
  ...porVista(datos, paleta),
});

/**
 * A view that is neither mosaico nor sol goes to pastel, which tells dona and rosa apart by itself
 * and draws a plain pie for the rest.
 */
function porVista(datos: PiezaDe<'reparto'>, paleta: PaletaGrafica): OpcionGrafica {
  if (datos.vista === 'mosaico') return mosaico(datos, paleta);
  if (datos.vista === 'sol') return sol(datos, paleta);
  return pastel(datos, paleta);
}

/**
 * Takes amounts and not a ready share: 25 out of 200 gives 12.5 before it is formatted.
 */
const porcentaje = (valor: number, total: number): string => `${unDecimal((valor / total) * 100)}%`;

/**
 * A product carries its category in front, separated by ›, while a category or a flat slice goes
 * alone. When the total is zero or negative the percentage is left out, since the division would
 * mean nothing.
 */
const pistaDe = ({ total, formato }: PiezaDe<'reparto'>, { nombre, valor }: Tramo, categoria?: string) =>
  pista([
    `${categoria === undefined ? '' : `${categoria} › `}${nombre}: `,
    formatearValor(valor, formato),
    total > 0 ? ` · ${porcentaje(valor, total)}` : '',
  ]);

/** Más chico ni se ve: va junto con los demás, o con miles de productos serían miles de rayas. */
const PARTE_VISIBLE = 0.002;

/**
 * Products under 0.2% are added into one node placed at the end. Shares of 0.3, 0.001 and 0.0015
 * become 0.3 and a node named '2 productos más' with 0.0025. Both value and share are summed, so
 * the category keeps its size. A single small product stays as it is, because joining it with
 * nobody would only lose its name.
 */
function conLosChicosJuntos(hijos: readonly Tramo[]): readonly Tramo[] {
  const chicos = hijos.filter(({ parte }) => parte < PARTE_VISIBLE);
  if (chicos.length < 2) return hijos;
  const sumar = (campo: 'valor' | 'parte') => chicos.reduce((suma, chico) => suma + chico[campo], 0);
  return [
    ...hijos.filter(({ parte }) => parte >= PARTE_VISIBLE),
    { nombre: `${chicos.length} productos más`, valor: sumar('valor'), parte: sumar('parte') },
  ];
}

/** Las categorías con sus productos adentro, cada uno un poco más suave que el anterior. */
const ramas = (datos: PiezaDe<'reparto'>, paleta: PaletaGrafica) =>
  datos.jerarquia.map((categoria, c) => ({
    name: categoria.nombre,
    value: categoria.valor,
    texto: categoria.nombre,
    pista: pistaDe(datos, categoria),
    itemStyle: { color: colorDeTramo(paleta, c) },
    children: conLosChicosJuntos(categoria.hijos).map((hijo, d) => ({
      name: hijo.nombre,
      value: hijo.valor,
      texto: textoDeCuadro(hijo.nombre, formatearValor(hijo.valor, datos.formato), hijo.parte),
      pista: pistaDe(datos, hijo, categoria.nombre),
      itemStyle: { color: colorDeTramo(paleta, c, Math.max(0.35, 0.9 - 0.14 * d)) },
    })),
  }));

/**
 * The levels go from the outside in: root, categories, products. A gapWidth separates the children
 * of its level, so 3 lies between categories and 1 between products. The root hides its upper
 * label, which leaves the header strip to the categories. Only the products have their color
 * remixed; the categories keep the one from ramas.
 */
const mosaico = (datos: PiezaDe<'reparto'>, paleta: PaletaGrafica): OpcionGrafica => ({
  series: [
    {
      ...MOSAICO,
      label: letreroDeCuadro(paleta, 10.5),
      upperLabel: {
        show: true,
        height: 20,
        formatter: verTexto,
        ...estiloLetrero(paleta, paleta.texto2, 10.5),
        fontWeight: 600,
      },
      levels: [
        {
          itemStyle: { borderColor: paleta.fondo, borderWidth: 0, gapWidth: 3 },
          upperLabel: { show: false },
        },
        { itemStyle: { borderColor: paleta.fondo, borderWidth: 3, gapWidth: 1 } },
        { itemStyle: { borderColor: paleta.fondo, borderWidth: 0, borderRadius: 2 } },
      ],
      // El tono suave se mezcla con el color del texto, no con el fondo: así se aleja del color de su letra.
      data: ramas(datos, paleta).map((rama) => ({
        ...rama,
        children: rama.children.map((hijo) => ({
          ...hijo,
          itemStyle: { color: mezclar(hijo.itemStyle.color, paleta.texto) },
        })),
      })),
    },
  ],
});

/**
 * Both are pairs of width and height. For a chart 200 wide and a hover text of 120 by 40,
 * sobreLaGrafica returns [40, -40]: centered, and resting just above the top edge.
 */
interface Tamanos {
  contentSize: number[];
  viewSize: number[];
}

/** Una gráfica redonda es chica: junto al ratón, la pista la taparía. */
const sobreLaGrafica = (
  _raton: unknown,
  _datos: unknown,
  _pista: unknown,
  _tramo: unknown,
  { contentSize, viewSize }: Tamanos,
): number[] => [(viewSize[0]! - contentSize[0]!) / 2, -contentSize[1]!];

/** Lo que mide una vuelta por el anillo de adentro, en letras: lo que no cabe está en la lista. */
const LETRAS_POR_VUELTA = 34;
/**
 * A share of 0.25 has room for 0.25 × 34 = 8.5 letters, so a name of 8 is shown and one of 9 is
 * not.
 */
const cabeEnElAnillo = ({ nombre, parte }: Tramo) => nombre.length <= parte * LETRAS_POR_VUELTA;

/**
 * Categories take the inner ring and products the outer one, whose names appear only in the hover
 * text. A category name has to pass two tests: fitting by length in cabeEnElAnillo and spanning at
 * least 40 degrees. The index i may be used on datos.jerarquia because ramas returns one node per
 * category in the same order; filtering or sorting there would give the labels to the wrong ones.
 */
const sol = (datos: PiezaDe<'reparto'>, paleta: PaletaGrafica): OpcionGrafica => ({
  series: [
    {
      type: 'sunburst',
      radius: ['16%', '94%'],
      sort: undefined,
      nodeClick: false,
      tooltip: { position: sobreLaGrafica },
      itemStyle: { borderColor: paleta.fondo, borderWidth: 2, borderRadius: 3 },
      label: { formatter: verTexto, ...estiloLetrero(paleta, paleta.fondo, 10), rotate: 'radial' },
      levels: [
        {},
        {
          r0: '16%',
          r: '52%',
          label: { rotate: 'tangential', minAngle: 40, fontSize: 11, fontWeight: 600 },
        },
        { r0: '54%', r: '94%', label: { show: false }, emphasis: { label: { show: false } } },
      ],
      data: ramas(datos, paleta).map((rama, i) => ({
        ...rama,
        label: { show: cabeEnElAnillo(datos.jerarquia[i]!) },
      })),
    },
  ],
});

/**
 * Width limit for the text of the highlighted slice, which is cut with an ellipsis instead of
 * running over the ring.
 */
const HUECO_DE_LA_DONA = 98;

/** Un total de millones también cabe en el hueco de la dona. */
const letraDelTotal = (texto: string): number => Math.min(17, Math.floor(170 / texto.length));

/**
 * One pie series covers three shapes: dona leaves a hole with the total written in it, rosa gives
 * equal angles and lets the radius follow the value, and the plain pie starts at the center.
 * Slices have no permanent labels; in the dona, the one being pointed at writes its name and
 * percentage over the total.
 */
function pastel(datos: PiezaDe<'reparto'>, paleta: PaletaGrafica): OpcionGrafica {
  const { vista, total, formato } = datos;
  const dona = vista === 'dona';
  const rosa = vista === 'rosa';
  const uno = datos.tramos.length === 1;
  // The length of this text, and not the amount, sets the letter size: 10 characters or fewer get
  // 17, and 17 characters get 170 / 17 = 10.
  const totalEscrito = formatearValor(total, formato);
  return {
    title: dona
      ? {
          text: totalEscrito,
          left: 'center',
          top: 'middle',
          z: 1,
          textStyle: { ...estiloLetrero(paleta, paleta.texto, letraDelTotal(totalEscrito)) },
        }
      : undefined,
    series: [
      {
        type: 'pie',
        center: ['50%', '50%'],
        radius: dona ? ['58%', '84%'] : rosa ? ['14%', '90%'] : [0, '84%'],
        roseType: rosa ? 'area' : undefined,
        // Un solo tramo da toda la vuelta: no hay de quién separarlo.
        padAngle: uno ? 0 : dona ? 2 : 1,
        itemStyle: dona
          ? { borderRadius: 4, borderWidth: 0 }
          : { borderRadius: 3, borderColor: paleta.fondo, borderWidth: uno ? 0 : 2 },
        tooltip: { position: sobreLaGrafica },
        labelLine: { show: false },
        label: { show: false, position: dona ? 'center' : 'inside' },
        emphasis: dona
          ? {
              scale: false,
              label: {
                show: true,
                formatter: verTexto,
                ...estiloLetrero(paleta, paleta.texto, 13),
                lineHeight: 17,
                // Tapa el total mientras se señala un tramo.
                backgroundColor: paleta.fondo,
                padding: [6, 0],
                width: HUECO_DE_LA_DONA,
                overflow: 'truncate',
              },
            }
          : { scaleSize: 4 },
        data: datos.tramos.map((tramo, i) => ({
          name: tramo.nombre,
          value: tramo.valor,
          texto: `${tramo.nombre}\n${porcentaje(tramo.valor, total)}`,
          pista: pistaDe(datos, tramo),
          itemStyle: { color: colorDeTramo(paleta, i) },
        })),
      },
    ],
  };
}
