import { type RefObject, useEffect } from 'react';
import { capaDeArriba } from '../../componentes/capas/pilaDeCapas.ts';
import { esCampoEditable } from '../../componentes/comunes/campos.ts';
import { dondeSeContesta } from './tecladoDePaso.ts';

/**
 * Lo de atrás se puede tocar sin soltar la tarea: las teclas vuelven a lo que se estaba contestando. Quien tocó un campo
 * escribe en él.
 */
export function useVolverALaTarea(capa: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    const salida = new AbortController();
    const { signal } = salida;
    let contestando: HTMLElement | null = null;
    const volver = () => {
      const vista = capa.current?.querySelector<HTMLElement>('.ag-vista');
      const enfocado = document.activeElement;
      if (!vista || capaDeArriba() !== capa || esCampoEditable(enfocado)) return;
      const marcaUnTexto = getSelection()?.isCollapsed === false;
      if (marcaUnTexto || (enfocado !== vista && vista.contains(enfocado))) return;
      const lugar = vista.contains(contestando)
        ? contestando
        : dondeSeContesta(vista.querySelector('.ag-cuerpo'));
      (lugar ?? vista).focus({ preventScroll: true });
    };
    const despues = () => void setTimeout(volver);
    capa.current?.addEventListener(
      'focusin',
      ({ target }) => {
        const elemento = target as HTMLElement;
        if (!elemento.matches('.ag-capa, .ag-vista')) contestando = elemento;
      },
      { signal },
    );
    document.addEventListener('click', despues, { signal });
    // También se cierra con el teclado lo que se abrió atrás.
    document.addEventListener('keyup', ({ key }) => /^(Enter|Escape)$/.test(key) && despues(), { signal });
    return () => salida.abort();
  }, [capa]);
}
