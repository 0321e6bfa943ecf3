/*
 * Connects messages from a page with the host's code. Plain and synchronous messages go out as
 * emitter events, while requests that expect an answer look up the channel's one handler in a
 * private map.
 */
import { EventEmitter } from 'node:events';
import type { Contenidos } from './contenidos.ts';

/** Quién manda el mensaje; `returnValue` es la respuesta de un mensaje síncrono. */
export interface EventoDeCanal {
  sender: Contenidos;
  senderFrame: { url: string };
  returnValue?: unknown;
}

type Manejador = (evento: EventoDeCanal, ...datos: unknown[]) => unknown;
export type Respuesta = { valor: unknown } | { error: string };

class Canales extends EventEmitter {
  readonly #manejadores = new Map<string, Manejador>();

  handle(canal: string, manejador: Manejador): void {
    if (this.#manejadores.has(canal)) {
      throw new Error(`Attempted to register a second handler for '${canal}'`);
    }
    this.#manejadores.set(canal, manejador);
  }

  /**
   * A missing handler, a throw and a rejected promise come back as `error` text, so the caller can
   * send the outcome on as data.
   */
  async responder(evento: EventoDeCanal, canal: string, datos: unknown[]): Promise<Respuesta> {
    try {
      const manejador = this.#manejadores.get(canal);
      if (!manejador) throw new Error(`No handler registered for '${canal}'`);
      return { valor: await manejador(evento, ...datos) };
    } catch (error) {
      return { error: `Error invoking remote method '${canal}': ${error}` };
    }
  }

  /**
   * Listeners must set `returnValue` before they return; with no listener the answer stays
   * undefined.
   */
  responderDeInmediato(evento: EventoDeCanal, canal: string, datos: unknown[]): unknown {
    this.emit(canal, evento, ...datos);
    return evento.returnValue;
  }
}

export const canales = new Canales();
