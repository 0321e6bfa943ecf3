import { httpsCallable } from 'firebase/functions';
import type { AccesoEnSesion } from '../../base/tipos/accesos.ts';
import { aTiempo } from '../aTiempo.ts';
import { estadoFirebase } from '../nube/ajustes.ts';
import { funcionesNube } from '../nube/conexion.ts';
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
  const { motivo } = estadoFirebase();
  if (motivo) return { ok: false, codigo: 'SinConfigurar', motivo, sinRed: true };
  if (!navigator.onLine) {
    return { ok: false, codigo: 'SinRed', motivo: 'No hay internet en este equipo.', sinRed: true };
  }
  try {
    // El plazo propio de la llamada no cuenta lo que tarda en renovarse el pase, que sin internet es medio minuto.
    const { data } = await aTiempo(httpsCallable(funcionesNube(), 'accesos')({ accion, datos }), ESPERA_MS);
    return { ...(data as Respuestas[A]), ok: true };
  } catch (error) {
    return falloDe(error);
  }
}
