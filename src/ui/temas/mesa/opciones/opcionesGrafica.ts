/*
 * Links each chart type with the function that builds its option. The table is the single source:
 * the type union, the runtime check and the data type for each chart are derived from it, so a new
 * entry extends them all. Callers can narrow a plain string with the check and then ask for the
 * option.
 */
import type { PaletaGrafica } from '../../../../base/tipos/grafica.ts';
import type { OpcionGrafica } from '../../../piezas/grafica/opcion.ts';
import { opcionCalendario } from './calendario.ts';
import { opcionCalor } from './calor.ts';
import { opcionCascada } from './cascada.ts';
import { opcionComparacion } from './comparacion.ts';
import { opcionContraste } from './contraste.ts';
import { opcionDispersion } from './dispersion.ts';
import { opcionEscenario } from './escenario.ts';
import { opcionFlujo } from './flujo.ts';
import { opcionMedidor } from './medidor.ts';
import { opcionRanking } from './ranking.ts';
import { opcionReparto } from './reparto.ts';
import { opcionSerie } from './serie.ts';

/** Las piezas que se dibujan como gráfica y quién arma cada una. */
export const OPCIONES_GRAFICA = {
  comparacion: opcionComparacion,
  contraste: opcionContraste,
  serie: opcionSerie,
  ranking: opcionRanking,
  reparto: opcionReparto,
  calor: opcionCalor,
  calendario: opcionCalendario,
  medidor: opcionMedidor,
  cascada: opcionCascada,
  flujo: opcionFlujo,
  dispersion: opcionDispersion,
  escenario: opcionEscenario,
};

export type TipoDeGrafica = keyof typeof OPCIONES_GRAFICA;

/**
 * Looks at own keys only, so inherited names such as "toString" give false, where the in operator
 * would accept them.
 */
export const esGrafica = (tipo: string): tipo is TipoDeGrafica => Object.hasOwn(OPCIONES_GRAFICA, tipo);

/** Lo que pide quien arma cada una: casi siempre, la pieza ya calculada. */
export type DatosDeGrafica<T extends TipoDeGrafica> = Parameters<(typeof OPCIONES_GRAFICA)[T]>[0];

export function opcionDeGrafica<T extends TipoDeGrafica>(
  tipo: T,
  datos: DatosDeGrafica<T>,
  paleta: PaletaGrafica,
  sinAnimacion: boolean,
): OpcionGrafica {
  // Indexing with a generic key leaves TypeScript with a union of builders it cannot call with one
  // data type. The cast restores the link that T already sets between tipo and datos.
  const armar = OPCIONES_GRAFICA[tipo] as (
    datos: DatosDeGrafica<T>,
    paleta: PaletaGrafica,
    sinAnimacion: boolean,
  ) => OpcionGrafica;
  return armar(datos, paleta, sinAnimacion);
}
