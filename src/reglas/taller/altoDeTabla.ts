import { ALTO_RENGLON } from '../../base/hoja/medidas.ts';
import { LIENZO, TAMANOS_ELEMENTO } from './catalogos.datos.ts';
import { ALTO_TITULO_ELEMENTO } from './papel/geometria.ts';
import { renglonesDeTabla } from './series.ts';
import type { ElementoLienzo } from './tipos.ts';

/** Entre un elemento y el de abajo. */
export const AIRE = 2;

/** Con su encabezado y su total. */
const RENGLONES_FIJOS = 2;

/**
 * La tabla, tan alta como lo que lleva: si no, de un mes se verían los primeros nueve días. Crece hasta lo que tenga
 * debajo o hasta donde termina la hoja, y quien la estiró decide.
 */
export function conAltoParaSusRenglones(
  el: ElementoLienzo,
  elementos: readonly ElementoLienzo[],
  ahora: Date,
): ElementoLienzo {
  const deNueva = TAMANOS_ELEMENTO.tabla.h;
  if (el.tipo !== 'tabla' || (el.h !== deNueva && el.h !== el.altoDado)) return el;
  const titulo = el.mostrarTitulo === false ? 0 : ALTO_TITULO_ELEMENTO;
  const pide = titulo + (renglonesDeTabla(el, ahora) + RENGLONES_FIJOS) * ALTO_RENGLON;
  const alto = Math.max(deNueva, Math.ceil(pide / LIENZO.unidad));
  const hasta = Math.min(
    (Math.floor(el.y / LIENZO.filas) + 1) * LIENZO.filas,
    ...elementos.filter((otro) => estaDebajo(otro, el)).map((otro) => otro.y - AIRE),
  );
  const h = Math.min(alto, Math.max(hasta - el.y, el.h));
  return { ...el, h, altoDado: h };
}

const estaDebajo = (otro: ElementoLienzo, { id, x, y, w, h }: ElementoLienzo): boolean =>
  otro.id !== id && otro.y >= y + h && otro.x < x + w && otro.x + otro.w > x;
