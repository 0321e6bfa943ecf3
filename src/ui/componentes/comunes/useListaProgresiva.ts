import { startTransition, useEffect, useState } from 'react';
import { enTiempoLibre } from '../../../state/enTiempoLibre.ts';

export const PRIMERA_TANDA = 40;
export const TANDA = 60;

export interface OpcionesDeLista {
  /** Lugar de un renglón que se dibuja siempre, como el elegido. */
  incluir?: number;
  primero?: number;
  tanda?: number;
}

/** Cuántos renglones dibujar ahora: los primeros al instante y los demás mientras nadie usa la página. */
export function useListaProgresiva(
  total: number,
  { incluir = -1, primero = PRIMERA_TANDA, tanda = TANDA }: OpcionesDeLista = {},
): number {
  const [cuantos, setCuantos] = useState(primero);
  const [totalVisto, setTotalVisto] = useState(total);

  if (total !== totalVisto) {
    // Otra lista, mucho más larga: dibujarla de golpe trabaría la página.
    if (total - totalVisto > tanda && cuantos > primero) setCuantos(primero);
    setTotalVisto(total);
  }

  useEffect(() => {
    if (cuantos >= total) return;
    return enTiempoLibre(() => startTransition(() => setCuantos(cuantos + tanda)));
  }, [cuantos, total, tanda]);

  return Math.min(
    total,
    Number.isInteger(incluir) && incluir >= 0 ? Math.max(cuantos, incluir + 1) : cuantos,
  );
}
