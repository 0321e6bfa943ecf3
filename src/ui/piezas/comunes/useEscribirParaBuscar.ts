import { type RefObject, useEffect } from 'react';
import { hayCapaAbierta } from '../capas/hayCapaAbierta.ts';
import { esCampoEditable, ponerValorNativo } from './campos.ts';

/** Una letra tecleada sin campo enfocado empieza a escribir en el buscador de la pantalla. */
export function useEscribirParaBuscar(buscador: RefObject<HTMLInputElement | null>, activo = true): void {
  useEffect(() => {
    if (!activo) return;
    const alTeclear = (evento: KeyboardEvent) => {
      const campo = buscador.current;
      if (!campo || evento.defaultPrevented || evento.ctrlKey || evento.altKey || evento.metaKey) return;
      if (!/^\p{L}$/u.test(evento.key) || esCampoEditable() || hayCapaAbierta('chat-panel')) return;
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
