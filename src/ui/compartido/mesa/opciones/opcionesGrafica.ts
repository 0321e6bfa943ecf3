/*
 * Pairs each chart type with the function that builds its option, and offers one entry point that
 * looks the function up and calls it. The type and the runtime check both derive from the table,
 * so a new entry extends the two at once. A type known only as a string has to go through
 * esGrafica first, because opcionDeGrafica does not check that the entry exists.
 */
import type { PaletaGrafica } from '../../../../base/tipos/grafica.ts';
import type { PiezaDe } from '../../../../reglas/piezas/tipos.ts';
import type { OpcionGrafica } from '../../../componentes/grafica/opcion.ts';
import type { ArmarOpcion } from './base.ts';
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
 * Only the table's own keys count: an inherited name such as toString is rejected, whereas the in
 * operator would accept it.
 */
export const esGrafica = (tipo: string): tipo is TipoDeGrafica => Object.hasOwn(OPCIONES_GRAFICA, tipo);

/**
 * T ties the type to its data for the caller; the cast is needed because the compiler cannot link
 * the looked-up function to that same T.
 */
export const opcionDeGrafica = <T extends TipoDeGrafica>(
  tipo: T,
  datos: PiezaDe<T>,
  paleta: PaletaGrafica,
  sinAnimacion: boolean,
): OpcionGrafica => (OPCIONES_GRAFICA[tipo] as ArmarOpcion<T>)(datos, paleta, sinAnimacion);
