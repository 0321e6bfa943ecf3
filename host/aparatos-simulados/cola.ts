/*
 * Plays the Windows print queue for one printer that does not exist. A sent job gets a number and
 * stays in a set for as long as the queue is supposed to hold it; its bytes go to a callback,
 * unless the queue is jammed. The simulated state and the jam switch can be changed from outside
 * between calls.
 */
import type { EstadoDeCola } from '../../src/base/tipos/aparatos.ts';
import type { ColaDeImpresion } from '../aparatos-nucleo/index.ts';

const TARDA_MS = 300;

export interface OpcionesDeColaSimulada {
  alRecibir?(bytes: Uint8Array): void;
  estado?: EstadoDeCola;
  /** Los trabajos se quedan en la cola, como con la impresora apagada. */
  atorar?: boolean;
}

export interface ColaSimulada extends Omit<ColaDeImpresion, 'inventario' | 'instalar'> {
  /** Lo que Windows diría de ella; se puede cambiar en cualquier momento. */
  readonly estadoSimulado: EstadoDeCola & { trabajos: number };
  readonly cancelados: number[];
  atorar: boolean;
}

/** La cola de Windows de una impresora que no existe. */
export function crearColaSimulada({
  alRecibir,
  estado,
  atorar = false,
}: OpcionesDeColaSimulada = {}): ColaSimulada {
  const enCola = new Set<number>();
  const cancelados: number[] = [];
  let ultimo = 0;
  const cola: ColaSimulada = {
    estadoSimulado: {
      fueraDeLinea: false,
      sinPapel: false,
      tapaAbierta: false,
      atorado: false,
      trabajos: 0,
      ...estado,
    },
    cancelados,
    atorar,
    async enviar(_impresora, bytes) {
      const trabajo = ++ultimo;
      enCola.add(trabajo);
      // A jammed job keeps its bytes to itself for good: clearing atorar later does not deliver
      // it, and only cancelar takes it out.
      if (cola.atorar) cola.estadoSimulado.trabajos++;
      else {
        alRecibir?.(bytes);
        // The job stays visible to sigue for 300 ms after delivery, so a caller that polls sees it
        // first waiting and then gone.
        setTimeout(() => enCola.delete(trabajo), TARDA_MS);
      }
      return trabajo;
    },
    estado: async () => ({ ...cola.estadoSimulado }),
    sigue: async (_impresora, trabajo) => enCola.has(trabajo),
    async cancelar(_impresora, trabajo) {
      // Cancelling a finished or unknown job records nothing. The count stops at 0 because a job
      // that was delivered without a jam was never added to it.
      if (enCola.delete(trabajo)) {
        cancelados.push(trabajo);
        cola.estadoSimulado.trabajos = Math.max(0, cola.estadoSimulado.trabajos - 1);
      }
      return 'OK';
    },
    problemas: async () => [],
    identidad: async (nombre) => ({
      nombre,
      controlador: 'Generic / Text Only',
      puerto: 'USB001',
      versionControlador: '3',
      fabricante: 'Generic',
    }),
    cerrar() {},
  };
  return cola;
}
