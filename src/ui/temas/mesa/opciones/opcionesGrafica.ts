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
