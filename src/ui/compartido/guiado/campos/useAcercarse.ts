import { type RefCallback, useCallback, useState } from 'react';

/**
 * Lo que sale en un paso por lo que se acaba de contestar se acerca a la vista; lo que ya estaba al abrirlo, no se mueve.
 * `alSalir` recibe también lo que se estaba contestando.
 */
export function useAcercarse(
  alSalir?: (lugar: HTMLElement, desde: Element) => void,
): RefCallback<HTMLElement> {
  // Antes de dibujarse: lo que sale puede traer un campo que toma el foco por su cuenta.
  const [desde] = useState(() => document.activeElement);
  // Solo al aparecer.
  // biome-ignore lint/correctness/useExhaustiveDependencies: lo que importa es cómo estaba entonces
  return useCallback((lugar) => {
    if (!lugar || !desde || !lugar.closest('.ag-cuerpo')?.contains(desde)) return;
    lugar.scrollIntoView({ block: 'nearest' });
    alSalir?.(lugar, desde);
  }, []);
}
