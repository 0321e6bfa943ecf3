import { trasPintar } from '../comunes/trasPintar.ts';

/** A dónde va el cursor cuando se acabe de pintar lo que alguien mira. */
let enCamino: HTMLElement | null = null;

/** Quien busca dónde dejar el cursor no tiene que buscarle lugar. */
export const hayFocoEnCamino = (): boolean => enCamino?.isConnected === true;

/** También lo llama la tecla que se adelanta: así ya se escribe donde toca. */
export function llevarCursor(): void {
  const campo = enCamino;
  enCamino = null;
  // Si alguien ya tocó otra cosa, ahí se queda.
  if (document.activeElement === document.body) campo?.focus({ preventScroll: true });
}

/**
 * Lleva el cursor a un campo un cuadro después de que se va la capa que lo tenía. Moverlo acomoda la página otra vez, y
 * quien la cerró está esperando lo de abajo.
 */
export function enfocarAlPintar(campo: HTMLElement): void {
  enCamino = campo;
  // Quitar del documento el campo que tiene el cursor también acomodaría la página.
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
  trasPintar(llevarCursor);
}
