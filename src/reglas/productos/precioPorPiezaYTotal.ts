/*
 * Completes the price per piece and the total from whichever was typed, working in cents. Without
 * a valid amount both are null; without a valid quantity, only the typed one is known.
 */
import {
  aCentavos,
  aPesos,
  cifraPositiva,
  importeDeCantidad,
  pesosPositivos,
  redondearDecimales,
} from '../../base/dinero.ts';
import type { Cantidad, Escrito, Pesos } from '../../base/tipos/comunes.ts';

/** Un importe tecleado por unidad ("pieza") o por toda la cantidad ("todo"). */
export interface ImporteTecleado {
  modo: 'pieza' | 'todo';
  texto: string;
}

export interface PorPiezaYTotal {
  porPieza: Pesos | null;
  total: Pesos | null;
}

export function precioPorPiezaYTotal({
  modo,
  texto,
  cantidad,
}: ImporteTecleado & { cantidad: Escrito<Cantidad> }): PorPiezaYTotal {
  const monto = pesosPositivos(texto);
  const cuantas = cifraPositiva(cantidad);
  if (monto === null) return { porPieza: null, total: null };
  const montoC = aCentavos(monto);
  if (modo === 'todo') {
    // 100 for 3 pieces gives 10000 / 3, 3333 cents: 33.33 each, while the total stays at 100, not
    // 99.99.
    const porPieza = cuantas && aPesos(redondearDecimales(montoC / cuantas, 0));
    return { porPieza, total: aPesos(montoC) };
  }
  return { porPieza: aPesos(montoC), total: cuantas && aPesos(importeDeCantidad(montoC, cuantas)) };
}
