import { leerNumero } from '../../base/dinero.ts';
import type { ClaveDia } from '../../base/fechas.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { IdDe } from '../../base/tipos/comunes.ts';
import type { Promocion } from '../../base/tipos/promociones.ts';
import { unidadBaseProducto } from '../productos/unidades.ts';
import { DIAS_AVISO_PROMO } from './opciones.datos.ts';

/** El producto con ese id. Quien llama ya lo tiene a la mano: aquí no se recorre el catálogo. */
export type BuscarProducto = (id: IdDe<'producto'>) => Producto | null | undefined;

export const promocionVacia = (id: string, hoy: ClaveDia): Promocion => ({
  id,
  nombre: '',
  pausada: false,
  creada: hoy,
  compra: [{ productoId: null, cantidad: '1' }],
  premio: {
    forma: 'extra',
    productoId: null,
    cantidad: '1',
    cobro: 'gratis',
    pct: '',
    precio: '',
    rebaja: 'pct',
    total: '',
  },
  tope: { limitada: false, veces: '1' },
  cuando: { repite: 'no', dias: [], semana: [], desde: hoy, horario: { on: false, de: '', a: '' } },
  avisos: { inicio: { on: true, dias: DIAS_AVISO_PROMO }, fin: { on: true, dias: DIAS_AVISO_PROMO } },
});

/** Un porcentaje que rebaja sin regalar. */
export const esDescuento = (escrito: string): boolean => {
  const pct = leerNumero(escrito);
  return pct !== null && pct > 0 && pct < 100;
};

/** Lo que se lleva de más: el producto elegido o, si no hay, el primero que compra. */
export const productoDelPremio = ({ premio, compra }: Promocion): string | null =>
  premio.productoId || compra[0]?.productoId || null;

/**
 * Los productos que la promoción toca. Con una rebaja, el del premio pudo quedar de cuando se eligió
 * "Algo más": no cuenta, o cargaría con un descuento que no es suyo.
 */
export function productosDePromocion(promocion: Promocion): string[] {
  const ids = promocion.compra.map((c) => c.productoId ?? '');
  if (promocion.premio.forma === 'extra') ids.push(productoDelPremio(promocion) ?? '');
  return [...new Set(ids)];
}

/** Un descuento sin tope en lo que se pesa vale para todo lo que lleve, mucho o poco: no va por veces. */
export const rebajaTodoElPeso = ({ premio, tope, compra }: Promocion, buscar: BuscarProducto): boolean =>
  premio.forma === 'rebaja' &&
  premio.rebaja === 'pct' &&
  !tope.limitada &&
  compra.some((c) => unidadBaseProducto(buscar(c.productoId ?? '')) !== 'pieza');

/** Diez gramos: el descuento es para todo lo que se lleve, también para un cuarto de kilo. */
export const CUALQUIER_PESO = '0.01';

/** Lo menos que se compra de lo primero: uno, o cualquier peso si se le hace un descuento. */
export const loMenos = (promocion: Promocion, buscar: BuscarProducto): string =>
  rebajaTodoElPeso({ ...promocion, compra: promocion.compra.slice(0, 1) }, buscar) ? CUALQUIER_PESO : '1';

/** Lo que compra el cliente, con lo menos de lo primero si nadie dijo otra cosa: decía `era`. */
export function desdeLoMenos(promocion: Promocion, buscar: BuscarProducto, era = '1'): Promocion['compra'] {
  const cantidad = loMenos(promocion, buscar);
  return promocion.compra.map((c, i) => (i === 0 && c.cantidad === era ? { ...c, cantidad } : c));
}

/**
 * El descuento vale en cualquier peso; si se cambió por algo que va por veces, se cuenta desde uno. Así se ve y se guarda, y
 * lo escrito no cambia: al regresar al descuento sigue ahí, y lo que otra caja le haga a la compra no se pisa.
 */
export const porVecesDesdeUno = (promocion: Promocion, buscar: BuscarProducto): Promocion =>
  promocion.premio.pct
    ? { ...promocion, compra: desdeLoMenos(promocion, buscar, CUALQUIER_PESO) }
    : promocion;

/** La misma promoción en cada producto: compra de ese producto y se lleva del mismo. */
export function promosPorProducto(
  plantilla: Promocion & { varios?: readonly string[] },
  productoIds: readonly string[],
  nuevoId: () => string,
  buscar: BuscarProducto,
): Promocion[] {
  const { varios: _, ...promocion } = plantilla;
  const cantidad = promocion.compra[0]?.cantidad || '1';
  return productoIds.map((productoId) => {
    const suya: Promocion = {
      ...promocion,
      id: nuevoId(),
      compra: [{ productoId, cantidad }],
      premio: { ...promocion.premio, productoId: null },
    };
    // Entre ellos puede haber piezas y kilos.
    return { ...suya, compra: desdeLoMenos(suya, buscar) };
  });
}
