import type { Proveedor } from '../../base/tipos/proveedores.ts';

interface ConProveedor {
  proveedorId: string;
  proveedorNombre: string;
}

/** Lo que quedó con un proveedor lo llama como se llama hoy, aunque se haya apuntado antes de cambiarle el nombre. */
export function conNombreDeHoy<T extends ConProveedor>(
  lista: readonly T[],
  proveedores: readonly Proveedor[],
): readonly T[] {
  const nombres = new Map(proveedores.map(({ id, nombre }) => [id, nombre]));
  const seLlama = (uno: T) => nombres.get(uno.proveedorId) ?? uno.proveedorNombre;
  if (lista.every((uno) => seLlama(uno) === uno.proveedorNombre)) return lista;
  return lista.map((uno) => {
    const proveedorNombre = seLlama(uno);
    return proveedorNombre === uno.proveedorNombre ? uno : { ...uno, proveedorNombre };
  });
}
