import { claveFonetica } from '../../reglas/palabras/textoBusqueda.ts';

/** Una palabra distinta: la misma en todas las entradas que la llevan. */
export interface Palabra {
  texto: string;
  /** Cómo suena. Las muy cortas y las cantidades no tienen: se parecerían a todo. */
  clave: string | null;
}

export const leerPalabra = (texto: string): Palabra => ({
  texto,
  clave: texto.length < 3 || /^\d/.test(texto) ? null : claveFonetica(texto),
});

const vocabulario = new Map<string, Palabra>();

/** Una entrada la guarda: leerla otra vez costaría lo mismo en cada una. */
export function palabraDe(texto: string): Palabra {
  let palabra = vocabulario.get(texto);
  if (!palabra) {
    palabra = leerPalabra(texto);
    vocabulario.set(texto, palabra);
  }
  return palabra;
}
