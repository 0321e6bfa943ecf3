/*
 * Assembles the report of a period from the chapters' parts, either in one go or lazily.
 * `reportePorPasos` returns the header at once with a generator of sections, `terminarReporte`
 * drains it into a finished document, and `armarReporte` runs that to the end. An undefined from
 * the generator is a pause, not a section.
 */
import { deCorrido } from '../../base/deCorrido.ts';
import { generadoEl } from '../../base/hoja/generado.ts';
import type { DocumentoReporte, ReportePorPasos, SeccionReporte } from '../../base/tipos/reporte.ts';
import type { AnalisisDelPeriodo, Parte, ReporteEnCurso } from './capitulos/capitulo.ts';
import { CUENTAS } from './capitulos/cuentas.ts';
import { EFECTIVO } from './capitulos/efectivo.ts';
import { ESTANTE } from './capitulos/estante.ts';
import { GASTOS } from './capitulos/gastos.ts';
import { INVENTARIO } from './capitulos/inventario.ts';
import { LECTURA } from './capitulos/lectura.ts';
import { RENDIMIENTO } from './capitulos/rendimiento.ts';
import { RESULTADO } from './capitulos/resultado.ts';
import { cifrasDelReporte, type DatosDeReporte, type PedidoDeReporte } from './cifrasDelReporte.ts';
import type { IdSeccionReporte } from './secciones.datos.ts';

/**
 * The order of these spreads is the order on paper, since the sections are produced by walking
 * this object and not the list requested.
 */
const PARTES: Readonly<Record<IdSeccionReporte, Parte>> = {
  ...LECTURA,
  ...RESULTADO,
  ...GASTOS,
  ...CUENTAS,
  ...RENDIMIENTO,
  ...INVENTARIO,
  ...EFECTIVO,
  ...ESTANTE,
};

interface Extras {
  ahora: Date;
  /** Sin él no sale la lectura del periodo, aunque se pida. */
  analisis?: AnalisisDelPeriodo;
}

/** El reporte de un periodo, listo para imprimir. */
export const armarReporte = (...pedido: Parameters<typeof reportePorPasos>): DocumentoReporte =>
  deCorrido(terminarReporte(reportePorPasos(...pedido)));

/** El mismo, que se arma según se lee: un mes de una tienda grande son miles de registros. */
export const reportePorPasos = (
  tienda: DatosDeReporte,
  pedido: PedidoDeReporte,
  extras: Extras,
): ReportePorPasos => ({
  tienda: tienda.config.identidad.negocio || 'Mi tienda',
  periodo: pedido.periodo.titulo,
  detallePeriodo: pedido.periodo.detalle,
  generado: generadoEl(extras.ahora),
  secciones: armarSecciones(tienda, pedido, extras),
});

/**
 * It yields after each item, pauses included, so the caller decides when to go on. The sections
 * generator can be consumed once.
 */
export function* terminarReporte(reporte: ReportePorPasos): Generator<void, DocumentoReporte> {
  const secciones: SeccionReporte[] = [];
  for (const seccion of reporte.secciones) {
    if (seccion) secciones.push(seccion);
    yield;
  }
  return { ...reporte, secciones };
}

function* armarSecciones(
  tienda: DatosDeReporte,
  pedido: PedidoDeReporte,
  { ahora, analisis }: Extras,
): Generator<SeccionReporte | undefined, void> {
  // Being inside a generator, the figures are not computed until the first section is asked for.
  const reporte: ReporteEnCurso = {
    tienda,
    cifras: cifrasDelReporte(tienda, pedido, ahora),
    ahora,
    analisis,
    tapado: !tienda.puede('verCifras'),
  };
  for (const [id, { grupo, armar }] of Object.entries(PARTES)) {
    if (!pedido.incluye.includes(id as IdSeccionReporte)) continue;
    yield;
    const armadas = armar(reporte);
    // A part may return its sections directly or a generator; `yield*` passes on that generator's
    // pauses and then takes the sections it returns.
    for (const seccion of 'next' in armadas ? yield* armadas : armadas) yield { ...seccion, grupo };
  }
}
