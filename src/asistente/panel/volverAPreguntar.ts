import type { MouseEvent } from 'react';

/** El botón que se va se lleva el foco, y el mostrador se queda con él: lo que se dijera iría al ticket. */
export const volverAPreguntar = (): void =>
  document.querySelector<HTMLElement>('.chat-campo textarea')?.focus({ preventScroll: true });

/** Quien toca el panel le va a escribir, si no apretó nada ni está marcando un texto. */
export function alTocarElPanel({ target }: MouseEvent): void {
  const aprieta = target instanceof Element && target.closest('a, button, input, select, textarea');
  if (!aprieta && getSelection()?.isCollapsed !== false) volverAPreguntar();
}
