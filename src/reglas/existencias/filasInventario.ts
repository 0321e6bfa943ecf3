/*
 * Turns the products into a one-sheet workbook structure: a row of titles, then one row per
 * product sorted by name. Turning conCostos off removes the same three columns from titles and
 * rows.
 */
import { leerNumero } from '../../base/dinero.ts';
import { compararNombres } from '../../base/orden.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import { margenDe, valorALaVenta, valorInventario } from '../configuracion/margenes.ts';

type Celda = string | number;

export interface InventarioPorExportar {
  productos: readonly Producto[];
  nombreCategoria: (id: string | null) => string | null | undefined;
  conCostos?: boolean;
}

/**
 * Values that can't be read as numbers are exported as 0.
 */
const numero = (valor: unknown): number => leerNumero(valor) ?? 0;

/** En qué se cuenta, como lo lee quien abre la hoja. */
const unidadDeHoja = ({ unidad, inventario }: Producto): string =>
  unidad === 'kg' ? (inventario?.unidadBase ?? 'kg') : 'pz';

/** El inventario como hoja de cálculo, con un producto por renglón. */
export function filasInventario({ productos, nombreCategoria, conCostos = true }: InventarioPorExportar) {
  const titulos = [
    'Producto',
    'Código de barras',
    'Categoría',
    'Existencia',
    'Unidad',
    'Existencia mínima',
    'Precio de venta',
    ...(conCostos ? ['Costo', 'Margen %', 'Valor a costo'] : []),
    'Valor a precio de venta',
  ];
  // Cells must keep the order of titulos, including the conditional block, or figures land under
  // the wrong heading. The margin is rounded to one decimal: 33.33 becomes 33.3.
  const fila = (p: Producto): Celda[] => [
    p.nombre,
    p.codigo || '',
    nombreCategoria(p.categoria) || '',
    numero(p.stock),
    unidadDeHoja(p),
    numero(p.minimo),
    numero(p.precio),
    ...(conCostos
      ? [numero(p.costo), Math.round(margenDe(p.precio, p.costo) * 10) / 10, valorInventario([p])]
      : []),
    valorALaVenta([p]),
  ];
  // Sorts a copy, because sort would reorder the caller's array.
  const enOrden = [...productos].sort((a, b) => compararNombres(String(a.nombre), String(b.nombre)));
  return [{ nombre: 'Inventario', filas: [titulos, ...enOrden.map(fila)] }];
}
