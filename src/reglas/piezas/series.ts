/*
 * Turns a requested piece into data for three time-based charts: a line of points, a
 * weekday-by-hour heat map and a calendar of days. Each calculation resolves the piece's period
 * against the given moment, then takes its numbers from daily figures or, where hours matter, from
 * individual sales grouped by their local hour. Line and heat map share the trimming of empty
 * hours and return an error object when individual sales cannot be had. Heat map and calendar pick
 * their best value with the same helper. Money is added in centavos and turned back into pesos at
 * the end.
 */
import { DIAS_SEMANA } from '../../base/calendario.ts';
import { aCentavos, aPesos, sumarPesos } from '../../base/dinero.ts';
import { claveDia } from '../../base/fechas.ts';
import type { Centavos } from '../../base/tipos/comunes.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import type { RangoFechas } from '../periodo/periodo.ts';
import { cifrasPorDia, rotuloDeMetrica, valorMetrica } from './cifras.ts';
import type { DatosDePiezas } from './datosDePiezas.ts';
import { periodoComparado, periodoDePieza } from './periodos.ts';
import type { DatosCalendario, DatosCalor, DatosSerie, MetricaPieza, Pieza } from './tipos.ts';

/**
 * The heat map indexes this list with Monday as 0, so its order has to match the weekday shift
 * made there.
 */
export const DIAS_CORTOS: readonly string[] = DIAS_SEMANA.map((dia) => dia.corto);

const SIN_VENTAS_POR_HORA = { error: 'Las ventas por hora no están disponibles en este equipo.' };
const DIAS_DEL_CALENDARIO = 366;

const diaCorto = new Intl.DateTimeFormat('es-MX', { weekday: 'short', day: 'numeric' });
const textoHora = (hora: number) => `${hora}:00`;

/** Lo que suman unas ventas sueltas: cuántas son, lo que ganaron o lo que cobraron. */
export function valorDeVentas(ventas: readonly Venta[], metrica: MetricaPieza | undefined): number {
  if (metrica === 'tickets') return ventas.length;
  if (metrica !== 'ganancia') return sumarPesos(ventas.map((v) => v.total));
  // Only a missing profit is derived from total minus cost; a recorded 0 stays 0. A sale of 50
  // pesos that cost 32.50 adds 1750 centavos, or 17.50 pesos.
  const gananciaC = (v: Venta) =>
    v.ganancia == null ? aCentavos(v.total) - aCentavos(v.costo) : aCentavos(v.ganancia);
  return aPesos(ventas.reduce((suma, v) => suma + gananciaC(v), 0));
}

interface PuntoDePeriodo {
  clave: number;
  etiqueta: string;
  valor: number;
}

/**
 * Returns 24 groups, empty ones included, so a position in the result is the hour itself. An
 * invalid date gives NaN as its hour, finds no group and is left out.
 */
function ventasPorHora(ventas: readonly Venta[]): Venta[][] {
  const horas: Venta[][] = Array.from({ length: 24 }, () => []);
  for (const venta of ventas) horas[venta.hora.getHours()]?.push(venta);
  return horas;
}

/** Los puntos de un periodo, por hora o por día; null si piden horas y no se tienen las ventas sueltas. */
export function puntosDeSerie(
  rango: RangoFechas,
  { por, metrica }: Pick<Pieza, 'por' | 'metrica'>,
  datos: DatosDePiezas,
): PuntoDePeriodo[] | null {
  // For days the key is just the position in the period, not a date; only hourly points carry a
  // key that can be compared with the clock.
  if (por !== 'hora')
    return cifrasPorDia(datos, rango).map(({ dia, cifras }, clave) => ({
      clave,
      etiqueta: diaCorto.format(dia),
      valor: valorMetrica(cifras, metrica),
    }));
  if (!datos.ventasEnRango) return null;
  return ventasPorHora(datos.ventasEnRango(rango.desde, rango.hasta)).map((ventas, hora) => ({
    clave: hora,
    etiqueta: textoHora(hora),
    valor: valorDeVentas(ventas, metrica),
  }));
}

