import type { KeyboardEvent } from 'react';

export type CampoDeTexto = HTMLInputElement | HTMLTextAreaElement;

export const esCampoDeTexto = (elemento: unknown): elemento is CampoDeTexto =>
  elemento instanceof HTMLInputElement || elemento instanceof HTMLTextAreaElement;

/** Si lo que se teclee ahí se escribe. */
export const esCampoEditable = (elemento: Element | null = document.activeElement): boolean =>
  esCampoDeTexto(elemento) ||
  elemento instanceof HTMLSelectElement ||
  (elemento instanceof HTMLElement && elemento.isContentEditable);

/** Cambia el campo como si la persona lo hubiera escrito: la pantalla que lo controla se entera. */
export function ponerValorNativo(campo: CampoDeTexto, valor: string): void {
  if (!campo.isConnected || campo.value === valor) return;
  // La asignación normal pasa por React, que la daría por suya y no avisaría.
  const prototipo = campo instanceof HTMLInputElement ? HTMLInputElement : HTMLTextAreaElement;
  Object.getOwnPropertyDescriptor(prototipo.prototype, 'value')?.set?.call(campo, valor);
  campo.dispatchEvent(new Event('input', { bubbles: true }));
}

/** Enter en un buscador marca lo primero que encontró; lo escrito queda elegido, para buscar lo que sigue. */
export const marcarConEnter =
  (marcar: (() => void) | undefined) =>
  (evento: KeyboardEvent<HTMLInputElement>): void => {
    if (evento.key !== 'Enter' || !evento.currentTarget.value.trim()) return;
    evento.preventDefault();
    marcar?.();
    evento.currentTarget.select();
  };

/**
 * Un código leído queda marcado en el buscador: lo que se teclee después lo reemplaza. El cursor no va a él, para que las
 * teclas que cambian de sección sigan sirviendo; el botón que lo tuviera lo suelta, porque el Enter que sigue es de lo
 * leído.
 */
export function buscarLoLeido(buscador: HTMLInputElement | null, codigo: string): void {
  if (!buscador) return;
  if (document.activeElement instanceof HTMLElement && !esCampoEditable()) document.activeElement.blur();
  ponerValorNativo(buscador, codigo);
  buscador.setSelectionRange(0, codigo.length);
}
