import { useMemo, useRef } from 'react';
import { conjuntoAlDia, recordarUltima } from '../../../../base/alDia.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import { bajoObjetivo } from '../../../../reglas/configuracion/margenes.ts';
import { bajasEnAlmacen } from '../../../../reglas/existencias/bajas.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useConDescansos } from '../../../compartido/mesa/vistas/useConDescansos.ts';
import { useLista } from '../../../componentes/listas/useLista.ts';
import { ordenesDeInventario } from './ordenes.ts';

export type ProductosDeInventario = ReturnType<typeof useProductosDeInventario>;

const POR_EXISTENCIA = { id: 'stock', desc: false };
export const TODOS = 'todos';
export const BAJO_MARGEN = 'bajo-margen';

const NINGUNO: ReadonlySet<string> = new Set();

/** Volver al inventario no revisa todos los márgenes otra vez. */
const conMargenBajo = recordarUltima((objetivo: number) =>
  conjuntoAlDia((p: Producto) => bajoObjetivo(p, objetivo)),
);

/** Los productos que se enseñan, con lo que hay que saber de ellos para dibujarlos. */
export function useProductosDeInventario() {
  const { productos, recientes, bajas, getProducto, margenObjetivo } = useStore((t) => ({
    productos: t.productos,
    recientes: t.recientes,
    bajas: t.bajas,
    getProducto: t.getProducto,
    margenObjetivo: t.config.precios.margenObjetivo,
  }));
  const deBaja = useMemo(() => {
    const enAlmacen = bajasEnAlmacen(bajas, (id) => getProducto(id)?.stock);
    return {
      /** Ya no se ofrecen. */
      ocultos: new Set(enAlmacen.flatMap(({ doc, vendiendo }) => (vendiendo ? [] : doc.productoId))),
      /** Se venden hasta que se acaben: cuánto de cada uno se queda guardado. */
      hastaAgotar: new Map(
        enAlmacen.flatMap(({ doc, vendiendo, guardado }) =>
          vendiendo ? [[doc.productoId, guardado] as const] : [],
        ),
      ),
    };
  }, [bajas, getProducto]);
  const aLaVista = useMemo(
    () => (deBaja.ocultos.size > 0 ? productos.filter(({ id }) => !deBaja.ocultos.has(id)) : productos),
    [productos, deBaja],
  );
  const revisados = useConDescansos(
    useMemo(() => conMargenBajo(margenObjetivo)(aLaVista), [margenObjetivo, aLaVista]),
    true,
  )?.datos;
  // Mientras se revisa lo que cambió vale lo de antes.
  const ultimos = useRef(revisados);
  if (revisados) ultimos.current = revisados;
  const bajoMargen = ultimos.current ?? NINGUNO;

  // El orden depende de cuáles son, no de qué precio tienen.
  const vendidos = recientes.map(({ id }) => id).join();
  const ordenes = useMemo(() => ordenesDeInventario(vendidos.split(',')), [vendidos]);
  const filtros = useMemo(
    () => [
      { id: TODOS, label: 'Todos', pasa: () => true },
      { id: BAJO_MARGEN, label: 'Con margen bajo', pasa: ({ id }: { id: string }) => bajoMargen.has(id) },
    ],
    [bajoMargen],
  );
  const lista = useLista(aLaVista, {
    clave: ({ id }) => id,
    texto: ({ nombre, codigo }) => [nombre, codigo],
    ordenes,
    orden: POR_EXISTENCIA,
    filtros,
  });
  const soloBajoMargen = lista.filtro === BAJO_MARGEN;
  // Ya se arregló el último: vuelve la lista completa.
  if (soloBajoMargen && bajoMargen.size === 0) lista.filtrar(TODOS);

  return {
    productos,
    lista,
    bajoMargen,
    /** Todavía no se sabe si arriba de la lista va un aviso: dibujada antes, saltaría. */
    revisando: !ultimos.current,
    soloBajoMargen,
    margenObjetivo,
    ...deBaja,
  };
}
