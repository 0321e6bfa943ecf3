/*
 * Answers the database side of the local cloud over one store and one set of rules. Listen and
 * Write addresses open a channel served by Escucha or Recepcion; batchGet, runQuery and commit are
 * answered in a single response. Both ways of writing convert the page's writes with aEscrituras
 * and pass the store the same kind of check, built by #revisar for whoever asks. Failures of
 * single requests are thrown to the caller of atender. The public hooks estorbar and demorar can
 * be replaced while it runs to upset commits and delay listeners.
 */
import { type Almacen, comoLoVeLaPagina, type Escritura, horaDe, type Revisar } from './almacen.ts';
import { Canales } from './canal.ts';
import {
  type EstadoDeFalla,
  Falla,
  leerJson,
  type Pedido,
  type Quien,
  quienPide,
  type Respuesta,
  responderJson,
} from './comun.ts';
import { type Consulta, consultar, exigirIndice } from './consulta.ts';
import { aEscrituras, comoRespuesta, type EscrituraDePagina, Recepcion } from './escritura.ts';
import { type Demorar, Escucha } from './escucha.ts';
import { exigirDocumento } from './limites.ts';
import type { Campos } from './valores.ts';

/** Quién puede qué. Las rutas de una colección entera terminan en "/*". */
export interface Reglas {
  puedeLeer(quien: Quien, ruta: string): boolean;
  puedeEscribir(quien: Quien, ruta: string, antes?: Campos, despues?: Campos, hora?: string): boolean;
}

/** Lo que una prueba le hace a un lote que llegó por una petición suelta. */
export interface Percance {
  /** No se aplica, y se contesta con esta falla. */
  rechazar?: EstadoDeFalla;
  /** Se aplica, y la respuesta espera a que esto termine. */
  esperar?: Promise<unknown>;
  /** Se aplica, y la conexión se corta sin contestar. */
  perder?: boolean;
}

export type Estorbar = (lote: { uid: string | null; rutas: string[] }) => Percance | undefined;

/** La base de datos, como la ve la página: canales para escuchar y escribir, peticiones para transacciones. */
export class Firestore {
  readonly #almacen: Almacen;
  readonly #reglas: Reglas;
  readonly #reloj: () => number;
  readonly canales = new Canales();
  /**
   * Adds up query results and the documents sent to listeners; deletions and batchGet reads do not
   * count.
   */
  documentosEnviados = 0;
  /**
   * Consulted by commit requests alone: writes arriving through a Write channel do not pass
   * through here.
   */
  estorbar: Estorbar = () => undefined;
  demorar: Demorar = () => undefined;

  constructor(almacen: Almacen, reglas: Reglas, reloj: () => number) {
    this.#almacen = almacen;
    this.#reglas = reglas;
    this.#reloj = reloj;
  }

