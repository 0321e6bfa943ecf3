/*
 * Writes the sentence printed under a chart. The piece's kind picks the writer, which builds its
 * text from fields already calculated; a kind without a writer gets empty text, as do some pieces
 * that lack the data to mention.
 */
import { deClaveDia } from '../../../../base/fechas.ts';
import { fechaSinAnio, formatearPesos } from '../../../../base/formatos.ts';
import { formatearValor } from '../../../../reglas/piezas/formatos.ts';
import type { PiezaDe, TipoPieza } from '../../../../reglas/piezas/tipos.ts';

const PIES: { readonly [T in TipoPieza]?: (pieza: PiezaDe<T>) => string } = {
  calor: ({ mejor, metrica }) =>
    mejor ? `Donde más: ${mejor}. Más intenso, más ${metrica === 'tickets' ? 'tickets' : 'dinero'}.` : '',
  calendario({ conVenta, mejor, formato }) {
    const elMejor = mejor
      ? ` · el mejor, ${fechaSinAnio(deClaveDia(mejor.fecha))} con ${formatearValor(mejor.valor, formato)}`
      : '';
    return `${conVenta} ${conVenta === 1 ? 'día' : 'días'} con venta${elMejor}.`;
  },
  // The fraction parte is shown as a rounded percentage, so 0.456 reads 46%. The check is against
  // null, so a 0 still prints 0%.
  medidor: ({ metaNombre, meta, parte, formato }) =>
    `${metaNombre || 'Meta'}: ${formatearValor(meta, formato)}${
      parte === null ? '' : ` · vas en el ${Math.round(parte * 100)}%`
    }`,
  dispersion: () => 'Las rayas son el promedio de cada eje: parten la tienda en cuatro.',
  contraste: ({ periodos }) =>
    periodos.length > 0 ? `Periodos: ${periodos.join(' · ')} (el último es el más oscuro).` : '',
  serie: ({ comparar }) => (comparar ? `En gris, ${comparar}.` : ''),
  escenario({ cantidad, unidad, costoTotal, escenarios, diferencia }) {
    // The sign only chooses the words: -50 reads "dejas de ganar" with an amount of 50, hence
    // Math.abs below. A difference of 0 falls on the "ganas" side.
    const pierde = diferencia < 0;
    // Dropping empty parts avoids a trailing space when there is no unit.
    const cuantos = [formatearValor(cantidad, 'cantidad'), unidad].filter(Boolean).join(' ');
    return (
      `Costo de ${cuantos}: ${formatearPesos(costoTotal)}. ` +
      `Con el trato sale a ${formatearPesos(escenarios[0].porPieza)} c/u y ` +
      `${pierde ? 'dejas de ganar' : 'ganas'} ${formatearPesos(Math.abs(diferencia))} ` +
      `${pierde ? 'contra venderlos a tu precio' : 'más que a tu precio'}.`
    );
  },
};

/** Lo que se lee bajo la gráfica impresa; vacío si no hace falta. */
export function pieEnPapel<T extends TipoPieza>(pieza: PiezaDe<T>): string {
  const pie = PIES[pieza.tipo as T] as ((pieza: PiezaDe<T>) => string) | undefined;
  return pie?.(pieza) ?? '';
}
