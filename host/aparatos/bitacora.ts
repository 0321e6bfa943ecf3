/*
 * Keeps the last 300 device events in an array and returns the newest ones on request.
 */
import type { SucesoBitacora } from '../../src/base/tipos/aparatos.ts';
import { entre, numero } from '../aparatos-nucleo/index.ts';

export const BITACORA_TOPE = 300;
const ULTIMOS = 80;

export type Anotar = (
  aparato: SucesoBitacora['aparato'],
  accion: string,
  datos?: Record<string, unknown>,
) => void;

/** Lo que pasó con los aparatos, solo en memoria. Nunca lleva lo que dice un ticket. */
export function crearBitacora() {
  const sucesos: SucesoBitacora[] = [];
  const anotar: Anotar = (aparato, accion, datos = {}) => {
    // The fixed fields follow the spread, so `datos` can't overwrite them.
    sucesos.push({ ...datos, ts: Date.now(), aparato, accion });
    if (sucesos.length > BITACORA_TOPE) sucesos.shift();
  };
  return {
    anotar,
    leerBitacora(cuantos?: unknown) {
      // The minimum of 1 matters: `slice(-0)` would return the whole list.
      const ultimos = Math.trunc(entre(numero(cuantos) || ULTIMOS, 1, BITACORA_TOPE));
      return { ok: true as const, sucesos: sucesos.slice(-ultimos) };
    },
  };
}
