/*
 * Simulates a receipt printer that answers questions about its state and name at once and turns
 * the other bytes into printed jobs. No mark closes a job: bytes pile up until a pause without new
 * ones, then they are parsed, stored and handed to the callback. The state object is read on each
 * arrival, so taking the paper away affects the next bytes received.
 */
import { setTimeout as esperar } from 'node:timers/promises';
import type { PapelImpreso } from '../../src/base/tipos/aparatos.ts';
import { type FormaSerie, leerEscPos } from '../aparatos-nucleo/index.ts';
import type { AparatoSimulado, Emitir } from './aparato.ts';

export type TrabajoImpreso = PapelImpreso & { bytes: number };

export interface EstadoSimulado {
  contesta: boolean;
  sinPapel: boolean;
  tapaAbierta: boolean;
  fueraDeLinea: boolean;
}

export interface OpcionesDeTicketera {
  alPapel?(trabajo: TrabajoImpreso): void;
  /** El silencio con el que se da por terminado un trabajo. */
  pausa?: number;
  estado?: Partial<EstadoSimulado>;
  /** Lo que contesta a cada pregunta de nombre. */
  nombres?: Readonly<Record<number, string>>;
  ajuste?: Partial<FormaSerie>;
}

export interface TicketeraSimulada extends AparatoSimulado {
  readonly trabajos: TrabajoImpreso[];
  /** Se puede cambiar en cualquier momento, como quitarle el papel. */
  readonly estado: EstadoSimulado;
  conectar(): () => void;
  desconectar(): void;
  /** Espera a que no esté recibiendo nada. */
  reposar(): Promise<void>;
}

/**
 * Bits present in every status answer; problems are added on top, so being offline turns 0x12 into
 * 0x1a.
 */
const BASE = 0x12;

export function crearTicketeraSimulada({
  alPapel,
  pausa = 120,
  estado: inicial,
  nombres = { 66: 'EPSON', 67: 'TM-T20II' },
  ajuste,
}: OpcionesDeTicketera = {}): TicketeraSimulada {
  const estado = { contesta: true, sinPapel: false, tapaAbierta: false, fueraDeLinea: false, ...inicial };
  const trabajos: TrabajoImpreso[] = [];
  let recibidos: number[] = [];
  let reloj: NodeJS.Timeout | undefined;

  const estadoPara = (n: number) => {
    if (n === 1) return BASE | (estado.fueraDeLinea ? 0x08 : 0);
    if (n === 2) return BASE | (estado.tapaAbierta ? 0x04 : 0) | (estado.sinPapel ? 0x20 : 0);
    // Only question 4 reports missing paper here, as 0x72. Any other number gets the plain 0x12.
    return n === 4 && estado.sinPapel ? BASE | 0x60 : BASE;
  };

  const contestar = (n: number, esNombre: boolean, responder?: Emitir) => {
    // There is no responder when the bytes come through the print queue, and then questions are
    // just swallowed.
    if (!estado.contesta || !responder) return;
    if (!esNombre) responder(Buffer.from([estadoPara(n)]));
    else if (nombres[n]) responder(Buffer.from(`_${nombres[n]}\0`, 'latin1'));
  };

  const terminar = () => {
    // Clearing the timer is what tells reposar that the printer is idle.
    reloj = undefined;
    const bytes = Buffer.from(recibidos);
    // Emptied before the callback runs, so bytes that arrive from inside it start a new job.
    recibidos = [];
    const trabajo = { ...leerEscPos(bytes), bytes: bytes.length };
    trabajos.push(trabajo);
    alPapel?.(trabajo);
  };

  return {
    trabajos,
    estado,
    ajuste,
    conectar: () => () => {},
    desconectar() {},
    recibir(bytes, responder) {
      const alPapelVan: number[] = [];
      for (let i = 0; i < bytes.length; i++) {
        // A question counts only if its three bytes come in the same call; at the end of a chunk n
        // is undefined and the bytes are treated as paper.
        const [uno, dos, n] = bytes.subarray(i, i + 3);
        const esEstado = uno === 0x10 && dos === 0x04;
        const esNombre = uno === 0x1d && dos === 0x49;
        if ((esEstado || esNombre) && n !== undefined) {
          contestar(n, esNombre, responder);
          // Together with the loop's own step this skips the whole question, so it never reaches
          // the paper.
          i += 2;
        } else alPapelVan.push(bytes[i]!);
      }
      // Así no imprime nada, como una de verdad: lo que llega se pierde.
      if (alPapelVan.length === 0 || estado.sinPapel || estado.tapaAbierta || estado.fueraDeLinea) return;
      recibidos.push(...alPapelVan);
      // Each arrival restarts the wait, which keeps a ticket sent in pieces as a single job.
      clearTimeout(reloj);
      reloj = setTimeout(terminar, pausa);
    },
    async reposar() {
      // Looks again every 20 ms and returns at once if nothing is pending.
      while (reloj) await esperar(20);
    },
  };
}
