/*
 * Carries out on the store a ticket change already worked out in a TicketDerivado, and turns the
 * outcome into a message. moverTicket deals first with the actions on the whole ticket, which need
 * no product, then looks the product up and hands over to quitar, agregar or cambiar. Those three
 * read tienda.carrito again after their call, so they depend on the same tienda object showing the
 * change at once.
 */
import { redondearCantidad } from '../../base/dinero.ts';
import { escribirCantidad, formatearPesos } from '../../base/formatos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { noSeHizo, type ResultadoFlujo, seHizo } from '../../ui/compartido/guiado/tipos.ts';
import { cuantoDe, lineaSuelta, lineasDe, type TicketDerivado } from './leerTicket.ts';

/**
 * La caja no contesta si hizo, recortó o rechazó un cambio de renglones: después de pedírselo se mira el ticket, y se
 * dice lo que hay.
 */

const NO_SE_MOVIO = noSeHizo('No pude mover el ticket: revísalo en la caja.');

const listo = (que: string): ResultadoFlujo =>
  seHizo(`Listo: ${que}`, { modulo: 'pos', etiqueta: 'Punto de venta' });

/**
 * Adds up every line of the product, so units that land on a new line or on an existing one are
 * measured alike.
 */
const cuantoLleva = (tienda: ValorTienda, { id }: Producto): number =>
  lineasDe(tienda.carrito, id).reduce((suma, { cantidad }) => suma + cantidad, 0);

function agregar(tienda: ValorTienda, p: Producto, { forma, pesos, precio, n }: TicketDerivado) {
  const antes = cuantoLleva(tienda, p);
  // A form goes in one call at a time, each adding cantidadBase units. For n = 2 and a base of 6,
  // entro is 12 and 12 / 6 reports 2 forms; if only one got in, 6 / 6 reports 1.
  if (forma) for (let i = 0; i < n; i++) tienda.agregar(p, forma.cantidadBase, { forma });
  else tienda.agregar(p, n, pesos > 0 ? { montoFijo: pesos } : { precioManual: precio });
  const entro = redondearCantidad(cuantoLleva(tienda, p) - antes);
  if (entro <= 0) return NO_SE_MOVIO;
  const cuanto = cuantoDe(redondearCantidad(entro / (forma?.cantidadBase ?? 1)), forma);
  // The money is mentioned only when the full n went in; after a partial addition the amount would
  // no longer match the quantity.
  const loAgregado = pesos > 0 && entro === n ? `${formatearPesos(pesos)} (${cuanto})` : cuanto;
  return listo(`${loAgregado} de ${p.nombre} en el ticket. Cóbralo en la caja.`);
}

function quitar(tienda: ValorTienda, p: Producto) {
  for (const { uid } of lineasDe(tienda.carrito, p.id)) tienda.quitarLinea(uid, 'Quitado por el asistente');
  return lineasDe(tienda.carrito, p.id).length > 0 ? NO_SE_MOVIO : listo(`${p.nombre} salió del ticket.`);
}

/** El renglón suelto queda en otra cantidad o a otro precio. */
function cambiar(tienda: ValorTienda, p: Producto, { accion, n, precio }: TicketDerivado) {
  const antes = lineaSuelta(lineasDe(tienda.carrito, p.id));
  if (!antes) return noSeHizo(`${p.nombre} ya no está en el ticket, así que no toqué nada.`);
  if (accion === 'precio') tienda.setPrecioManual(antes.uid, precio);
  else tienda.setCantidad(antes.uid, n);
  // Found by uid, because the product may have other lines in the ticket that this change must not
  // be judged by.
  const ahora = tienda.carrito.find(({ uid }) => uid === antes.uid);
  if (accion === 'precio')
    return ahora?.precioManual === precio
      ? listo(`${p.nombre} quedó a ${formatearPesos(precio)} c/u en este ticket.`)
      : NO_SE_MOVIO;
  // Any quantity other than the old one counts as done, and the message gives the real figure:
  // asking for 10 from 2 and getting 6 says 6. The first comparison covers asking for the quantity
  // it already had.
  return ahora && (ahora.cantidad === n || ahora.cantidad !== antes.cantidad)
    ? listo(`${p.nombre} quedó en ${escribirCantidad(ahora.cantidad)} en el ticket.`)
    : NO_SE_MOVIO;
}

export function moverTicket(tienda: ValorTienda, d: TicketDerivado): ResultadoFlujo {
  const { accion } = d;
  if (accion === 'esperar')
    return tienda.ponerEnEspera() ? listo('el ticket quedó en espera. Lo retomas en la caja.') : NO_SE_MOVIO;
  if (accion === 'retomar')
    return tienda.retomarEspera() ? listo('el ticket en espera volvió a la caja.') : NO_SE_MOVIO;
  if (accion === 'vaciar') {
    tienda.limpiarCarrito();
    return tienda.carrito.length === 0 ? listo('el ticket quedó vacío.') : NO_SE_MOVIO;
  }
  // The product in d dates from when the figures were derived, so it is fetched again by id in
  // case it is gone.
  const p = d.p && tienda.getProducto(d.p.id);
  if (!p) return noSeHizo('Ya no encuentro ese producto, así que no toqué el ticket.');
  if (accion === 'quitar') return quitar(tienda, p);
  return accion === 'agregar' ? agregar(tienda, p, d) : cambiar(tienda, p, d);
}
