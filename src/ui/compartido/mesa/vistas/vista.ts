import type { PiezaDe, TipoPieza } from '../../../../reglas/piezas/tipos.ts';

/** Lo que recibe toda vista; cada una usa lo que le sirve. */
export interface PropiedadesDeVista<T extends TipoPieza> {
  /** La pieza ya calculada. */
  datos: PiezaDe<T>;
  /** Hay que tapar costos y ganancias. */
  discreto: boolean;
  /** La función de la tienda que tapa un texto si hace falta. */
  oculta: <V>(valor: V) => V | string;
  /** En lugar de la frase que la vista diría cuando no hay datos. */
  vacio?: string;
  /** Alto de la gráfica, en pixeles. */
  alto?: number;
}

/** "Vendido por día"; una cifra que no está en el catálogo no tiene nombre. */
export const conNombre = (etiqueta: string | undefined, resto: string): string =>
  etiqueta ? `${etiqueta} ${resto}` : resto.charAt(0).toUpperCase() + resto.slice(1);

/** El periodo dentro de una frase: "hoy", "en últimos 7 días". */
export function frasePeriodo(nombre: string): string {
  const texto = nombre.toLowerCase();
  return texto === 'hoy' || texto === 'ayer' ? texto : `en ${texto}`;
}
