/*
 * Gives an already built chart option a raised look, with light on one side and shadow on the
 * other. aplicarRelieve finds the retouch for each series by its type in POR_TIPO, and these share
 * a few helpers: tonosDeRelieve turns one colour into light, middle and dark tones, which become a
 * gradient, and sombraDeRelieve adds the drop shadow. When a colour can't be read there are no
 * tones, and that style is left as it was. Changes are made on copies.
 */
import type { PaletaGrafica } from '../../../../base/tipos/grafica.ts';
import { escribirColor, leerColor } from '../../../componentes/grafica/colores.ts';
import type { OpcionGrafica } from '../../../componentes/grafica/opcion.ts';
import {
  colorDeSerie,
  conDatos,
  conEstilo,
  conSeries,
  esParte,
  esRayada,
  type Parte,
  paradasDe,
  parteDe,
  sonHorizontales,
} from './estilos.ts';

/** Luz de un lado y sombra del otro, como si cada cosa saliera de la pantalla. Solo si el tema lo pide. */
export function aplicarRelieve(opcion: OpcionGrafica, paleta: PaletaGrafica): OpcionGrafica {
  // Without relief in the theme, or without a list of series, the same object goes back and even
  // the tooltip stays as it was.
  if (!paleta.relieve || !Array.isArray(opcion.series)) return opcion;
  const horizontal = sonHorizontales(opcion);
  const conRelieve = conSeries(opcion, (serie) => {
    // A type with no entry gives undefined, and its series passes through unchanged.
    const retocar = POR_TIPO[String(serie.type)];
    return retocar ? retocar(serie, { paleta, horizontal, color: colorDeSerie(serie, paleta) }) : serie;
  });
  // Only an option that already brings a tooltip object gets the raised one; its other fields,
  // such as the trigger, survive.
  return esParte(opcion.tooltip)
    ? ({ ...conRelieve, tooltip: { ...opcion.tooltip, ...pistaEnRelieve(paleta) } } as OpcionGrafica)
    : conRelieve;
}

const pistaEnRelieve = (paleta: PaletaGrafica) => ({
  borderWidth: 0,
  padding: [8, 12],
  borderRadius: 14,
  extraCssText: `box-shadow: 5px 7px 18px ${paleta.sombraRelieve}`,
});

interface Contexto {
  paleta: PaletaGrafica;
  horizontal: boolean;
  /** El de la serie, para lo que no trae uno propio. */
  color: string;
}

/**
 * A floor, not a fixed size: with a minimum of 12, a missing value gives 12 and a 20 stays 20.
 */
const alMenos = (minimo: number, valor: unknown): number => Math.max(minimo, Number(valor) || 0);

