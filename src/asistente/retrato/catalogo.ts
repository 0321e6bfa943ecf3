/*
 * Builds the catalogue rows handed to the model, joining each product with what it sold in three
 * periods. Sales are gathered first, in a map by product id, and then the products are walked
 * once, in the order they came. Both steps are generators that yield after each item so the caller
 * can rest in between; the rows arrive as the return value, not through the yields.
 */
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Pesos, Porcentaje } from '../../base/tipos/comunes.ts';
import { margenDeProducto } from '../../reglas/configuracion/margenes.ts';
import { rangoDeHoy } from '../../reglas/periodo/periodo.ts';
import { unidadCorta } from '../../reglas/productos/unidades.ts';
import { ultimosDias } from './escritura.ts';
import type { Momento } from './momento.ts';

type PeriodoVendido = 'hoy' | 'semana' | 'mes';

/** Solo los periodos en que se vendió. */
type VendidoDeProducto = Partial<Record<PeriodoVendido, { cantidad: Cantidad; ingreso: Pesos }>>;

/** Un producto, como lo lee el modelo. */
export interface RenglonCatalogo {
  id: string;
  nombre: string;
  categoria: string;
  unidad: string;
  stock: Cantidad;
  precio: Pesos;
  costo: Pesos;
  margen: Porcentaje;
  codigo: string;
  vendido: VendidoDeProducto;
}

function* vendidoPorProducto(
  { agregadoRango }: Momento,
  ahora: Date,
): Generator<undefined, Map<string, VendidoDeProducto>> {
  const vendido = new Map<string, VendidoDeProducto>();
  // Week and month are the last 7 and 30 days, not those of the calendar.
  const periodos = { hoy: rangoDeHoy(ahora), semana: ultimosDias(7, ahora), mes: ultimosDias(30, ahora) };
  for (const periodo of ['hoy', 'semana', 'mes'] as const) {
    const { desde, hasta } = periodos[periodo];
    let productos: ReturnType<typeof agregadoRango>['productos'];
    // If one period can't be added up, it is skipped and the others still count. Its key is then
    // missing, just as when nothing was sold.
    try {
      ({ productos } = agregadoRango(desde, hasta));
    } catch {
      continue;
    }
    for (const { productoId, cantidad, ingreso } of productos) {
      // The same object grows period by period: a product sold today ends up with hoy, semana and
      // mes side by side, while one with no sales never enters the map.
      const suyo = vendido.get(productoId) ?? {};
      suyo[periodo] = { cantidad, ingreso };
      vendido.set(productoId, suyo);
      yield;
    }
  }
  return vendido;
}

/** Cada producto con lo que se ha vendido de él, por pasos. */
export function* catalogoConVentas(
  t: Momento,
  productos: readonly Producto[],
  ahora: Date,
): Generator<undefined, RenglonCatalogo[]> {
  // The map has to be complete before the first row is built, since each row copies its sales from
  // it.
  const vendido = yield* vendidoPorProducto(t, ahora);
  const { nombreCategoria } = t;
  const renglones: RenglonCatalogo[] = [];
  for (const producto of productos) {
    const { id, nombre, categoria, stock, precio, costo, codigo } = producto;
    renglones.push({
      id,
      nombre,
      categoria: nombreCategoria(categoria),
      unidad: unidadCorta(producto),
      stock,
      precio,
      costo,
      margen: margenDeProducto(producto),
      codigo: codigo ?? '',
      vendido: vendido.get(id) ?? {},
    });
    yield;
  }
  return renglones;
}
