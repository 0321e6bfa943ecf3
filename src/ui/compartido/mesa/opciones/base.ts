import type { GridComponentOption, TooltipComponentOption } from 'echarts/components';
import { esc } from '../../../../base/hoja/texto.ts';
import type { PaletaGrafica, RolDePaleta } from '../../../../base/tipos/grafica.ts';
import { formatearEje } from '../../../../reglas/piezas/formatos.ts';
import type { FormatoValor, PiezaDe, TipoPieza } from '../../../../reglas/piezas/tipos.ts';
import type { OpcionGrafica } from '../../../componentes/grafica/opcion.ts';

/**
 * De una pieza con sus números a lo que dibuja la librería. Son funciones puras: lo mismo da siempre lo mismo.
 *
 * La gráfica se vuelve a dibujar cuando cambian los datos de la opción, no sus funciones. Por eso lo que se
 * escribe junto a cada dato (`texto`, `pista`) va ya escrito en él, y las funciones solo lo leen.
 */
export type ArmarOpcion<T extends TipoPieza> = (
  datos: PiezaDe<T>,
  paleta: PaletaGrafica,
  sinAnimacion: boolean,
) => OpcionGrafica;

interface ConLetreros {
  /** Lo que se escribe en la gráfica. */
  texto?: string;
  /** Lo que se lee al pasar el ratón, ya como marcado. */
  pista?: string;
}

const letrerosDe = (parametros: unknown): ConLetreros =>
  ((parametros as { data?: unknown }).data ?? {}) as ConLetreros;

export const verTexto = (parametros: unknown): string => letrerosDe(parametros).texto ?? '';
export const verPista = (parametros: unknown): string => letrerosDe(parametros).pista ?? '';

/** La pista de un dato: cada renglón trae sus textos, que se escapan, y lo que va en negrita. */
export const pista = (
  ...renglones: (string | readonly [antes: string, fuerte: string, despues?: string])[]
) =>
  renglones
    .map((renglon) =>
      typeof renglon === 'string'
        ? esc(renglon)
        : `${esc(renglon[0])}<b>${esc(renglon[1])}</b>${esc(renglon[2])}`,
    )
    .join('<br>');

export const opcionesBase = (paleta: PaletaGrafica, sinAnimacion: boolean): OpcionGrafica => ({
  animation: !sinAnimacion,
  animationDuration: 650,
  animationDurationUpdate: 400,
  animationEasing: 'cubicOut',
  textStyle: { fontFamily: paleta.fuente, color: paleta.texto2 },
  tooltip: pistas(paleta),
});

const pistas = (paleta: PaletaGrafica): TooltipComponentOption => ({
  appendTo: 'body',
  trigger: 'item',
  formatter: verPista,
  backgroundColor: paleta.fondoAlto,
  borderColor: paleta.linea2,
  borderWidth: 1,
  borderRadius: 4,
  padding: [6, 10],
  textStyle: { color: paleta.texto, fontFamily: paleta.fuente, fontSize: 12 },
  extraCssText: 'box-shadow: none',
});

/** La pista de toda una categoría, con una franja que la señala. */
export const pistasPorCategoria = (paleta: PaletaGrafica, franja = true): TooltipComponentOption => ({
  ...pistas(paleta),
  trigger: 'axis',
  axisPointer: franja
    ? { type: 'shadow', shadowStyle: { color: paleta.alfa('tenue', 0.12) } }
    : { type: 'line', lineStyle: { color: paleta.linea2 } },
  formatter: verPistaDeCategoria,
});

function verPistaDeCategoria(parametros: unknown): string {
  const series = parametros as { name: string; seriesName: string }[];
  return pista(
    ['', series[0]?.name ?? ''],
    ...series.map((serie) => `${serie.seriesName}: ${verTexto(serie) || '—'}`),
  );
}

export const estiloEtiqueta = (paleta: PaletaGrafica) => ({
  color: paleta.apoyo,
  fontFamily: paleta.fuente,
  fontSize: 10.5,
  // En letra tan chica, un trazo más grueso se lee mejor.
  fontWeight: 500 as const,
});

/** La letra de lo que se escribe junto a un dato. Sin color propio, la librería le pondría un contorno blanco. */
export const estiloLetrero = (paleta: PaletaGrafica, color = paleta.texto, fontSize = 11) => ({
  ...estiloEtiqueta(paleta),
  color,
  fontSize,
});

export const ejeCategorias = (paleta: PaletaGrafica, nombres: readonly string[]) => ({
  type: 'category' as const,
  data: [...nombres],
  axisLine: { lineStyle: { color: paleta.linea2 } },
  axisTick: { show: false },
  axisLabel: { ...estiloEtiqueta(paleta), hideOverlap: true },
});

export const ejeValores = (paleta: PaletaGrafica, formato: FormatoValor | undefined) => ({
  type: 'value' as const,
  splitNumber: 3,
  minInterval: 1,
  axisLine: { show: false },
  axisTick: { show: false },
  splitLine: { lineStyle: { color: paleta.linea, opacity: 0.35 } },
  axisLabel: { ...estiloEtiqueta(paleta), formatter: (valor: number) => formatearEje(valor, formato) },
});

