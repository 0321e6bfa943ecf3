/*
 * Puts current supplier and product names on pending exchanges and supplier returns without
 * touching the input. The supplier name is looked up in a Map and the product name through the
 * given search function; if either finds nothing, the recorded name stays. Objects and lists that
 * need no change come back as the same reference, so callers can detect changes with ===.
 */
import type { IdDe } from '../../base/tipos/comunes.ts';
import type { DevolucionProveedor, Intercambio, Proveedor } from '../../base/tipos/proveedores.ts';

/** El producto como está hoy; nada si ya no está. */
type BuscarProducto = (id: string) => { nombre: string } | undefined;

const productoDeHoy = <T extends { productoId: IdDe<'producto'>; nombre: string }>(
  uno: T,
  producto: BuscarProducto,
): T => {
  const nombre = producto(uno.productoId)?.nombre ?? uno.nombre;
  return nombre === uno.nombre ? uno : { ...uno, nombre };
};

/** La misma lista si nada cambió. */
function cadaUno<T>(lista: readonly T[], alDia: (uno: T) => T): readonly T[] {
  // The reference check works because alDia returns its own argument when nothing changed; a
  // callback that copied every time would defeat it.
  const nueva = lista.map(alDia);
  return nueva.every((uno, i) => uno === lista[i]) ? lista : nueva;
}

const proveedorDeHoy = <T extends { proveedorId: IdDe<'proveedor'>; proveedorNombre: string }>(
  proveedores: readonly Proveedor[],
) => {
  // Built once per call of the outer function, so the lookup is not a scan of suppliers for each
  // item.
  const nombres = new Map(proveedores.map(({ id, nombre }) => [id, nombre]));
  return (uno: T): T => {
    const proveedorNombre = nombres.get(uno.proveedorId) ?? uno.proveedorNombre;
    return proveedorNombre === uno.proveedorNombre ? uno : { ...uno, proveedorNombre };
  };
};

/** Lo que quedó pendiente se llama como hoy, aunque se haya apuntado antes de cambiarle el nombre. */
export function intercambiosDeHoy(
  lista: readonly Intercambio[],
  proveedores: readonly Proveedor[],
  producto: BuscarProducto,
): readonly Intercambio[] {
  const conProveedor = proveedorDeHoy<Intercambio>(proveedores);
  return cadaUno(lista, (uno) => productoDeHoy(conProveedor(uno), producto));
}

export function devolucionesDeHoy(
  lista: readonly DevolucionProveedor[],
  proveedores: readonly Proveedor[],
  producto: BuscarProducto,
): readonly DevolucionProveedor[] {
  const conProveedor = proveedorDeHoy<DevolucionProveedor>(proveedores);
  return cadaUno(lista, (uno) => {
    // Lines are renamed first; if none changed, the return itself is passed on untouched and can
    // keep its identity. Otherwise it is copied, with a fresh array because cadaUno gives back a
    // readonly one.
    const renglones = cadaUno(uno.renglones, (renglon) => productoDeHoy(renglon, producto));
    return conProveedor(renglones === uno.renglones ? uno : { ...uno, renglones: [...renglones] });
  });
}
