/*
 * Feeds one page's listening channel from the store. A request becomes a target kept by its id,
 * gets what already exists, and is then marked as current; meanwhile the subscription made in the
 * constructor turns confirmed changes into messages for the targets they touch. Both paths share
 * the map of targets and end by closing a frame. The resume token joins the store's birth and its
 * last change number, so a returning page receives just what changed since. Call terminar when the
 * channel ends, or the subscription stays alive.
 */
import { type Almacen, type Cambio, comoLoVeLaPagina, type Documento, horaDe } from './almacen.ts';
import type { Atencion, Canal } from './canal.ts';
import { Falla } from './comun.ts';
import { type Casa, type Consulta, exigirIndice, prepararFiltro } from './consulta.ts';

/** Lo que la página quiere seguir: una consulta o documentos por su nombre. */
interface Pedido {
  targetId: number;
  query?: { parent: string; structuredQuery: Consulta };
  documents?: { documents: string[] };
  resumeToken?: string;
}

/**
 * Named documents fill rutas and leave coleccion null; a query does the reverse, and casa then
 * decides which documents of the collection belong.
 */
interface Objetivo {
  coleccion: string | null;
  rutas: Set<string> | null;
  casa: Casa;
  /** Ya se le mandó todo lo que hay. */
  mandado: boolean;
}

/** Lo que una prueba hace esperar a esa colección, o a ese documento, antes de empezar a llegar. */
export type Demorar = (ruta: string) => Promise<unknown> | undefined;

export interface ContextoDeEscucha {
  almacen: Almacen;
  /** "projects/…/documents/": lo que antecede a cada ruta en los nombres de la página. */
  prefijo: string;
  puedeLeer(ruta: string): boolean;
  demorar: Demorar;
  alEnviar(documentos: number): void;
}

/** Mantiene al día a una página: le manda lo que pidió y después cada cambio que le toca. */
export class Escucha implements Atencion {
  readonly #objetivos = new Map<number, Objetivo>();
  readonly #canal: Canal;
  readonly #contexto: ContextoDeEscucha;
  readonly #dejar: () => void;

  constructor(canal: Canal, contexto: ContextoDeEscucha) {
    this.#canal = canal;
    this.#contexto = contexto;
    this.#dejar = contexto.almacen.alConfirmar((cambios) => this.#avisar(cambios));
  }

  terminar(): void {
    this.#dejar();
  }

  /**
   * One message may add and remove. The removal is compared with undefined, so that an id of 0
   * would count too.
   */
  recibir(mensaje: { addTarget?: Pedido; removeTarget?: number }): void {
    if (mensaje.addTarget) this.#agregar(mensaje.addTarget);
    if (mensaje.removeTarget === undefined) return;
    this.#objetivos.delete(mensaje.removeTarget);
    this.#cambioDeObjetivo('REMOVE', mensaje.removeTarget);
  }

