import { aMilesimas } from '../../base/dinero.ts';
import type { Cantidad, IdDe } from '../../base/tipos/comunes.ts';
import type { Promocion } from '../../base/tipos/promociones.ts';
import {
  type Cuentas,
  enElTicket,
  type LineaDePromo,
  loComprado,
  milesimas,
  sumarPorProducto,
  vecesQueCaben,
} from './ahorro.ts';
import { type BuscarProducto, productoDelPremio } from './promocion.ts';

export interface RegaloPromocion {
  productoId: IdDe<'producto'>;
  nombre: string;
  /** Lo que alcanza a regalarse, contando lo que ya está en el ticket. */
  cantidad: Cantidad;
  /** Lo que hay que agregar al ticket. */
  agregar: Cantidad;
  completo: boolean;
}

/** La existencia de un producto que ningún ticket tiene apartada. */
export type BuscarLibre = (productoId: IdDe<'producto'>) => Cantidad;

/** El regalo que entra solo al ticket; null si no hay o si el cliente mismo trae las piezas. */
export const regaloDePromocion = (
  promocion: Promocion,
  lineas: readonly LineaDePromo[],
  buscar: BuscarProducto,
  libre?: BuscarLibre | null,
): RegaloPromocion | null => contarRegalo(promocion, enElTicket(lineas), buscar, libre);

export function contarRegalo(
  promocion: Promocion,
  ticket: Cuentas,
  buscar: BuscarProducto,
  libre?: BuscarLibre | null,
): RegaloPromocion | null {
  const { premio, compra, tope } = promocion;
  const productoId = productoDelPremio(promocion);
  if (premio.forma !== 'extra' || premio.cobro !== 'gratis' || !productoId) return null;
  if (compra.some((c) => c.productoId === productoId)) return null;
  const porVez = milesimas(premio.cantidad);
  const tocan = vecesQueCaben(sumarPorProducto(loComprado(promocion)), ticket, tope) * porVez;
  if (!(porVez > 0 && tocan > 0)) return null;
  const presentes = ticket.get(productoId) ?? 0;
  // Se regala en juegos completos, y lo que ya está en el ticket ayuda a completarlos.
  const alcanzan = libre
    ? Math.floor((presentes + Math.max(0, aMilesimas(libre(productoId)))) / porVez) * porVez
    : tocan;
  const agregar = Math.max(0, Math.min(tocan, alcanzan) - presentes);
  const cubiertas = Math.min(tocan, presentes) + agregar;
  return {
    productoId,
    nombre: buscar(productoId)?.nombre ?? '',
    cantidad: cubiertas / 1000,
    agregar: agregar / 1000,
    completo: cubiertas === tocan,
  };
}
