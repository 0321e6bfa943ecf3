import { claveFonetica } from '../../reglas/palabras/textoBusqueda.ts';

/** Una palabra distinta, la misma en todas las entradas que la llevan. */
export interface Palabra {
  texto: string;
  /** Cómo suena. Las muy cortas y las cantidades no tienen: se parecerían a todo. */
  clave: string | null;
  lugar: number;
}

/**
 * Veinte mil productos se escriben con unas cuatro mil palabras. Lo que se teclea se compara una vez con cada palabra,
 * no con cada producto.
 */
const vocabulario = new Map<string, Palabra>();

export function palabraDe(texto: string): Palabra {
  let palabra = vocabulario.get(texto);
  if (!palabra) {
    palabra = { texto, clave: claveDe(texto), lugar: vocabulario.size };
    vocabulario.set(texto, palabra);
  }
  return palabra;
}

export const claveDe = (texto: string): string | null =>
  texto.length < 3 || /^\d/.test(texto) ? null : claveFonetica(texto);

export const cuantasPalabras = (): number => vocabulario.size;