const POR_TIPO: Readonly<Record<string, (serie: Parte, contexto: Contexto) => Parte>> = {
  bar(serie, { paleta, horizontal, color }) {
    const barra = (estilo: Parte) => relieveDeBarra(estilo, paleta, horizontal, color);
    // Data with their own style need the same retouch, or they would look flat beside the rest.
    const retocada = conDatos(conEstilo(serie, 'itemStyle', barra), barra);
    return serie.showBackground
      ? {
          ...retocada,
          backgroundStyle: { ...parteDe(serie.backgroundStyle), color: paleta.hondo, borderRadius: 7 },
        }
      : retocada;
  },
  line(serie, { paleta, color }) {
    // Dashed lines stay flat, without shadow or extra width.
    if (esRayada(serie)) return serie;
    const punto = (estilo: Parte) => relieveDePunto(estilo, paleta, color);
    const linea = parteDe(serie.lineStyle);
    // Points and markers are retouched only if the series brings their styles, whereas the line's
    // width and shadow and the symbol size are set even when it had none.
    return {
      ...conEstilo(conEstilo(serie, 'itemStyle', punto), 'markPoint', (marca) => ({
        ...conEstilo(marca, 'itemStyle', punto),
        symbolSize: alMenos(12, marca.symbolSize),
      })),
      lineStyle: { ...linea, width: alMenos(3, linea.width), ...sombraDeRelieve(paleta, 7, 2, 5) },
      symbolSize: alMenos(8, serie.symbolSize),
    };
  },
  pie: (serie, { paleta, color }) => {
    const estilo = parteDe(serie.itemStyle);
    // Colour and shadow go on the slices that bring their own style; the gap and rounded corners
    // are set once for the whole series.
    return {
      ...conDatos(serie, (suyo) => relieveDePorcion(suyo, paleta, color)),
      padAngle: alMenos(3, serie.padAngle),
      itemStyle: { ...estilo, borderWidth: 0, borderRadius: alMenos(7, estilo.borderRadius) },
    };
  },
  // The corner radius is fixed at 6 here, while the gap keeps a larger value if it had one.
  funnel: (serie, { paleta, color }) => ({
    ...conDatos(serie, (suyo) => relieveDePorcion(suyo, paleta, color)),
    gap: alMenos(5, serie.gap),
    itemStyle: { ...parteDe(serie.itemStyle), borderRadius: 6 },
  }),
  scatter(serie, { paleta, color }) {
    const punto = (estilo: Parte) => relieveDePunto(estilo, paleta, color);
    return conDatos(conEstilo(serie, 'itemStyle', punto), punto);
  },
  heatmap(serie, { paleta }) {
    const estilo = parteDe(serie.itemStyle);
    // The cells keep their colour; just corners and shadow change.
    return {
      ...serie,
      itemStyle: {
        ...estilo,
        borderRadius: alMenos(5, estilo.borderRadius),
        ...sombraDeRelieve(paleta, 3, 1, 2),
      },
    };
  },
  sankey: (serie, { paleta }) => ({
    ...serie,
    nodeWidth: alMenos(14, serie.nodeWidth),
    itemStyle: { ...parteDe(serie.itemStyle), borderRadius: 5, ...sombraDeRelieve(paleta, 6, 2, 3) },
  }),
  sunburst: (serie, { paleta }) => ({
    ...serie,
    itemStyle: { ...parteDe(serie.itemStyle), borderRadius: 6, ...sombraDeRelieve(paleta, 3, 1, 2) },
  }),
  treemap(serie, { paleta, color }) {
    // The border takes the colour of the raised background, so the tiles look separated by it. The
    // same frame goes on the series and on the levels that bring a style.
    const marco = (estilo: Parte) => ({ ...estilo, borderColor: paleta.fondoAlto, borderRadius: 6 });
    return {
      ...conEstilo(serie, 'itemStyle', marco),
      data: cuadrosEnRelieve(serie.data, paleta, color),
      ...(Array.isArray(serie.levels) && {
        levels: serie.levels.map((nivel: unknown) => conEstilo(parteDe(nivel), 'itemStyle', marco)),
      }),
    };
  },
  // In a radar the line style belongs to each figure inside data, not to the series, so the
  // retouch is done there; dashed figures are skipped.
  radar: (serie, { paleta }) => ({
    ...serie,
    data: Array.isArray(serie.data)
      ? serie.data.map((figura: unknown) =>
          esParte(figura) && !esRayada(figura)
            ? {
                ...figura,
                lineStyle: { ...parteDe(figura.lineStyle), width: 3, ...sombraDeRelieve(paleta, 6, 2, 4) },
              }
            : figura,
        )
      : serie.data,
  }),
  gauge(serie, { paleta }) {
    // The style sits one step deeper, inside progress and pointer, so this builds a retouch that
    // goes down to their itemStyle. It adds shadow and leaves the colours alone.
    const conSombra = (difuminado: number, x: number, y: number) => (parte: Parte) =>
      conEstilo(parte, 'itemStyle', (estilo) => ({
        ...estilo,
        ...sombraDeRelieve(paleta, difuminado, x, y),
      }));
    return conEstilo(conEstilo(serie, 'progress', conSombra(6, 2, 3)), 'pointer', conSombra(4, 1, 2));
  },
  custom(serie, { paleta }) {
    const { renderItem } = serie;
    if (typeof renderItem !== 'function') return serie;
    return {
      ...serie,
      // The shapes don't exist until the chart asks for them, so the original function is wrapped
      // and its result retouched on each call.
      renderItem: (...argumentos: unknown[]) => relieveDeRectangulo(renderItem(...argumentos), paleta),
    };
  },
};

