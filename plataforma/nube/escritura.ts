import { type Almacen, type Confirmacion, type Escritura, horaDe, type Revisar } from './almacen.ts';
import type { Atencion, Canal } from './canal.ts';
import { Falla } from './comun.ts';
import { exigirLote, exigirNombres } from './limites.ts';
import type { Transformacion } from './transformaciones.ts';
import { type Campos, partirRuta } from './valores.ts';

/** Una escritura como la manda la página. */
export interface EscrituraDePagina {
  update?: { name: string; fields?: Campos };
  delete?: string;
  verify?: string;
  updateMask?: { fieldPaths?: string[] };
  updateTransforms?: Transformacion[];
  currentDocument?: Escritura['condicion'];
}

/** Colección y documento, las veces que haga falta, sin ninguno vacío. */
const ES_DOCUMENTO = /^[^/]+\/[^/]+(\/[^/]+\/[^/]+)*$/;

/** Las escrituras de un lote; si la base de internet no lo aceptaría, lanza su misma falla. */
export function aEscrituras(lote: EscrituraDePagina[], prefijo: string): Escritura[] {
  exigirLote(lote);
  return lote.map((una) => aEscritura(una, prefijo));
}

function aEscritura(una: EscrituraDePagina, prefijo: string): Escritura {
  const nombre = una.update?.name ?? una.delete ?? una.verify ?? '';
  const ruta = nombre.slice(prefijo.length);
  if (!nombre.startsWith(prefijo) || !ES_DOCUMENTO.test(ruta)) {
    throw new Falla('INVALID_ARGUMENT', 'Falta el documento.');
  }
  exigirNombres(ruta);
  return {
    ruta,
    tipo: una.update ? 'poner' : una.delete ? 'borrar' : 'verificar',
    campos: una.update?.fields,
    mascara: una.updateMask && (una.updateMask.fieldPaths ?? []).map(partirRuta),
    transformaciones: una.updateTransforms,
    condicion: una.currentDocument,
  };
}

export const comoRespuesta = ({ numero, resultados }: Confirmacion) => ({
  writeResults: resultados.map((transformResults) => ({ updateTime: horaDe(numero), transformResults })),
  commitTime: horaDe(numero),
});

/** Recibe las escrituras de una página, en orden y cada una completa. */
export class Recepcion implements Atencion {
  #marca = 0;
  #rechazo = false;
  readonly #canal: Canal;
  readonly #almacen: Almacen;
  readonly #prefijo: string;
  readonly #revisar: Revisar;

  constructor(canal: Canal, almacen: Almacen, prefijo: string, revisar: Revisar) {
    this.#canal = canal;
    this.#almacen = almacen;
    this.#prefijo = prefijo;
    this.#revisar = revisar;
  }

  recibir(mensaje: { writes?: EscrituraDePagina[] }): void {
    // Tras un rechazo la página abre otro canal y manda ahí lo que venía detrás: aquí sobraría.
    if (this.#rechazo) return;
    this.#marca += 1;
    const streamToken = Buffer.from(String(this.#marca)).toString('base64');
    if (!mensaje.writes) {
      this.#canal.enviar({ streamId: this.#canal.id, streamToken });
      return;
    }
    try {
      const escrituras = aEscrituras(mensaje.writes, this.#prefijo);
      const respuesta = comoRespuesta(this.#almacen.confirmar(escrituras, this.#revisar));
      this.#canal.enviar({ streamToken, ...respuesta });
    } catch (error) {
      if (!(error instanceof Falla)) throw error;
      this.#rechazo = true;
      this.#canal.enviar({ error: error.comoJson() });
    }
  }
}
