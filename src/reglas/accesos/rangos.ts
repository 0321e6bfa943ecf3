/*
 * Date ranges and durations for the team's figures. Ranges start at midnight, and the current time
 * is always passed in rather than read from the clock, so results can be repeated.
 */
import { aMedianoche, dosCifras, sumarDias } from '../../base/fechas.ts';

export const RANGOS_DE_EQUIPO = [
  { id: 'hoy', label: 'Hoy' },
  { id: '7', label: '7 días' },
  { id: '30', label: '30 días' },
  { id: 'todo', label: 'Todo' },
] as const;

export type RangoDeEquipo = (typeof RANGOS_DE_EQUIPO)[number]['id'];

/**
 * Today is one of the days, so 7 days goes back 6 and 30 goes back 29.
 */
const DIAS_ANTES: Readonly<Record<Exclude<RangoDeEquipo, 'todo'>, number>> = { hoy: 0, '7': 6, '30': 29 };

export const inicioDeRango = (rango: RangoDeEquipo, ahora: Date): Date =>
  rango === 'todo' ? new Date(0) : sumarDias(aMedianoche(ahora), -DIAS_ANTES[rango]);

export const desdeInicio = (fecha: Date | null | undefined, inicio: Date): boolean =>
  !!fecha && fecha >= inicio;

/** Minutos completos; lo que sigue abierto cuenta hasta `ahora`. */
export const minutosEntre = (desde: Date, hasta: Date | null | undefined, ahora: Date): number =>
  Math.max(0, Math.round(((hasta ?? ahora).getTime() - desde.getTime()) / 60_000));

/** "2 h 05 min", "45 min". */
export function textoDuracion(minutos: number): string {
  const horas = Math.floor(minutos / 60);
  return horas > 0 ? `${horas} h ${dosCifras(minutos % 60)} min` : `${minutos} min`;
}
