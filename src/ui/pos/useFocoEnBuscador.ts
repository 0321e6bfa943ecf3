import { type RefObject, useEffect } from 'react';
import { esCampoEditable } from '../comunes/campos';
import { rafagaEnCurso } from '../lector/lector';
import { RONDA_DE_FOCO_MS } from './mostrador.datos';
import { estaEnPiezaPropia, hayAlgoEncima } from './teclas';

/** El cursor vuelve solo al buscador: quien cobra teclea o escanea sin buscar dónde. */
export function useFocoEnBuscador(buscador: RefObject<HTMLInputElement | null>, activo: boolean): void {
  useEffect(() => {
    if (!activo) return;
    const volver = () => {
      // Cambiar de campo a media lectura la parte en dos, y el producto no entra.
      if (rafagaEnCurso()) return;
      const enfocado = document.activeElement;
      if (enfocado === buscador.current || esCampoEditable(enfocado)) return;
      if (estaEnPiezaPropia(enfocado) || hayAlgoEncima()) return;
      buscador.current?.focus({ preventScroll: true });
    };
    volver();
    const ronda = setInterval(volver, RONDA_DE_FOCO_MS);
    // Tras tocar un botón no se espera a la ronda: lo siguiente suele ser un código.
    const alTocar = () => setTimeout(volver);
    document.addEventListener('click', alTocar);
    return () => {
      clearInterval(ronda);
      document.removeEventListener('click', alTocar);
    };
  }, [activo, buscador]);
}
