import { enumerar } from '../../../base/texto.ts';
import type { Producto } from '../../../base/tipos/catalogo.ts';

/** Una frase bajo el renglón; con tono, si es un cuidado o una buena noticia. */
export type NotaDeFila = string | { texto: string; tono: 'warn' | 'pos' };

/** Lo mínimo que se sabe de un renglón; lo demás que le ponga quien llama vuelve completo al guardar. */
export interface EstadoDeFila {
  hecho: boolean;
  /** Qué le falta o qué no cuadra; un renglón sin tocar no tiene. */
  problema?: string | null;
}

export type ConProducto<F> = F & { p: Producto };

export interface ResumenDeLote<F> {
  hechos: readonly F[];
  /** Los que nadie tocó. */
  faltan: readonly F[];
  total: number;
  /** El primero, de arriba hacia abajo. */
  problema: F | null;
}

export function resumenDeLote<F extends EstadoDeFila>(filas: readonly F[]): ResumenDeLote<F> {
  return {
    hechos: filas.filter(({ hecho }) => hecho),
    faltan: filas.filter(({ hecho, problema }) => !hecho && !problema),
    total: filas.length,
    problema: filas.find(({ problema }) => problema) ?? null,
  };
}

/** Por qué todavía no se puede guardar. */
export function faltaEnLote(
  { hechos, problema }: ResumenDeLote<ConProducto<EstadoDeFila>>,
  problemaGeneral?: string | null,
): string | null {
  if (problemaGeneral) return problemaGeneral;
  if (problema) return `${problema.p.nombre}: ${problema.problema}`;
  return hechos.length === 0 ? 'Todavía no cambias nada.' : null;
}

/** "no le pusiste precio", "no les pusiste precio". */
export type SinCambio = readonly [uno: string, varios: string];

export interface PreguntaDeLote {
  titulo: string;
  lineas: readonly string[];
}

const NOMBRES_A_LA_VISTA = 6;

/** "Sal, Té y Café"; de muchos, los primeros y cuántos más. */
export function nombresALaVista(productos: readonly Producto[]): string {
  const resto = productos.length - NOMBRES_A_LA_VISTA;
  const nombres = enumerar(productos.slice(0, NOMBRES_A_LA_VISTA).map(({ nombre }) => nombre));
  return resto > 0 ? `${nombres} y ${resto} más` : nombres;
}

/** Lo que se pregunta antes de guardar si algunos quedaron sin tocar, o si hay algo más que decir. */
export function preguntaDeLote(
  { hechos, faltan }: ResumenDeLote<ConProducto<EstadoDeFila>>,
  [uno, varios]: SinCambio,
  mas: readonly string[] = [],
): PreguntaDeLote {
  const [primero] = faltan;
  if (!primero) return { titulo: '¿Todo bien?', lineas: mas };
  const seGuarda = hechos.length === 1 ? 'Se guarda el otro.' : `Se guardan los otros ${hechos.length}.`;
  if (faltan.length === 1)
    return { titulo: `A ${primero.p.nombre} ${uno}`, lineas: [`Se queda como está. ${seGuarda}`, ...mas] };
  return {
    titulo: `A ${faltan.length} productos ${varios}`,
    lineas: [`${nombresALaVista(faltan.map(({ p }) => p))}.`, `Se quedan como están. ${seGuarda}`, ...mas],
  };
}
