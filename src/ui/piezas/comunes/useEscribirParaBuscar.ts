import { type RefObject, useEffect, useRef } from 'react';
import { capasAbiertas } from '../capas/hayCapaAbierta.ts';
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
  const ultimo = useRef(alMandar);
  ultimo.current = alMandar;
  useEffect(() => {
    if (!activo) return;
    const alTeclear = (evento: KeyboardEvent) => {
      const campo = buscador.current;
      if (!campo || evento.defaultPrevented || evento.ctrlKey || evento.altKey || evento.metaKey) return;
      if (esCampoEditable()) return;
      const encima = capasAbiertas('chat-panel').at(-1);
      if (encima && !encima.contains(campo)) return;
      if (!/^\p{L}$/u.test(evento.key)) {
        if (document.activeElement === document.body) ultimo.current(evento);
        return;
      }
      evento.preventDefault();
      const { value, selectionStart, selectionEnd } = campo;
      const marcado = selectionStart === 0 && selectionEnd === value.length;
      campo.focus();
      ponerValorNativo(campo, marcado ? evento.key : value + evento.key);
    };
    window.addEventListener('keydown', alTeclear);
    return () => window.removeEventListener('keydown', alTeclear);
  }, [buscador, activo]);
}
