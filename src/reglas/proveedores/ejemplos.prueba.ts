/*
 * Builds complete product, supplier, delivery and swap records from fixed defaults, with the
 * caller's overrides spread last so they win. The default ids refer to one another, so records
 * built without arguments describe one purchase and goods set aside from it.
 */
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Intercambio, Proveedor, Recepcion } from '../../base/tipos/proveedores.ts';

/** Registros mínimos para las pruebas: cada una cambia solo lo que le importa. */

export const producto = (datos: Partial<Producto> = {}): Producto => ({
  id: 'refresco',
  nombre: 'Refresco',
  codigo: null,
  categoria: 'bebidas',
  sub: null,
  proveedorId: null,
  unidad: 'pieza',
  costo: 10,
  precio: 15,
  stock: 10,
  minimo: 0,
  ventaDiaria: 0,
  ...datos,
});

export const proveedor = (datos: Partial<Proveedor> = {}): Proveedor => ({
  id: 'norte',
  nombre: 'Refrescos del Norte',
  telefono: '',
  diasCredito: 7,
  diasVisita: [],
  notas: '',
  ...datos,
});

/**
 * No field is derived from another: overriding `total` or `unidades` leaves `costoUnitario` and
 * the rest as written. Month 2 is March, which yields "5 de marzo" in the expected texts.
 */
export const recepcion = (datos: Partial<Recepcion> = {}): Recepcion => ({
  id: 'compra',
  productoId: 'refresco',
  nombre: 'Refresco',
  proveedorId: 'norte',
  fecha: new Date(2026, 2, 5),
  unidades: 10,
  unidad: 'pieza',
  costoUnitario: 10,
  total: 100,
  pagado: false,
  montoAbonado: 0,
  fechaLimitePago: new Date(2026, 2, 12),
  abonos: [],
  empleado: 'Ana',
  ...datos,
});

/**
 * Six pieces at 10 are worth 60.
 */
export const intercambio = (datos: Partial<Intercambio> = {}): Intercambio => ({
  id: 'apartado',
  estado: 'pendiente',
  productoId: 'refresco',
  nombre: 'Refresco',
  base: 'pieza',
  cantidad: 6,
  proveedorId: 'norte',
  proveedorNombre: 'Refrescos del Norte',
  compraId: 'compra',
  costo: 10,
  creado: 0,
  ...datos,
});
