import { type RefObject, useLayoutEffect, useRef } from 'react';
import { movimientoReducido } from '../../../state/apariencia/rendimientoVivo.ts';
import { CURVA_PRINCIPAL } from './presets.datos.ts';

/** La lista mientras está en pantalla; null cuando apenas aparece y cuando se va. */
export type ListaViva = RefObject<HTMLElement | null>;

/** Para que los de una lista entren y salgan de uno en uno, y no todos cuando la lista entera aparece o se va. */
export function useListaViva(lista: RefObject<HTMLElement | null>): ListaViva {
  const viva = useRef<HTMLElement>(null);
  // Los efectos de los de adentro corren antes que este al aparecer, y después al irse.
  useLayoutEffect(() => {
    viva.current = lista.current;
    return () => {
      viva.current = null;
    };
  }, [lista]);
  return viva;
}

interface EntradaYSalida {
  /** Desde dónde entra y hacia dónde sale. */
  entra: Keyframe;
  sale: Keyframe;
  duracion: number;
}

/**
 * Mueve a uno de la lista al agregarlo y al quitarlo. Es para lo que aparece con cada producto que se vende: lo
 * hace el navegador, sin un componente de animación que React tenga que atender. `pasos` no cambia.
 */
export function useEntradaYSalida<E extends HTMLElement>(
  viva: ListaViva,
  pasos: EntradaYSalida,
): RefObject<E | null> {
  const uno = useRef<E>(null);
  useLayoutEffect(() => {
    const suyo = uno.current;
    if (!suyo?.animate) return;
    const como = { duration: pasos.duracion, easing: `cubic-bezier(${CURVA_PRINCIPAL})` };
    if (viva.current && !movimientoReducido()) suyo.animate([pasos.entra, {}], como);
    return () => {
      if (!viva.current || movimientoReducido()) return;
      // React se lleva el original en este momento: quien se desliza es su copia.
      const copia = suyo.cloneNode(true) as HTMLElement;
      copia.inert = true;
      suyo.before(copia);
      copia.animate([{}, pasos.sale], como).onfinish = () => copia.remove();
    };
  }, [viva, pasos]);
  return uno;
}
