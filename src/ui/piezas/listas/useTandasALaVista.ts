import { type RefCallback, useCallback, useRef, useState } from 'react';

/** Renglones que se dibujan y se guardan juntos. */
export const TANDA = 30;
const ALTO_SUPUESTO = 54;
/** Se dibujan antes de llegar a ellos. */
const ANTES_PX = 900;
const AL_ABRIR: ReadonlySet<number> = new Set([0]);

export interface TandaDeRenglones {
  numero: number;
  /** Del renglón `desde` al `hasta`, sin incluirlo. */
  desde: number;
  hasta: number;
  /** Si no, basta con guardar su lugar. */
  aLaVista: boolean;
  alto: number;
}

/**
 * Una lista de miles de renglones en tandas: solo se dibujan las que están cerca de lo que se ve, sin importar
 * quién la desplace ni cuánto mida cada renglón. Cada tanda lleva `data-tanda` y `ref={vigilar}`.
 */
export function useTandasALaVista(
  total: number,
  /** Lugar de un renglón que se dibuja siempre. */
  incluir = -1,
): { tandas: TandaDeRenglones[]; vigilar: RefCallback<HTMLElement> } {
  const [vistas, setVistas] = useState(AL_ABRIR);
  const altos = useRef(new Map<number, number>());
  const vigia = useRef<IntersectionObserver | null>(null);
  const sinVigia = typeof IntersectionObserver === 'undefined';

  const vigilar = useCallback((tanda: HTMLElement | null) => {
    if (!tanda || typeof IntersectionObserver === 'undefined') return;
    vigia.current ??= new IntersectionObserver(
      (cambios) => {
        for (const { target, boundingClientRect } of cambios)
          altos.current.set(numeroDe(target), boundingClientRect.height);
        setVistas((antes) => conCambios(antes, cambios));
      },
      { rootMargin: `${ANTES_PX}px`, scrollMargin: `${ANTES_PX}px` } as IntersectionObserverInit,
    );
    vigia.current.observe(tanda);
    return () => vigia.current?.unobserve(tanda);
  }, []);

  const tandas = Array.from({ length: Math.ceil(total / TANDA) }, (_, numero) => {
    const desde = numero * TANDA;
    const hasta = Math.min(total, desde + TANDA);
    return {
      numero,
      desde,
      hasta,
      aLaVista: sinVigia || vistas.has(numero) || (incluir >= desde && incluir < hasta),
      alto: altos.current.get(numero) ?? (hasta - desde) * ALTO_SUPUESTO,
    };
  });
  return { tandas, vigilar };
}

const numeroDe = (tanda: Element) => Number((tanda as HTMLElement).dataset.tanda);

function conCambios(antes: ReadonlySet<number>, cambios: IntersectionObserverEntry[]): ReadonlySet<number> {
  const ahora = new Set(antes);
  for (const { target, isIntersecting } of cambios) {
    if (isIntersecting) ahora.add(numeroDe(target));
    else ahora.delete(numeroDe(target));
  }
  return ahora.size === antes.size && [...ahora].every((numero) => antes.has(numero)) ? antes : ahora;
}
