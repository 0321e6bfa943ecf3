/*
 * Simulates a scale seen from its cable: it holds a weight that can change at any time and writes
 * it in the chosen frame format. In continuous mode a timer per connection pushes the weight and
 * incoming bytes are ignored; in request mode it stays silent until the bytes heard contain its
 * question. Both paths read the same mutable state, so a change shows in the next frame.
 */
import { deHex, type FormaSerie } from '../aparatos-nucleo/index.ts';
import type { AparatoSimulado, Emitir } from './aparato.ts';
import { FORMATOS, type FormatoSimulado } from './tramas.datos.ts';

export interface OpcionesDeBascula {
  /** Manda sola, o espera a que le pregunten. */
  modo?: 'continuo' | 'peticion';
  formato?: FormatoSimulado;
  /** La pregunta que entiende, en hexadecimal. */
  pide?: string;
  cada?: number;
  kg?: number;
  estable?: boolean;
  ajuste?: Partial<FormaSerie>;
}

export interface BasculaSimulada extends AparatoSimulado {
  readonly estado: { kg: number; estable: boolean; muda: boolean; basura: boolean };
  poner(kg: unknown, quieto?: boolean): void;
}

const BASURA = deHex('00 ff 3f 3f 7e 7e 0d 0a');
const ENQ = 0x05;
const ACK = 0x06;
const DC1 = 0x11;
const RECUERDA = 16;

export function crearBasculaSimulada({
  modo = 'continuo',
  formato = 'cas',
  pide = '50',
  cada = 150,
  kg = 0,
  estable = true,
  ajuste,
}: OpcionesDeBascula = {}): BasculaSimulada {
  const estado = { kg, estable, muda: false, basura: false };
  const pregunta = deHex(pide);
  const escribir = FORMATOS[formato] ?? FORMATOS.simple;
  let oidos: Uint8Array = new Uint8Array();

  const mandarPeso = (emitir: Emitir) =>
    emitir(estado.basura ? BASURA : Buffer.from(escribir(estado), 'latin1'));

  return {
    estado,
    ajuste,
    poner(nuevo, quieto = true) {
      // Text that is not a number and negative values both end up as 0: 'nada' gives NaN and then
      // 0, and -3 is clamped.
      estado.kg = Math.max(0, Number(nuevo) || 0);
      estado.estable = quieto;
    },
    conectar(emitir) {
      if (modo !== 'continuo') return () => {};
      // Silence is checked on each tick instead of stopping the timer, so the scale talks again as
      // soon as muda goes back to false.
      const reloj = setInterval(() => estado.muda || mandarPeso(emitir), cada);
      return () => clearInterval(reloj);
    },
    recibir(bytes, responder = () => {}) {
      if (modo === 'continuo' || estado.muda) return;
      // A question may arrive split over several writes, so bytes are joined and only the last 16
      // are kept.
      oidos = Buffer.concat([oidos, bytes]).subarray(-RECUERDA);
      const contestar = (hacer: () => void) => {
        // Forgotten before answering; otherwise the next byte received would trigger the same
        // answer again.
        oidos = new Uint8Array();
        hacer();
      };
      if (formato === 'casEcr') {
        if (oidos.includes(ENQ)) contestar(() => responder(Buffer.from([ACK])));
        else if (oidos.includes(DC1)) contestar(() => mandarPeso(responder));
      } else if (Buffer.from(oidos).includes(pregunta)) contestar(() => mandarPeso(responder));
    },
  };
}
