import { fechaDeClaveDia } from '../../../../base/fechas.ts';
import { fechaConAnio } from '../../../../base/formatos.ts';

const MIB = 1024 * 1024;
const MINUTO_MS = 60_000;

/** "5 de noviembre de 2026", o nada si no es una fecha. */
export function fechaDeVersion(fecha: string | number): string {
  // Un día sin hora es ese día: leído como instante, en México sería la víspera.
  const instante = fechaDeClaveDia(fecha) ?? new Date(fecha);
  return Number.isNaN(instante.getTime()) ? '' : fechaConAnio(instante);
}

/** Vacío cuando no se sabe. */
export function tamanoDelInstalador(bytes: number): string {
  if (!Number.isFinite(bytes) || bytes <= 0) return '';
  return bytes < MIB ? `${Math.max(1, Math.round(bytes / 1024))} KB` : `${(bytes / MIB).toFixed(1)} MB`;
}

export const tamanoDeDescarga = (bytes: number): string => tamanoDelInstalador(bytes) || '—';

export function haceCuanto(cuando: number | null | undefined, ahora = Date.now()): string {
  if (!cuando) return '';
  const minutos = Math.round((ahora - cuando) / MINUTO_MS);
  if (minutos < 1) return 'hace un momento';
  if (minutos < 60) return `hace ${minutos} min`;
  const horas = Math.round(minutos / 60);
  return horas < 24 ? `hace ${horas} h` : `el ${fechaDeVersion(cuando)}`;
}
