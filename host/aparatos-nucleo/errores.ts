import type { CodigoAparato } from '../../src/base/tipos/aparatos.ts';
import { motivoDe } from '../escritorio.ts';

const MAX_DETALLE = 200;

/** Una falla de un aparato, con el código del que la página saca su frase. Nunca cruza el puente. */
export class ErrorDeAparato extends Error {
  readonly codigo: CodigoAparato;
  readonly detalle: string;

  constructor(codigo: CodigoAparato, detalle = '') {
    super(detalle || codigo);
    this.codigo = codigo;
    this.detalle = detalle.slice(0, MAX_DETALLE);
  }
}

const POR_SISTEMA: Partial<Record<string, CodigoAparato>> = {
  ECONNREFUSED: 'Rechazada',
  ETIMEDOUT: 'SinRespuesta',
  EHOSTUNREACH: 'SinRespuesta',
  ENETUNREACH: 'SinRespuesta',
  EHOSTDOWN: 'SinRespuesta',
  ENOTFOUND: 'DireccionNoExiste',
  EAI_AGAIN: 'DireccionNoExiste',
  ECONNRESET: 'SeCorto',
  EPIPE: 'SeCorto',
};

/** Windows solo da el mensaje, en el idioma del equipo y a veces con los acentos rotos. */
const POR_MENSAJE: [RegExp, CodigoAparato][] = [
  [/access denied|acceso denegado|locked|EBUSY|resource busy/i, 'PuertoOcupado'],
  [/file not found|does not exist|no such file|ENOENT|cannot find/i, 'PuertoNoExiste'],
  [/semaphore|sem.foro|timed? ?out|(?:121|1167)\b|not functioning|no est. conectado/i, 'SinRespuesta'],
];

/** El código de cualquier cosa que se haya lanzado al hablar con un aparato. */
export function codigoDeError(error: unknown): CodigoAparato {
  const { codigo, code } = Object(error) as { codigo?: unknown; code?: unknown };
  if (typeof codigo === 'string' && codigo) return codigo as CodigoAparato;
  const delSistema = typeof code === 'string' ? POR_SISTEMA[code] : undefined;
  if (delSistema) return delSistema;
  const mensaje = motivoDe(error);
  return POR_MENSAJE.find(([dice]) => dice.test(mensaje))?.[1] ?? 'NoSePudo';
}

export const comoError = (error: unknown): ErrorDeAparato =>
  error instanceof ErrorDeAparato ? error : new ErrorDeAparato(codigoDeError(error), motivoDe(error));

/** La misma falla como la contesta una petición. */
export function fallo(error: unknown): { ok: false; codigo: CodigoAparato; detalle: string } {
  const { codigo, detalle } = comoError(error);
  return { ok: false, codigo, detalle };
}
