/*
 * Draws a waterfall: floating bars that show how each step raises or lowers a running amount.
 * tramosCascada works out where each bar starts and ends, opcionCascada joins that with texts and
 * colours, and the library then calls renderItem to turn each stretch into a rectangle with its
 * figure above. Steps must come in order, as each one leans on the one before.
 */
import type { CustomSeriesRenderItemAPI } from 'echarts';
import { aCentavos, aPesos } from '../../../../base/dinero.ts';
import type { Centavos } from '../../../../base/tipos/comunes.ts';
import type { PaletaGrafica } from '../../../../base/tipos/grafica.ts';
import { formatearEje, formatearValor } from '../../../../reglas/piezas/formatos.ts';
import type { PasoDeCascada } from '../../../../reglas/piezas/tipos.ts';
import {
  type ArmarOpcion,
  ejeCategorias,
  ejeValores,
  estiloLetrero,
  margenes,
  opcionesBase,
  pista,
} from './base.ts';

/**
 * The order matters: encode and recuadroDe read the first three by position.
 */
type TramoDeCascada = [lugar: number, desde: number, hasta: number, valor: number];

/** De dónde a dónde va cada barra: un total empieza en cero; lo demás, donde se quedó el paso anterior. */
export function tramosCascada(pasos: readonly PasoDeCascada[]): TramoDeCascada[] {
  // The running amount is kept in cents so that long sums gather no decimal error. Steps of 100
  // (total), -30 (resta) and 70 (subtotal) give 0 to 100, 100 to 70 and 0 to 70. The sign comes
  // from valor, not from clase.
  let llevaC: Centavos = 0;
  return pasos.map(({ valor, clase }, lugar) => {
    const desdeC = clase === 'total' || clase === 'subtotal' ? 0 : llevaC;
    llevaC = desdeC + aCentavos(valor);
    return [lugar, aPesos(desdeC), aPesos(llevaC), valor];
  });
}

/**
 * The class of a resta or suma decides before the sign does, so only the other steps turn to the
 * bad colour when negative.
 */
function colorDePaso({ valor, clase }: PasoDeCascada, paleta: PaletaGrafica): string {
  if (clase === 'resta') return paleta.alfa('tenue', 0.45);
  if (clase === 'suma') return paleta.alfa('acento', 0.55);
  if (valor < 0) return paleta.mal;
  return clase === 'subtotal' ? paleta.alfa('acento', 0.75) : paleta.acento;
}

const ANCHO_DE_BARRA = 0.58;
/**
 * In pixels, so a step of 0 still leaves a thin line.
 */
const ALTO_MINIMO = 1.5;
const ANCHO_DE_CIFRA = 30;

function recuadroDe(api: CustomSeriesRenderItemAPI) {
  const [lugar, desde, hasta] = [0, 1, 2].map((dimension) => Number(api.value(dimension)));
  // Pixels grow downwards, so the larger amount gives the top edge. A fall from 100 to 70
  // therefore still has a positive height.
  const [x, y] = api.coord([lugar!, Math.max(desde!, hasta!)]) as [number, number];
  const [, abajo] = api.coord([lugar!, Math.min(desde!, hasta!)]) as [number, number];
  // The width of one category: with 80 pixels the bar takes 46.4 and starts 23.2 left of the
  // centre.
  const [paso] = api.size!([1, 0]) as number[];
  const width = paso! * ANCHO_DE_BARRA;
  return { x: x - width / 2, y, width, height: Math.max(ALTO_MINIMO, abajo - y) };
}

export const opcionCascada: ArmarOpcion<'cascada'> = ({ pasos }, paleta, sinAnimacion) => {
  const eje = ejeCategorias(
    paleta,
    pasos.map((paso) => paso.nombre),
  );
  // A drawn text takes its colour as fill, so color is taken out of the lettering and passed under
  // that name.
  const { color: fill, ...letra } = estiloLetrero(paleta, paleta.texto2, 10.5);
  // Texts and colours are settled here, one per step and in the same order, because renderItem
  // finds its own by dataIndex.
  const datos = tramosCascada(pasos).map((tramo, i) => {
    const paso = pasos[i]!;
    return {
      name: paso.nombre,
      value: tramo,
      texto: formatearEje(paso.valor, 'dinero'),
      pista: pista([`${paso.nombre}: `, formatearValor(paso.valor, 'dinero')]),
      itemStyle: { color: colorDePaso(paso, paleta) },
    };
  });
  return {
    ...opcionesBase(paleta, sinAnimacion),
    grid: margenes(6, 6, 24, 4),
    xAxis: {
      ...eje,
      axisLabel: {
        ...eje.axisLabel,
        interval: 0,
        width: 62,
        overflow: 'break',
        lineHeight: 12,
        // Más gruesa, "Costo de la mercancía" pide un tercer renglón.
        fontWeight: 400,
      },
    },
    yAxis: ejeValores(paleta, 'dinero'),
    series: [
      {
        type: 'custom',
        encode: { x: 0, y: [1, 2] },
        data: datos,
        renderItem: ({ dataIndex }, api) => {
          // Measured on each call, so bar and label follow the current size. A 50 pixel column
          // gives a bar of 29, under 30, and the figure breaks at its first space.
          const recuadro = recuadroDe(api);
          const dato = datos[dataIndex]!;
          return {
            type: 'group',
            children: [
              { type: 'rect', shape: { ...recuadro, r: 3 }, style: { fill: dato.itemStyle.color } },
              {
                type: 'text',
                silent: true,
                style: {
                  // En media hoja, "$95.5 mil" solo cabe en dos renglones.
                  text: recuadro.width < ANCHO_DE_CIFRA ? dato.texto.replace(' ', '\n') : dato.texto,
                  x: recuadro.x + recuadro.width / 2,
                  y: recuadro.y - 4,
                  align: 'center',
                  verticalAlign: 'bottom',
                  fill,
                  ...letra,
                },
              },
            ],
          };
        },
      },
    ],
  };
};
