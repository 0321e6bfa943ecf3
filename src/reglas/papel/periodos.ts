import { sumarDias } from '../../base/fechas.ts';
import { type RangoFechas, rangoDeDias } from '../periodo/periodo.ts';

/** De qué días habla un reporte y cómo se llaman en su encabezado. */
export interface PeriodoDeReporte {
  titulo: string;
  detalle: string;
  rango(hoy: Date): RangoFechas;
}

const ultimosDias =
  (dias: number) =>
  (hoy: Date): RangoFechas =>
    rangoDeDias(sumarDias(hoy, 1 - dias), hoy);

export type IdPeriodoReporte = 'hoy' | 'ayer' | 'semana' | 'mes' | 'personalizado';

export interface OpcionDePeriodo extends Omit<PeriodoDeReporte, 'rango'> {
  id: IdPeriodoReporte;
  /** El de fechas específicas sale de las que se eligen. */
  rango?: PeriodoDeReporte['rango'];
}

export const PERIODOS_REPORTE: readonly OpcionDePeriodo[] = [
  { id: 'hoy', titulo: 'Hoy', detalle: 'Lo que va del día', rango: ultimosDias(1) },
  {
    id: 'ayer',
    titulo: 'Ayer',
    detalle: 'El día anterior completo',
    rango: (hoy) => rangoDeDias(sumarDias(hoy, -1), sumarDias(hoy, -1)),
  },
  { id: 'semana', titulo: 'Esta semana', detalle: 'Los últimos 7 días', rango: ultimosDias(7) },
  { id: 'mes', titulo: 'Este mes', detalle: 'Los últimos 30 días', rango: ultimosDias(30) },
  {
    id: 'personalizado',
    titulo: 'Fechas específicas',
    detalle: 'Tú eliges el primer día y el último',
  },
];

/** Más allá, el reporte lleva más de mil renglones y no se puede leer. */
export const DIAS_MAX_REPORTE = 366;
