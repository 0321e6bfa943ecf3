/*
 * Decides how many units of a product somebody said arrived, were lost or were counted, or null
 * when the words speak of something else. cuantoLePaso rejects the pending text if it only tells
 * of other events, cuts limpio.ultimo into pieces, sets aside those that have not happened yet and
 * prefers those that do not speak of another event. What remains goes to cuantoDe, which makes the
 * final reading of the figure.
 */
import type { Producto } from '../../../base/tipos/catalogo.ts';
import { type Dicho, loPendiente } from '../../../reglas/palabras/dicho.ts';
import type { Resolucion } from '../../../reglas/palabras/resolverEntidad.ts';
import { textoParaBuscar } from '../../../reglas/palabras/textoBusqueda.ts';
import { LUEGO } from './contradicciones.ts';
import { diceCifras, sinPartes } from './deQueEsCadaCifra.ts';
import { cuantoDe } from './lecturas.ts';

/** Cómo se dice cada cosa que le pasa a la mercancía. */
const LE_PASO = {
  llego:
    /\b(?:(?:lleg|recib|resurt|reabast|entreg)\w*|traj(?:e|o|eron|imos)|compr(?:[aeo]|amos|aron|ar)|surt(?:[ei]|io|imos|ieron|ir))\b|\bal inventario\b|\bme (?:dejo|dejaron|mandaron)\b/,
  sePerdio:
    /\b(?:tir(?:[aeo]|amos|aron|ar)|romp\w*|rot[oa]s?|caduc\w*|venci\w*|pudri\w*|podrid\w*|merm(?:[aeo]s?|aron)|robaron|perdi\w*|quebr\w*|falt\w+|aplast\w*|ca(?:yo|yeron|en))\b|\ba perder\b/,
  seConto: /\b(?:cont|qued)\w*|\b(?:pese|pesa|pesan|hay|tengo|son|sobran)\b/,
  seVende:
    /\b(?:(?:da|de|po?n|echa|cobra|vende|agrega|pasa)(?:me|le)|cobra|agrega|ech[ae]|vend(?:[ei]|io|imos|ieron|er)|ticket)\b/,
  sePide: /\b(?:pedi|pedimos|pid[aei]\w*|encarg\w*)\b/,
  seEsperaba: /\b(?:sistema|deber?ia\w*|habia|siempre|quiero tener)\b/,
} as const;

type LoQuePaso = 'llego' | 'sePerdio' | 'seConto';

/** "Llegaron 14" y "dame 14" no quieren decir que haya 14: lo demás se iría a merma. */
export function hablaDeOtraCosa(que: LoQuePaso, dicho: string): boolean {
  const texto = textoParaBuscar(dicho);
  // Both halves are needed: a text that names no event, like a bare "14", is not something else,
  // nor is one that names the asked event beside another. For 'llego', "dame 14" gives true and
  // "pedi 20 y llegaron 18" gives false.
  return !LE_PASO[que].test(texto) && Object.values(LE_PASO).some((forma) => forma.test(texto));
}

const NO_PASO =
  /\bno (?:se |me |nos )*(?:ha |han )?(?:lleg|traj|surt|entreg|recib|dej|romp|caduc)\w*|\b(?:va|van) a (?:llega|trae|veni|surti|entrega)r|\bcasi\b/;
const VA_A_PASAR = /\b(?:llegan?|traen?|vienen?|surten?|entregan?)\b/;

function todaviaNo(dicho: string): boolean {
  const texto = textoParaBuscar(dicho);
  // "llegan 20" alone counts as happening now; it is left for later only beside a word that LUEGO
  // recognises. A match of NO_PASO is enough by itself.
  return NO_PASO.test(texto) || (LUEGO.test(texto) && VA_A_PASAR.test(texto));
}

/** En "pedí 20 y llegaron 18" llegaron 18, y en "mañana llegan 20", ninguno. */
export function cuantoLePaso(
  que: LoQuePaso,
  cual: Resolucion<Producto>,
  valor: unknown,
  limpio: Dicho | null,
  dicho: Dicho | null,
): number | null {
  // Without words there are no pieces to weigh, so the value goes straight to cuantoDe.
  if (!limpio || !dicho) return cuantoDe(cual, valor, limpio, dicho);
  if (hablaDeOtraCosa(que, loPendiente(dicho))) return null;
  // A comma right before a digit does not cut, so "1,500" stays one figure.
  const partes = limpio.ultimo.split(/[,;](?!\d)|\b(?:y|pero)\b/);
  const quePasaron = partes.filter((parte) => !todaviaNo(parte));
  const deEso = quePasaron.filter((parte) => !hablaDeOtraCosa(que, parte));
  // In "llegó el pan, son 12" the second piece sounds like a count and drops out of deEso, which
  // is left without a figure. Going back to quePasaron recovers the 12.
  const valen = diceCifras(deEso) ? deEso : quePasaron;
  const sobran = partes.filter((parte) => !valen.includes(parte));
  return cuantoDe(cual, valor, sinPartes(limpio, sobran), dicho);
}
