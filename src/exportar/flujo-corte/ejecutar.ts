/*
 * Closes the drawer in the store and, if asked, saves the PDF of the cut. The order is fixed: the
 * PDF is built from the cut that closing returns, and by then the closing stands. That is why a
 * PDF problem only adds a sentence to the message and the result is still `ok`.
 */
import { formatearPesos } from '../../base/formatos.ts';
import type { Corte } from '../../base/tipos/caja.ts';
import { armarReporteCorte } from '../../reglas/papel/armarReporteCorte.ts';
import { fechaEnCifras } from '../../reglas/papel/formatos.ts';
import { guardarPDF } from '../../state/guardarPDF.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { noSeHizo, type ResultadoFlujo } from '../../ui/compartido/guiado/tipos.ts';
import type { CorteDerivado, DatosCorte } from './datos.ts';

const DESTINO = {
  modulo: 'flujo-caja',
  vista: 'corte',
  ancla: 'caja:turno',
  etiqueta: 'Ver el corte',
} as const;

function comoQuedoDicho({ contado, esperado, diferencia, ciego }: CorteDerivado): string {
  const cuanto = formatearPesos(contado);
  // First of the cases, so that a blind count never mentions the expected amount nor whether it
  // balanced.
  if (ciego) return `Corte cerrado: ${cuanto} contados.`;
  if (diferencia === 0)
    return `Corte cerrado y cuadrado: ${cuanto} contados, exactamente lo que debía haber.`;
  const que = `${formatearPesos(Math.abs(diferencia))} de ${diferencia < 0 ? 'faltante' : 'sobrante'}`;
  return `Corte cerrado con ${que}: ${formatearPesos(esperado)} esperados contra ${cuanto} contados.`;
}

/** El corte ya está hecho: pase lo que pase con el PDF, quedó guardado y se dice. */
export async function ejecutarCorteCaja(
  tienda: ValorTienda,
  { conteo }: DatosCorte,
  d: CorteDerivado,
): Promise<ResultadoFlujo> {
  // Checked on the store at the moment of running, not on what was derived: running the same
  // answers a second time finds the drawer closed and ends here.
  if (!tienda.caja.abierta) return noSeHizo('No hay ninguna caja abierta, así que no hay turno que cerrar.');
  // The reason is kept only when there is a known difference to explain. If the person wrote one
  // and then corrected the count until it balanced, the old text is dropped.
  const corte = tienda.cerrarCaja(d.contado, {
    desglose: { ...conteo },
    motivo: d.ciego || d.diferencia === 0 ? null : d.motivo,
    ciego: d.ciego,
  });
  // La tienda ya dijo por qué no.
  if (!corte) return noSeHizo('');
  const pdf = d.quierePDF ? await guardarCorte(tienda, corte) : '';
  return { ok: true, mensaje: comoQuedoDicho(d) + pdf, destino: DESTINO };
}

/**
 * Returns the sentence to append to the message, hence the leading space in each one. Errors
 * thrown while building or saving are also turned into text, so they do not make a finished
 * closing look failed.
 */
async function guardarCorte(tienda: ValorTienda, corte: Corte): Promise<string> {
  const ahora = new Date();
  try {
    const guardado = await guardarPDF({
      documento: armarReporteCorte(tienda, corte, ahora),
      nombre: `Corte ${fechaEnCifras(ahora).replaceAll('/', '-')}`,
    });
    if (guardado.ok) return ` Resumen guardado en ${guardado.ruta}`;
    if (guardado.codigo === 'SinPuente')
      return ' El PDF no se pudo generar desde aquí, pero el corte quedó guardado.';
    if (guardado.codigo === 'Cancelado')
      return ' No guardaste el PDF; puedes sacarlo cuando quieras desde Reportes.';
    return ` No pude guardar el PDF${guardado.motivo} El corte sí quedó guardado.`;
  } catch (error) {
    // An Error with an empty message, or something thrown that is not an Error, falls back to
    // 'error desconocido'.
    const motivo = (error instanceof Error && error.message) || 'error desconocido';
    return ` No pude generar el PDF (${motivo}), pero el corte quedó guardado.`;
  }
}
