import type { ClaveDia } from '../../base/fechas.ts';
import type { IdDe } from '../../base/tipos/comunes.ts';
import type { Promocion } from '../../base/tipos/promociones.ts';
import { type EstadoPromocion, estadoDePromocion } from './calendario.ts';
import { productosDePromocion } from './promocion.ts';

/** Las promociones que hoy le tocan a un producto o, si hoy no hay, las que vienen. */
export function promocionesDeProducto(
  productoId: IdDe<'producto'>,
  promociones: readonly Promocion[],
  hoy: ClaveDia,
): Promocion[] {
  const suyas = promociones.filter((promo) => productosDePromocion(promo).includes(productoId));
  const en = (estado: EstadoPromocion['id']) =>
    suyas.filter((promo) => estadoDePromocion(promo, hoy).id === estado);
  const vigentes = en('vigente');
  return vigentes.length > 0 ? vigentes : en('programada');
}
