/*
 * Gives the keyboard to the chosen element: arrows move it, the delete keys remove it and Escape
 * lets go of it. Both listeners are switched by whether el is null, and the results go out through
 * the callbacks.
 */
import { moverRecuadro } from '../../../../reglas/taller/moverRecuadro.ts';
import type { Recuadro } from '../../../../reglas/taller/papel/geometria.ts';
import type { ElementoLienzo } from '../../../../reglas/taller/tipos.ts';
import { useEscape } from '../../../componentes/capas/useEscape.ts';
import { esCampoEditable } from '../../../componentes/comunes/campos.ts';
import { useTeclasDeSeccion } from '../../../componentes/teclado/useTeclas.ts';

const FLECHAS: Record<string, [dx: number, dy: number]> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
};
const CON_MAYUSCULAS = 6;
/** Mientras estén, las teclas son suyas. */
const DESPLEGADO = '[role="menu"], [role="listbox"]';

interface Teclas {
  /** El elegido; sin él no se oye nada. */
  el: ElementoLienzo | null;
  alMover: (id: string, recuadro: Recuadro) => void;
  alQuitar: (id: string) => void;
  alSoltarlo: () => void;
}

/** Flechas, Supr y Escape son del elemento elegido, si no se escribe ni hay nada abierto encima. */
export function useTeclasDelLienzo({ el, alMover, alQuitar, alSoltarlo }: Teclas): void {
  useEscape(el !== null, alSoltarlo);
  useTeclasDeSeccion(el !== null, (evento) => {
    if (!el || esCampoEditable() || document.querySelector(DESPLEGADO)) return;
    const flecha = FLECHAS[evento.key];
    if (evento.key === 'Delete' || evento.key === 'Backspace') alQuitar(el.id);
    else if (flecha) {
      const cuantos = evento.shiftKey ? CON_MAYUSCULAS : 1;
      // Shift with the left arrow asks for -6 columns and 0 rows; moverRecuadro works out the
      // rectangle to write.
      alMover(el.id, moverRecuadro(el, flecha[0] * cuantos, flecha[1] * cuantos));
      // Waits a frame so the element can be drawn in its new place before it is scrolled to.
      requestAnimationFrame(() =>
        document.querySelector('.lz-el[data-sel]')?.scrollIntoView?.({ block: 'nearest' }),
      );
    } else return;
    // Reached just by the keys handled above; the rest keep what the browser does with them.
    evento.preventDefault();
  });
}
