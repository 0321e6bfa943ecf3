/*
 * Goes through the ticket in order, keeping count of how much of each product is already taken,
 * and cuts each line to what remains. Earlier lines are served first. Lines whose product is
 * missing or withdrawn are removed, and every change leaves a note for the notice.
 */
import { redondearCantidad } from '../../base/dinero.ts';
import { escribirCantidad } from '../../base/formatos.ts';
import type { Cantidad } from '../../base/tipos/comunes.ts';
import type { LineaTicket } from '../../base/tipos/ventas.ts';
import type { BuscarProducto } from '../promociones/promocion.ts';
import { type CambioDeTicket, conCantidad, formasQueCaben, quitarDelTicket } from './ticket.ts';

const NOTAS_A_LA_VISTA = 3;

/**
 * El ticket abierto recortado a lo que hay, para cuando la existencia cambió por debajo: otra caja vendió,
 * se contó el estante, se dio de baja. Los mismos renglones si todo cabe.
 */
export function ajustarTicket(
  lineas: LineaTicket[],
  {
    buscar,
    enEspera,
    fueraDeVenta,
  }: {
    buscar: BuscarProducto;
    enEspera: ReadonlyMap<string, Cantidad>;
    fueraDeVenta: ReadonlySet<string>;
  },
): CambioDeTicket {
  // A copy, because the loop adds to it and `enEspera` belongs to the caller.
  const contado = new Map(enEspera);
  const notas: string[] = [];
  let quedan = lineas;
  for (const linea of lineas) {
    const { productoId, cantidad } = linea;
    const producto = buscar(productoId);
    if (!producto || fueraDeVenta.has(productoId)) {
      quedan = quitarDelTicket(quedan, linea.uid);
      notas.push(producto ? `${producto.nombre} (ya no se vende)` : 'un producto que ya no existe');
      continue;
    }
    const llevan = contado.get(productoId) ?? 0;
    const hay = Math.max(0, redondearCantidad(producto.stock - llevan));
    const base = linea.forma?.cantidadBase ?? 0;
    // With a stock of 10 and 4 on hold, a line of 5 fits and leaves 1, so a second line of 3 is
    // cut to 1. Lines sold by form are cut through `formasQueCaben`, which takes the form's base
    // into account.
    const cabe = cantidad <= hay ? cantidad : base > 0 ? formasQueCaben(hay, base) : hay;
    contado.set(productoId, redondearCantidad(llevan + cabe));
    if (cabe === cantidad) continue;
    quedan = conCantidad(quedan, linea, cabe);
    notas.push(`${producto.nombre} (${hay > 0 ? `quedan ${escribirCantidad(hay)}` : 'ya no queda'})`);
  }
  // Only the first three notes are shown; the remaining lines are adjusted all the same.
  const vistas = notas.slice(0, NOTAS_A_LA_VISTA).join(', ');
  return { lineas: quedan, aviso: vistas ? `El ticket se ajustó a lo que hay: ${vistas}.` : null };
}
