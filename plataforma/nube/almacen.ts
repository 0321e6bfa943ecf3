/*
 * Keeps documents in memory, grouped by collection, and can back them with a diary on disk. A
 * commit is rehearsed apart, then written to the diary, then placed in memory, and last told to
 * the listeners; that order keeps memory from getting ahead of the disk. On start the diary is
 * replayed through the same #colocar. Deletions are remembered with their number, so a reader can
 * ask what vanished since a given change.
 */
import { Falla } from './comun.ts';
import { type Apunte, type Diario, DiarioEnCarpeta, type Renglon } from './diario.ts';
import { type Transformacion, transformar } from './transformaciones.ts';
import { type Campos, conCampo, horaComparable, leerCampo, type RutaDeCampo, type Valor } from './valores.ts';

export interface Documento {
  ruta: string;
  campos: Campos;
  /** Números de cambio: microsegundos que siempre crecen; también sirven de hora. */
  creado: number;
  cambiado: number;
}

export interface Escritura {
  ruta: string;
  tipo: 'poner' | 'borrar' | 'verificar';
  campos?: Campos;
  /** Sin máscara se reemplaza el documento; con una vacía solo valen las transformaciones. */
  mascara?: RutaDeCampo[];
  transformaciones?: Transformacion[];
  /**
   * Checked against the document as the earlier writes of the same batch leave it.
   */
  condicion?: { exists?: boolean; updateTime?: string };
}

export interface Cambio {
  ruta: string;
  antes: Documento | undefined;
  ahora: Documento | undefined;
}

/** Se llama por cada escritura, con lo que hay y lo que quedaría; si lanza un error, no se aplica nada. */
export type Revisar = (escritura: Escritura, antes?: Campos, despues?: Campos, hora?: string) => void;

export interface Confirmacion {
  numero: number;
  resultados: Valor[][];
}

/**
 * 'tiendas/t1/accesos/a1' gives 'tiendas/t1/accesos'.
 */
const coleccionDe = (ruta: string): string => ruta.slice(0, ruta.lastIndexOf('/'));

/**
 * Date only reaches milliseconds, so the last three digits are added by hand: 1500007 gives
 * 1970-01-01T00:00:01.500007Z.
 */
export const horaDe = (numero: number): string =>
  `${new Date(Math.floor(numero / 1000)).toISOString().slice(0, -1)}${String(numero % 1000).padStart(3, '0')}Z`;

export const comoLoVeLaPagina = ({ ruta, campos, creado, cambiado }: Documento, prefijo: string) => ({
  name: prefijo + ruta,
  fields: campos,
  createTime: horaDe(creado),
  updateTime: horaDe(cambiado),
});

export class Almacen {
  readonly #colecciones = new Map<string, Map<string, Documento>>();
  readonly #borrados = new Map<string, Map<string, number>>();
  readonly #escuchas = new Set<(cambios: Cambio[]) => void>();
  readonly #diario: Diario | null;
  readonly #reloj: () => number;
  /** Número con el que nació este almacén: lo que la página recuerde de otro no le sirve. */
  readonly nacio: number;
  /**
   * Highest number used so far. It must not go back, or borradosDesde would miss changes.
   */
  ultimo: number;

  constructor(reloj: () => number, carpeta?: string) {
    this.#reloj = reloj;
    // The clock gives milliseconds; change numbers are microseconds.
    this.ultimo = reloj() * 1000;
    if (!carpeta) {
      this.nacio = this.ultimo;
      this.#diario = null;
      return;
    }
    const diario = new DiarioEnCarpeta(carpeta);
    this.#diario = diario;
    try {
      this.nacio = this.#recuperar(diario);
    } catch (error) {
      // The constructor is failing, so nobody will hold this store to close its diary later.
      diario.cerrar();
      throw error;
    }
  }

  #recuperar(diario: DiarioEnCarpeta): number {
    const guardado = diario.leer();
    // The birth number survives restarts with the same diary; only a new diary takes the current
    // one.
    const nacio = guardado?.nacio ?? this.ultimo;
    let apuntes = 0;
    for (const { n, d } of guardado?.renglones ?? []) {
      // If the clock went back while the service was stopped, numbering still continues above what
      // was saved.
      this.ultimo = Math.max(this.ultimo, n);
      apuntes += d.length;
      for (const [ruta, creado, campos] of d) {
        this.#colocar(ruta, campos ? { ruta, campos, creado, cambiado: n } : undefined, n);
      }
    }
    const vigentes = [...this.#vigentes()];
    // Rewrites the diary once replaced entries outweigh the useful ones: with 500 current entries,
    // deletions included, that means more than 2000 saved.
    if (!guardado || apuntes > 2 * vigentes.length + 1000) diario.rehacer(nacio, vigentes);
    return nacio;
  }

