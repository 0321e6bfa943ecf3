import { useCallback, useEffect, useMemo, useRef } from 'react';
import type { Producto } from '../../../base/tipos/catalogo';
import { buscarProductos, completarHasta, indiceDeBusqueda } from '../../../reglas/productos/busqueda';
import { useStore } from '../../../state/publicar/useStore';
import { enTiempoLibre } from '../../comunes/enTiempoLibre';
import { MAX_RESULTADOS } from '../mostrador.datos';

export interface Filtro {
  texto: string;
  categoria: string;
  sub: string;
}

/** Productos que se preparan para la búsqueda cada vez que la página descansa. */
const TANDA_DE_INDICE = 400;

/**
 * La primera búsqueda de un catálogo grande no paga sola por prepararlo: se adelanta por partes mientras nadie
 * usa la página. El índice recuerda cada producto.
 */
function useBusquedaLista(productos: readonly Producto[]): void {
  const listos = useRef(0);
  useEffect(() => {
    let espera: ReturnType<typeof enTiempoLibre> | null = null;
    const seguir = () => {
      indiceDeBusqueda(productos.slice(listos.current, listos.current + TANDA_DE_INDICE));
      listos.current += TANDA_DE_INDICE;
      programar();
    };
    const programar = () => {
      espera = listos.current < productos.length ? enTiempoLibre(seguir) : null;
    };
    programar();
    return () => espera?.cancelar(espera.id);
  }, [productos]);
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
  const enVenta = useStore((t) => t.productosEnVenta);
  const recientes = useStore((t) => t.recientes);
  const categorias = useStore((t) => t.categorias);
  useBusquedaLista(enVenta);

  const indice = useRef<{ de: unknown; entradas: ReturnType<typeof indiceDeBusqueda<Producto>> } | null>(
    null,
  );
  const buscar = useCallback(
    (buscado: string) => {
      if (indice.current?.de !== enVenta)
        indice.current = { de: enVenta, entradas: indiceDeBusqueda(enVenta) };
      return buscarProductos(indice.current.entradas, buscado, MAX_RESULTADOS);
    },
    [enVenta],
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
