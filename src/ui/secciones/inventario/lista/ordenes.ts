/*
 * Builds the sort options of the inventory list; each gives the value to compare and the labels
 * for both directions.
 */
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import { margenDeProducto } from '../../../../reglas/configuracion/margenes.ts';
import type { OrdenDeLista } from '../../../componentes/listas/useLista.ts';

/** Las maneras de ordenar el inventario. `recientes`: lo último que se vendió, primero lo más nuevo. */
export function ordenesDeInventario(recientes: readonly string[]): OrdenDeLista<Producto>[] {
  // Turns position into a rank where the most recent is the highest: for ids a, b, c the ranks are
  // 3, 2, 1.
  const lugares = new Map(recientes.map((id, i) => [id, recientes.length - i]));
  return [
    {
      id: 'reciente',
      label: 'Vendidos hace poco',
      // A product outside the recent sales gets 0, below any rank, so it goes last in descending
      // order and first in ascending.
      valor: ({ id }) => lugares.get(id) ?? 0,
      desc: 'Los más recientes primero',
      asc: 'Los más olvidados primero',
    },
    {
      id: 'stock',
      label: 'Existencia',
      valor: ({ stock }) => stock,
      desc: 'De mayor stock a menor',
      asc: 'De menor stock a mayor',
    },
    {
      id: 'inversion',
      label: 'Inversión',
      // Money tied up in the shelf: 10 units that cost 25 each weigh 250.
      valor: ({ stock, costo }) => stock * costo,
      desc: 'Con mayor inversión primero',
      asc: 'Con menor inversión primero',
    },
    {
      id: 'margen',
      label: 'Margen',
      valor: margenDeProducto,
      desc: 'Los que más dejan primero',
      asc: 'Los que menos dejan primero',
    },
    {
      id: 'nombre',
      label: 'Nombre',
      valor: ({ nombre }) => nombre,
      desc: 'De la Z a la A',
      asc: 'De la A a la Z',
    },
  ];
}
