import type { AccesoEnSesion } from '../../base/tipos/accesos.ts';
import { llamarFuncion } from '../nube/llamarFuncion.ts';
import { falloDe, type RespuestaAcceso } from './respuesta.ts';

const ESPERA_MS = 12_000;

interface Entrada {
  acceso: AccesoEnSesion;
  /** El pase de la sesión. */
  sesion: string;
}

/** Lo que contesta cada operación del servicio. */
interface Respuestas {
  entrar: Entrada;
  recuperar: { mensaje: string };
  verificarCodigo: Entrada & { recuperacion: true };
  cambiarContrasena: { cambiosContrasena: number };
  cambiarCorreo: { correo: string };
  /** `sesion` solo viene con el primer acceso de la tienda. */
  crear: { acceso: AccesoEnSesion; sesion?: string };
  fijarContrasena: { cambiosContrasena: number };
  enviarContrasena: { correo: string };
  editar: object;
  desactivar: object;
  reactivar: object;
  desactivarComputadora: object;
  reactivarComputadora: object;
  avisarComputadora: object;
  salir: object;
}

/** Pide algo al servicio de accesos. Nunca lanza un error: todo fallo es una respuesta. */
export async function llamarAcceso<A extends keyof Respuestas>(
  accion: A,
  datos: Record<string, unknown> = {},
): Promise<RespuestaAcceso<Respuestas[A]>> {
  const llamada = await llamarFuncion('accesos', { accion, datos }, ESPERA_MS);
  if (llamada.ok) return { ...(llamada.datos as Respuestas[A]), ok: true };
  return llamada.codigo === null ? falloDe(llamada.error) : { ...llamada, sinRed: true };
}
