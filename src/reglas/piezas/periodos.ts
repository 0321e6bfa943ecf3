/*
 * Turns a period request into a date range with a label and a day count. A predefined name goes
 * through a table of functions that count from the given moment, while a written range is parsed
 * from its two keys; both yield the same triple, from which the final range is built. A request
 * that names no usable period resolves to null, and the exported wrappers settle whether their
 * callers can receive that null.
 */
import { MESES } from '../../base/calendario.ts';
import { diaLocal, finDelDia, sumarDias } from '../../base/fechas.ts';
import { fechaDiaMes } from '../../base/formatos.ts';
import { diasDelPeriodo, type RangoFechas, rangoDeDias } from '../periodo/periodo.ts';
import { exigir } from './leerPieza.ts';
import type { PeriodoDePieza, PeriodoPredefinido, Pieza } from './tipos.ts';

export interface PeriodoResuelto extends RangoFechas {
  /** Como se le dice a la persona: "Últimos 7 días". */
  nombre: string;
  dias: number;
}

type Extremos = [desde: Date, hasta: Date, nombre: string];

/**
 * Offsets are days back from today with both ends included: 13 to 7 covers 13 − 7 + 1 = 7 days and
 * stops right before the 6 to 0 of the last seven.
 */
const hace = (hoy: Date, desde: number, hasta: number, nombre: string): Extremos => [
  sumarDias(hoy, -desde),
  sumarDias(hoy, -hasta),
  nombre,
];

function mes(hoy: Date, atras: 0 | 1): Extremos {
  // In January, one month back asks for month -1, which rolls over to December of the previous
  // year.
  const primero = diaLocal(hoy.getFullYear(), hoy.getMonth() - atras, 1);
  const nombre = MESES[primero.getMonth()];
  // Day 0 of a month is the last day of the one before: from March 31, 2028 it lands on February
  // 29. The current month stops at today.
  return atras
    ? [primero, diaLocal(hoy.getFullYear(), hoy.getMonth(), 0), `Mes pasado (${nombre})`]
    : [primero, hoy, `Este mes (${nombre})`];
}

const PREDEFINIDOS: Readonly<Record<PeriodoPredefinido, (hoy: Date) => Extremos>> = {
  hoy: (hoy) => hace(hoy, 0, 0, 'Hoy'),
  ayer: (hoy) => hace(hoy, 1, 1, 'Ayer'),
  ultimos_7: (hoy) => hace(hoy, 6, 0, 'Últimos 7 días'),
  '7_anteriores': (hoy) => hace(hoy, 13, 7, 'Los 7 días anteriores'),
  ultimos_30: (hoy) => hace(hoy, 29, 0, 'Últimos 30 días'),
  '30_anteriores': (hoy) => hace(hoy, 59, 30, 'Los 30 días anteriores'),
  este_mes: (hoy) => mes(hoy, 0),
  mes_pasado: (hoy) => mes(hoy, 1),
};

function leerDia(clave: unknown): Date | null {
  const [anio, mes, dia] = String(clave ?? '')
    .split('-')
    .map(Number);
  // Written months start at 1 and Date months at 0. A missing or non-numeric part becomes NaN,
  // which makes the date invalid and the result null.
  const fecha = diaLocal(anio ?? Number.NaN, (mes ?? Number.NaN) - 1, dia ?? Number.NaN);
  return Number.isNaN(fecha.getTime()) ? null : fecha;
}

function rangoEscrito({ desde, hasta }: PeriodoDePieza): Extremos | null {
  const [primero, ultimo] = [leerDia(desde), leerDia(hasta)];
  if (!primero || !ultimo || primero > ultimo) return null;
  return [primero, ultimo, `${fechaDiaMes(primero)} – ${fechaDiaMes(ultimo)}`];
}

/** De qué día a qué día va un periodo, o null si no nombra ninguno. */
export function resolverPeriodo(
  pedido: PeriodoDePieza | null | undefined,
  ahora: Date,
): PeriodoResuelto | null {
  const periodo = pedido?.periodo;
  if (!pedido || !periodo) return null;
  // The own-property check keeps names inherited from Object, such as "toString", from being
  // called as periods.
  const extremos =
    periodo === 'rango'
      ? rangoEscrito(pedido)
      : Object.hasOwn(PREDEFINIDOS, periodo)
        ? PREDEFINIDOS[periodo](ahora)
        : null;
  if (!extremos) return null;
  const [desde, hasta, nombre] = extremos;
  const rango = rangoDeDias(desde, hasta);
  return { ...rango, nombre, dias: diasDelPeriodo(rango) };
}

export const periodoDePieza = (pieza: PeriodoDePieza, ahora: Date): PeriodoResuelto =>
  exigir(resolverPeriodo(pieza, ahora), 'un periodo que exista');

/** El periodo con que se compara; solo se puede pedir por su nombre. */
export const periodoComparado = ({ comparar }: Pieza, ahora: Date): PeriodoResuelto | null =>
  comparar ? resolverPeriodo({ periodo: comparar }, ahora) : null;

/** Cada día del calendario, del primer instante al último. */
export function diasDeRango({ desde, hasta }: RangoFechas): RangoFechas[] {
  const dias: RangoFechas[] = [];
  for (let dia = sumarDias(desde, 0); dia <= hasta; dia = sumarDias(dia, 1))
    dias.push({ desde: dia, hasta: finDelDia(dia) });
  return dias;
}