  async atender(pedido: Pedido, respuesta: Respuesta, direccion: URL): Promise<void> {
    const canal = /\/google\.firestore\.v1\.Firestore\/(Listen|Write)\/channel$/.exec(
      direccion.pathname,
    )?.[1];
    if (canal) return this.#abrirCanal(canal, pedido, respuesta, direccion.searchParams);
    // "/v1/projects/p/databases/d/documents/tiendas/t1:runQuery" gives the parent "tiendas/t1" and
    // the action "runQuery"; "documents:commit" leaves the parent empty. An address that does not
    // fit leaves the action undefined and ends in NOT_FOUND, once quienPide has accepted the
    // caller.
    const [, base, padre = '', accion] =
      /^\/v1\/(projects\/[^/]+\/databases\/[^/]+)\/documents(?:\/(.+))?:(\w+)$/.exec(
        decodeURIComponent(direccion.pathname),
      ) ?? [];
    const prefijo = `${base}/documents/`;
    const quien = quienPide(pedido.headers.authorization, this.#reloj());
    if (accion === 'batchGet') {
      const { documents = [] } = (await leerJson(pedido)) as { documents?: string[] };
      return responderJson(respuesta, this.#leerVarios(documents, prefijo, quien));
    }
    if (accion === 'runQuery') {
      const { structuredQuery } = (await leerJson(pedido)) as { structuredQuery?: Consulta };
      return responderJson(respuesta, this.#consultar(structuredQuery, padre, prefijo, quien));
    }
    if (accion === 'commit') {
      const { writes = [] } = (await leerJson(pedido)) as { writes?: EscrituraDePagina[] };
      return this.#confirmar(aEscrituras(writes, prefijo), quien, respuesta);
    }
    throw new Falla('NOT_FOUND', 'La nube local no tiene esa operación.');
  }

  async #confirmar(escrituras: Escritura[], quien: Quien, respuesta: Respuesta): Promise<void> {
    const lote = { uid: quien.uid, rutas: escrituras.map(({ ruta }) => ruta) };
    // The order is what sets the mishaps apart: rejecting happens before the store is touched,
    // while waiting and losing come after the batch is confirmed. With no mishap, the await has
    // nothing to wait for.
    const { rechazar, esperar, perder } = this.estorbar(lote) ?? {};
    if (rechazar) throw new Falla(rechazar, 'Así lo pidió la prueba.');
    const confirmacion = this.#almacen.confirmar(escrituras, this.#revisar(quien));
    await esperar;
    // Destroying the response cuts the connection, so the page cannot tell whether its batch was
    // applied.
    if (perder) respuesta.destroy();
    else responderJson(respuesta, comoRespuesta(confirmacion));
  }

  #abrirCanal(clase: string, pedido: Pedido, respuesta: Respuesta, pide: URLSearchParams): Promise<void> {
    const prefijo = `${pide.get('database')}/documents/`;
    return this.canales.atender(pedido, respuesta, pide, (canal, autorizacion) => {
      let quien: Quien;
      try {
        quien = quienPide(autorizacion, this.#reloj());
      } catch (error) {
        // Dicho por el canal: de un error de la petición la página solo entiende que se fue el internet.
        return { recibir: () => canal.enviar({ error: (error as Falla).comoJson() }) };
      }
      if (clase === 'Write') return new Recepcion(canal, this.#almacen, prefijo, this.#revisar(quien));
      return new Escucha(canal, {
        almacen: this.#almacen,
        prefijo,
        puedeLeer: (ruta) => this.#reglas.puedeLeer(quien, ruta),
        // Looks up the hook at each call, so replacing demorar also affects channels that are
        // already open.
        demorar: (ruta) => this.demorar(ruta),
        alEnviar: (cuantos) => {
          this.documentosEnviados += cuantos;
        },
      });
    });
  }

  #revisar(quien: Quien): Revisar {
    // Refuses by throwing, not by returning false. Permission is checked before the document's
    // limits, so someone without access hears PERMISSION_DENIED even if the document would also
    // break a limit.
    return ({ ruta, tipo }, antes, despues, hora) => {
      // Verificar no cambia nada, pero cuenta si el documento existe.
      const puede =
        tipo === 'verificar'
          ? this.#reglas.puedeLeer(quien, ruta)
          : this.#reglas.puedeEscribir(quien, ruta, antes, despues, hora);
      if (!puede) throw new Falla('PERMISSION_DENIED', `Este equipo no puede tocar ${ruta}.`);
      if (tipo === 'poner' && despues) exigirDocumento(ruta, despues);
    };
  }

  #leerVarios(nombres: string[], prefijo: string, quien: Quien) {
    // Taken once, so all the answers of the batch carry the same time.
    const readTime = horaDe(this.#almacen.ultimo);
    return nombres.map((name) => {
      const ruta = name.slice(prefijo.length);
      // A single unreadable path fails the entire request, even if the others could be read.
      if (!this.#reglas.puedeLeer(quien, ruta)) {
        throw new Falla('PERMISSION_DENIED', 'Este equipo no puede leer eso.');
      }
      const documento = this.#almacen.leer(ruta);
      // Missing documents keep their full name and their place, so the list matches the order
      // asked for.
      return documento
        ? { found: comoLoVeLaPagina(documento, prefijo), readTime }
        : { missing: name, readTime };
    });
  }

  #consultar(consulta: Consulta | undefined, padre: string, prefijo: string, quien: Quien) {
    const readTime = horaDe(this.#almacen.ultimo);
    const from = consulta?.from?.[0];
    if (!consulta || !from || from.allDescendants) {
      throw new Falla('INVALID_ARGUMENT', 'La consulta tiene que ser de una colección.');
    }
    // For the parent "tiendas/t1" and the collection "ventas" this is "tiendas/t1/ventas"; without
    // a parent it is a root collection, with no slash in front.
    const coleccion = padre ? `${padre}/${from.collectionId}` : from.collectionId;
    if (!this.#reglas.puedeLeer(quien, `${coleccion}/*`)) {
      throw new Falla('PERMISSION_DENIED', 'Este equipo no puede leer eso.');
    }
    // Checked before running and whatever the data, so a query that needs an index fails even on
    // an empty collection.
    exigirIndice(consulta);
    const documentos = consultar(consulta, this.#almacen.coleccion(coleccion));
    // Counted after filters, cuts and limit: of 6 documents with a limit of 2, at most 2 are
    // added.
    this.documentosEnviados += documentos.length;
    // An empty result still sends one entry, with the time of the reading and no document.
    if (documentos.length === 0) return [{ readTime }];
    return documentos.map((uno) => ({ document: comoLoVeLaPagina(uno, prefijo), readTime }));
  }
}
