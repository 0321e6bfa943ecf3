/*
 * Asks a receipt printer for its state and name and reports what came back, without printing.
 * `detectarTicketera` cleans the connection and picks one of three routes: serial tries several
 * speeds, the network holds a single conversation, and Windows reads the state of the queue.
 * Serial and network share the same question and the same `analizar`, and they wait their turn in
 * the channel's queue so as not to mix with a ticket. The outcome is logged on all three routes.
 */
import type { RespuestaTicketera } from '../../src/base/tipos/aparatos.ts';
import type { PuenteAparatos, RespuestaA } from '../../src/base/tipos/puente.ts';
import { conversarPorRed, conversarSerie } from '../aparatos-conexiones/index.ts';
import {
  BAUDIOS_TICKETERA,
  type ConexionLimpia,
  canalDe,
  fallo,
  hex,
  impideImprimir,
  leerNombres,
  objeto,
  type PorSerie,
  resumenDe,
  sanearConexion,
} from '../aparatos-nucleo/index.ts';
import type { Anotar } from './bitacora.ts';
import { estadoDeRespuesta, PREGUNTA_ESTADO, PREGUNTA_NOMBRE } from './estado.ts';
import type { EnFila } from './filas.ts';
import type { Puertos } from './puertos.ts';
import { type ColaDelGestor, estadoDeCola } from './windows.ts';

/**
 * State goes first and name second; `analizar` relies on that order when it splits the reply.
 */
const PREGUNTAS = Buffer.concat([PREGUNTA_ESTADO, PREGUNTA_NOMBRE]);
const ESPERA_RED_MS = 900;
const ESPERA_SERIE_MS = 700;
/** Con estas, probar otra velocidad no cambia nada. */
const SIN_REMEDIO = ['PuertoNoExiste', 'PuertoOcupado', 'PuertoDeLaBascula'];

/**
 * The first three bytes are left to the state and names are read from the fourth on. A shorter
 * reply gives an empty slice there, not an error. A null state means that nothing understandable
 * came back, so `contesta` is false even if some bytes arrived.
 */
function analizar(respuesta: Uint8Array): RespuestaTicketera {
  const estado = estadoDeRespuesta(respuesta);
  return {
    contesta: estado !== null,
    estado,
    nombres: leerNombres(respuesta.subarray(3)),
    impide: impideImprimir(estado),
    rx: hex(respuesta, 32),
  };
}

/** Pregunta a una ticketera cómo está y cómo se llama, sin imprimir nada. */
export function crearReconocimiento({
  enFila,
  puertos,
  cola,
  anotar,
}: {
  enFila: EnFila;
  puertos: Puertos;
  cola: ColaDelGestor;
  anotar: Anotar;
}) {
  const anotarDe = (conexion: ConexionLimpia, datos: object) =>
    anotar('ticketera', 'reconocer', { conexion: resumenDe(conexion), ...datos });

  async function porSerie(pedida: PorSerie): Promise<RespuestaA<PuenteAparatos['reconocer']>> {
    const intentos: object[] = [];
    // The configured speed goes first, and the Set drops its repeat: with 19200 configured and
    // also in the list, it is tried once.
    for (const baudios of new Set([pedida.baudios, ...BAUDIOS_TICKETERA])) {
      const conexion = { ...pedida, baudios };
      try {
        // Each speed takes its own turn in the queue, so a waiting ticket need not wait for the
        // whole search. `conSerie` reopens the port when the speed changes.
        const respuesta = await enFila(canalDe(conexion), () =>
          puertos.conSerie(conexion, (puerto) =>
            conversarSerie(puerto, PREGUNTAS, { esperar: ESPERA_SERIE_MS }),
          ),
        );
        const analisis = analizar(respuesta);
        // Noted before deciding, so silent or garbled speeds also show in the final answer with
        // their byte count.
        intentos.push({ baudios, bytes: respuesta.length, contesta: analisis.contesta });
        if (!analisis.contesta) continue;
        anotarDe(conexion, { ...analisis, intentos });
        return { ok: true, via: 'serie', baudios, ...analisis, intentos };
      } catch (error) {
        const falla = fallo(error);
        intentos.push({ baudios, codigo: falla.codigo });
        // Other errors may depend on the speed, so the search goes on; the listed ones end it at
        // once.
        if (!SIN_REMEDIO.includes(falla.codigo)) continue;
        anotarDe(conexion, { ok: false, codigo: falla.codigo, intentos });
        return { ...falla, intentos };
      }
    }
    // Reached when no speed gave a readable state. It is logged under the connection as requested,
    // not under the last speed tried.
    const falla = { ok: false, codigo: 'TicketeraNoContesta', intentos } as const;
    anotarDe(pedida, falla);
    return falla;
  }

  return async function detectarTicketera(carga: unknown): Promise<RespuestaA<PuenteAparatos['reconocer']>> {
    const limpia = sanearConexion(objeto(carga).conexion);
    if (!limpia.ok) return limpia;
    const { conexion } = limpia;
    if (conexion.tipo === 'serie') return porSerie(conexion);
    if (conexion.tipo === 'windows') {
      // The printer itself is not asked here. An empty state object means that the queue told
      // nothing, and `sabe` is then false.
      const windows = await estadoDeCola(cola, conexion.impresora);
      anotarDe(conexion, { windows });
      return { ok: true, via: 'windows', windows, sabe: Object.keys(windows).length > 0 };
    }
    // There is no speed to search for, so an unreadable reply still returns `ok: true` with
    // `contesta` false, whereas serial ends in `TicketeraNoContesta`.
    try {
      const { respuesta } = await enFila(canalDe(conexion), () =>
        conversarPorRed(conexion, PREGUNTAS, { esperar: ESPERA_RED_MS }),
      );
      const analisis = analizar(respuesta);
      anotarDe(conexion, analisis);
      return { ok: true, via: 'red', ...analisis };
    } catch (error) {
      const falla = fallo(error);
      anotarDe(conexion, { ok: false, codigo: falla.codigo });
      return falla;
    }
  };
}
