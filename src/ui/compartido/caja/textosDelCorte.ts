import { formatearFecha, formatearHora, horaVistaDesde } from '../../../base/formatos.ts';
import type { Corte } from '../../../base/tipos/caja.ts';

/** Cuándo se abrió ese turno; los cortes muy viejos no lo dicen. */
export const inicioDelCorte = ({ desde, hasta }: Pick<Corte, 'desde' | 'hasta'>): Date => desde ?? hasta;

export const diaDeApertura = (corte: Corte): string => formatearFecha(inicioDelCorte(corte));

/** "09:02 a.m. – 06:40 p.m." */
export const horarioDelCorte = (corte: Corte): string =>
  `${formatearHora(inicioDelCorte(corte))} – ${horaVistaDesde(inicioDelCorte(corte), corte.hasta)}`;
