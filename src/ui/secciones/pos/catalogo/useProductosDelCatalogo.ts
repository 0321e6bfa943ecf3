import { useCallback, useDeferredValue, useEffect, useMemo, useRef } from 'react';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import { buscarProductos, completarHasta, indiceDeBusqueda } from '../../../../reglas/productos/busqueda.ts';
import { conDescansos, enSeguida } from '../../../../state/conDescansos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { MAX_RESULTADOS } from '../mostrador.datos.ts';

export interface Filtro {
  texto: string;
  categoria: string;
  sub: string;
}

type Indice = ReturnType<typeof indiceDeBusqueda<Producto>>;

/** Productos que se preparan de corrido, sin que se note tampoco en una computadora lenta. */
const TANDA_DE_INDICE = 20;
/** Hasta aquí, prepararlos todos no se nota. */
const POCOS = 500;

function* prepararIndice(productos: readonly Producto[]): Generator<void, void> {
  for (let i = 0; i < productos.length; i += TANDA_DE_INDICE) {
    indiceDeBusqueda(productos.slice(i, i + TANDA_DE_INDICE));
    yield;
  }
}

interface IndiceAdelantado {
  leer: () => Indice;
  /** Hace eso cuando buscar ya no detiene a nadie: enseguida, o al terminar de preparar un catálogo grande. */
  alEstarListo: (hacer: () => void) => void;
}

/**
 * El índice de búsqueda. Se adelanta con descansos mientras nadie usa la página: ni la primera búsqueda de un catálogo
 * grande ni la que sigue a una venta pagan solas por prepararlo.
 */
function useIndice(productos: readonly Producto[]): IndiceAdelantado {
  const hecho = useRef<{ de: readonly Producto[]; indice: Indice } | null>(null);
  const leer = useCallback(() => {
    if (hecho.current?.de !== productos) {
      hecho.current = { de: productos, indice: indiceDeBusqueda(productos) };
    }
    return hecho.current.indice;
  }, [productos]);

  useEffect(() => {
    let sigue = true;
    void conDescansos(prepararIndice(productos), () => sigue).then(() => sigue && leer());
    return () => {
      sigue = false;
    };
  }, [productos, leer]);

  const alEstarListo = useCallback(
    (hacer: () => void) => {
      // Ya hecho una vez, lo que cambió después es poco.
      if (hecho.current || productos.length <= POCOS) hacer();
      else void conDescansos(prepararIndice(productos), undefined, enSeguida).then(hacer);
    },
    [productos],
  );
  return { leer, alEstarListo };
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
  alEstarListo: IndiceAdelantado['alEstarListo'];
} {
  // Al cobrar cambian los dos: el siguiente ticket se ve antes de que la lista se acomode.
  const enVenta = useDeferredValue(useStore((t) => t.productosEnVenta));
  const recientes = useDeferredValue(useStore((t) => t.recientes));
  const categorias = useStore((t) => t.categorias);
  const { leer: leerIndice, alEstarListo } = useIndice(enVenta);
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

  return { ...lista, buscar, alEstarListo };
}
