/*
 * Sample data for the tests: a small fixed catalogue with its lookup, and a builder that turns a
 * short purchase text into a full promotion on top of promocionVacia.
 */
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { PremioDePromo, Promocion } from '../../base/tipos/promociones.ts';
import { promocionVacia } from './promocion.ts';

/** Productos y promociones chicos para las pruebas. */
const producto = (id: string, nombre: string, precio: number, resto: Partial<Producto> = {}) =>
  ({ id, nombre, precio, costo: precio / 2, stock: 10, unidad: 'pieza', ...resto }) as Producto;

const PRODUCTOS = new Map(
  [
    producto('sprite', 'Sprite', 18),
    producto('papas', 'Papas', 16.5),
    producto('vaso', 'Vaso', 2.75),
    producto('jamon', 'Jamón', 25.55, { unidad: 'kg', granel: true }),
    producto('queso', 'Queso', 12.45, { unidad: 'kg', granel: true }),
  ].map((p) => [p.id, p]),
);

/**
 * Gives undefined for an id outside the catalogue.
 */
export const buscar = (id: string) => PRODUCTOS.get(id);

/** Promoción vigente: `compra` es "2 sprite, 1 papas". */
export function promo(
  compra: string,
  premio: Partial<PremioDePromo>,
  resto: Partial<Promocion> = {},
): Promocion {
  const vacia = promocionVacia(resto.id ?? compra, '2026-01-01');
  // Order matters: premio is merged field by field, but whatever comes in resto replaces the whole
  // field, so a test passing cuando must give a complete calendar.
  return {
    ...vacia,
    compra: compra.split(', ').map((parte) => {
      const [cantidad = '', productoId = ''] = parte.split(' ');
      return { cantidad, productoId };
    }),
    premio: { ...vacia.premio, ...premio },
    cuando: { ...vacia.cuando, repite: 'siempre' },
    ...resto,
  };
}
