/*
 * Gives the widths and heights in which charts are drawn for paper. The height is looked up by the
 * piece's kind and may then depend on its view, its number of rows or its cell size.
 */
import type { PiezaDe, TipoPieza } from '../../../../reglas/piezas/tipos.ts';
import { ladoCelda } from '../opciones/calendario.ts';

export const ANCHO_PAPEL = 690;
export const ANCHO_MEDIO_PAPEL = 330;

const ALTO_DE_SIEMPRE = 230;

/** Cuántos renglones se dibujan: una lista vacía ocupa lo de uno, y una muy larga, una hoja. */
const renglones = (lista: readonly unknown[]): number => Math.min(30, Math.max(1, lista.length));

const ALTOS: { readonly [T in TipoPieza]?: (pieza: PiezaDe<T>) => number } = {
  comparacion: ({ vista, barras }) => (vista === 'barras' ? 36 * renglones(barras) + 24 : 220),
  contraste: ({ vista }) => (vista === 'radar' ? 280 : 240),
  serie: () => 240,
  ranking({ vista, filas }) {
    // Twelve rows give 30 * 12 + 16 = 376; forty are capped at 30 and give 916.
    if (vista === 'barras') return 30 * renglones(filas) + 16;
    if (vista === 'embudo') return 36 * renglones(filas) + 20;
    return vista === 'mosaico' ? 240 : ALTO_DE_SIEMPRE;
  },
  reparto: ({ vista }) => (vista === 'mosaico' ? 260 : ALTO_DE_SIEMPRE),
  calor: () => 222,
  calendario: (pieza) => 7 * ladoCelda(pieza) + 44,
  medidor: () => 190,
  cascada: () => 250,
  flujo: () => 270,
  dispersion: () => 300,
  escenario: ({ vista }) => (vista === 'barras' ? 140 : 220),
};

export function alturaEnPapel<T extends TipoPieza>(pieza: PiezaDe<T>): number {
  // Not every kind has an entry: a missing one is undefined here and takes the usual 230.
  const alto = ALTOS[pieza.tipo as T] as ((pieza: PiezaDe<T>) => number) | undefined;
  return alto?.(pieza) ?? ALTO_DE_SIEMPRE;
}
