/*
 * Fetches the sales of the period, asks where to save, and writes the PDF. Without a written
 * reading, a single guardarPDF call handles the saving; with one, the path is chosen first, then
 * the assistant is asked, and the document is built last. Both routes share armar to build the
 * document and contar to turn the outcome into a message.
 */
import { reportePorPasos, terminarReporte } from '../../reglas/papel/armarReporte.ts';
import type { AnalisisDelPeriodo } from '../../reglas/papel/capitulos/capitulo.ts';
import { conDescansos, enSeguida } from '../../state/conDescansos.ts';
import { guardarPDF, leerGuardado, type PDFGuardado, puedeGuardarPDF } from '../../state/guardarPDF.ts';
import { traerVentasDesde } from '../../state/publicar/traerVentas.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { type ExtraDeEjecucion, noSeHizo, type ResultadoFlujo } from '../../ui/compartido/guiado/tipos.ts';
import { leerPeriodo } from '../lectura/leerPeriodo.ts';
import { type DatosReportePDF, type ReporteDerivado, SIN_PUENTE } from './datos.ts';

type Medios = Pick<ExtraDeEjecucion, 'avisar' | 'storeActual'>;

function contar(guardado: PDFGuardado, nota = ''): ResultadoFlujo {
  if (guardado.ok) return { ok: true, mensaje: `Reporte guardado en ${guardado.ruta}${nota}`, destino: null };
  // Cancelling is not reported as a failure: the message stays empty and the code lets the caller
  // tell it apart.
  if (guardado.codigo === 'Cancelado') return { ...noSeHizo(''), codigo: 'Cancelado' };
  return noSeHizo(
    `No pude guardar el PDF${guardado.motivo} Los mismos datos están en la pantalla de Reportes.`,
  );
}

export async function ejecutarReportePDF(
  alPedirlo: ValorTienda,
  _: DatosReportePDF,
  d: ReporteDerivado,
  medios: Medios,
): Promise<ResultadoFlujo> {
  const { avisar } = medios;
  if (!puedeGuardarPDF()) return noSeHizo(SIN_PUENTE);
  const { periodo, incluye, nombre } = d;
  if (!periodo) return noSeHizo('No pude guardar el PDF. Elige primero los días del reporte.');

  const { desde } = periodo.rango(new Date());
  // From here on the returned tienda is used instead of alPedirlo, which may lack the older sales
  // that were just fetched.
  const { tienda, falta } = await traerVentasDesde(desde, alPedirlo, medios);
  // Stops before any save dialog, so no file is written with partial figures.
  if (falta) return noSeHizo(falta);
  const armar = async (analisis?: AnalisisDelPeriodo) => {
    const reporte = reportePorPasos(tienda, { periodo, incluye }, { ahora: new Date(), analisis });
    // Nadie lo detiene a medias: siempre hay documento.
    return (await conDescansos(terminarReporte(reporte), () => true, enSeguida))!;
  };

  avisar('Elige dónde guardar el archivo…');
  const puente = window.app!.reportes;
  // If the bridge cannot choose a path and write separately, the report is saved without the
  // reading even when it was requested.
  if (!incluye.includes('lectura') || !puente.elegirRuta || !puente.escribir)
    return contar(await guardarPDF({ documento: await armar(), nombre }));

  // Primero dónde guardarlo: cancelar no debe costar una lectura.
  const elegida = await puente.elegirRuta({ nombre });
  if (!elegida.ok) return contar(leerGuardado(elegida));
  avisar('El asistente está leyendo el periodo y redactando…');
  const lectura = await leerPeriodo(tienda, { periodo, incluye });
  avisar('Componiendo la hoja…');
  const guardado = await puente.escribir({ documento: await armar(lectura), ruta: elegida.ruta });
  // A failed reading does not fail the report; its reason follows the path in parentheses.
  return contar(leerGuardado(guardado), lectura.ok ? '' : ` (${lectura.motivo})`);
}
