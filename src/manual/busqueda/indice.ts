import { claveFonetica } from '../../reglas/palabras/textoBusqueda.ts';
import type { EntradaDeBusqueda, Preparada } from './tipos.ts';

export interface PalabraDelIndice {
  /** Cómo suena. Las muy cortas y las cantidades no suenan a nada: se parecerían a todo. */
  clave: string | null;
  /** Los lugares de las entradas que la llevan. */
  lugares: number[];
}

/** Las palabras distintas de los títulos, o de las claves, o de los sinónimos. */
export type Vocabulario = ReadonlyMap<string, PalabraDelIndice>;

/**
 * Lo que se puede encontrar, con sus palabras aparte. Veinte mil productos se escriben con unas cuatro mil: lo que se
 * teclea se compara una vez con cada palabra, y de ahí salen las entradas que la llevan.
 */
export class Indice<E extends EntradaDeBusqueda = EntradaDeBusqueda> {
  readonly entradas: Preparada<E>[] = [];
  readonly titulos = new Map<string, PalabraDelIndice>();
  readonly claves = new Map<string, PalabraDelIndice>();
  readonly sinonimos = new Map<string, PalabraDelIndice>();

  constructor(entradas: readonly Preparada<E>[] = []) {
    for (const entrada of entradas) this.agregar(entrada);
  }

  agregar(entrada: Preparada<E>): void {
    const lugar = this.entradas.push(entrada) - 1;
    anotar(this.titulos, entrada._tit, lugar);
    anotar(this.claves, entrada._clave, lugar);
    anotar(this.sinonimos, entrada._sin, lugar);
  }
}

function anotar(
  vocabulario: Map<string, PalabraDelIndice>,
  palabras: readonly string[],
  lugar: number,
): void {
  for (const palabra of palabras) {
    const suya = vocabulario.get(palabra);
    if (suya) suya.lugares.push(lugar);
    else vocabulario.set(palabra, { clave: claveDe(palabra), lugares: [lugar] });
  }
}

/** Cada venta cambia la lista de productos y el índice se hace otra vez, casi con las mismas palabras. */
const claves = new Map<string, string | null>();

export function claveDe(palabra: string): string | null {
  let clave = claves.get(palabra);
  if (clave === undefined) {
    clave = palabra.length < 3 || /^\d/.test(palabra) ? null : claveFonetica(palabra);
    claves.set(palabra, clave);
  }
  return clave;
}
