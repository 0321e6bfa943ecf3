import { LIMITES_ACCESO } from '../../reglas/accesos/accesos.datos.ts';
import { guardarFirme } from '../memoriaFirme.ts';
import { leerRegistroLocal } from '../memoriaLocal.ts';

/** Los intentos fallidos de entrar sin conexión. */
export interface EstadoBloqueo {
  fallos: number;
  /** Milisegundos; 0 si no hay bloqueo. */
  hasta: number;
}

interface Guardado extends EstadoBloqueo {
  /** Cuándo entró alguien y se le perdonaron los fallos de antes. */
  perdones: number[];
}

const claveDe = (tiendaId: string | null) => `tarvi.intentos.${tiendaId || 'sin-tienda'}`;

/** El de uno que empezara ahora. */
const finDeBloqueo = () => Date.now() + LIMITES_ACCESO.bloqueoMs;

function leer(tiendaId: string | null): Guardado {
  const guardado = leerRegistroLocal(claveDe(tiendaId));
  const perdones = Array.isArray(guardado?.perdones) ? guardado.perdones.map(Number) : [];
  return { fallos: Number(guardado?.fallos) || 0, hasta: Number(guardado?.hasta) || 0, perdones };
}

/** Firme: cerrar el programa de golpe no regala intentos. */
const guardar = (tiendaId: string | null, cambios: Partial<Guardado>) =>
  guardarFirme(claveDe(tiendaId), JSON.stringify({ ...leer(tiendaId), ...cambios }));

export function bloqueoLocal(tiendaId: string | null): EstadoBloqueo {
  const { fallos, hasta } = leer(tiendaId);
  // Si el reloj se atrasó después de bloquear, la espera duraría días.
  return { fallos, hasta: hasta <= finDeBloqueo() ? hasta : fijarBloqueoLocal(tiendaId, hasta) };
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

/**
 * Entrar perdona los fallos de antes, pero no sin fin: quien sabe la suya probaría entre una y otra todas las ajenas.
 * El servicio cuenta igual.
 */
export function limpiarBloqueoLocal(tiendaId: string | null): void {
  const { fallos, hasta, perdones } = leer(tiendaId);
  if (fallos === 0 && hasta === 0) return;
  const ahora = Date.now();
  const perdona = fallos > 0 || hasta > ahora;
  // También los de "mañana": el reloj se atrasó.
  const recientes = perdones.filter((cuando) => Math.abs(ahora - cuando) < LIMITES_ACCESO.codigosVentanaMs);
  if (perdona && recientes.length >= LIMITES_ACCESO.codigosVentana) return;
  guardar(tiendaId, { fallos: 0, hasta: 0, perdones: perdona ? [...recientes, ahora] : recientes });
}
