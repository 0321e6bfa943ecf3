import type { Aparato, CodigoAparato, ResultadoAparato, SucesoBitacora } from '../../base/tipos/aparatos.ts';
import { pedirAAparatos } from './puente.ts';

const ULTIMOS = 80;

/** Lo que ha pasado con los aparatos desde que se abrió el programa, de lo más viejo a lo más nuevo. */
export async function pedirBitacora(
  cuantos = ULTIMOS,
): Promise<ResultadoAparato & { sucesos: SucesoBitacora[] }> {
  const respuesta = await pedirAAparatos('bitacora', cuantos);
  return respuesta.ok ? respuesta : { ...respuesta, sucesos: [] };
}

export interface UltimoResultado {
  ts: number;
  bien: boolean;
  codigo: CodigoAparato | null;
}

/** Cómo le fue a ese aparato la última vez; null si la bitácora no lo dice. */
export function ultimoResultadoAparato(
  sucesos: readonly SucesoBitacora[],
  aparato: Aparato,
): UltimoResultado | null {
  for (const suceso of sucesos.toReversed()) {
    if (!esDe(suceso, aparato)) continue;
    const bien = salioBien(suceso);
    if (bien !== null) return { ts: suceso.ts, bien, codigo: bien ? null : codigoDe(suceso) };
  }
  return null;
}

/** La señal del cajón puede ir dentro de un ticket: si el ticket no salió, tampoco abrió. */
const esDe = (suceso: SucesoBitacora, aparato: Aparato): boolean =>
  suceso.aparato === aparato ||
  (aparato === 'cajon' &&
    suceso.aparato === 'ticketera' &&
    suceso.accion === 'imprimir' &&
    typeof suceso.cajon === 'number');

function salioBien({ accion, ok, contesta, kg, aviso }: SucesoBitacora): boolean | null {
  if (typeof ok === 'boolean') return ok;
  if (accion === 'reconocer' && typeof contesta === 'boolean') return contesta;
  if (accion === 'conecto' || accion === 'encontrada') return true;
  if (accion === 'cayo' || accion === 'callada' || accion === 'no-encontrada') return false;
  if (accion !== 'lectura') return null;
  // Un plato que se mueve no dice si la báscula está bien.
  if (aviso) return aviso === 'movimiento' ? null : false;
  return typeof kg === 'number' ? true : null;
}

/** Lo que dijo una báscula que sí contesta, o lo que significa que no conteste. */
const SIN_CODIGO: Partial<Record<string, CodigoAparato>> = {
  callada: 'BasculaCallada',
  'no-encontrada': 'BasculaMuda',
  negativo: 'PesoNegativo',
  sobrecarga: 'Sobrecarga',
  ilegible: 'BasculaIlegible',
};

const codigoDe = ({ codigo, accion, aviso }: SucesoBitacora): CodigoAparato =>
  (codigo as CodigoAparato | undefined) || (SIN_CODIGO[String(aviso || accion)] ?? 'NoSePudo');
