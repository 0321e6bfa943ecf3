import { queSeEscribe } from '../dinero/teclearCifra.ts';

const ENFOCABLES =
  'a[href],button,input,select,textarea,summary,[tabindex]:not([tabindex="-1"]),[contenteditable="true"]';
export const PARA_ESCRIBIR = 'input:not([type="checkbox"],[type="radio"]),textarea';

const puedeTomarFoco = (elemento: Element): elemento is HTMLElement =>
  !elemento.matches(':disabled,[tabindex="-1"]') &&
  !elemento.closest('[inert]') &&
  (elemento.checkVisibility?.() ?? true);

/** Por donde pasa Tab, en orden. */
export const enfocables = (lugar: Element, cuales: string = ENFOCABLES): HTMLElement[] =>
  [...lugar.querySelectorAll(cuales)].filter(puedeTomarFoco);

/** Lo que sigue con Tab, o lo de antes con Shift; en la orilla, nada. */
export function siguienteConTab(lugar: Element, atras: boolean): HTMLElement | undefined {
  const lista = enfocables(lugar);
  const desde = document.activeElement ?? lugar;
  const hacia = atras ? Node.DOCUMENT_POSITION_PRECEDING : Node.DOCUMENT_POSITION_FOLLOWING;
  const sigue = (otro: Element) => (desde.compareDocumentPosition(otro) & hacia) !== 0;
  return atras ? lista.findLast(sigue) : lista.find(sigue);
}

/** Con lo escrito marcado, como llega Tab. */
export function llegarConTab(lugar: HTMLElement | undefined): void {
  lugar?.focus();
  if (lugar instanceof HTMLInputElement) lugar.select();
}

/** El cursor llega solo. Una cifra queda marcada: lo que se teclee la cambia, en lugar de pegársele. */
export function regresarCursor(lugar: HTMLElement | null | undefined): void {
  lugar?.focus({ preventScroll: true });
  if (lugar && queSeEscribe(lugar)) (lugar as HTMLInputElement).select();
}
