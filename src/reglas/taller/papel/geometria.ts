import { LIENZO } from '../catalogos.datos.ts';
import type { ElementoLienzo } from '../tipos.ts';

/** Dónde va cada cosa en la hoja. La cuadrícula de la pantalla y la del papel son la misma. */

export interface Recuadro {
  x: number;
  y: number;
  w: number;
  h: number;
}

const acotar = (valor: number, minimo: number, maximo = Number.POSITIVE_INFINITY): number =>
  Math.min(maximo, Math.max(minimo, valor));
const entero = (valor: unknown): number => Math.round(Number(valor) || 0);

/** En cuadros, dentro de la hoja aunque lo guardado no lo esté. */
export const geometriaElemento = ({ x, y, w, h }: Recuadro): Recuadro => ({
  x: acotar(entero(x), 0, LIENZO.columnas - 1),
  y: acotar(entero(y), 0),
  w: acotar(entero(w) || 10, 4, LIENZO.columnas),
  h: acotar(entero(h) || 6, 3),
});

/** Lo mismo en pixeles de la hoja impresa. */
export function recuadroEnPapel(elemento: Recuadro): Recuadro {
  const { x, y, w, h } = geometriaElemento(elemento);
  const px = (cuadros: number) => cuadros * LIENZO.unidad;
  return { x: px(x), y: px(y), w: px(w), h: px(h) };
}

export const ALTO_TITULO_ELEMENTO = 20;

const ANCHO_ENTRADA_LEYENDA = 170;
const ALTO_RENGLON_LEYENDA = 16;
const AIRE_LEYENDA = 6;

/** Con una sola serie no hay leyenda. */
export function altoLeyenda(entradas: number, ancho: number): number {
  if (entradas <= 1) return 0;
  const porRenglon = Math.max(1, Math.floor(ancho / ANCHO_ENTRADA_LEYENDA));
  return Math.ceil(entradas / porRenglon) * ALTO_RENGLON_LEYENDA + AIRE_LEYENDA;
}

/** Lo más alto de una hoja que se pone en una página: hasta donde la pantalla dice que termina. */
export const ALTO_MAXIMO_TROZO = LIENZO.filas * LIENZO.unidad;
const ALTO_MINIMO_TROZO = 40;

export interface Trozo<E> {
  elementos: E[];
  alto: number;
}

/** Una hoja larga, en pedazos que caben en una página. Nada se parte: lo que no cabe abre otro pedazo. */
export function partirLienzo<E extends Recuadro>(puestos: readonly E[]): Trozo<E>[] {
  const trozos: { inicio: number; elementos: E[] }[] = [{ inicio: 0, elementos: [] }];
  for (const elemento of puestos.toSorted((a, b) => a.y - b.y || a.x - b.x)) {
    const actual = trozos.at(-1)!;
    const cabe = elemento.y + elemento.h - actual.inicio <= ALTO_MAXIMO_TROZO;
    if (cabe || actual.elementos.length === 0) actual.elementos.push(elemento);
    else trozos.push({ inicio: elemento.y, elementos: [elemento] });
  }
  return trozos.map(({ inicio, elementos }) => ({
    elementos: elementos.map((elemento) => ({ ...elemento, y: elemento.y - inicio })),
    alto: Math.max(ALTO_MINIMO_TROZO, ...elementos.map(({ y, h }) => y + h - inicio)),
  }));
}

/** Lugar que otro elemento ocupa en un recuadro de texto, en cuadros. */
export interface Hueco {
  lado: 'left' | 'right';
  w: number;
  h: number;
}

/** Los que se enciman con la orilla de arriba del texto: sus renglones los rodean. */
export function huecosDeTexto(texto: ElementoLienzo, todos: readonly ElementoLienzo[]): Hueco[] {
  if (!texto.rodear) return [];
  const recuadro = geometriaElemento(texto);
  const [derecha, abajo] = [recuadro.x + recuadro.w, recuadro.y + recuadro.h];
  return todos.flatMap((otro): Hueco[] => {
    if (otro.id === texto.id || otro.tipo === 'texto') return [];
    const { x, y, w, h } = geometriaElemento(otro);
    const seEnciman = x < derecha && x + w > recuadro.x && y < abajo && y + h > recuadro.y;
    if (!seEnciman || y > recuadro.y + 1) return [];
    const alto = Math.min(y + h, abajo) - recuadro.y;
    const lado = x <= recuadro.x ? 'left' : x + w >= derecha ? 'right' : null;
    const ancho = lado === 'left' ? x + w - recuadro.x : derecha - x;
    return lado && ancho < recuadro.w ? [{ lado, w: ancho, h: alto }] : [];
  });
}
