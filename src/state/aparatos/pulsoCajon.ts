import type { MovimientoDeDinero } from '../nucleo/estaComputadora.ts';
import { leerAjustesAparatos } from './ajustes.ts';
import { cajonListo } from './listos.ts';
import { abrirCajonDeDinero } from './ordenes.ts';
import { hayPuenteAparatos, mensajeDeAparato } from './puente.ts';

/** El cajón se queda abierto un rato: dos movimientos seguidos lo abren una sola vez. */
export const PAUSA_PULSO_CAJON = 2_500;

const ABREN: readonly string[] = [
  'entrada',
  'salida',
  'abono',
  'fondo',
] satisfies MovimientoDeDinero['tipo'][];

let ultimoPulso = Number.NEGATIVE_INFINITY;

export const tocaPulsoCajon = (movimiento: MovimientoDeDinero, ajustes = leerAjustesAparatos()): boolean =>
  ABREN.includes(movimiento.tipo) &&
  Number.isFinite(movimiento.monto) &&
  movimiento.monto > 0 &&
  ajustes.cajon.alCobrar &&
  cajonListo(ajustes);

export type ResultadoDelPulso = { abrio: true } | { abrio: false; motivo: string };

const noAbrio = (motivo: string): ResultadoDelPulso => ({ abrio: false, motivo });

/** Abre el cajón cuando entra o sale dinero sin vender. Nunca lanza un error. */
export async function pulsoCajonPorMovimiento(
  movimiento: MovimientoDeDinero,
  {
    avisar,
    ajustes = leerAjustesAparatos(),
    ahora = performance.now(),
  }: {
    avisar?: (texto: string, tipo: 'bad') => void;
    ajustes?: ReturnType<typeof leerAjustesAparatos>;
    /** Milisegundos de un reloj que nunca se atrasa. */
    ahora?: number;
  } = {},
): Promise<ResultadoDelPulso> {
  if (!hayPuenteAparatos()) return noAbrio('SinApp');
  if (!tocaPulsoCajon(movimiento, ajustes)) return noAbrio('NoToca');
  if (ahora - ultimoPulso < PAUSA_PULSO_CAJON) return noAbrio('YaAbrio');
  ultimoPulso = ahora;
  const resultado = await abrirCajonDeDinero(ajustes);
  if (resultado.ok) return { abrio: true };
  ultimoPulso = Number.NEGATIVE_INFINITY;
  avisar?.(`El cajón no abrió: ábrelo a mano. ${mensajeDeAparato(resultado)}`, 'bad');
  return noAbrio(resultado.codigo);
}
