import type { EntradaDeBusqueda, Preparada } from './tipos.ts';
import type { Palabra } from './vocabulario.ts';

/**
 * Lo que se puede encontrar, con sus palabras aparte. Veinte mil productos se escriben con unas cuatro mil: lo que se
 * teclea se compara una vez con cada palabra, y de ahí salen las entradas que la llevan.
 */
export class Indice<E extends EntradaDeBusqueda = EntradaDeBusqueda> {
  readonly entradas: Preparada<E>[] = [];
  /** De cada palabra, el lugar de las entradas que la llevan. */
  readonly lugares = new Map<Palabra, number[]>();

  constructor(entradas: readonly Preparada<E>[] = []) {
    for (const entrada of entradas) this.agregar(entrada);
  }

  agregar(entrada: Preparada<E>): void {
    const lugar = this.entradas.push(entrada) - 1;
    for (const palabras of [entrada._tit, entrada._clave, entrada._sin]) {
      for (const palabra of palabras) {
        const suyos = this.lugares.get(palabra);
        if (suyos) suyos.push(lugar);
        else this.lugares.set(palabra, [lugar]);
      }
    }
  }
}
