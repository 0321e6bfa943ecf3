import { LIMITES_ACCESO } from '../../reglas/accesos/accesos.datos.ts';
import { guardarLocal, leerRegistroLocal } from '../memoriaLocal.ts';

/** Los intentos fallidos de entrar sin conexión. */
export interface EstadoBloqueo {
  fallos: number;
  /** Milisegundos; 0 si no hay bloqueo. */
  hasta: number;
}

const llaveDe = (tiendaId: string | null) => `tarvi.intentos.${tiendaId || 'sin-tienda'}`;

/** El de uno que empezara ahora. */
const finDeBloqueo = () => Date.now() + LIMITES_ACCESO.bloqueoMs;

const guardar = (tiendaId: string | null, estado: EstadoBloqueo) =>
  guardarLocal(llaveDe(tiendaId), JSON.stringify(estado));

export function bloqueoLocal(tiendaId: string | null): EstadoBloqueo {
  const guardado = leerRegistroLocal(llaveDe(tiendaId));
  const hasta = Number(guardado?.hasta) || 0;
  // Si el reloj se atrasó después de bloquear, la espera duraría días.
  const enOrden = hasta <= finDeBloqueo() ? hasta : fijarBloqueoLocal(tiendaId, hasta);
  return { fallos: Number(guardado?.fallos) || 0, hasta: enOrden };
}

/** Cuenta un intento fallido; el que agota los intentos bloquea. */
export function sumarFalloLocal(tiendaId: string | null): { restantes: number; hasta: number } {
  const fallos = bloqueoLocal(tiendaId).fallos + 1;
  const agotado = fallos >= LIMITES_ACCESO.intentos;
  const hasta = agotado ? finDeBloqueo() : 0;
  guardar(tiendaId, { fallos: agotado ? 0 : fallos, hasta });
  return { restantes: agotado ? 0 : LIMITES_ACCESO.intentos - fallos, hasta };
}

/**
 * El bloqueo que puso el servicio también vale sin conexión. Contesta hasta cuándo: si el reloj de esta computadora
 * no va con el del servicio, empieza a contar ahora.
 */
export function fijarBloqueoLocal(tiendaId: string | null, hasta: number): number {
  const completo = finDeBloqueo();
  const fin = hasta > Date.now() && hasta <= completo ? hasta : completo;
  guardar(tiendaId, { fallos: 0, hasta: fin });
  return fin;
}

export const limpiarBloqueoLocal = (tiendaId: string | null): void => guardarLocal(llaveDe(tiendaId), null);
