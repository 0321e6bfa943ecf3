/*
 * Turns a typed request about cash denominations into the new list to store, or into an error to
 * show. Numbers in the text become pesos and are checked against the known denominations; then the
 * verbs decide whether they are removed, added or taken as the whole list. The result follows the
 * order of VALORES_DE_DENOMINACION, whatever order was typed.
 */
import { redondearPesos } from '../../../base/dinero.ts';
import type { Pesos } from '../../../base/tipos/comunes.ts';
import {
  etiquetaDenominacion,
  VALORES_DE_DENOMINACION,
} from '../../../reglas/configuracion/denominaciones.ts';
import { cifrasEscritas, normalizarDicho } from '../lectura.ts';
import type { Entendido } from '../tipos.ts';

/**
 * The lookahead keeps a word that merely begins with c from counting as cents: «5 cajas» matches
 * just the 5.
 */
const CON_SU_UNIDAD = /[\d.,]*\d(?:\s*(?:centavos?|cts?|¢|c)(?![a-z]))?/g;
const QUITAR = /\b(quit|sin|saca|elimin|ya no|nunca)/;
const AGREGAR = /\b(agreg|pon|anad|suma|incluy|tambien|mete)/;

const noExiste = (valor: Pesos): string =>
  `No existe ${valor >= 1 ? 'el billete o moneda de' : 'la moneda de'} ${etiquetaDenominacion(valor)}.`;

/** "Quita el de 1000", "agrega la de 50 centavos", o la lista entera. */
export function leerDenominaciones(texto: string, actuales: readonly Pesos[]): Entendido<Pesos[]> {
  const dicho = normalizarDicho(texto);
  const nombradas = (dicho.match(CON_SU_UNIDAD) ?? []).map((una) => {
    const [cifra = 0] = cifrasEscritas(una);
    // A unit after the digits means cents: «50 centavos» gives 50 / 100 = 0.5, while a bare 50
    // stays 50.
    return redondearPesos(/[^\d.,\s]/.test(una) ? cifra / 100 : cifra);
  });
  if (nombradas.length === 0) {
    return { error: 'Dime qué billetes o monedas: «quita el de 1000», «agrega la de 50 centavos».' };
  }
  const rara = nombradas.find((valor) => !VALORES_DE_DENOMINACION.includes(valor));
  if (rara !== undefined) return { error: noExiste(rara) };

  const seQuedan = (valor: Pesos) => {
    // Removal is tested first, so it wins when both kinds of verb appear.
    if (QUITAR.test(dicho)) return actuales.includes(valor) && !nombradas.includes(valor);
    return nombradas.includes(valor) || (AGREGAR.test(dicho) && actuales.includes(valor));
  };
  const quedan = VALORES_DE_DENOMINACION.filter(seQuedan);
  return quedan.length > 0
    ? quedan
    : { error: 'Tiene que quedar al menos un billete o moneda para contar el cajón.' };
}
