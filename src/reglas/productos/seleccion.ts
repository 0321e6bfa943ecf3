import { compararNombres } from '../../base/orden.ts';
import { sinAcentos } from '../../base/texto.ts';
import type { Categoria, Producto } from '../../base/tipos/catalogo.ts';

/** Elegir productos de una lista: por categoría y de a muchos. */

/** Los que caben en una operación de varios. */
export const MAX_SELECCION = 200;
/** Filtro de los productos cuya categoría se archivó o nunca se puso. */
export const SIN_CATEGORIA = '__sin__';

export interface NodoDeCategoria {
  id: string;
  nombre: string;
  subs: string[];
}

type ConCategoria = Pick<Producto, 'categoria' | 'sub'>;

/** Las categorías activas que tienen algo que elegir, con las subcategorías en uso. */
export function arbolDeCategorias(
  categorias: readonly Categoria[],
  productos: readonly ConCategoria[],
): NodoDeCategoria[] {
  const enUso = new Map<string | null, Set<string>>();
  for (const { categoria, sub } of productos) {
    const subs = enUso.get(categoria) ?? new Set();
    if (sub) subs.add(sub);
    enUso.set(categoria, subs);
  }
  const nodos = categorias
    .filter(({ id }) => enUso.has(id))
    .map(({ id, nombre }) => ({
      id,
      nombre,
      subs: [...enUso.get(id)!].sort(compararNombres),
    }));
  if (enUso.size > nodos.length) nodos.push({ id: SIN_CATEGORIA, nombre: 'Sin categoría', subs: [] });
  return nodos;
}

export function filtrarPorCategoria<P extends ConCategoria>(
  productos: readonly P[],
  nodos: readonly NodoDeCategoria[],
  categoria: string,
  sub = '',
): readonly P[] {
  if (!categoria) return productos;
  if (categoria === SIN_CATEGORIA) {
    const conocidas = new Set(nodos.map(({ id }) => id));
    return productos.filter((p) => !conocidas.has(p.categoria ?? ''));
  }
  const buscada = sinAcentos(sub);
  return productos.filter(
    (p) => p.categoria === categoria && (!buscada || sinAcentos(p.sub ?? '') === buscada),
  );
}

export const alternarEnLista = (ids: readonly string[], id: string): string[] =>
  ids.includes(id) ? ids.filter((otro) => otro !== id) : [...ids, id];

/** Agrega los que quepan; `fuera` son los nuevos que no cupieron. */
export function agregarConTope(
  ids: readonly string[],
  nuevos: readonly string[],
  tope = MAX_SELECCION,
): { ids: string[]; fuera: number } {
  const elegidos = new Set(ids);
  const faltan = new Set(nuevos.filter((id) => !elegidos.has(id)));
  const caben = [...faltan].slice(0, Math.max(0, tope - elegidos.size));
  return { ids: [...ids, ...caben], fuera: faltan.size - caben.length };
}

/** Están todos los que se pueden elegir, y hay al menos uno. */
export function todosSeleccionados<P extends { id: string }>(
  ids: readonly string[],
  productos: readonly P[],
  noSePuede: (producto: P) => unknown,
): boolean {
  const elegidos = new Set(ids);
  const posibles = productos.filter((p) => !noSePuede(p));
  return posibles.length > 0 && posibles.every((p) => elegidos.has(p.id));
}
