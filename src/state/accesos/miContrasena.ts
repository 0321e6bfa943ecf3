import { tiendaGuardada } from '../nube/recordada.ts';
import { guardarVerificador, sesionActual, tocarSesion } from '../sesion/sesionDeAcceso.ts';
import { crearValorVivo, useValorVivo } from '../valorVivo.ts';
import type { RespuestaAcceso } from './respuesta.ts';

const cambiando = crearValorVivo(() => false);

/** Mientras contesta el servicio, la lista de accesos puede traer ya el cambio: no hay que sacar a quien lo hizo. */
export const useCambiandoMiContrasena = (): boolean => useValorVivo(cambiando);

/** Quien cambia su contraseña sigue dentro, y aquí entra con la nueva aunque no haya internet. */
export async function seguirDentro<R extends RespuestaAcceso<{ cambiosContrasena: number }>>(
  nueva: string,
  pedida: Promise<R>,
): Promise<R> {
  const sesion = sesionActual();
  cambiando.poner(true);
  const respuesta = await pedida;
  if (respuesta.ok && sesion) {
    const { cambiosContrasena } = respuesta;
    void guardarVerificador(tiendaGuardada(), sesion.acceso.id, nueva, cambiosContrasena);
    if (sesionActual()?.sesionId === sesion.sesionId) tocarSesion({ acceso: { cambiosContrasena } });
  }
  cambiando.poner(false);
  return respuesta;
}
