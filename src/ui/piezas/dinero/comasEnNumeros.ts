import { ponerValorNativo } from '../comunes/campos.ts';

/** El campo donde se está tecleando, si su punto fue una coma: todavía puede ser de miles. */
let conComa: HTMLInputElement | null = null;

/** Lo que se pega llega entero: aquí ya se ve cuáles comas son de miles. */
const sinComas = (pegado: string): string =>
  (/^\D*0*,/.test(pegado) ? pegado : pegado.replace(/,(?=\d{3}(?!\d))/g, '')).replace(',', '.');

/**
 * Un campo numérico se salta la coma, y "12,50" acabaría en 1250. Aquí es el punto; con tres cifras detrás separa miles:
 * "1,500". Detrás de un cero no hay miles: "0,250" son 250 gramos.
 */
function alEscribir(evento: InputEvent): void {
  const { target: campo, data } = evento;
  if (!(campo instanceof HTMLInputElement && campo.type === 'number')) return;
  if (data === ',') {
    evento.preventDefault();
    document.execCommand('insertText', false, '.');
    conComa = campo;
  } else if (data?.includes(',')) {
    evento.preventDefault();
    document.execCommand('insertText', false, sinComas(data));
  } else if (conComa === campo && /^\d$/.test(data ?? '') && /[1-9]\d*\.\d\d$/.test(campo.value)) {
    evento.preventDefault();
    conComa = null;
    ponerValorNativo(campo, campo.value.replace('.', '') + data);
  }
}

/** Quien marca lo escrito, mueve el cursor o se va del campo ya no sigue con la misma cifra. */
function alDejarla(evento: Event): void {
  if (!(evento instanceof KeyboardEvent && /^[\d,]$/.test(evento.key))) conComa = null;
}

export function atenderComas(): void {
  document.addEventListener('beforeinput', alEscribir);
  for (const tipo of ['keydown', 'pointerdown', 'focusout']) document.addEventListener(tipo, alDejarla, true);
}
