import { redondearCantidad } from '../../base/dinero.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Milisegundos } from '../../base/tipos/comunes.ts';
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
  foto: Cantidad | null;
  /** Si contó antes o después de lo que se movió mientras tanto. */
  momento: MomentoDelConteo | null;
  /** La existencia cuando lo dijo. */
  dicho: Cantidad | null;
}

export const conteoVacio = (prod?: Pick<Producto, 'stock'> | null): BorradorDeConteo => ({
  texto: '',
  cuando: null,
  motivoId: null,
  otro: '',
  foto: prod ? redondearCantidad(prod.stock) : null,
  momento: null,
  dicho: null,
});

/**
 * Quien dijo que contó después hablaba de lo que se había movido hasta entonces: si luego se vende otra vez, se vuelve
 * a preguntar, solo por lo nuevo.
 */
export function momentoVigente(
  { foto, momento, dicho }: BorradorDeConteo,
  { stock }: Pick<Producto, 'stock'>,
): Pick<BorradorDeConteo, 'foto' | 'momento'> {
  const ahora = redondearCantidad(stock);
  return momento === 'despues' && dicho !== null && dicho !== ahora
    ? { foto: dicho, momento: null }
    : { foto, momento };
}

/** Lo que cambia al decir si se contó antes o después. */
export function decirMomento(
  c: BorradorDeConteo,
  prod: Pick<Producto, 'stock'>,
  momento: MomentoDelConteo,
): Partial<BorradorDeConteo> {
  return { foto: momentoVigente(c, prod).foto, momento, dicho: redondearCantidad(prod.stock) };
}

interface DondeSeCuenta {
  prod: Producto;
  /** Lo que ningún ticket tiene apartado. */
  libre: Cantidad;
  /** El de todos los que no cuadren, si este no tiene el suyo. */
  motivoGeneral?: string;
}

export const leerConteo = (
  c: BorradorDeConteo,
  { prod, libre, motivoGeneral }: DondeSeCuenta,
): EvaluacionConteo =>
  evaluarConteo({
    prod,
    tecleado: c.texto,
    cuando: c.cuando,
    motivoId: c.motivoId ?? motivoGeneral,
    otro: c.otro,
    ...momentoVigente(c, prod),
    apartado: redondearCantidad(prod.stock - libre),
  });
