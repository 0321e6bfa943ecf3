import { useMemo } from 'react';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import { idsDadosDeBaja } from '../../../reglas/existencias/bajas.ts';
import { buscarProductos, indiceDeBusqueda } from '../../../reglas/productos/busqueda.ts';
import {
  arbolDeCategorias,
  filtrarPorCategoria,
  type NodoDeCategoria,
} from '../../../reglas/productos/seleccion.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';

export interface Filtro {
  texto: string;
  categoria: string;
  sub: string;
}

export interface Candidatos {
  todos: readonly Producto[];
  /** Los que pasan el filtro, en el orden en que se muestran. */
  hallados: readonly Producto[];
  nodos: readonly NodoDeCategoria[];
  /** Lo escrito no está en la categoría elegida, pero sí en otra. */
  enOtraCategoria: boolean;
  /** La categoría elegida, si todavía tiene algo. */
  nodo: NodoDeCategoria | undefined;
  porCodigo: (codigo: string) => Producto | undefined;
  /** Por qué ese código no está entre los candidatos. */
  motivoDeFaltante: (codigo: string) => string;
}

/** Los productos entre los que se puede elegir. */
export function useCandidatos(
  { texto, categoria, sub }: Filtro,
  { sinBajas, yaEnLista }: { sinBajas: boolean; yaEnLista: readonly string[] },
): Candidatos {
  const { productos, productoConCodigo, bajas, categorias } = useStore((t) => ({
    productos: t.productos,
    productoConCodigo: t.productoConCodigo,
    bajas: t.bajas,
    categorias: t.categoriasActivas,
  }));

  // Quien la pasa suele armar la lista en cada dibujo.
  const enLista = yaEnLista.join();
  const todos = useMemo(() => {
    // An empty string split by comma gives one empty entry, so it is replaced by an empty list.
    // That keeps fuera.size at 0 and lets productos be returned uncopied.
    const fuera = new Set(enLista ? enLista.split(',') : []);
    if (sinBajas) for (const id of idsDadosDeBaja(bajas)) fuera.add(id);
    return fuera.size > 0 ? productos.filter((p) => !fuera.has(p.id)) : productos;
  }, [productos, bajas, sinBajas, enLista]);

  const nodos = useMemo(() => arbolDeCategorias(categorias, todos), [categorias, todos]);
  const nodo = nodos.find(({ id }) => id === categoria);
  const enCategoria = useMemo(
    () => filtrarPorCategoria(todos, nodos, nodo?.id ?? '', sub),
    [todos, nodos, nodo?.id, sub],
  );
  const hayTexto = texto.trim() !== '';
  const indice = useMemo(() => (hayTexto ? indiceDeBusqueda(enCategoria) : []), [enCategoria, hayTexto]);
  // Passing indice.length as the limit keeps the search from cutting off matches.
  const hallados = useMemo(
    () => (hayTexto ? buscarProductos(indice, texto, indice.length) : enCategoria),
    [indice, texto, hayTexto, enCategoria],
  );
  // The conditions run from cheap to costly: the full index is built only when the category search
  // found nothing and the category really leaves products out. One match answers the question.
  const enOtraCategoria = useMemo(
    () =>
      hayTexto &&
      hallados.length === 0 &&
      enCategoria.length < todos.length &&
      buscarProductos(indiceDeBusqueda(todos), texto, 1).length > 0,
    [hayTexto, hallados, enCategoria, todos, texto],
  );

  return {
    todos,
    enOtraCategoria,
    hallados,
    nodos,
    nodo,
    porCodigo(codigo) {
      const producto = productoConCodigo(codigo);
      // includes compares by reference, so the store lookup must return the same object that
      // productos holds.
      return producto && todos.includes(producto) ? producto : undefined;
    },
    // Call it after porCodigo returned undefined. The last message is what remains once an unknown
    // code and a listed product are ruled out; bajas is not consulted here.
    motivoDeFaltante(codigo) {
      const producto = productoConCodigo(codigo);
      if (!producto) return `Ese código no está dado de alta: ${codigo}`;
      if (yaEnLista.includes(producto.id)) return `${producto.nombre} ya está en la lista.`;
      return `${producto.nombre} está dado de baja: reactívalo en Inventario.`;
    },
  };
}
