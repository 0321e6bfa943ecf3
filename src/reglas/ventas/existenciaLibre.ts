import { aMilesimas, redondearCantidad } from '../../base/dinero.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, IdDe } from '../../base/tipos/comunes.ts';
import type { Baja } from '../../base/tipos/existencias.ts';
import type { LineaTicket, TicketEnEspera } from '../../base/tipos/ventas.ts';
import { bajaActiva, repartoDeBaja } from '../existencias/bajas.ts';

/** Por producto, cuánto llevan unos renglones. */
export function cantidadesDe(
  lineas: Iterable<Pick<LineaTicket, 'productoId' | 'cantidad'>>,
): Map<string, Cantidad> {
  const cantidades = new Map<string, Cantidad>();
  for (const { productoId, cantidad } of lineas) {
    cantidades.set(productoId, redondearCantidad((cantidades.get(productoId) ?? 0) + cantidad));
  }
  return cantidades;
}

/** Lo que apartan los tickets en espera, incluido el segundo en pantalla. */
export const cantidadesEnEspera = (espera: readonly TicketEnEspera[]): Map<string, Cantidad> =>
  cantidadesDe(espera.flatMap((t) => t.lineas));

/** Lo que ya está comprometido en el mostrador. */
export interface Mostrador {
  /** Los renglones que se muestran, con sus regalos. */
  carrito: readonly LineaTicket[];
  enEspera: ReadonlyMap<string, Cantidad>;
  fueraDeVenta: ReadonlySet<string>;
  bajas: readonly Baja[];
}

type EnTickets = Pick<Mostrador, 'carrito' | 'enEspera'>;

/** Lo que los tickets llevan de un producto, sin contar quizá un renglón. */
export function cantidadEnTickets(
  productoId: IdDe<'producto'>,
  { carrito, enEspera }: EnTickets,
  exceptoUid: string | null = null,
): Cantidad {
  let milesimas = aMilesimas(enEspera.get(productoId) ?? 0);
  for (const linea of carrito) {
    if (linea.productoId === productoId && linea.uid !== exceptoUid) milesimas += aMilesimas(linea.cantidad);
  }
  return milesimas / 1000;
}

const loQueQueda = (hay: Cantidad, tomado: Cantidad): Cantidad =>
  Math.max(0, redondearCantidad(hay - tomado));

export const stockLibre = (
  producto: Pick<Producto, 'id' | 'stock'> | null | undefined,
  enTickets: EnTickets,
  exceptoUid: string | null = null,
): Cantidad =>
  producto ? loQueQueda(producto.stock, cantidadEnTickets(producto.id, enTickets, exceptoUid)) : 0;

/** Lo que el mostrador todavía puede vender: lo libre, menos lo que una baja dejó guardado. */
export function disponible(
  producto: Pick<Producto, 'id' | 'stock'> | null | undefined,
  mostrador: Mostrador,
  exceptoUid: string | null = null,
): Cantidad {
  if (!producto || mostrador.fueraDeVenta.has(producto.id)) return 0;
  const libre = stockLibre(producto, mostrador, exceptoUid);
  const baja = bajaActiva(mostrador.bajas, producto.id);
  return baja ? loQueQueda(libre, repartoDeBaja(producto.stock, baja).guardado) : libre;
}