  /**
   * Deletions are included, or a rewritten diary would forget them. Their second value is filler,
   * since replay ignores it when the fields are null.
   */
  *#vigentes(): Iterable<Renglon> {
    for (const documentos of this.#colecciones.values()) {
      for (const { ruta, creado, campos, cambiado } of documentos.values()) {
        yield { n: cambiado, d: [[ruta, creado, campos]] };
      }
    }
    for (const borrados of this.#borrados.values()) {
      for (const [ruta, n] of borrados) yield { n, d: [[ruta, n, null]] };
    }
  }

  leer(ruta: string): Documento | undefined {
    // Hands out the stored object itself, not a copy: changing it would bypass the diary and the
    // listeners.
    return this.#colecciones.get(coleccionDe(ruta))?.get(ruta);
  }

  coleccion(nombre: string): Iterable<Documento> {
    return this.#colecciones.get(nombre)?.values() ?? [];
  }

  /** Las rutas con cierta forma, para lo que se busca en todas las tiendas. */
  rutas(forma: RegExp): string[] {
    return [...this.#colecciones.values()].flatMap((documentos) =>
      [...documentos.keys()].filter((ruta) => forma.test(ruta)),
    );
  }

  /** Rutas de lo que se borró de una colección después de un cambio. */
  *borradosDesde(coleccion: string, numero: number): Iterable<string> {
    for (const [ruta, cuando] of this.#borrados.get(coleccion) ?? []) if (cuando > numero) yield ruta;
  }

  alConfirmar(escucha: (cambios: Cambio[]) => void): () => void {
    this.#escuchas.add(escucha);
    return () => this.#escuchas.delete(escucha);
  }

  /** Aplica todo o nada; cada escritura ve las que van antes. */
  confirmar(escrituras: Escritura[], revisar?: Revisar): Confirmacion {
    // Two commits in the same millisecond still differ: after 5000000 comes 5000001. All writes of
    // one batch share the number.
    const numero = Math.max(this.ultimo + 1, this.#reloj() * 1000);
    const hora = horaDe(numero);
    const ensayo = new Map<string, Documento | undefined>();
    const resultados: Valor[][] = [];
    for (const escritura of escrituras) {
      const { ruta } = escritura;
      // Asks has first because an undefined in the rehearsal means deleted in this batch, and must
      // not fall back to the stored document.
      const antes = ensayo.has(ruta) ? ensayo.get(ruta) : this.leer(ruta);
      const { campos, resultados: suyos } = aplicar(escritura, antes, hora);
      revisar?.(escritura, antes?.campos, campos, hora);
      // Like revisar, it can throw halfway through the batch without harm, because so far only the
      // rehearsal has changed.
      exigir(escritura, antes);
      resultados.push(suyos);
      if (escritura.tipo === 'verificar') continue;
      // A deletion leaves undefined here. An existing document keeps its creation number; one
      // deleted and put back takes a new one.
      ensayo.set(ruta, campos && { ruta, campos, creado: antes?.creado ?? numero, cambiado: numero });
    }
    this.#guardar(numero, ensayo);
    return { numero, resultados };
  }

  #guardar(numero: number, ensayo: Map<string, Documento | undefined>): void {
    // A batch of nothing but checks leaves no entry, does not move ultimo and wakes no listener.
    if (ensayo.size === 0) return;
    const d = [...ensayo].map(([ruta, doc]): Apunte => [ruta, doc?.creado ?? numero, doc?.campos ?? null]);
    // Goes first: if the diary throws, memory and ultimo stay as they were.
    this.#diario?.apuntar({ n: numero, d });
    this.ultimo = numero;
    const cambios = [...ensayo].map(([ruta, ahora]) => {
      // Read before #colocar replaces it, or listeners would get the new document as the old one.
      const antes = this.leer(ruta);
      this.#colocar(ruta, ahora, numero);
      return { ruta, antes, ahora };
    });
    for (const escucha of this.#escuchas) escucha(cambios);
  }

  /**
   * Keeps a path in only one of the two maps, so a document put back stops counting as deleted.
   */
  #colocar(ruta: string, documento: Documento | undefined, numero: number): void {
    const coleccion = coleccionDe(ruta);
    if (documento) {
      this.#borrados.get(coleccion)?.delete(ruta);
      dentroDe(this.#colecciones, coleccion).set(ruta, documento);
    } else {
      this.#colecciones.get(coleccion)?.delete(ruta);
      dentroDe(this.#borrados, coleccion).set(ruta, numero);
    }
  }

  cerrar(): void {
    this.#escuchas.clear();
    this.#diario?.cerrar();
  }
}

function dentroDe<T>(mapa: Map<string, Map<string, T>>, clave: string): Map<string, T> {
  const dentro = mapa.get(clave) ?? new Map<string, T>();
  mapa.set(clave, dentro);
  return dentro;
}

function exigir({ condicion, ruta }: Escritura, antes: Documento | undefined): void {
  if (!condicion) return;
  if (condicion.exists === true && !antes) throw new Falla('NOT_FOUND', `No existe ${ruta}.`);
  if (condicion.exists === false && antes) throw new Falla('ALREADY_EXISTS', `Ya existe ${ruta}.`);
  if (condicion.updateTime === undefined) return;
  // A missing document also fails, since there is no change time to match.
  if (!antes || horaComparable(condicion.updateTime) !== horaComparable(horaDe(antes.cambiado))) {
    throw new Falla('FAILED_PRECONDITION', `${ruta} cambió entre la lectura y la escritura.`);
  }
}

function aplicar(escritura: Escritura, antes: Documento | undefined, hora: string) {
  if (escritura.tipo === 'borrar') return { campos: undefined, resultados: [] };
  if (escritura.tipo === 'verificar') return { campos: antes?.campos, resultados: [] };
  const nuevos = escritura.campos ?? {};
  // The mask starts from the current fields and brings over just the listed ones; an empty mask
  // leaves them as they were, ready for the transformations.
  const campos = escritura.mascara
    ? escritura.mascara.reduce(
        (todos, ruta) => conCampo(todos, ruta, leerCampo(nuevos, ruta)),
        antes?.campos ?? {},
      )
    : nuevos;
  return transformar(campos, escritura.transformaciones ?? [], hora);
}
