/** Lo que manda la página puede traer cualquier forma; aquí nada falla, solo queda vacío. */

export const objeto = (crudo: unknown): Record<string, unknown> =>
  typeof crudo === 'object' && crudo !== null ? (crudo as Record<string, unknown>) : {};

export const texto = (crudo: unknown): string => (typeof crudo === 'string' ? crudo.trim() : '');

/** Un número, o un texto que lo es. */
export function numero(crudo: unknown): number {
  if (typeof crudo === 'string') return crudo.trim() ? Number(crudo) : Number.NaN;
  return typeof crudo === 'number' ? crudo : Number.NaN;
}

export const entre = (valor: number, minimo: number, maximo: number): number =>
  Math.min(Math.max(valor, minimo), maximo);

/** El elemento de la lista que es exactamente ese; si no está, el que se usa cuando falta. */
export const unoDe = <T>(lista: readonly T[], crudo: unknown, siFalta: T): T =>
  lista.includes(crudo as T) ? (crudo as T) : siFalta;

const CONTROL = /(?![\x80-\x9f])\p{Cc}/u;
const BLANCO = new RegExp(`\\s|${CONTROL.source}`, 'gu');

export const tieneControles = (crudo: string): boolean => CONTROL.test(crudo);

/** Un espacio por cada control, salto o tabulador: una impresora los obedecería. */
export const enBlanco = (crudo: string): string => crudo.replace(BLANCO, ' ');