/**
 * Goes down the tree and retouches only the tiles without a list of children; a parent keeps its
 * own style and passes the work on.
 */
function cuadrosEnRelieve(datos: unknown, paleta: PaletaGrafica, color: string): unknown {
  if (!Array.isArray(datos)) return datos;
  return datos.map((cuadro: unknown) => {
    if (!esParte(cuadro)) return cuadro;
    if (Array.isArray(cuadro.children))
      return { ...cuadro, children: cuadrosEnRelieve(cuadro.children, paleta, color) };
    return conEstilo(cuadro, 'itemStyle', (estilo) => {
      // Tiles take the gradient but no shadow, so the four shadow fields are taken out, including
      // those the tile already had.
      const { shadowBlur, shadowColor, shadowOffsetX, shadowOffsetY, ...sinSombra } = relieveDePorcion(
        estilo,
        paleta,
        color,
      );
      return sinSombra;
    });
  });
}

/** El color de un estilo o, en un degradado, el que menos deja ver. */
export function colorMasOpaco(color: unknown): string | null {
  if (typeof color === 'string') return color === 'transparent' ? null : color;
  // The best opacity starts at -1, the same value an unreadable colour gets, so such a stop can't
  // win. In a tie the first stop stays; stops of 0.9 and 0.16 give the 0.9 one.
  let [mejor, tope]: [string | null, number] = [null, -1];
  for (const parada of paradasDe(color) ?? []) {
    const opacidad = leerColor(parada.color)?.[3] ?? -1;
    if (opacidad > tope) [mejor, tope] = [parada.color, opacidad];
  }
  return mejor;
}

interface Tonos {
  luz: string;
  medio: string;
  sombra: string;
}

/**
 * Below this a colour is treated as if it had this opacity; a very faint one would give tones that
 * barely differ from the background.
 */
const OPACIDAD_MINIMA = 0.52;
const FONDO_DE_SIEMPRE = [24, 24, 24, 1] as const;

/** De un color, el de su lado con luz, el suyo y el de su lado en sombra. */
export function tonosDeRelieve(
  color: unknown,
  paleta: PaletaGrafica,
  minimo = OPACIDAD_MINIMA,
): Tonos | null {
  // Null here tells the callers to leave the style alone.
  const suyo = leerColor(colorMasOpaco(color));
  if (!suyo) return null;
  const fondo = leerColor(paleta.fondoAlto) ?? FONDO_DE_SIEMPRE;
  const opacidad = Math.max(suyo[3], minimo);
  // Mixes the colour with the background by its opacity, so the result is solid. An opaque colour
  // takes nothing from the background.
  const medio = ([0, 1, 2] as const).map((i) => suyo[i] * opacidad + fondo[i] * (1 - opacidad));
  // Moves the three channels a fraction of the way towards a target. A middle channel of 155 gives
  // 185 in the light, 155 + 100 × 0.3, and 102 in the shadow, 155 − 155 × 0.34 rounded.
  const hacia = (destino: number, cuanto: number) => {
    const [rojo, verde, azul] = medio.map((canal) => Math.round(canal + (destino - canal) * cuanto));
    return escribirColor([rojo!, verde!, azul!]);
  };
  // A step of 0 moves nothing: it is there to round the middle tone and write it like the others.
  return { luz: hacia(255, 0.3), medio: hacia(0, 0), sombra: hacia(0, 0.34) };
}

/**
 * The middle tone sits before the halfway point, so the darkening takes up more of the shape than
 * the light.
 */
export const paradasDeRelieve = ({ luz, medio, sombra }: Tonos) => [
  { offset: 0, color: luz },
  { offset: 0.42, color: medio },
  { offset: 1, color: sombra },
];

