import type { RefObject } from 'react';
import { capaDeArriba } from '../capas/pilaDeCapas.ts';
import { useTeclas } from '../teclado/useTeclas.ts';
import { esCampoEditable, ponerValorNativo } from './campos.ts';

/**
 * Lo que se teclea sin campo enfocado es del buscador de la pantalla, o del de la ventana de encima: una letra empieza a
 * escribir en él. Las teclas que ahí mandan, como el Enter después de una lectura, son de `alMandar`, mientras ningún
 * botón las espere.
 */
export function useEscribirParaBuscar(
  buscador: RefObject<HTMLInputElement | null>,
  activo: boolean,
  alMandar: (evento: KeyboardEvent) => void,
): void {
  useTeclas('seccion', activo, (evento) => {
    const campo = buscador.current;
    const encima = capaDeArriba()?.current;
    // El de una ventana que se va todavía está en la página, y ya no oye.
    if (!campo || campo.closest('[inert]') || (encima && !encima.contains(campo))) return;
    if (evento.ctrlKey || evento.altKey || evento.metaKey || esCampoEditable()) return;
    if (!/^\p{L}$/u.test(evento.key)) {
      if (document.activeElement === document.body) alMandar(evento);
      return;
    }
    evento.preventDefault();
    const { value, selectionStart, selectionEnd } = campo;
    const marcado = selectionStart === 0 && selectionEnd === value.length;
    campo.focus();
    ponerValorNativo(campo, marcado ? evento.key : value + evento.key);
  });
}