/** De una hora antes de la primera con ventas a una después de la última; sin ventas, de 8 a 20. */
function horasVisibles(hayAlgo: (hora: number) => boolean): { primera: number; ultima: number } {
  const horas = Array.from({ length: 24 }, (_, hora) => hora).filter(hayAlgo);
  // Sales at 9 and 17 show 8 to 18. The clamps keep the margin inside the day: a first sale at 0
  // still starts at 0, and a last one at 23 still ends at 23.
  return horas.length === 0
    ? { primera: 8, ultima: 20 }
    : { primera: Math.max(0, horas[0]! - 1), ultima: Math.min(23, horas[horas.length - 1]! + 1) };
}

/** Cada valor sumado a todos los anteriores; donde no hay nada, sigue sin haber nada. */
export function acumular<T extends number | null>(valores: readonly T[]): T[] {
  // The running sum stays in whole centavos, since adding decimal pesos over and over would drift.
  // For example, 10, null, 5 becomes 10, null, 15.
  let sumaC: Centavos = 0;
  return valores.map((valor) => {
    if (valor === null) return valor;
    sumaC += aCentavos(valor);
    return aPesos(sumaC) as T;
  });
}

/** La hora que empieza sin ventas también: si no, cada hora la línea de hoy caería a cero. */
const faltaPorLlegar = ({ clave, valor }: { clave: number; valor: number }, hora: number): boolean =>
  clave > hora || (clave === hora && valor === 0);

export function calcularSerie(
  pieza: Pieza,
  datos: DatosDePiezas,
  ahora: Date,
): DatosSerie | { error: string } {
  const periodo = periodoDePieza(pieza, ahora);
  const comparado = periodoComparado(pieza, ahora);
  let puntos = puntosDeSerie(periodo, pieza, datos);
  if (!puntos) return SIN_VENTAS_POR_HORA;
  // Without a comparison period the list is empty, and every reference below becomes null instead
  // of 0.
  let antes = (comparado && puntosDeSerie(comparado, pieza, datos)) ?? [];
  if (pieza.por === 'hora') {
    const [actuales, previos] = [puntos, antes];
    // An hour is kept if either period sold something in it. Both lists are then cut with the same
    // bounds, so equal positions still mean the same hour.
    const { primera, ultima } = horasVisibles((h) => !!actuales[h]?.valor || !!previos[h]?.valor);
    puntos = puntos.slice(primera, ultima + 1);
    antes = antes.slice(primera, ultima + 1);
  }
  // The values are copied out here because accumulating must not touch the points: the count of
  // hours to come needs each hour's own value, not the running total.
  let valores = puntos.map((punto) => punto.valor);
  // El primer día se compara con el primero, el segundo con el segundo, sin importar la fecha.
  let referencias = puntos.map((_, i) => antes[i]?.valor ?? null);
  // Only a single-day period containing the present moment can have hours still to come.
  const enCurso =
    pieza.por === 'hora' && periodo.desde <= ahora && ahora <= periodo.hasta && periodo.dias === 1;
  const acumulada = pieza.vista === 'acumulada';
  if (acumulada) [valores, referencias] = [acumular(valores), acumular(referencias)];
  // The label and format are defaults; the metric's own label is spread after them, so whatever
  // keys it brings win.
  return {
    periodo: periodo.nombre,
    comparar: comparado?.nombre ?? null,
    metrica: pieza.metrica,
    etiqueta: pieza.metrica,
    formato: 'dinero',
    ...rotuloDeMetrica(pieza.metrica),
    por: pieza.por,
    acumulada,
    puntos: puntos.map(({ etiqueta }, i) => ({
      etiqueta,
      valor: valores[i]!,
      referencia: referencias[i]!,
    })),
    porVenir: enCurso ? puntos.filter((punto) => faltaPorLlegar(punto, ahora.getHours())).length : 0,
  };
}

