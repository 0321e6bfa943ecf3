import { redondearCantidad } from '../../base/dinero.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Milisegundos } from '../../base/tipos/comunes.ts';
import type { ExistenciaVista } from '../../base/tipos/existencias.ts';
import { sinLoAjustado } from './contadoSinVer.ts';
import { type EvaluacionConteo, evaluarConteo } from './conteos.ts';

export type MomentoDelConteo = 'antes' | 'despues';

/** Lo que se va escribiendo al contar un producto. */
export interface BorradorDeConteo {
  texto: string;
  /** Cuándo se escribió: una repisa entera toma un rato, y mientras tanto las demás cajas venden. */
  cuando: Milisegundos | null;
  motivoId: string | null;
  /** Qué pasó, si el motivo es otro. */
  otro: string;
  /** La existencia cuando se empezó a contar; null si no se alcanzó a ver. */
  alEmpezar: ExistenciaVista | null;
  /** Si contó antes o después de lo que se movió mientras tanto. */
  momento: MomentoDelConteo | null;
  /** La existencia cuando lo dijo. */
  alDecirlo: ExistenciaVista | null;
}

export const conteoVacio = (alEmpezar: ExistenciaVista | null = null): BorradorDeConteo => ({
  texto: '',
  cuando: null,
  motivoId: null,
  otro: '',
  alEmpezar,
  momento: null,
  alDecirlo: null,
});

/**
 * Quien dijo que contó después hablaba de lo que se había movido hasta entonces: si luego se vende otra vez, se vuelve
 * a preguntar, solo por lo nuevo.
 */
export function momentoVigente(
  { alEmpezar, momento, alDecirlo }: BorradorDeConteo,
  ahora: ExistenciaVista,
): Pick<BorradorDeConteo, 'alEmpezar' | 'momento'> {
  return momento === 'despues' && alDecirlo && sinLoAjustado(alDecirlo) !== sinLoAjustado(ahora)
    ? { alEmpezar: alDecirlo, momento: null }
    : { alEmpezar, momento };
}

/** Lo que cambia al decir si se contó antes o después. */
export function decirMomento(
  c: BorradorDeConteo,
  ahora: ExistenciaVista,
  momento: MomentoDelConteo,
): Partial<BorradorDeConteo> {
  const { alEmpezar } = momentoVigente(c, ahora);
  // Se sigue contando desde que se empezó: lo vendido de entonces para acá se pregunta.
  return { alEmpezar, momento, alDecirlo: { ...ahora, cuando: alEmpezar?.cuando ?? ahora.cuando } };
}

interface DondeSeCuenta {
  prod: Producto;
  ahora: ExistenciaVista;
  /** Lo que había al empezar, sin lo que otras cajas ya habían vendido. */
  habia: Cantidad | undefined;
  /** Lo que ningún ticket tiene apartado. */
  libre: Cantidad;
  /** El de todos los que no cuadren, si este no tiene el suyo. */
  motivoGeneral?: string;
}

export function leerConteo(
  c: BorradorDeConteo,
  { prod, ahora, habia, libre, motivoGeneral }: DondeSeCuenta,
): EvaluacionConteo {
  const { alEmpezar, momento } = momentoVigente(c, ahora);
  const evaluacion = evaluarConteo({
    prod,
    tecleado: c.texto,
    motivoId: c.motivoId ?? motivoGeneral,
    otro: c.otro,
    foto: habia ?? null,
    momento,
    apartado: redondearCantidad(prod.stock - libre),
  });
  const contoAntes = evaluacion.movido !== 0 && momento === 'antes';
  return { ...evaluacion, vista: contoAntes && alEmpezar ? alEmpezar : loQueSeVeia(c, ahora) };
}

/** Lo que se ve ahora, con lo que los conteos sumaban al empezar: lo que otra caja haya contado después no le quita nada. */
function loQueSeVeia({ alEmpezar, cuando }: BorradorDeConteo, ahora: ExistenciaVista): ExistenciaVista {
  if (!alEmpezar) return { ...ahora, cuando: cuando ?? ahora.cuando };
  const { ajustado = 0 } = alEmpezar;
  return {
    ...ahora,
    ajustado,
    cuanto: redondearCantidad(sinLoAjustado(ahora) + ajustado),
    cuando: Math.max(alEmpezar.cuando, cuando ?? ahora.cuando),
  };
}
