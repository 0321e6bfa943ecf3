import { compararNombres } from '../../base/orden.ts';
import type { DatosDeTaller } from './cuentas.ts';

/** Con qué se puede filtrar una métrica: lo que la tienda ya ha escrito. */

const distintos = (textos: readonly (string | null | undefined)[]): string[] =>
  [...new Set(textos.flatMap((texto) => texto || []))].sort(compararNombres);

export const motivosDeMerma = ({ mermas }: Pick<DatosDeTaller, 'mermas'>): string[] =>
  distintos(mermas.map((merma) => merma.motivo));

export const categoriasDeGasto = ({ gastos }: Pick<DatosDeTaller, 'gastos'>): string[] =>
  distintos(gastos.map((gasto) => gasto.categoria));
