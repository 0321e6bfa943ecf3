/*
 * Turns the answers of the report flow into the period, sections and file name that a PDF needs.
 * Starting answers come from inicialReportePDF, derivarReportePDF works out what follows from
 * them, and objecionReportePDF looks only at that derived result to say why the report cannot go
 * ahead. Days travel as text in the answers and become dates during derivation, where inverted or
 * incomplete ranges yield no period. Permissions enter through the context argument.
 */
import { nombreDeArchivo } from '../../base/nombreDeArchivo.ts';
import { contarCon, mayusculaInicial } from '../../base/texto.ts';
import type { ClaveDia } from '../../base/tipos/comunes.ts';
import {
  DIAS_MAX_REPORTE,
  type IdPeriodoReporte,
  PERIODOS_REPORTE,
  type PeriodoDeReporte,
} from '../../reglas/papel/periodos.ts';
import { type IdSeccionReporte, SECCIONES_REPORTE } from '../../reglas/papel/secciones.datos.ts';
import { MESES_CORTOS, rangoDeDias } from '../../reglas/periodo/periodo.ts';
import { asistenteIA } from '../../state/ia/asistenteIA.ts';
import type { ContextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import {
  diaISO,
  diasDelRango,
  inicioDeHoy,
  leerDiaISO,
  textoDeRango,
} from '../../ui/compartido/guiado/lecturas.ts';
import type { DatosDeFlujo } from '../../ui/compartido/guiado/tipos.ts';

/** Lo que se contesta para sacar el reporte de un periodo, y lo que de ahí se sabe. */

export type DatosReportePDF = {
  periodo: IdPeriodoReporte | '';
  desde: ClaveDia | '';
  hasta: ClaveDia | '';
  incluye: IdSeccionReporte[];
  nombre: string;
};

/**
 * On 5 December the name ends in 5-Dic. getMonth counts from 0, so it indexes MESES_CORTOS without
 * any adjustment.
 */
const nombreInicialReporte = (hoy: Date): string =>
  nombreDeArchivo(`Reporte_Tarvi_${hoy.getDate()}-${mayusculaInicial(MESES_CORTOS[hoy.getMonth()]!)}`);

/**
 * The incoming values are not trusted to be valid: an unknown period id becomes '', and an
 * impossible day such as 2026-02-30 is read and written back as ''.
 */
export const inicialReportePDF = ({ periodo, desde, hasta }: DatosDeFlujo = {}): DatosReportePDF => ({
  periodo: PERIODOS_REPORTE.find(({ id }) => id === periodo)?.id ?? '',
  desde: diaISO(leerDiaISO(desde)),
  hasta: diaISO(leerDiaISO(hasta)),
  incluye: [],
  nombre: nombreInicialReporte(new Date()),
});

export type QuienPideReporte = Pick<ContextoFlujo, 'puede' | 'puedeExportar'>;

/** La lectura la escribe el asistente y habla de ganancias: solo se ofrece a quien puede usarlo y verlas. */
export const seccionesPara = ({ puede }: Pick<QuienPideReporte, 'puede'>) =>
  SECCIONES_REPORTE.filter(
    ({ id }) => id !== 'lectura' || (asistenteIA.disponible() && puede('asistente') && puede('verCifras')),
  );

export interface ReporteDerivado {
  /** null mientras falte elegirlo, o sus fechas. */
  periodo: PeriodoDeReporte | null;
  /** De un periodo de fechas específicas; 0 si falta alguna. */
  dias: number;
  /**
   * Needs both dates; a range that starts and ends on the same day is not inverted.
   */
  invertido: boolean;
  /**
   * Looks at the first day only, so a range starting today is not in the future.
   */
  enElFuturo: boolean;
  incluye: IdSeccionReporte[];
  /** En el orden en que se ofrecen. */
  incluyeTitulos: string[];
  /** El nombre sin lo que no se admite. */
  nombre: string;
  /**
   * True only when something was typed and cleaning changed more than the spaces around it.
   */
  seLimpio: boolean;
  sinPuente: boolean;
}

/**
 * Dates count only for 'personalizado'. With a named period both stay null, so dates left in the
 * answers cannot produce an objection.
 */
export function derivarReportePDF(datos: DatosReportePDF, ctx: QuienPideReporte): ReporteDerivado {
  const esPersonalizado = datos.periodo === 'personalizado';
  const desde = esPersonalizado ? leerDiaISO(datos.desde) : null;
  const hasta = esPersonalizado ? leerDiaISO(datos.hasta) : null;
  // Filters the offered sections by the chosen ones, not the reverse: the result keeps the offered
  // order, and a chosen section that this person is not offered drops out.
  const secciones = seccionesPara(ctx).filter(({ id }) => datos.incluye.includes(id));
  const nombre = nombreDeArchivo(datos.nombre);
  return {
    periodo: esPersonalizado ? periodoDeFechas(desde, hasta) : periodoConNombre(datos.periodo),
    dias: diasDelRango(desde, hasta),
    invertido: desde !== null && hasta !== null && hasta < desde,
    enElFuturo: desde !== null && desde > inicioDeHoy(),
    incluye: secciones.map(({ id }) => id),
    incluyeTitulos: secciones.map(({ titulo }) => titulo),
    nombre,
    seLimpio: datos.nombre.trim() !== '' && datos.nombre.trim() !== nombre,
    sinPuente: !ctx.puedeExportar,
  };
}

/**
 * Gives null for '' and for an option without its own rango. Spreading the option and setting
 * rango again lets the compiler see it as present.
 */
function periodoConNombre(elegido: DatosReportePDF['periodo']): PeriodoDeReporte | null {
  const opcion = PERIODOS_REPORTE.find(({ id }) => id === elegido);
  return opcion?.rango ? { ...opcion, rango: opcion.rango } : null;
}

/**
 * Rejects an inverted range here as well, so the period step cannot count as complete with one.
 */
function periodoDeFechas(desde: Date | null, hasta: Date | null): PeriodoDeReporte | null {
  if (!desde || !hasta || hasta < desde) return null;
  return {
    titulo: textoDeRango(diaISO(desde), diaISO(hasta)),
    detalle: contarCon(diasDelRango(desde, hasta), 'día'),
    // Ignores the date that callers pass in, because the chosen days are fixed, unlike a period
    // such as yesterday.
    rango: () => rangoDeDias(desde, hasta),
  };
}

export const SIN_PUENTE =
  'No puedo generar el PDF desde aquí: la exportación necesita la aplicación de escritorio. Los mismos datos están en la pantalla de Reportes.';

/** Por qué no se puede sacar ese reporte, o null. */
export function objecionReportePDF(_: DatosReportePDF, d: ReporteDerivado): string | null {
  // Order matters when several objections hold: on 5 December, a range from the 10th to the 1st is
  // both inverted and in the future, and the inversion is what gets reported.
  if (d.invertido)
    return 'El primer día del rango es posterior al último. Vuelve al periodo y toca primero el día en que empieza.';
  if (d.enElFuturo) return 'Ese rango empieza en el futuro, y de esos días todavía no hay ninguna cifra.';
  // Both ends count: 2025-12-05 to 2026-12-05 is 366 days and passes, while starting one day
  // earlier gives 367 and is refused.
  if (d.dias > DIAS_MAX_REPORTE)
    return `Ese rango son ${d.dias} días. Puedo sacar hasta ${DIAS_MAX_REPORTE} de una vez: más allá, el reporte sale con más de mil renglones y deja de poderse leer. Parte el rango en dos.`;
  return d.sinPuente ? SIN_PUENTE : null;
}
