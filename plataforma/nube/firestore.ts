import { type Almacen, comoLoVeLaPagina, horaDe, type Revisar } from './almacen.ts';
import { Canales } from './canal.ts';
import {
  Falla,
  leerJson,
  type Pedido,
  type Quien,
  quienPide,
  type Respuesta,
  responderJson,
} from './comun.ts';
import { type Consulta, consultar } from './consulta.ts';
import { aEscritura, comoRespuesta, type EscrituraDePagina, Recepcion } from './escritura.ts';
import { Escucha } from './escucha.ts';
import { type Campos, tamanoDeCampos } from './valores.ts';

/** El de la nube de verdad, para cada documento. */
const TAMANO_MAXIMO = 1_048_576;

/** Quién puede qué. Las rutas de una colección entera terminan en "/*". */
export interface Reglas {
  puedeLeer(quien: Quien, ruta: string): boolean;
  puedeEscribir(quien: Quien, ruta: string, antes?: Campos, despues?: Campos, hora?: string): boolean;
}

/** La base de datos, como la ve la página: canales para escuchar y escribir, peticiones para transacciones. */
export class Firestore {
  readonly #almacen: Almacen;
  readonly #reglas: Reglas;
  readonly canales = new Canales();
  documentosEnviados = 0;

  constructor(almacen: Almacen, reglas: Reglas) {
    this.#almacen = almacen;
    this.#reglas = reglas;
  }

  async atender(pedido: Pedido, respuesta: Respuesta, direccion: URL): Promise<void> {
    const canal = /\/google\.firestore\.v1\.Firestore\/(Listen|Write)\/channel$/.exec(
      direccion.pathname,
    )?.[1];
    if (canal) return this.#abrirCanal(canal, pedido, respuesta, direccion.searchParams);
    const [, base, padre = '', accion] =
      /^\/v1\/(projects\/[^/]+\/databases\/[^/]+)\/documents(?:\/(.+))?:(\w+)$/.exec(
        decodeURIComponent(direccion.pathname),
      ) ?? [];
    const prefijo = `${base}/documents/`;
    const quien = quienPide(pedido.headers.authorization);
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
      const escrituras = writes.map((una) => aEscritura(una, prefijo));
      return responderJson(
        respuesta,
        comoRespuesta(this.#almacen.confirmar(escrituras, this.#revisar(quien))),
      );
    }
    throw new Falla('NOT_FOUND', 'La nube local no tiene esa operación.');
  }

  #abrirCanal(clase: string, pedido: Pedido, respuesta: Respuesta, pide: URLSearchParams): Promise<void> {
    const prefijo = `${pide.get('database')}/documents/`;
    return this.canales.atender(pedido, respuesta, pide, (canal, autorizacion) => {
      const quien = quienPide(autorizacion);
      if (clase === 'Write') return new Recepcion(canal, this.#almacen, prefijo, this.#revisar(quien));
      return new Escucha(canal, {
        almacen: this.#almacen,
        prefijo,
        puedeLeer: (ruta) => this.#reglas.puedeLeer(quien, ruta),
        alEnviar: (cuantos) => {
          this.documentosEnviados += cuantos;
        },
      });
    });
  }

  #revisar(quien: Quien): Revisar {
    return ({ ruta, tipo }, antes, despues, hora) => {
      // Verificar no cambia nada, pero cuenta si el documento existe.
      const puede =
        tipo === 'verificar'
          ? this.#reglas.puedeLeer(quien, ruta)
          : this.#reglas.puedeEscribir(quien, ruta, antes, despues, hora);
      if (!puede) throw new Falla('PERMISSION_DENIED', `Este equipo no puede tocar ${ruta}.`);
      if (tipo === 'poner' && despues && tamanoDeCampos(despues) > TAMANO_MAXIMO) {
        throw new Falla('INVALID_ARGUMENT', `${ruta} pasa de 1 MiB.`);
      }
    };
  }

  #leerVarios(nombres: string[], prefijo: string, quien: Quien) {
    const readTime = horaDe(this.#almacen.ultimo);
    return nombres.map((name) => {
      const ruta = name.slice(prefijo.length);
      if (!this.#reglas.puedeLeer(quien, ruta)) {
        throw new Falla('PERMISSION_DENIED', 'Este equipo no puede leer eso.');
      }
      const documento = this.#almacen.leer(ruta);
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
    const coleccion = padre ? `${padre}/${from.collectionId}` : from.collectionId;
    if (!this.#reglas.puedeLeer(quien, `${coleccion}/*`)) {
      throw new Falla('PERMISSION_DENIED', 'Este equipo no puede leer eso.');
    }
    const documentos = consultar(consulta, this.#almacen.coleccion(coleccion));
    this.documentosEnviados += documentos.length;
    if (documentos.length === 0) return [{ readTime }];
    return documentos.map((uno) => ({ document: comoLoVeLaPagina(uno, prefijo), readTime }));
  }
}
