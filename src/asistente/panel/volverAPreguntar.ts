import type { MouseEvent, PointerEvent } from 'react';

/** El botón que se va se lleva el foco, y el mostrador se queda con él: lo que se dijera iría al ticket. */
export const volverAPreguntar = (): void =>
  document.querySelector<HTMLElement>('.chat-campo textarea')?.focus({ preventScroll: true });

const estaEn = (target: EventTarget, cuales: string): boolean =>
  target instanceof Element && target.closest(cuales) !== null;

/** Quien toca el panel le va a escribir, si no apretó nada ni está marcando un texto. */
export const AL_TOCAR_EL_PANEL = {
  onClick({ target }: MouseEvent): void {
    if (!estaEn(target, 'a, button, input, select, textarea') && getSelection()?.isCollapsed !== false)
      volverAPreguntar();
  },
  /** Un botón apagado suelta el foco y no avisa del clic. */
  onPointerUp({ target }: PointerEvent): void {
    if (estaEn(target, 'button:disabled')) volverAPreguntar();
  },
};
