import { type RefObject, useEffect, useRef } from 'react';

/** Mientras `activo`, avisa cuando se aprieta algo que no está en ese lugar: así se cierra lo desplegado. */
export function useApretarFuera(
  lugar: RefObject<HTMLElement | null>,
  activo: boolean,
  alApretar: () => void,
): void {
  const ultimo = useRef(alApretar);
  ultimo.current = alApretar;
  useEffect(() => {
    if (!activo) return;
    const apretar = ({ target }: MouseEvent) => {
      if (!lugar.current?.contains(target as Node)) ultimo.current();
    };
    document.addEventListener('mousedown', apretar, true);
    return () => document.removeEventListener('mousedown', apretar, true);
  }, [lugar, activo]);
}
