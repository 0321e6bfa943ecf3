import { useEffect, useRef } from 'react';
import { moverCaja } from '../../../../reglas/taller/moverCaja.ts';
import type { Caja } from '../../../../reglas/taller/papel/geometria.ts';
import type { ElementoLienzo } from '../../../../reglas/taller/tipos.ts';
import { esCampoEditable } from '../../../piezas/comunes/campos.ts';

const FLECHAS: Record<string, [dx: number, dy: number]> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
};
const CON_MAYUSCULAS = 6;

interface Teclas {
  /** El elegido; sin él no se oye nada. */
  el: ElementoLienzo | null;
  alMover: (id: string, caja: Caja) => void;
  alQuitar: (id: string) => void;
  alSoltarlo: () => void;
}

/** Flechas, Supr y Escape son del elemento elegido, si no se escribe ni hay una ventana encima. */
export function useTeclasDelLienzo(teclas: Teclas): void {
  const ultimas = useRef(teclas);
  ultimas.current = teclas;
  const activo = teclas.el !== null;
  useEffect(() => {
    if (!activo) return;
    const alTeclear = (evento: KeyboardEvent) => {
      const { el, alMover, alQuitar, alSoltarlo } = ultimas.current;
      const ocupado = esCampoEditable(document.activeElement) || document.querySelector('.scrim');
      if (!el || evento.defaultPrevented || ocupado) return;
      const flecha = FLECHAS[evento.key];
      if (evento.key === 'Escape') alSoltarlo();
      else if (evento.key === 'Delete' || evento.key === 'Backspace') alQuitar(el.id);
      else if (flecha) {
        const cuantos = evento.shiftKey ? CON_MAYUSCULAS : 1;
        alMover(el.id, moverCaja(el, flecha[0] * cuantos, flecha[1] * cuantos));
      } else return;
      evento.preventDefault();
      evento.stopImmediatePropagation();
    };
    // En captura: Escape suelta el elemento y no llega a cerrar la ventana.
    window.addEventListener('keydown', alTeclear, true);
    return () => window.removeEventListener('keydown', alTeclear, true);
  }, [activo]);
}
