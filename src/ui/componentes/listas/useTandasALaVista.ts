import { type RefCallback, useCallback, useRef, useState } from 'react';

/** Renglones que se dibujan y se guardan juntos: caben en un cuadro, también en una computadora lenta. */
const TANDA = 5;
/** Hasta aquí se dibujan todos. */
export const POCOS = 30;
const ALTO_SUPUESTO = 54;
/** Se dibujan antes de llegar a ellos. */
const ANTES_PX = 300;
const AL_ABRIR: ReadonlySet<number> = new Set([0]);

export interface TandaDeRenglones {
  /** Su `key` y su `data-tanda`. */
  numero: string;
  /** Del renglón `desde` al `hasta`, sin incluirlo. */
  desde: number;
  hasta: number;
  /** Si no, basta con guardar su lugar: todas las seguidas que no se ven son un solo hueco. */
  aLaVista: boolean;
  alto: number;
}

/**
 * Una lista de miles de renglones en tandas: solo se dibujan las que están cerca de lo que se ve, sin importar
 * quién la desplace ni cuánto mida cada renglón. Cada tanda lleva `key`, `data-tanda` y `ref={vigilar}`.
 */
export function useTandasALaVista(
  total: number,
  /** Lugar de un renglón que se dibuja siempre. */
  incluir = -1,
): { tandas: TandaDeRenglones[]; vigilar: RefCallback<HTMLElement> } {
  const [vistas, setVistas] = useState(AL_ABRIR);
  const altos = useRef(new Map<number, number>());
  const vigia = useRef<IntersectionObserver | null>(null);
  const todas = total <= POCOS || typeof IntersectionObserver === 'undefined';

  const vigilar = useCallback((tanda: HTMLElement | null) => {
    if (!tanda || typeof IntersectionObserver === 'undefined') return;
    vigia.current ??= new IntersectionObserver(
      (cambios) => {
        for (const { target, boundingClientRect } of cambios) {
          const [primera, ultima] = lugaresDe(target);
          if (primera === ultima) altos.current.set(primera, boundingClientRect.height);
        }
        setVistas((antes) => conCambios(antes, cambios, altos.current));
      },
      { rootMargin: `${ANTES_PX}px`, scrollMargin: `${ANTES_PX}px` } as IntersectionObserverInit,
    );
    vigia.current.observe(tanda);
    return () => vigia.current?.unobserve(tanda);
  }, []);

  const tandas: TandaDeRenglones[] = [];
  for (let lugar = 0; lugar * TANDA < total; lugar++) {
    const desde = lugar * TANDA;
    const hasta = Math.min(total, desde + TANDA);
    const aLaVista = todas || vistas.has(lugar) || (incluir >= desde && incluir < hasta);
    const alto = altos.current.get(lugar) ?? (hasta - desde) * ALTO_SUPUESTO;
    const hueco = tandas.at(-1);
    if (aLaVista || !hueco || hueco.aLaVista) {
      tandas.push({ numero: `${lugar}`, desde, hasta, aLaVista, alto });
    } else {
      // Con otro nombre es otro elemento, y el vigía vuelve a decir qué parte de él está cerca.
      hueco.numero = `${hueco.desde / TANDA}-${lugar}`;
      hueco.hasta = hasta;
      hueco.alto += alto;
    }
  }
  return { tandas, vigilar };
}

/** La primera y la última tanda que ocupan ese lugar: la misma, si no es un hueco de varias. */
function lugaresDe(elemento: Element): [primera: number, ultima: number] {
  const [primera = 0, ultima = primera] = ((elemento as HTMLElement).dataset.tanda ?? '')
    .split('-')
    .map(Number);
  return [primera, ultima];
}

function conCambios(
  antes: ReadonlySet<number>,
  cambios: readonly IntersectionObserverEntry[],
  altos: ReadonlyMap<number, number>,
): ReadonlySet<number> {
  const ahora = new Set(antes);
  for (const { target, isIntersecting, boundingClientRect, intersectionRect } of cambios) {
    const [primera, ultima] = lugaresDe(target);
    if (primera === ultima) {
      if (isIntersecting) ahora.add(primera);
      else ahora.delete(primera);
    } else if (isIntersecting) {
      const cerca: { lugar: number; aLaVista: boolean }[] = [];
      let arriba = boundingClientRect.top;
      for (let lugar = primera; lugar <= ultima && arriba <= intersectionRect.bottom; lugar++) {
        const abajo = arriba + (altos.get(lugar) ?? TANDA * ALTO_SUPUESTO);
        if (abajo >= intersectionRect.top)
          cerca.push({ lugar, aLaVista: abajo > 0 && arriba < window.innerHeight });
        arriba = abajo;
      }
      // Lo que se ve, de una vez. Lo demás de una en una, desde la más cercana: el hueco que queda vuelve a avisar.
      const urgentes = cerca.filter(({ aLaVista }) => aLaVista);
      const siguiente = boundingClientRect.top < 0 ? cerca.slice(-1) : cerca.slice(0, 1);
      for (const { lugar } of urgentes.length > 0 ? urgentes : siguiente) ahora.add(lugar);
    }
  }
  return ahora.size === antes.size && [...ahora].every((lugar) => antes.has(lugar)) ? antes : ahora;
}
