import { calcularProgreso } from './avances.ts';
import { calcularCifras, calcularComparacion, calcularContraste } from './cifras.ts';
import type { DatosDePiezas } from './datosDePiezas.ts';
import { calcularCascada, calcularFlujo, calcularMedidor } from './economia.ts';
import { calcularFicha } from './fichas.ts';
import { calcularLineaTiempo } from './lineaTiempo.ts';
import { calcularTabla } from './listas.ts';
import { calcularDispersion, calcularEscenario } from './productos.ts';
import { calcularRanking, calcularReparto } from './rankings.ts';
import { calcularCalendario, calcularCalor, calcularSerie } from './series.ts';
import type { DatosPorTipo, Mesa, Pieza, PiezaCalculada, TipoPieza } from './tipos.ts';

type Calculo<T extends TipoPieza> = (
  pieza: Pieza,
  datos: DatosDePiezas,
  ahora: Date,
) => DatosPorTipo[T] | { error: string };

export const CALCULOS_PIEZA: Readonly<{ [T in TipoPieza]: Calculo<T> }> = {
  cifras: calcularCifras,
  comparacion: calcularComparacion,
  contraste: calcularContraste,
  serie: calcularSerie,
  calor: calcularCalor,
  calendario: calcularCalendario,
  ranking: calcularRanking,
  reparto: calcularReparto,
  tabla: calcularTabla,
  medidor: calcularMedidor,
  cascada: calcularCascada,
  flujo: calcularFlujo,
  escenario: calcularEscenario,
  dispersion: calcularDispersion,
  linea_tiempo: calcularLineaTiempo,
  ficha: calcularFicha,
  progreso: calcularProgreso,
  nota: ({ texto }) => ({ texto }),
};

/** Una pieza con los números de este momento. Nunca falla: lo que no se puede calcular lo dice en `error`. */
export function calcularPieza(
  pieza: Pieza | null | undefined,
  datos: DatosDePiezas,
  ahora: Date,
): PiezaCalculada {
  if (!pieza || !Object.hasOwn(CALCULOS_PIEZA, String(pieza.tipo)))
    return { tipo: pieza?.tipo || '?', error: 'Esta pieza no existe en la mesa.' };
  const { tipo, vista = null, tamano = null } = pieza;
  try {
    return { tipo, vista, tamano, ...CALCULOS_PIEZA[tipo](pieza, datos, ahora) } as PiezaCalculada;
  } catch (falla) {
    console.error('[mesa] no se pudo calcular una pieza:', pieza, falla);
    return { tipo, vista, error: 'No pude calcular esta parte con los datos de la tienda.' };
  }
}

/** Todas las piezas de la mesa, con el mismo "ahora": "Hoy" es el mismo día para todas. */
export const calcularMesa = ({ piezas }: Mesa, datos: DatosDePiezas, ahora: Date): PiezaCalculada[] =>
  (piezas ?? []).map((pieza) => calcularPieza(pieza, datos, ahora));
