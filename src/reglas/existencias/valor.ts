import { leerNumero, pesosPorCantidad, sumarPesos } from '../../base/dinero.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Pesos } from '../../base/tipos/comunes.ts';
import type { Merma } from '../../base/tipos/existencias.ts';

/** Lo que costó esa cantidad; 0 si no se sabe el costo. La merma se valúa así, nunca a precio de venta. */
export function costoDeCantidad(
  producto: Partial<Pick<Producto, 'costo'>> | null | undefined,
  cantidad: Cantidad,
): Pesos {
  const costo = leerNumero(producto?.costo) ?? 0;
  return costo > 0 ? pesosPorCantidad(costo, cantidad) : 0;
}

/** A cómo se vendería esa cantidad a precio de lista. */
export const precioDeCantidad = (
  producto: Partial<Pick<Producto, 'precio'>> | null | undefined,
  cantidad: Cantidad,
): Pesos => pesosPorCantidad(producto?.precio, cantidad);

/** Lo que costó lo que sigue en el estante. Lo que se vendió sin haber no le resta a nada. */
export const dineroParado = (producto: Pick<Producto, 'stock' | 'costo'>): Pesos =>
  costoDeCantidad(producto, Math.max(0, producto.stock));

export const perdidoEn = (mermas: readonly Merma[]): Pesos => sumarPesos(mermas.map((m) => m.perdida));
