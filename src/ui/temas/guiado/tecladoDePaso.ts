import type { KeyboardEvent } from 'react';

const FLECHAS: Record<string, (columnas: number) => number> = {
  ArrowRight: () => 1,
  ArrowLeft: () => -1,
  ArrowDown: (columnas) => columnas,
  ArrowUp: (columnas) => -columnas,
};

interface AlTeclear {
  completo: boolean;
  seguir: () => void;
  /** Se eligió con Enter: se sigue en cuanto lo contestado ya cuente. */
  seguirAlCambiar: () => void;
}

/** Un paso se contesta sin ratón: número o flechas para elegir y Enter para seguir. */
export function teclearEnPaso(
  evento: KeyboardEvent<HTMLElement>,
  { completo, seguir, seguirAlCambiar }: AlTeclear,
): void {
  if (evento.defaultPrevented || evento.ctrlKey || evento.altKey || evento.metaKey) return;
  const destino = evento.target as HTMLElement;
  const escribe = destino.matches('input, textarea, [contenteditable="true"]');
  const opciones = [...evento.currentTarget.querySelectorAll<HTMLButtonElement>('.ag-cuerpo .ag-opcion')];
  const lugar = opciones.indexOf(destino as HTMLButtonElement);

  if (/^[1-9]$/.test(evento.key) && !escribe && !evento.repeat) {
    const opcion = opciones[Number(evento.key) - 1];
    opcion?.focus();
    opcion?.click();
  } else if (FLECHAS[evento.key] && lugar >= 0) {
    const columnas = Number(destino.closest<HTMLElement>('.ag-opciones')?.dataset.cols) || 1;
    const otro = lugar + FLECHAS[evento.key]!(columnas);
    opciones[Math.min(opciones.length - 1, Math.max(0, otro))]?.focus();
  } else if (evento.key === 'Enter' && !evento.shiftKey) {
    if (lugar >= 0) {
      // Una de varias se marca y se desmarca con Enter: eso lo hace el botón.
      if (evento.repeat || destino.hasAttribute('aria-pressed')) return;
      if (!destino.matches('.es-elegida')) {
        seguirAlCambiar();
        destino.click();
      } else if (completo) seguir();
    } else if (destino.matches('textarea, button')) return;
    else if (completo && !evento.repeat) seguir();
  } else return;
  evento.preventDefault();
}
