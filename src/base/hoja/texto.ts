/** Cualquier cosa como texto que no se puede volver marcado. Los atributos van siempre entre comillas dobles. */
export const esc = (valor: unknown): string =>
  String(valor ?? '')
    .replaceAll('&', '&amp;')
    .replaceAll('<', '&lt;')
    .replaceAll('>', '&gt;')
    .replaceAll('"', '&quot;');

/** Lo que se le escapa a un programa cuando una cuenta salió mal. */
const TRIPA = /\b(NaN|Infinity|undefined)\b|\[object Object\]/;

/** Una frase en un solo renglón, o nada si trae basura. */
export function frase(valor: unknown): string {
  const texto = String(valor ?? '')
    .replace(/\s+/g, ' ')
    .trim();
  return TRIPA.test(texto) ? '' : texto;
}

/** Párrafos separados por renglones en blanco, ya escapados. */
export const parrafos = (texto: unknown): string => parrafosDe(String(texto ?? '').split(/\n\s*\n/));

export const parrafosDe = (lista: unknown[]): string =>
  lista
    .map((uno) => String(uno ?? '').trim())
    .filter(Boolean)
    .map((uno) => `<p>${esc(uno)}</p>`)
    .join('');

/** Una medida que cabe en la hoja. */
export const px = (valor: unknown, maximo = 2000): number =>
  Math.min(maximo, Math.max(0, Math.round(Number(valor) || 0)));

/** Dinero corto para una gráfica: $350, $1.3k. */
export function dinero(valor: unknown): string {
  const pesos = Number(valor);
  if (!Number.isFinite(pesos)) return '';
  return pesos >= 1000 ? `$${Math.round(pesos / 100) / 10}k` : `$${Math.round(pesos)}`;
}

/** Lo que llegó, si es una lista; lo que falta es una lista vacía. */
export const lista = <T>(valor: readonly T[] | null | undefined): readonly T[] =>
  Array.isArray(valor) ? valor : [];