/** Un eje que no se ve: su tope es el dato mayor, así la barra más larga llega al final. */
export function ejeEscondido(valores: readonly number[]) {
  const max = Math.max(0, ...valores);
  const min = Math.min(0, ...valores);
  return { type: 'value' as const, show: false, min, max: max === min ? 1 : max };
}

/** Los nombres de un ranking o de unos periodos: hacia abajo, el primero arriba. */
export const ejeDeNombres = (paleta: PaletaGrafica, nombres: readonly string[], ancho?: number) => {
  const eje = ejeCategorias(paleta, nombres);
  return {
    ...eje,
    inverse: true,
    axisLine: { show: false },
    axisLabel: { ...eje.axisLabel, interval: 0, width: ancho, overflow: 'truncate' as const },
  };
};

/** Lo que mide una gráfica en media tarjeta de la ventana chica, y lo menos que dice algo un nombre cortado. */
const MEDIA_TARJETA = 400;
const LETRERO_MINIMO = 36;

/** Nombres bajo unas columnas: se escriben todos y el que no cabe se corta. */
export const ejeDeColumnas = (paleta: PaletaGrafica, nombres: readonly string[], ancho: number) => {
  const eje = ejeCategorias(paleta, nombres);
  return {
    ...eje,
    axisLabel: {
      ...eje.axisLabel,
      interval: 0,
      width: Math.min(ancho, Math.max(LETRERO_MINIMO, MEDIA_TARJETA / nombres.length - 4)),
      overflow: 'truncate' as const,
    },
  };
};

/** Lo que separa el dibujo, con sus letras, de cada orilla. */
export const margenes = (left: number, right: number, top: number, bottom: number): GridComponentOption => ({
  left,
  right,
  top,
  bottom,
  outerBoundsMode: 'same',
  outerBoundsContain: 'axisLabel',
});

const ANCHO_DE_CIFRA = 6.6;

/** La orilla derecha de unas barras con su cifra al final: una cifra muy larga pide más. */
export const orillaDeCifras = (minima: number, textos: readonly string[]): number =>
  Math.max(minima, Math.ceil(Math.max(0, ...textos.map((texto) => texto.length)) * ANCHO_DE_CIFRA) + 8);

/** De la punta (arriba, o a la derecha si es horizontal) hacia la base, donde se desvanece. */
export function degradado(
  paleta: PaletaGrafica,
  rol: RolDePaleta,
  {
    horizontal = false,
    punta = 1,
    base = 0.55,
  }: { horizontal?: boolean; punta?: number; base?: number } = {},
) {
  const [inicio, fin] = horizontal ? [base, punta] : [punta, base];
  return {
    type: 'linear' as const,
    x: 0,
    y: 0,
    x2: horizontal ? 1 : 0,
    y2: horizontal ? 0 : 1,
    colorStops: [
      { offset: 0, color: paleta.alfa(rol, inicio) },
      { offset: 1, color: paleta.alfa(rol, fin) },
    ],
  };
}

/** El último periodo es del que se habla; los de antes se van apagando. */
export function colorDePeriodo(paleta: PaletaGrafica, indice: number, ultimo: number): string {
  if (indice === ultimo) return paleta.acento;
  return paleta.alfa('tenue', indice === ultimo - 1 ? 0.55 : 0.3);
}

/** Redondea solo el extremo de la barra, que cambia de lado cuando el valor es negativo. */
export function esquinas(radio: number, horizontal: boolean, valor = 1): number[] {
  if (horizontal) return valor < 0 ? [radio, 0, 0, radio] : [0, radio, radio, 0];
  return valor < 0 ? [0, 0, radio, radio] : [radio, radio, 0, 0];
}

/** En un cuadro más chico, la cifra saldría cortada. */
const PARTE_CON_CIFRA = 0.025;

export const textoDeCuadro = (nombre: string, cifra: string, parte: number): string =>
  parte < PARTE_CON_CIFRA ? nombre : `${nombre}\n${cifra}`;

/** Los cuadros llenan su lugar, y no se abren ni se mueven. */
export const MOSAICO = {
  type: 'treemap',
  left: 0,
  right: 0,
  top: 0,
  bottom: 0,
  roam: false,
  nodeClick: false,
  breadcrumb: { show: false },
} as const;

/** El nombre y la cifra de un cuadro, arriba a la izquierda y en dos renglones. */
export const letreroDeCuadro = (paleta: PaletaGrafica, fontSize: number) => ({
  ...estiloLetrero(paleta, paleta.fondo, fontSize),
  formatter: verTexto,
  position: [7, 6] as [number, number],
  padding: [0, 9, 0, 0],
  lineHeight: 14,
});

/** Cada tramo de un reparto, y su renglón en la lista. Después de la sexta tinta va lo demás, sin color. */
export const colorDeTramo = (paleta: PaletaGrafica, indice: number, opacidad = 1): string =>
  indice < paleta.tintas.length ? paleta.tintaAlfa(indice, opacidad) : paleta.alfa('tenue', opacidad);
