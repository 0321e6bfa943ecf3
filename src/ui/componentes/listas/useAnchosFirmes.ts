import { type RefObject, useEffect, useLayoutEffect, useRef } from 'react';

/**
 * Las columnas de una tabla larga no bailan al correrla: si un renglón pidió más ancho, se le respeta a su
 * columna aunque ese renglón ya no esté dibujado.
 */
export function useAnchosFirmes(tabla: RefObject<HTMLTableElement | null>, activo: boolean): void {
  const anchos = useRef(new Map<HTMLElement, number>());
  useEffect(() => {
    const marco = tabla.current?.parentElement;
    if (!activo || !marco || typeof ResizeObserver === 'undefined') return;
    const encabezados = [...(tabla.current?.tHead?.rows[0]?.cells ?? [])].filter(
      (th) => th.dataset.crece === undefined,
    );
    const soltar = () => {
      for (const th of encabezados) th.style.minWidth = '';
    };
    let anchoDelMarco = 0;
    const vigia = new ResizeObserver(() => {
      // En otro lugar se mide otra vez desde el principio.
      if (marco.clientWidth !== anchoDelMarco) soltar();
      anchoDelMarco = marco.clientWidth;
      for (const th of encabezados) anchos.current.set(th, th.getBoundingClientRect().width);
    });
    for (const elemento of [marco, ...encabezados]) vigia.observe(elemento);
    return () => {
      vigia.disconnect();
      anchos.current.clear();
      soltar();
    };
  }, [tabla, activo]);
  // Se afirman cuando entran o salen renglones, que la tabla se acomoda de todos modos: aparte costaría otro tanto.
  useLayoutEffect(() => {
    for (const [th, ancho] of anchos.current) th.style.minWidth = `${ancho}px`;
  });
}
