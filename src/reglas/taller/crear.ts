/*
 * Makes the ids, periods, series and elements the taller works with, filled with defaults from the
 * catalogue. In the builders that accept mas, it is spread last, so callers can override any
 * default, even the id.
 */
import { METRICAS_TALLER, TAMANOS_ELEMENTO } from './catalogos.datos.ts';
import type {
  ElementoLienzo,
  FormaGrafica,
  FuenteTaller,
  MetricaTaller,
  PeriodoTaller,
  SerieTaller,
  TipoElemento,
  TipoPeriodoTaller,
} from './tipos.ts';

/**
 * Shared by every prefix and never reset while the module is loaded; it is what separates ids made
 * within one millisecond.
 */
let hechos = 0;

/** Dos hechos en el mismo milisegundo también son distintos. */
export const nuevoIdTaller = (prefijo = 'x'): string =>
  `${prefijo}${Date.now().toString(36)}${(hechos++).toString(36)}`;

/**
 * The own-key check keeps inherited names such as "toString" from being taken for a source; an
 * unknown source or metric gives null.
 */
export const metricaTaller = (fuente: FuenteTaller | string, id: string): MetricaTaller | null =>
  (Object.hasOwn(METRICAS_TALLER, fuente) &&
    METRICAS_TALLER[fuente as FuenteTaller].find((metrica) => metrica.id === id)) ||
  null;

/** Una forma redonda enseña un total por serie, nunca una línea en el tiempo. */
export const esFormaCircular = (forma: FormaGrafica): boolean => forma === 'dona' || forma === 'pastel';

export const esDeLineas = (forma: FormaGrafica): boolean => forma === 'lineas' || forma === 'area';

export const nuevoPeriodoTaller = (tipo: TipoPeriodoTaller = 'mes'): PeriodoTaller => ({
  id: nuevoIdTaller('p'),
  tipo,
  desde: '',
  hasta: '',
  nombre: '',
});

export const nuevaSerie = (
  fuente: FuenteTaller,
  metrica: string,
  ids: string[],
  mas: Partial<SerieTaller> = {},
): SerieTaller => ({ id: nuevoIdTaller('s'), fuente, metrica, ids, juntar: false, filtros: {}, ...mas });

/** Al ancho de la hoja, desde esa fila. */
export const nuevoElemento = (
  tipo: TipoElemento,
  fila: number,
  mas: Partial<ElementoLienzo> = {},
): ElementoLienzo => ({
  id: nuevoIdTaller('e'),
  tipo,
  x: 0,
  y: fila,
  ...TAMANOS_ELEMENTO[tipo],
  titulo: '',
  nombres: {},
  series: [],
  periodos: [nuevoPeriodoTaller()],
  agrupar: 'dia',
  forma: 'columnas',
  ...mas,
});
