import { singular, tokensDe } from '../../reglas/palabras/singular.ts';
import { sinonimosDe } from '../../reglas/palabras/sinonimos.ts';
import { textoParaBuscar } from '../../reglas/palabras/textoBusqueda.ts';
import { PALABRAS_VACIAS_BUSQUEDA } from '../../reglas/palabras/vacias.datos.ts';
import { apodosDe } from './apodos.ts';
import type { EntradaDeBusqueda, TipoDeEntrada } from './tipos.ts';

/** No dice qué se busca. Recibe la palabra como se escribió: "mis" lo es y su singular también. */
export const esVacia = (palabra: string): boolean =>
  PALABRAS_VACIAS_BUSQUEDA.has(palabra) || PALABRAS_VACIAS_BUSQUEDA.has(singular(palabra));

/** De una entrada, lo que se compara con lo escrito. */
export class Preparada<E extends EntradaDeBusqueda = EntradaDeBusqueda> {
  readonly tipo: TipoDeEntrada;
  readonly titulo: string;
  readonly codigo: string | undefined;
  /** Las palabras del título, separadas por un espacio. */
  readonly norm: string;
  /** Cuántas de ellas dicen algo. */
  readonly largo: number;
  readonly claves: readonly string[];
  readonly sinonimos: readonly string[];
  #entrada: E | null = null;
  readonly #armar: () => E;

  /** Lo escrito en la tienda solo se llama como se llama, o con su apodo: sinónimos de miles de productos serían ruido. */
  constructor(armar: () => E, conSinonimos: boolean) {
    const { tipo, titulo, codigo, k, dicho, ruta } = armar();
    const escritas = textoParaBuscar(titulo).split(' ');
    const palabras = escritas.map(singular);
    this.tipo = tipo;
    this.titulo = titulo;
    this.codigo = codigo;
    this.norm = palabras.join(' ');
    this.largo = escritas.filter((palabra) => !esVacia(palabra)).length;
    this.claves = palabrasDe(`${k} ${ruta.join(' ')}`);
    this.sinonimos = conSinonimos
      ? [...sinonimosDe(new Set([...palabras, ...this.claves])), ...tokensDe(dicho)]
      : apodosDe(palabras);
    this.#armar = armar;
  }

  /** De miles de productos salen nueve: los demás ocuparían memoria que la ventana se detiene a limpiar. */
  get entrada(): E {
    this.#entrada ??= this.#armar();
    return this.#entrada;
  }
}

/** Los productos de una categoría llevan las mismas. */
const separadas = new Map<string, readonly string[]>();

function palabrasDe(texto: string): readonly string[] {
  const hechas = separadas.get(texto) ?? tokensDe(texto);
  separadas.set(texto, hechas);
  return hechas;
}

export const prepararEntrada = <E extends EntradaDeBusqueda>(entrada: E): Preparada<E> =>
  new Preparada(() => entrada, true);
