/*
 * Writes a patch to a product and leaves a trace of it. The write goes first, and a refusal stops
 * everything, so no movement or note exists for a change that was not made.
 */
import type { Producto } from '../../../base/tipos/catalogo.ts';
import type { ValorTienda } from '../../../state/tienda/tienda.ts';
import { apuntarCambioDelAsistente } from '../apuntarCambio.ts';
import type { ManejadorCampo } from '../tipos.ts';

export type DeProducto<V> = ManejadorCampo<Producto, V>;

interface Cambio {
  campo: string;
  antes: string | number;
  despues: string | number;
  sensible?: boolean;
}

/** Escribe en el producto y deja dicho qué cambió; nada si la tienda no quiso. */
export function cambiarProducto(
  tienda: ValorTienda,
  { id, nombre }: Producto,
  parche: Partial<Producto>,
  { campo, sensible, ...cambio }: Cambio,
): boolean {
  if (!tienda.actualizarProducto(id, parche)) return false;
  // Both records share these texts. `nombre` is the product's name before the patch.
  const [antes, despues] = [String(cambio.antes), String(cambio.despues)];
  tienda.registrarMovimiento({
    tipo: 'edicion',
    productoId: id,
    nombre,
    detalle: `${campo}: ${antes} → ${despues} (desde el asistente)`,
  });
  apuntarCambioDelAsistente(tienda, { productoId: id, nombre, campo, antes, despues, sensible });
  return true;
}
