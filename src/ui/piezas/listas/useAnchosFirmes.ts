import { type RefObject, useEffect } from 'react';

/**
 * Las columnas de una tabla larga no bailan al correrla: si un renglón pidió más ancho, se le respeta a su
 * columna aunque ese renglón ya no esté dibujado.
 */
export function useAnchosFirmes(tabla: RefObject<HTMLTableElement | null>, activo: boolean): void {
  useEffect(() => {
    const encabezados = [...(tabla.current?.tHead?.rows[0]?.cells ?? [])].filter((th) => !th.dataset.crece);
    if (!activo || typeof ResizeObserver === 'undefined') return;
    let anchoDeTabla = 0;
    const afirmar = () => {
      const ancho = tabla.current?.offsetWidth ?? 0;
      if (ancho !== anchoDeTabla) for (const th of encabezados) th.style.minWidth = '';
      anchoDeTabla = ancho;
      const anchos = encabezados.map((th) => th.getBoundingClientRect().width);
      encabezados.forEach((th, i) => {
        th.style.minWidth = `${anchos[i]}px`;
      });
    };
    const vigia = new ResizeObserver(afirmar);
    for (const th of encabezados) vigia.observe(th);
    return () => {
      vigia.disconnect();
      for (const th of encabezados) th.style.minWidth = '';
    };
  }, [tabla, activo]);
}
