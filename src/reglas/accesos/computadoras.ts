/*
 * Turns the loose data kept about each computer into what can be shown: a clean name, a pending
 * message, how long ago it was active and how much it sold. Times may come in several shapes, so
 * both the activity text and the sales count read them through `milisegundosDe`.
 */
import { diaDeMes } from '../../base/calendario.ts';
import { redondearPesos } from '../../base/dinero.ts';
import type { AvisoDispositivo, Dispositivo } from '../../base/tipos/accesos.ts';
import type { Venta } from '../../base/tipos/ventas.ts';

export const MAX_AVISO_DISPOSITIVO = 200;
const LARGO_NOMBRE = 40;

const enUnRenglon = (texto: unknown): string =>
  typeof texto === 'string' ? texto.replace(/\s+/g, ' ').trim() : '';

/**
 * The second trim is needed because cutting at 40 characters can leave a space at the end.
 */
export const nombreLimpio = (texto: unknown, siFalta = 'Computadora'): string =>
  enUnRenglon(texto).slice(0, LARGO_NOMBRE).trim() || siFalta;

export const textoDeAviso = (texto: unknown): string | null =>
  enUnRenglon(texto).slice(0, MAX_AVISO_DISPOSITIVO) || null;

/** El mensaje que nadie ha leído en esa computadora, o null. */
export function avisoPendiente({ aviso, avisoVisto }: Partial<Dispositivo>): AvisoDispositivo | null {
  const texto = textoDeAviso(aviso?.texto);
  // What counts as read is the id, not the text: the same words under a new id are shown again.
  const hay = texto !== null && typeof aviso?.id === 'string' && aviso.id !== avisoVisto;
  return hay ? { ...aviso, texto } : null;
}

/** Milisegundos de una hora de la base de datos, una fecha o un número; null si no es ninguna. */
export function milisegundosDe(hora: unknown): number | null {
  const leida =
    typeof hora === 'object' && hora !== null && 'toMillis' in hora
      ? (hora as { toMillis(): number }).toMillis()
      : hora instanceof Date
        ? hora.getTime()
        : hora;
  // An invalid date gives NaN, which ends here as null.
  return typeof leida === 'number' && Number.isFinite(leida) ? leida : null;
}

export function textoDeActividad(visto: unknown, ahora: number): string {
  const cuando = milisegundosDe(visto);
  if (cuando === null) return 'Sin actividad registrada';
  const minutos = Math.floor((ahora - cuando) / 60_000);
  // A computer whose clock runs ahead gives negative minutes and also falls here. Further down,
  // 125 minutes reads as 2 h, since hours are rounded down.
  if (minutos < 3) return 'Activa ahora';
  if (minutos < 60) return `Activa hace ${minutos} min`;
  if (minutos < 1440) return `Activa hace ${Math.floor(minutos / 60)} h`;
  return `Activa por última vez el ${diaDeMes(new Date(cuando))}`;
}

export interface VendidoPorDispositivo {
  tickets: number;
  vendido: number;
}

/** Lo vendido en cada computadora desde un momento (en milisegundos). */
export function ventasPorDispositivo(
  ventas: readonly Pick<Venta, 'dispositivoId' | 'hora' | 'total'>[],
  desde: number,
): Map<string, VendidoPorDispositivo> {
  const cuentas = new Map<string, VendidoPorDispositivo>();
  for (const { dispositivoId, hora, total } of ventas) {
    // A sale without a readable time counts as time 0, so any positive `desde` leaves it out.
    if (!dispositivoId || (milisegundosDe(hora) ?? 0) < desde) continue;
    const { tickets, vendido } = cuentas.get(dispositivoId) ?? { tickets: 0, vendido: 0 };
    // Rounded at every sale so that decimal leftovers don't pile up.
    cuentas.set(dispositivoId, { tickets: tickets + 1, vendido: redondearPesos(vendido + total) });
  }
  return cuentas;
}

/**
 * Without an id in `dispositivo` the answer is false; with one, a missing `esteId` makes it
 * another computer.
 */
export const esOtroDispositivo = (
  dispositivo: Partial<Dispositivo> | null,
  esteId?: string | null,
): boolean => Boolean(dispositivo?.id) && dispositivo?.id !== esteId;
