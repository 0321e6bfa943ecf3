/*
 * Copies an element's piece with its first period written as fixed dates, adding a default
 * comparison to gauges that lack one.
 */
import { claveDia } from '../../../base/fechas.ts';
import type { Pieza } from '../../piezas/tipos.ts';
import { resolverPeriodoTaller } from '../periodos.ts';
import type { ElementoLienzo } from '../tipos.ts';

/** La pieza que hay que calcular: la del elemento, en su primer periodo. */
export function piezaDeElemento({ pieza, periodos }: ElementoLienzo, ahora: Date): Pieza | null {
  if (!pieza) return null;
  const rango = resolverPeriodoTaller(periodos?.[0], ahora);
  const sinMeta = pieza.tipo === 'medidor' && !pieza.comparar && pieza.metrica !== 'margen';
  // Later spreads win: a resolved range replaces the piece's own period, and a null one leaves it
  // untouched.
  return {
    ...pieza,
    ...(rango && { periodo: 'rango', desde: claveDia(rango.desde), hasta: claveDia(rango.hasta) }),
    ...(sinMeta && { comparar: 'ayer' }),
  };
}
