/*
 * Does spreadsheet work in a worker: each message names a function of `HACER` with its arguments,
 * and the reply carries the result or the error as text.
 */
import { escribirHojas, leerHojas } from './hojas.ts';

const HACER = { leerHojas, escribirHojas };
export type TrabajoDeHojas = {
  [T in keyof typeof HACER]: { que: T; con: Parameters<(typeof HACER)[T]> };
}[keyof typeof HACER];

self.onmessage = ({ data: { que, con } }: MessageEvent<TrabajoDeHojas>) => {
  try {
    const hecho = (HACER[que] as (...datos: unknown[]) => unknown)(...con);
    self.postMessage({ ok: true, hecho });
  } catch (error) {
    self.postMessage({ ok: false, error: String(error) });
  }
};
