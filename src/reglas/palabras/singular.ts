import { textoParaBuscar } from './textoBusqueda.ts';

/** "limones" y "limón" se buscan igual. Es solo una aproximación: lo mismo se le hace a lo escrito y a lo buscado. */
export function singular(palabra: string): string {
  if (palabra.length > 4 && /[rlndzj]es$/.test(palabra)) return palabra.slice(0, -2);
  return palabra.length > 3 && palabra.endsWith('s') ? palabra.slice(0, -1) : palabra;
}

/** Las palabras de un texto, como se comparan al buscar. */
export const tokensDe = (texto: unknown): string[] =>
  textoParaBuscar(texto).split(' ').filter(Boolean).map(singular);
