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

/**
 * Una cifra corta que es nada más un pedazo de su código o de su nombre ("Café 200 g"). No lo nombra: puede ser con cuánto
 * paga alguien a quien le falta abrir el cobro.
 */
export const esSoloUnaParte = (buscado: string, { nombre }: Pick<Producto, 'nombre'>): boolean =>
  /^\d{0,4}([.,]\d*)?$/.test(buscado) && buscado !== nombre;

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

/** El renglón que se agregó al último o, si ya no está, el que quedó hasta abajo. */
export function lineaDeLasTeclas(
  carrito: readonly LineaTicket[],
  uidUltimo: string | null,
): LineaTicket | null {
  const propias = carrito.filter((l) => !l.regaloDe);
  return propias.find((l) => l.uid === uidUltimo) ?? propias.at(-1) ?? null;
}

/** "/kg" después del precio de lo que se pesa; nada en lo que va por pieza. */
export function porUnidad(producto: Producto): string {
  const base = unidadBaseProducto(producto);
  return base === 'pieza' ? '' : `/${unidadDe(base).corta}`;
}
