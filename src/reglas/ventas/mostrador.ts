import { redondearCantidad } from '../../base/dinero.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad } from '../../base/tipos/comunes.ts';
import type { LineaTicket } from '../../base/tipos/ventas.ts';
import { unidadBaseProducto, unidadDe } from '../productos/unidades.ts';

export const tieneFormasDeVenta = ({ venta }: Pick<Producto, 'venta'>): boolean =>
  Array.isArray(venta?.formas) && venta.formas.length > 0;

/**
 * Antes de agregarlo hay que preguntar cuánto se lleva. El código de lo que va por pieza ya dice que es una, aunque
 * tenga otras formas; sin precio, esa saldría en $0.00.
 */
export const seEligeCuanto = (producto: Producto, { porCodigo = false } = {}): boolean =>
  producto.granel === true || (tieneFormasDeVenta(producto) && (!porCodigo || faltaPrecio(producto)));

/** Sin precio por unidad, ni el peso dice cuánto cobrar ni el dinero cuánto se lleva. */
export const faltaPrecio = ({ precio }: Pick<Producto, 'precio'>): boolean => !(precio > 0);

/** Cuánto sube o baja un renglón con cada "+" o "−". */
export function pasoDeCantidad(
  { forma }: Pick<LineaTicket, 'forma'>,
  producto: Pick<Producto, 'granel'> | null | undefined,
): Cantidad {
  if (forma && forma.cantidadBase > 0) return forma.cantidadBase;
  return producto?.granel ? 0.25 : 1;
}

/** Un paso menos quitaría el renglón. */
export const esUltimoPaso = (
  linea: Pick<LineaTicket, 'forma' | 'cantidad'>,
  producto: Pick<Producto, 'granel'> | null | undefined,
): boolean => redondearCantidad(linea.cantidad - pasoDeCantidad(linea, producto)) <= 0;

/** El renglón del último producto agregado, si sigue a precio normal; si no, el último del ticket. */
export function lineaDeLasTeclas(
  carrito: readonly LineaTicket[],
  ultimoAgregado: string | null,
): LineaTicket | null {
  const propias = carrito.filter((l) => !l.regaloDe);
  const suya = propias.findLast(
    (l) => l.productoId === ultimoAgregado && l.precioManual == null && l.montoFijo == null,
  );
  return suya ?? propias.at(-1) ?? null;
}

/** "/kg" después del precio de lo que se pesa; nada en lo que va por pieza. */
export function porUnidad(producto: Producto): string {
  const base = unidadBaseProducto(producto);
  return base === 'pieza' ? '' : `/${unidadDe(base).corta}`;
}
