import { LIENZO } from './catalogos.datos.ts';
import type { Recuadro } from './papel/geometria.ts';
import type { ElementoLienzo } from './tipos.ts';

/** Cómo se mueve y se estira un elemento en su hoja. Todo en cuadros. */

export const ASAS = ['n', 's', 'e', 'w', 'ne', 'nw', 'se', 'sw'] as const;
export type Asa = (typeof ASAS)[number];

const ANCHO_MINIMO = 6;
const ALTO_MINIMO = 3;
const ALTO_MAXIMO = 300;

const acotar = (valor: number, minimo: number, maximo: number): number =>
  Math.min(Math.max(valor, minimo), Math.max(minimo, maximo));

function enLaHoja({ x, y, w, h }: Recuadro): Recuadro {
  const ancho = acotar(w, ANCHO_MINIMO, LIENZO.columnas);
  return {
    w: ancho,
    h: acotar(h, ALTO_MINIMO, ALTO_MAXIMO),
    x: acotar(x, 0, LIENZO.columnas - ancho),
    y: Math.max(0, y),
  };
}

/** Sin asa se mueve entera; con una, el lado opuesto no se mueve. */
export function moverRecuadro({ x, y, w, h }: Recuadro, dx: number, dy: number, asa?: Asa): Recuadro {
  if (!asa) return enLaHoja({ x: x + dx, y: y + dy, w, h });
  const nueva = { x, y, w, h };
  if (asa.includes('e')) nueva.w = w + dx;
  if (asa.includes('s')) nueva.h = h + dy;
  if (asa.includes('w')) {
    nueva.w = acotar(w - dx, ANCHO_MINIMO, x + w);
    nueva.x = x + w - nueva.w;
  }
  if (asa.includes('n')) {
    nueva.h = acotar(h - dy, ALTO_MINIMO, y + h);
    nueva.y = y + h - nueva.h;
  }
  return enLaHoja(nueva);
}

/** Dónde acaba lo más bajo de la hoja. */
export const filaMasBaja = (elementos: readonly Pick<ElementoLienzo, 'y' | 'h'>[]): number =>
  elementos.reduce((fila, { y, h }) => Math.max(fila, y + h), 0);
