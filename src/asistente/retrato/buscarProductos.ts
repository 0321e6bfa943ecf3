/*
 * Finds the products of some lines in a single pass over the catalogue, yielding after each
 * product and stopping once every id has turned up.
 */
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { IdDe } from '../../base/tipos/comunes.ts';
import type { Momento } from './momento.ts';

/** Los productos de unos renglones, por pasos. */
export function* buscarProductos(
  { productos }: Pick<Momento, 'productos'>,
  renglones: readonly { productoId?: IdDe<'producto'> | null }[],
): Generator<string, Map<string, Producto>> {
  // Repeated ids collapse into one. Each is crossed off when found; a null id matches no product,
  // so the pass then runs to the end.
  const faltan = new Set(renglones.map(({ productoId }) => productoId));
  const hallados = new Map<string, Producto>();
  for (const producto of productos) {
    if (faltan.size === 0) break;
    if (faltan.delete(producto.id)) hallados.set(producto.id, producto);
    yield '';
  }
  return hallados;
}
