import { type RefObject, useEffect } from 'react';

/**
 * Las columnas de una tabla larga no bailan al correrla: si un renglón pidió más ancho, se le respeta a su
 * columna aunque ese renglón ya no esté dibujado.
 */
export function useAnchosFirmes(tabla: RefObject<HTMLTableElement | null>, activo: boolean): void {
  useEffect(() => {
    const marco = tabla.current?.parentElement;
    if (!activo || !marco || typeof ResizeObserver === 'undefined') return;
    const encabezados = [...(tabla.current?.tHead?.rows[0]?.cells ?? [])].filter(
      (th) => th.dataset.crece === undefined,
    );
    let anchoDelMarco = 0;
    const afirmar = () => {
      // En otro lugar se mide otra vez desde el principio.
      if (marco.clientWidth !== anchoDelMarco) for (const th of encabezados) th.style.minWidth = '';
      anchoDelMarco = marco.clientWidth;
      const anchos = encabezados.map((th) => th.getBoundingClientRect().width);
      encabezados.forEach((th, i) => {
        th.style.minWidth = `${anchos[i]}px`;
      });
    };
    const vigia = new ResizeObserver(afirmar);
    for (const elemento of [marco, ...encabezados]) vigia.observe(elemento);
    return () => {
      vigia.disconnect();
      for (const th of encabezados) th.style.minWidth = '';
    };
  }, [tabla, activo]);
}
