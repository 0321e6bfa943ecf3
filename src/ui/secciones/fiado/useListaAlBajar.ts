import { type RefCallback, useCallback, useState } from 'react';

const TANDA = 24;
/** Se dibujan antes de llegar a ellas. */
const ANTES_PX = 900;

/** Cuántos dibujar de una lista que corre con la página: los que se han alcanzado a ver y unos más. */
export function useListaAlBajar(
  lista: readonly unknown[],
  /** Lugar de uno que se dibuja siempre. */
  incluir = -1,
): { cuantos: number; orilla: RefCallback<HTMLElement> } {
  const [hasta, setHasta] = useState(TANDA);
  const orilla = useCallback((elemento: HTMLElement | null) => {
    if (!elemento) return;
    const vigia = new IntersectionObserver(
      ([vista]) => vista?.isIntersecting && setHasta((antes) => antes + TANDA),
      { scrollMargin: `${ANTES_PX}px` } as IntersectionObserverInit,
    );
    vigia.observe(elemento);
    return () => vigia.disconnect();
  }, []);
  return { cuantos: Math.min(lista.length, Math.max(hasta, incluir + 1)), orilla };
}
