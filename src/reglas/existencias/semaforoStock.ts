import type { Producto } from '../../base/tipos/catalogo.ts';
import type { ConfigTienda } from '../../base/tipos/config.ts';

export type NivelDeStock = 'agotado' | 'bajo' | 'moderado' | 'bueno';

export interface SemaforoDeStock {
  nivel: NivelDeStock;
  /** De la paleta en uso. */
  color: string;
  texto: string;
}

/** Cuánto hay de un producto, contra lo que la tienda considera poco. */
export function semaforoStock(
  { stock }: Pick<Producto, 'stock'>,
  { rojo, amarillo }: Pick<ConfigTienda['inventario'], 'rojo' | 'amarillo'>,
): SemaforoDeStock {
  if (stock <= 0) return { nivel: 'agotado', color: 'var(--danger)', texto: 'Agotado' };
  if (stock <= rojo) return { nivel: 'bajo', color: 'var(--danger)', texto: `${rojo} o menos` };
  if (stock <= amarillo) return { nivel: 'moderado', color: 'var(--warn)', texto: 'Va bajando' };
  return { nivel: 'bueno', color: 'var(--accent)', texto: 'Bien surtido' };
}
