import { useEffect } from 'react';

/**
 * Flechas que suben y bajan de a uno, y lo que en un campo numérico escribe "1e+5". El menos sí se escribe: sin él,
 * −2 sería 2.
 */
const QUE_ESTORBAN = ['ArrowUp', 'ArrowDown', 'e', 'E', '+'];

/** Una cantidad o un monto solo cambia porque alguien lo escribió: ni las flechas ni la rueda lo mueven. */
export function useNumerosQuietos(): void {
  useEffect(() => {
    const frenar = (evento: Event) => {
      if (!(evento instanceof KeyboardEvent) || QUE_ESTORBAN.includes(evento.key)) evento.preventDefault();
    };
    const alEntrar = ({ target }: FocusEvent) => {
      if (!(target instanceof HTMLInputElement) || target.type !== 'number') return;
      const salida = new AbortController();
      const { signal } = salida;
      target.addEventListener('keydown', frenar, { signal });
      target.addEventListener('wheel', frenar, { signal, passive: false });
      target.addEventListener('blur', () => salida.abort(), { signal });
    };
    document.addEventListener('focusin', alEntrar);
    return () => document.removeEventListener('focusin', alEntrar);
  }, []);
}
