import type { EstadoTicketera } from '../../src/base/tipos/aparatos.ts';
import {
  esEstado,
  leerEstadoTicketera,
  PREGUNTAS_ESTADO,
  PREGUNTAS_NOMBRE,
} from '../aparatos-nucleo/index.ts';

/** Las tres preguntas de estado en un solo envío; cada una se contesta con un byte. */
export const PREGUNTA_ESTADO = Buffer.concat(Object.values(PREGUNTAS_ESTADO));
export const PREGUNTA_NOMBRE = Buffer.concat(Object.values(PREGUNTAS_NOMBRE));

const RESPUESTAS = 3;

export const yaContesto = (respuesta: Uint8Array): boolean => respuesta.length >= RESPUESTAS;

/** Null si la ticketera calló o contestó otra cosa. */
export function estadoDeRespuesta(respuesta: Uint8Array): EstadoTicketera | null {
  const bytes = respuesta.subarray(0, RESPUESTAS);
  return yaContesto(bytes) && bytes.every(esEstado) ? leerEstadoTicketera(bytes) : null;
}
