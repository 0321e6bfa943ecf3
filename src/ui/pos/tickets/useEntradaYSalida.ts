import { type RefObject, useLayoutEffect, useRef } from 'react';
import { movimientoReducido } from '../../../state/apariencia/rendimientoVivo';
import { CURVA_PRINCIPAL } from '../../movimiento/presets.datos';

const ENTRA: Keyframe[] = [{ opacity: 0, transform: 'translateY(-6px)' }, {}];
const SALE: Keyframe[] = [{}, { opacity: 0, transform: 'translateX(24px)' }];
const PASO = { duration: 200, easing: `cubic-bezier(${CURVA_PRINCIPAL})` };

/** La lista que está en pantalla; null mientras aparece y cuando se va. */
export type ListaViva = RefObject<HTMLElement | null>;

/**
 * El renglón que se agrega entra a la lista, y el que se quita sale de ella. Con la lista entera no se mueve nada.
 *
 * Es lo que más se repite en todo el día: lo mueve el navegador, sin una pieza que React tenga que atender.
 */
export function useEntradaYSalida(viva: ListaViva): RefObject<HTMLLIElement | null> {
  const renglon = useRef<HTMLLIElement>(null);
  useLayoutEffect(() => {
    const suyo = renglon.current;
    if (!suyo?.animate) return;
    if (viva.current && !movimientoReducido()) suyo.animate(ENTRA, PASO);
    return () => {
      if (!viva.current || movimientoReducido()) return;
      // React se lleva el renglón en este momento: quien se desliza es su copia.
      const copia = suyo.cloneNode(true) as HTMLElement;
      copia.inert = true;
      suyo.before(copia);
      copia.animate(SALE, PASO).onfinish = () => copia.remove();
    };
  }, [viva]);
  return renglon;
}
