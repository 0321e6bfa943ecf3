import { type Almacen, horaDe, type Revisar } from './almacen.ts';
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
    const [, base, accion] =
      /^\/v1\/(projects\/[^/]+\/databases\/[^/]+)\/documents:(\w+)$/.exec(
        decodeURIComponent(direccion.pathname),
      ) ?? [];
    const prefijo = `${base}/documents/`;
    const quien = quienPide(pedido.headers.authorization);
    if (accion === 'batchGet') {
      const { documents = [] } = (await leerJson(pedido)) as { documents?: string[] };
      return responderJson(respuesta, this.#leerVarios(documents, prefijo, quien));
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
      if (!documento) return { missing: name, readTime };
      const { campos, creado, cambiado } = documento;
      return {
        found: { name, fields: campos, createTime: horaDe(creado), updateTime: horaDe(cambiado) },
        readTime,
      };
    });
  }
}
