import type { Dicho } from '../../../reglas/palabras/dicho.ts';
import { numerosEnPalabras } from '../../../reglas/palabras/numerosEnPalabras.ts';
import { textoParaBuscar } from '../../../reglas/palabras/textoBusqueda.ts';

/** Cuando el modelo entendió lo contrario de lo que se dijo. */

const SUBE = /\b(?:sub|aument|increment)\w*/;
const BAJA = /\b(?:baj|rebaj|reduc|quit|descu?ent|descont)\w*/;

/** Si una cifra se dijo como "a 20", que es en cuánto queda; sin decirse en ese mensaje, nada. */
function seDijoComoPrecio(texto: string, cifra: number): boolean | undefined {
  const palabras = texto.split(' ');
  const entero = Math.trunc(Math.abs(cifra));
  const enLetras = numerosEnPalabras(palabras).find(({ total }) => total === entero)?.desde ?? -1;
  const lugar = Math.max(enLetras, palabras.lastIndexOf(String(entero)));
  return lugar < 0 ? undefined : ['a', 'en'].includes(palabras[lugar - 1] ?? '');
}

/** "Súbele 2" no es "ponla a 2", ni "bájale 2" es subirle. */
export function contradiceElPrecioDicho(cifra: number, esAjuste: boolean, dicho: Dicho | null): boolean {
  const texto = textoParaBuscar(dicho?.ultimo);
  const sube = SUBE.test(texto);
  if (sube === BAJA.test(texto)) return false;
  const esPrecio = seDijoComoPrecio(texto, cifra);
  return esAjuste ? esPrecio === true || cifra > 0 !== sube : esPrecio === false;
}

const QUITA = /\b(?:quit|borr|elimin)\w*/;
const AGREGA = /\b(?:dame|deme|agreg\w*|pon\w*|ech\w*|sum\w*)\b/;
const VACIA = /\b(?:vaci\w*|limpi\w*|cancel\w*|tod[oa]s?|de cero|(?:el|este) ticket|la venta)\b/;

/** Agregar lo que se pidió quitar se cobraría. */
export function quitaDelTicket(quitar: unknown, dicho: Dicho | null): boolean {
  const texto = textoParaBuscar(dicho?.ultimo);
  return QUITA.test(texto) || (quitar === true && !AGREGA.test(texto));
}

/** Quitar una cosa no es vaciar el ticket. */
export const vaciaElTicket = (vaciar: unknown, dicho: Dicho | null): boolean =>
  vaciar === true && (!dicho || VACIA.test(textoParaBuscar(dicho.ultimo)));

const SE_ARREPINTIO =
  /^(?:(?:no|ay|bueno|pues|ah|oye|perdon) )*(?:mejor no|siempre no|no gracias|dej[ae]l[oa](?: asi)?|olvidal[oa]|cancelal[oa]|no l[oa] hagas|no hagas nada)(?: (?:asi|gracias|por favor|porfa))*$/;

/** "Mejor no": lo que se había pedido antes ya no se quiere. */
export const seArrepintio = (dicho: Dicho | null): boolean =>
  SE_ARREPINTIO.test(textoParaBuscar(dicho?.ultimo));