  #agregar(pedido: Pedido): void {
    const { targetId } = pedido;
    let objetivo: Objetivo;
    try {
      // A refused target is answered with REMOVE and its cause instead of throwing, so the channel
      // and its other targets carry on. Errors that are not a Falla, such as an unknown
      // comparison, go out as INVALID_ARGUMENT.
      objetivo = this.#preparar(pedido);
    } catch (error) {
      const { codigo, message } =
        error instanceof Falla ? error : new Falla('INVALID_ARGUMENT', String(error));
      this.#cambioDeObjetivo('REMOVE', targetId, { cause: { code: codigo, message } });
      return;
    }
    // Registered before any delay: changes confirmed while it waits already reach this target
    // through #avisar.
    this.#objetivos.set(targetId, objetivo);
    this.#cambioDeObjetivo('ADD', targetId);
    const mandar = () => this.#mandar(pedido, objetivo);
    const demora = this.#contexto.demorar(objetivo.coleccion ?? [...(objetivo.rutas ?? [])].join());
    if (demora) void demora.then(mandar);
    else mandar();
  }

  #mandar(pedido: Pedido, objetivo: Objetivo): void {
    const { targetId } = pedido;
    // During the delay the page may have removed the target, or added another under the same id.
    // Comparing the object, not just the id, keeps the old request from answering for the new one.
    if (this.#objetivos.get(targetId) !== objetivo) return;
    const desde = this.#desde(pedido.resumeToken);
    // The page's memory belongs to another cloud or to a later number than this one has, so it is
    // told to forget it and everything is sent from 0.
    if (desde === null) this.#cambioDeObjetivo('RESET', targetId);
    this.#mandarInicial(targetId, objetivo, desde ?? 0);
    // Set before closing the frame, since #cerrarCuadro withholds the token while some target is
    // still unsent.
    objetivo.mandado = true;
    this.#cambioDeObjetivo('CURRENT', targetId, this.#alDia());
    this.#cerrarCuadro();
  }

  #preparar({ query, documents }: Pedido): Objetivo {
    const { prefijo, puedeLeer } = this.#contexto;
    const corta = (nombre: string) => nombre.slice(prefijo.length);
    const from = query?.structuredQuery.from[0];
    const coleccion = query && from ? corta(`${query.parent}/${from.collectionId}`) : null;
    const rutas = documents ? new Set(documents.documents.map(corta)) : null;
    if (from?.allDescendants)
      throw new Falla('INVALID_ARGUMENT', 'La nube local no busca en todas las tiendas.');
    for (const ruta of rutas ?? [`${coleccion}/*`]) {
      if (!puedeLeer(ruta)) throw new Falla('PERMISSION_DENIED', 'Este equipo no puede leer eso.');
    }
    if (query) exigirIndice(query.structuredQuery);
    return { coleccion, rutas, casa: prepararFiltro(query?.structuredQuery.where), mandado: false };
  }

  /** El último cambio que la página ya tiene; 0 si empieza de nada y null si su memoria es de otra nube. */
  #desde(marca: string | undefined): number | null {
    if (!marca) return 0;
    const { nacio, ultimo } = this.#contexto.almacen;
    const [deCual, numero = 0] = Buffer.from(marca, 'base64').toString().split(':').map(Number);
    // With a last change of 8, a token saying 5 from this same cloud gives 5, and documents
    // changed in 6, 7 or 8 are sent. An unreadable number is NaN, fails the comparison and ends as
    // null.
    return deCual === nacio && numero <= ultimo ? numero : null;
  }

  #mandarInicial(id: number, { coleccion, rutas, casa }: Objetivo, desde: number): void {
    const { almacen } = this.#contexto;
    if (rutas) {
      for (const ruta of rutas) {
        const documento = almacen.leer(ruta);
        // A missing document is reported even when nothing changed, so that the page learns it
        // does not exist.
        if (!documento) this.#borrado(ruta, [id]);
        else if (documento.cambiado > desde) this.#documento(documento, [id], []);
      }
      return;
    }
    for (const documento of almacen.coleccion(coleccion ?? '')) {
      if (documento.cambiado <= desde) continue;
      // A changed document that no longer matches may still be in the page's memory, so it is sent
      // as leaving. Starting from 0 there is nothing to take out.
      if (casa(documento)) this.#documento(documento, [id], []);
      else if (desde > 0) this.#documento(documento, [], [id]);
    }
    if (desde === 0) return;
    for (const ruta of almacen.borradosDesde(coleccion ?? '', desde)) this.#borrado(ruta, [id]);
  }

  #avisar(cambios: Cambio[]): void {
    let alguno = false;
    // Compares each document before and after. With a filter of stock above 0, going from 1 to 0
    // puts the target in salen; a deletion has no ahora, so it can only leave. What matched
    // neither time is skipped.
    for (const { ruta, antes, ahora } of cambios) {
      const entran: number[] = [];
      const salen: number[] = [];
      for (const [id, objetivo] of this.#objetivos) {
        if (!abarca(objetivo, ruta)) continue;
        if (ahora && objetivo.casa(ahora)) entran.push(id);
        else if (antes && objetivo.casa(antes)) salen.push(id);
      }
      if (entran.length + salen.length === 0) continue;
      alguno = true;
      if (ahora) this.#documento(ahora, entran, salen);
      else this.#borrado(ruta, salen);
    }
    // One frame for the whole batch, so the page does not show it half applied.
    if (alguno) this.#cerrarCuadro();
  }

  #documento(documento: Documento, targetIds: number[], removedTargetIds: number[]) {
    const document = comoLoVeLaPagina(documento, this.#contexto.prefijo);
    this.#contexto.alEnviar(1);
    this.#canal.enviar({ documentChange: { document, targetIds, removedTargetIds } });
  }

  #borrado(ruta: string, removedTargetIds: number[]): void {
    const document = this.#contexto.prefijo + ruta;
    const { readTime } = this.#alDia();
    this.#canal.enviar({ documentDelete: { document, readTime, removedTargetIds } });
  }

  #cambioDeObjetivo(targetChangeType: string, id: number, resto: object = {}): void {
    this.#canal.enviar({ targetChange: { targetChangeType, targetIds: [id], ...resto } });
  }

  #alDia() {
    const { nacio, ultimo } = this.#contexto.almacen;
    return { readTime: horaDe(ultimo), resumeToken: Buffer.from(`${nacio}:${ultimo}`).toString('base64') };
  }

  /** Sin este renglón la página no muestra nada: le dice que lo recibido forma un cuadro completo. */
  #cerrarCuadro(): void {
    const { readTime, resumeToken } = this.#alDia();
    // La marca vale para todos: con ella, la página ya no pediría lo que a uno le falta.
    const completo = [...this.#objetivos.values()].every(({ mandado }) => mandado);
    // If target 1 is complete and target 2 still waits on its delay, readTime goes out without the
    // token.
    this.#canal.enviar({ targetChange: { readTime, ...(completo && { resumeToken }) } });
  }
}

/**
 * Takes direct children only: for tiendas/t1/ventas, "tiendas/t1/ventas/v1" belongs and
 * "tiendas/t1/ventas/v1/pagos/p1" does not, because another slash follows the document id.
 */
const abarca = ({ coleccion, rutas }: Objetivo, ruta: string): boolean =>
  rutas ? rutas.has(ruta) : ruta.startsWith(`${coleccion}/`) && !ruta.includes('/', coleccion!.length + 1);
