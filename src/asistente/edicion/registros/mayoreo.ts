/*
 * Turns a spoken wholesale offer into a threshold and a price, null when it is to be removed, or
 * an error with guidance.
 */
import { redondearPesos } from '../../../base/dinero.ts';
import type { Mayoreo } from '../../../base/tipos/catalogo.ts';
import { cifrasEscritas, normalizarDicho, pideVaciar } from '../lectura.ts';
import type { Entendido } from '../tipos.ts';

const QUITAR = /\b(quit|ya no|sin mayoreo)/;
const DESDE = /(?:desde|a partir de|\bde|mas de|arriba de)\s*(?=\d)/;

/** "18 desde 12", "desde 12 a 18": a cuánto, y de cuántas en adelante. */
export function leerMayoreo(texto: string): Entendido<Mayoreo> {
  const dicho = normalizarDicho(texto);
  if (pideVaciar(dicho) || QUITAR.test(dicho)) return null;
  const frase = DESDE.exec(dicho);
  const cifras = cifrasEscritas(dicho);
  const [desde] = frase ? cifrasEscritas(dicho.slice(frase.index)) : [];
  if (desde === undefined || cifras.length < 2) {
    return { error: 'Dime el precio y desde cuántas piezas, por ejemplo «18 desde 12».' };
  }
  // The threshold is taken out wherever it stood, so what remains first is the price: "desde 12 a
  // 18" gives [12, 18], then [18].
  cifras.splice(cifras.indexOf(desde), 1);
  const precio = redondearPesos(cifras[0]!);
  return precio > 0 && desde > 1
    ? { desde, precio }
    : { error: 'El mayoreo va desde 2 piezas y con un precio mayor que cero.' };
}
