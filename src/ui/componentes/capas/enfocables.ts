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
