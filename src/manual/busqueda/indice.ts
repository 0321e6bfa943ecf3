import { claveFonetica } from '../../reglas/palabras/textoBusqueda.ts';
import type { Preparada } from './prepararEntrada.ts';
import type { EntradaDeBusqueda } from './tipos.ts';

export interface PalabraDelIndice {
  palabra: string;
  /** Cómo suena. Las muy cortas y las cantidades no suenan a nada: se parecerían a todo. */
  clave: string | null;
  /** Los lugares de las entradas que la llevan. */
  lugares: number[];
}

/** Lo que algo dice a favor de cada entrada, por su lugar en el índice; 0 es que no está. */
export type Puntos = Float32Array;

const LETRAS_DE_INICIO = 2;

/** Las palabras distintas de los títulos, o de las claves, o de los sinónimos. */
export class Vocabulario {
  readonly #palabras = new Map<string, PalabraDelIndice>();
  /** Por sus primeras letras: con cada tecla se miran solo las que pueden seguir, no los miles que hay. */
  readonly #porInicio = new Map<string, PalabraDelIndice[]>();
  readonly queSuenan: PalabraDelIndice[] = [];

  anotar(palabras: readonly string[], lugar: number): void {
    for (const palabra of palabras) {
      const suya = this.#palabras.get(palabra);
      if (suya) suya.lugares.push(lugar);
      else this.#agregar({ palabra, clave: claveDe(palabra), lugares: [lugar] });
    }
  }

  #agregar(nueva: PalabraDelIndice): void {
    this.#palabras.set(nueva.palabra, nueva);
    if (nueva.clave !== null) this.queSuenan.push(nueva);
    const inicio = nueva.palabra.slice(0, LETRAS_DE_INICIO);
    const parientes = this.#porInicio.get(inicio);
    if (parientes) parientes.push(nueva);
    else this.#porInicio.set(inicio, [nueva]);
  }

  iguales(palabra: string): PalabraDelIndice[] {
    const suya = this.#palabras.get(palabra);
    return suya ? [suya] : [];
  }

  /** La lleva, aunque se escriba con otra ortografía. */
  conoce(palabra: string): boolean {
    const clave = claveDe(palabra);
    return this.#palabras.has(palabra) || this.queSuenan.some((otra) => otra.clave === clave);
  }

  /** Con dos letras o más. */
  queEmpiezan(inicio: string): PalabraDelIndice[] {
    const parientes = this.#porInicio.get(inicio.slice(0, LETRAS_DE_INICIO)) ?? [];
    return parientes.filter(({ palabra }) => palabra.startsWith(inicio));
  }
}

/**
 * Lo que se puede encontrar, con sus palabras aparte. Veinte mil productos se escriben con unas cuatro mil: lo que se
 * teclea se compara una vez con cada palabra, y de ahí salen las entradas que la llevan.
 */
export class Indice<E extends EntradaDeBusqueda = EntradaDeBusqueda> {
  readonly entradas: Preparada<E>[] = [];
  readonly titulos = new Vocabulario();
  readonly claves = new Vocabulario();
  readonly sinonimos = new Vocabulario();

  readonly #hojas: Puntos[] = [];

  constructor(entradas: readonly Preparada<E>[] = []) {
    for (const entrada of entradas) this.agregar(entrada);
  }

  /**
   * Una hoja en ceros para las cuentas de una búsqueda. Siempre son las mismas: con otras en cada letra, la ventana se
   * detendría a limpiar las viejas.
   */
  hoja(cual: number): Puntos {
    const suya = this.#hojas[cual];
    if (suya?.length === this.entradas.length) return suya.fill(0);
    const nueva = new Float32Array(this.entradas.length);
    this.#hojas[cual] = nueva;
    return nueva;
  }

  agregar(entrada: Preparada<E>): void {
    const lugar = this.entradas.push(entrada) - 1;
    this.titulos.anotar(entrada.norm.split(' '), lugar);
    this.claves.anotar(entrada.claves, lugar);
    this.sinonimos.anotar(entrada.sinonimos, lugar);
  }
}

/** Las mismas palabras están en los títulos, en las claves y en cada índice que se hace. */
const claves = new Map<string, string>();

export function claveDe(palabra: string): string | null {
  if (palabra.length < 3 || /^\d/.test(palabra)) return null;
  let clave = claves.get(palabra);
  if (clave === undefined) {
    clave = claveFonetica(palabra);
    claves.set(palabra, clave);
  }
  return clave;
}
