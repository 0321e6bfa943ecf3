import { aMilesimas, redondearCantidad } from '../../base/dinero.ts';
import { formatearCantidad } from '../../base/formatos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, IdDe, Milisegundos, UnidadBase } from '../../base/tipos/comunes.ts';
import type { Baja, SalidaBaja } from '../../base/tipos/existencias.ts';

/** Productos que se dejaron de vender: qué parte de lo que queda está guardada y cuál sigue a la venta. */

export const bajaActiva = (bajas: readonly Baja[], productoId: IdDe<'producto'>): Baja | null =>
  bajas.find((b) => b.activa && b.productoId === productoId) ?? null;

export const idsDadosDeBaja = (bajas: readonly Baja[]): Set<string> =>
  new Set(bajas.filter((b) => b.activa).map((b) => b.productoId));

export interface RepartoBaja {
  hay: Cantidad;
  /** En la bodega, sin venderse. */
  guardado: Cantidad;
  enVenta: Cantidad;
}

export function repartoDeBaja(stock: Cantidad, baja: Baja): RepartoBaja {
  const hay = Math.max(0, aMilesimas(stock));
  let guardado = hay;
  if (baja.hastaAgotar) {
    const salieron = baja.salidas.reduce((suma, s) => suma + (s.anterior ? 0 : aMilesimas(s.cantidad)), 0);
    guardado = Math.min(hay, Math.max(0, aMilesimas(baja.reserva) - salieron));
  }
  return { hay: hay / 1000, guardado: guardado / 1000, enVenta: (hay - guardado) / 1000 };
}

/** Se vende lo que pasa de la reserva, hasta que se agota y se ve el aviso. */
export const bajaVendiendo = (baja: Baja, stock: Cantidad): boolean =>
  baja.activa && !!baja.hastaAgotar && !baja.avisoVisto && repartoDeBaja(stock, baja).enVenta > 0;

/** La existencia de un producto, o nada si ya no está en el catálogo. */
export type BuscarStock = (productoId: IdDe<'producto'>) => Cantidad | null | undefined;

const stockDe = (baja: Baja, buscarStock: BuscarStock): Cantidad =>
  buscarStock(baja.productoId) ?? baja.foto?.stock ?? 0;

/** De lo que ya no se puede vender nada. */
export const idsFueraDeVenta = (bajas: readonly Baja[], buscarStock: BuscarStock): Set<string> =>
  new Set(
    bajas.filter((b) => b.activa && !bajaVendiendo(b, stockDe(b, buscarStock))).map((b) => b.productoId),
  );

export interface BajaConReparto extends RepartoBaja {
  doc: Baja;
  vendiendo: boolean;
}

export const bajasEnAlmacen = (bajas: readonly Baja[], buscarStock: BuscarStock): BajaConReparto[] =>
  bajas
    .filter((b) => b.activa)
    .map((doc) => {
      const stock = stockDe(doc, buscarStock);
      return { doc, ...repartoDeBaja(stock, doc), vendiendo: bajaVendiendo(doc, stock) };
    });

/** Las que se vendían hasta agotarse, ya se agotaron y nadie ha visto el aviso. */
export const bajasAgotadasSinAviso = (bajas: readonly Baja[], buscarStock: BuscarStock): BajaConReparto[] =>
  bajasEnAlmacen(bajas, buscarStock).filter(
    ({ doc, vendiendo }) => doc.hastaAgotar && !doc.avisoVisto && !vendiendo,
  );

export const marcarAvisoDeBaja = (baja: Baja, ahora: Milisegundos): Baja => ({ ...baja, avisoVisto: ahora });

export const reactivarBaja = (baja: Baja, ahora: Milisegundos): Baja => ({
  ...baja,
  activa: false,
  reactivada: ahora,
});

export function textoDeBajaAgotada({ guardado, base }: { guardado: Cantidad; base: UnidadBase }): string {
  const lugar = 'Inventario › Dar de baja › Aún en almacén';
  return guardado > 0
    ? `Según tu ajuste, dejaste ${formatearCantidad(guardado, base)} en almacén. Puedes volver a ponerlo a la venta en ${lugar}.`
    : `Ya no se ofrece. No dejaste nada en almacén; si lo quieres de vuelta, está en ${lugar}.`;
}

export interface DatosDeBaja {
  prod: Producto;
  salida?: SalidaBaja | null;
  /** Lo que se guarda mientras lo demás se vende; 0 es vender todo, null es no vender nada. */
  reserva?: Cantidad | null;
  quien: string;
  ahora: Milisegundos;
}

/** La baja del producto: la que ya tenía, con su nueva salida o reserva, o una que empieza. */
export function armarBaja(
  previa: Baja | null | undefined,
  { prod, salida = null, reserva = null, quien, ahora }: DatosDeBaja,
): Baja {
  const vigente = previa?.activa ? previa : null;
  // Lo que salió en una baja anterior se conserva, pero ya no se descuenta de una reserva nueva.
  const salidas = (previa?.salidas ?? []).map((s) => (vigente ? s : { ...s, anterior: true }));
  return {
    ...(vigente ?? { desde: ahora, quien, foto: { ...prod }, activa: true }),
    id: prod.id,
    productoId: prod.id,
    nombre: prod.nombre,
    // Con otra reserva, lo que se avisó de la anterior ya no cuenta.
    ...(reserva !== null && {
      hastaAgotar: true,
      reserva: redondearCantidad(reserva),
      avisoVisto: undefined,
    }),
    salidas: salida ? [...salidas, salida] : salidas,
  };
}

/** Lo que el proveedor no aceptó vuelve a contar como guardado. */
export const quitarSalidasDeDevolucion = (baja: Baja, devolucionId: IdDe<'devolucionProveedor'>): Baja => ({
  ...baja,
  salidas: baja.salidas.filter((s) => s.devolucionId !== devolucionId),
});