/** En qué días de la semana y a qué horas se vende más. */
export function calcularCalor(
  pieza: Pieza,
  datos: DatosDePiezas,
  ahora: Date,
): DatosCalor | { error: string } {
  const periodo = periodoDePieza(pieza, ahora);
  if (!datos.ventasEnRango) return SIN_VENTAS_POR_HORA;
  const ventas = datos.ventasEnRango(periodo.desde, periodo.hasta);
  const porDia: Venta[][] = Array.from({ length: 7 }, () => []);
  // getDay starts on Sunday as 0; the shift makes Monday 0 and Sunday 6, since (0 + 6) % 7 is 6.
  for (const venta of ventas) porDia[(venta.hora.getDay() + 6) % 7]?.push(venta);
  const semana = porDia.map((delDia) =>
    ventasPorHora(delDia).map((deLaHora) => valorDeVentas(deLaHora, pieza.metrica)),
  );

  // Compares with zero instead of asking for more than zero, so an hour with a loss stays visible
  // too.
  const { primera, ultima } = horasVisibles((hora) => semana.some((dia) => dia[hora] !== 0));
  const horas = Array.from({ length: ultima - primera + 1 }, (_, i) => textoHora(primera + i));
  // Cells hold the position within the visible hours, not the hour: if the first one is 8,
  // position 5 is 13:00. They run hour by hour and, inside each, Monday to Sunday, so a tie for
  // best goes to the earliest hour and then the earliest day.
  const celdas: DatosCalor['celdas'] = horas.flatMap((_, lugar) =>
    semana.map((dia, numero): [number, number, number] => [lugar, numero, dia[primera + lugar]!]),
  );
  const mejor = elMayor(celdas, ([, , valor]) => valor);
  return {
    periodo: periodo.nombre,
    metrica: pieza.metrica,
    ...rotuloDeMetrica(pieza.metrica),
    horas,
    dias: DIAS_CORTOS,
    celdas,
    max: mejor?.[2] ?? 0,
    mejor: mejor && `${DIAS_CORTOS[mejor[1]]} a las ${horas[mejor[0]]}`,
    vacio: ventas.length === 0,
  };
}

/** El de mayor valor, si alguno pasa de cero; entre iguales, el primero. */
function elMayor<T>(lista: readonly T[], valor: (elemento: T) => number): T | null {
  // Starting at 0 with a strict comparison is what leaves out zeros and losses and keeps the first
  // of equals: 0, 5, 5 gives the second element.
  let [mejor, tope]: [T | null, number] = [null, 0];
  for (const elemento of lista) if (valor(elemento) > tope) [mejor, tope] = [elemento, valor(elemento)];
  return mejor;
}

export function calcularCalendario(
  pieza: Pieza,
  datos: DatosDePiezas,
  ahora: Date,
): DatosCalendario | { error: string } {
  const periodo = periodoDePieza(pieza, ahora);
  // A leap year of 366 days still fits. The check comes before the daily figures are computed, so
  // an overlong period costs nothing.
  if (periodo.dias > DIAS_DEL_CALENDARIO)
    return { error: 'El calendario enseña hasta un año; pide un periodo más corto.' };
  const dias = cifrasPorDia(datos, periodo).map(({ dia, cifras }) => ({
    fecha: claveDia(dia),
    valor: valorMetrica(cifras, pieza.metrica),
  }));
  const mejor = elMayor(dias, (dia) => dia.valor);
  return {
    periodo: periodo.nombre,
    metrica: pieza.metrica,
    ...rotuloDeMetrica(pieza.metrica),
    desde: claveDia(periodo.desde),
    hasta: claveDia(periodo.hasta),
    dias: dias.map(({ fecha, valor }) => [fecha, valor]),
    max: mejor?.valor ?? 0,
    mejor,
    conVenta: dias.filter((dia) => dia.valor > 0).length,
  };
}
