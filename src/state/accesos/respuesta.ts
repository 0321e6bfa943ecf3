import { codigoDelServicio, type ErrorDeNube, sinNumeroDeEstado } from '../errorDeNube.ts';

export interface FalloAcceso {
  ok: false;
  codigo: string;
  /** Frase para quien está frente a la pantalla. */
  motivo: string;
  /** El servidor no estuvo al alcance. */
  sinRed: boolean;
  /** Solo con "Bloqueado": milisegundos. */
  bloqueadoHasta?: number;
  /** Intentos que quedan antes del bloqueo. */
  restantes?: number;
}

export type RespuestaAcceso<Datos = Record<string, unknown>> = ({ ok: true } & Datos) | FalloAcceso;

export const MENSAJE_SERVIDOR_CAIDO = 'El servidor de Tarvi no responde ahora mismo.';

/** Sin código no contestó el servicio: no hubo red, tardó demasiado o se cayó. */
export const errorSinCodigo = (error: unknown): boolean => codigoDelServicio(error) === null;

export function falloDe(error: unknown): FalloAcceso {
  const { details, message } = (error ?? {}) as ErrorDeNube;
  const codigo = codigoDelServicio(error);
  const fallo =
    codigo === null
      ? { codigo: 'SinServidor', motivo: MENSAJE_SERVIDOR_CAIDO, sinRed: true }
      : { codigo, motivo: sinNumeroDeEstado(message) || 'No se pudo en este momento.', sinRed: false };
  return { ...(typeof details === 'object' ? details : {}), ok: false, ...fallo };
}
