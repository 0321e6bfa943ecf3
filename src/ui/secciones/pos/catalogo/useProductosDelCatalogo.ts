import { useCallback, useDeferredValue, useEffect, useMemo, useRef } from 'react';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import { buscarProductos, completarHasta, indiceDeBusqueda } from '../../../../reglas/productos/busqueda.ts';
import { enTiempoLibre } from '../../../../state/enTiempoLibre.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { MAX_RESULTADOS } from '../mostrador.datos.ts';

export interface Filtro {
  texto: string;
  categoria: string;
  sub: string;
}

/** Productos que se preparan para la búsqueda cada vez que la página descansa. */
const TANDA_DE_INDICE = 400;

type Indice = ReturnType<typeof indiceDeBusqueda<Producto>>;

/**
 * El índice de búsqueda, que se pide al buscar. Se adelanta mientras nadie usa la página, por partes: ni la
 * primera búsqueda de un catálogo grande ni la que sigue a una venta pagan solas por prepararlo.
 */
function useIndice(productos: readonly Producto[]): () => Indice {
  const hecho = useRef<{ de: readonly Producto[]; indice: Indice } | null>(null);
  const leer = useCallback(() => {
    if (hecho.current?.de !== productos) {
      hecho.current = { de: productos, indice: indiceDeBusqueda(productos) };
    }
    return hecho.current.indice;
  }, [productos]);

  const listos = useRef(0);
  useEffect(() => {
    let cancelar = enTiempoLibre(adelantar);
    function adelantar() {
      if (listos.current >= productos.length) {
        leer();
        return;
      }
      indiceDeBusqueda(productos.slice(listos.current, listos.current + TANDA_DE_INDICE));
      listos.current += TANDA_DE_INDICE;
      cancelar = enTiempoLibre(adelantar);
    }
    return () => cancelar();
  }, [productos, leer]);
  return leer;
}

export interface ListaDelCatalogo {
  productos: readonly Producto[];
  /** Cuántos de ellos se vendieron hace poco; null si la lista es de una búsqueda o una categoría. */
  recientes: number | null;
}

/** Lo que el catálogo enseña para un filtro. Con texto no cuentan ni la categoría ni la subcategoría. */
export function useProductosDelCatalogo({ texto, categoria, sub }: Filtro): ListaDelCatalogo & {
  /** Para un Enter que llega antes de que se pinten los resultados. */
  buscar: (texto: string) => readonly Producto[];
} {
  // Al cobrar cambian los dos: el siguiente ticket se ve antes de que la lista se acomode.
  const enVenta = useDeferredValue(useStore((t) => t.productosEnVenta));
  const recientes = useDeferredValue(useStore((t) => t.recientes));
  const categorias = useStore((t) => t.categorias);
  const leerIndice = useIndice(enVenta);
  const buscar = useCallback(
    (buscado: string) => buscarProductos(leerIndice(), buscado, MAX_RESULTADOS),
    [leerIndice],
  );

  const buscado = texto.trim();
  const lista = useMemo<ListaDelCatalogo>(() => {
    if (buscado) return { productos: buscar(buscado), recientes: null };
    if (categoria) {
      const suyos = enVenta.filter((p) => p.categoria === categoria && (!sub || p.sub === sub));
      return { productos: suyos, recientes: null };
    }
    const archivadas = new Set(categorias.filter((c) => c.oculta).map((c) => c.id));
    const oculto = (p: Producto) => archivadas.has(p.categoria ?? '');
    return { productos: completarHasta(recientes, enVenta, { oculto }), recientes: recientes.length };
  }, [buscado, buscar, categoria, sub, enVenta, recientes, categorias]);

  return { ...lista, buscar };
}
