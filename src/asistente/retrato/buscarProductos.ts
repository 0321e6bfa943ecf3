import type { Producto } from '../../base/tipos/catalogo.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';

/**
 * Los productos de unos renglones, por pasos. `getProducto` es para uno solo: la primera vez recorre de corrido todo
 * el catálogo, y en una tienda grande eso detiene la página.
 */
export function* buscarProductos(
  { productos }: ValorTienda,
  renglones: readonly { productoId?: string | null }[],
): Generator<string, Map<string, Producto>> {
  const faltan = new Set(renglones.map(({ productoId }) => productoId));
  const hallados = new Map<string, Producto>();
  for (const producto of productos) {
    if (faltan.size === 0) break;
    if (faltan.delete(producto.id)) hallados.set(producto.id, producto);
    yield '';
  }
  return hallados;
}
