import { formatearPesos } from '../../base/formatos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import { esMedidaGranel, MEDIDAS_GRANEL, partesOfrecidas } from './preciosPorParte.ts';
import { unidadBaseProducto } from './unidades.ts';

/**
 * El mayoreo, el medio o el cuarto que a ese precio dejarían de tener sentido, y por qué; null si ninguno. Un producto
 * así ya no se puede guardar en su ventana.
 */
export function precioQueEstorba(producto: Producto, precio: Pesos | null): string | null {
  // Sin cambiarlo no se estorban más de lo que ya.
  if (precio === null || precio === producto.precio) return null;
  const { mayoreo, precioMedio: medio, precioCuarto: cuarto } = producto;
  const estorba = (cual: string, suyo: Pesos, otro: string) =>
    `${cual} está en ${formatearPesos(suyo)} y tiene que ser más barato que ${otro}. Cámbialo primero.`;
  if (mayoreo && mayoreo.precio >= precio) return estorba('El mayoreo', mayoreo.precio, 'el precio normal');
  const medida = unidadBaseProducto(producto);
  if (!esMedidaGranel(medida)) return null;
  const suyos = { medio, cuarto };
  const parte = partesOfrecidas(producto).find((id) => (suyos[id] ?? 0) >= precio);
  const { partes, singular } = MEDIDAS_GRANEL[medida];
  const { etiqueta = '' } = partes.find(({ id }) => id === parte) ?? {};
  return parte ? estorba(`El ${etiqueta.toLowerCase()}`, suyos[parte]!, `el ${singular} entero`) : null;
}
