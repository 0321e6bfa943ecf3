import { useLayoutEffect, useRef } from 'react';

interface Capa {
  alEscapar: () => void;
}

/** De abajo hacia arriba. Hay un solo oyente: dos capas que se cierran no pueden repartirse una tecla. */
const pila: Capa[] = [];

function escapar(evento: KeyboardEvent): void {
  // Una tecla sostenida no se lleva todas las ventanas.
  if (evento.key !== 'Escape' || evento.defaultPrevented || evento.repeat || evento.isComposing) return;
  const deArriba = pila.at(-1);
  if (!deArriba) return;
  evento.preventDefault();
  deArriba.alEscapar();
}

/**
 * Mientras `activo`, Escape es de esta capa y de nadie más, hasta que otra se abra encima.
 * Una capa que no se puede cerrar pasa una función vacía: así tampoco se cierra la de abajo.
 */
export function useEscape(activo: boolean, alEscapar: () => void): void {
  const ultimo = useRef(alEscapar);
  ultimo.current = alEscapar;

  useLayoutEffect(() => {
    if (!activo) return;
    const capa: Capa = { alEscapar: () => ultimo.current() };
    if (pila.length === 0) window.addEventListener('keydown', escapar);
    pila.push(capa);
    return () => {
      pila.splice(pila.indexOf(capa), 1);
      if (pila.length === 0) window.removeEventListener('keydown', escapar);
    };
  }, [activo]);
}