/**
 * Starts at the top left corner, and x2 and y2 give the direction: (1, 0) goes to the right, (0,
 * 1) down and (1, 1) diagonally.
 */
const bulto = (tonos: Tonos, x2: number, y2: number) => ({
  type: 'linear',
  x: 0,
  y: 0,
  x2,
  y2,
  colorStops: paradasDeRelieve(tonos),
});

/**
 * Positive offsets drop the shadow down and to the right, away from the light. Callers spread it
 * after the style, so it replaces a shadow already there, such as that of the glow.
 */
export const sombraDeRelieve = (paleta: PaletaGrafica, difuminado = 9, x = 4, y = 5) => ({
  shadowBlur: difuminado,
  shadowColor: paleta.sombraRelieve,
  shadowOffsetX: x,
  shadowOffsetY: y,
});

export function relieveDeBarra(
  estilo: Parte,
  paleta: PaletaGrafica,
  horizontal: boolean,
  color: string,
): Parte {
  // Without a known colour there are no tones to work out, so the bar keeps its function and gets
  // just the shadow.
  if (typeof estilo.color === 'function') return { ...estilo, ...sombraDeRelieve(paleta) };
  const tonos = tonosDeRelieve(estilo.color ?? color, paleta);
  if (!tonos) return estilo;
  const { borderRadius } = estilo;
  // The gradient crosses the bar's thickness, not its length: downwards if it is horizontal, to
  // the right if vertical. A list of radii keeps its shape: [10, 4, 0, 0] becomes [10, 7, 2, 2].
  return {
    ...estilo,
    color: horizontal ? bulto(tonos, 0, 1) : bulto(tonos, 1, 0),
    borderRadius: Array.isArray(borderRadius)
      ? borderRadius.map((radio: number) => (radio > 0 ? Math.max(7, radio) : 2))
      : alMenos(6, borderRadius),
    ...sombraDeRelieve(paleta),
  };
}

export function relieveDePorcion(estilo: Parte, paleta: PaletaGrafica, color: string): Parte {
  const tonos = tonosDeRelieve(estilo.color ?? color, paleta);
  return tonos ? { ...estilo, color: bulto(tonos, 1, 1), ...sombraDeRelieve(paleta, 8, 3, 4) } : estilo;
}

const OPACIDAD_DE_UN_PUNTO = 0.82;

export function relieveDePunto(estilo: Parte, paleta: PaletaGrafica, color: string): Parte {
  // Points ask for a higher minimum opacity than bars and slices, so a faint one stays closer to
  // its own colour.
  const tonos = tonosDeRelieve(estilo.color ?? color, paleta, OPACIDAD_DE_UN_PUNTO);
  if (!tonos) return estilo;
  // The centre of the radial gradient is up and to the left, where the light tone starts, which
  // makes the point look like a ball.
  return {
    ...estilo,
    color: { type: 'radial', x: 0.34, y: 0.3, r: 0.78, colorStops: paradasDeRelieve(tonos) },
    borderWidth: 0,
    ...sombraDeRelieve(paleta, 6, 2, 3),
  };
}

/** Lo que dibuja una serie a su manera: un rectángulo, o un grupo que los trae adentro. */
export function relieveDeRectangulo(figura: unknown, paleta: PaletaGrafica): unknown {
  // A drawing function may return nothing for a datum; that goes back as it came.
  if (!esParte(figura)) return figura;
  if (figura.type === 'group' && Array.isArray(figura.children))
    return { ...figura, children: figura.children.map((una: unknown) => relieveDeRectangulo(una, paleta)) };
  // Other shapes, and rectangles whose fill can't be read, end up without tones and are returned
  // untouched.
  const tonos = figura.type === 'rect' && tonosDeRelieve(parteDe(figura.style).fill, paleta);
  if (!tonos) return figura;
  const forma = parteDe(figura.shape);
  return {
    ...figura,
    shape: { ...forma, r: alMenos(6, forma.r) },
    style: { ...parteDe(figura.style), fill: bulto(tonos, 1, 0), ...sombraDeRelieve(paleta) },
  };
}
