/*
 * Chooses which products, categories, customers or other items a chart or list is about. The
 * source decides the path: the whole shop needs no choice, products can be narrowed by category
 * and searched through an index, and the remaining sources become one list filtered by title. The
 * parent keeps the selection: ids come in as an array, turn into a Set for ElegirVarios and go
 * back as a new array.
 */
import { useMemo, useState } from 'react';
import { METODOS_DE_PAGO, NOMBRE_METODO_PAGO } from '../../../base/metodosPago.ts';
import { compararNombres, losPrimeros } from '../../../base/orden.ts';
import { normalizarTexto } from '../../../base/texto.ts';
import type { Categoria, Producto } from '../../../base/tipos/catalogo.ts';
import { buscarProductos, indiceDeBusqueda } from '../../../reglas/productos/busqueda.ts';
import { cantidadDeProducto } from '../../../reglas/productos/unidades.ts';
import type { FuenteTaller } from '../../../reglas/taller/tipos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { ElegirVarios, type OpcionDeVarias } from '../../componentes/controles/ElegirVarios.tsx';
import { ChipDeOpcion } from '../../componentes/controles/Opciones.tsx';

/** Más líneas que estas no se distinguen en una hoja. */
const MAXIMO_ELEGIDOS = 40;
/**
 * Limits both the opening list and each search. With 2000 products, the first 300 by name are
 * offered, and the rest are reached by searching or narrowing.
 */
const RESULTADOS = 300;

export interface PropiedadesDeSelectorDeEntidades {
  fuente: FuenteTaller;
  /**
   * Categories use ids prefixed with 'cat:' or 'sub:'; the other sources use each item's own id.
   */
  ids: readonly string[];
  onCambiar: (ids: string[]) => void;
  /** Los productos son solo de esta. */
  categoriaFija?: string | null;
}

/** De quién trata una gráfica o una lista. */
export function SelectorDeEntidades(propiedades: PropiedadesDeSelectorDeEntidades) {
  const { fuente } = propiedades;
  if (fuente === 'tienda') return <p>Toda la tienda: no hay que elegir a nadie.</p>;
  return fuente === 'producto' ? <DeProductos {...propiedades} /> : <DeOtros {...propiedades} />;
}

/**
 * The type asks for a title for each source that reaches DeOtros, so a source added to
 * FuenteTaller does not compile until it has one here.
 */
const NOMBRES: Record<Exclude<FuenteTaller, 'tienda' | 'producto'>, string> = {
  categoria: 'Categorías',
  pago: 'Formas de pago',
  proveedor: 'Proveedores',
  cliente: 'Clientes',
};

/** Una categoría y, bajo ella, sus partes. */
const deCategoria = ({ id, nombre, subs }: Categoria): OpcionDeVarias[] => [
  { id: `cat:${id}`, titulo: nombre, nota: 'Toda la categoría' },
  ...(subs ?? []).map((sub) => ({
    id: `sub:${id}:${sub}`,
    titulo: `${nombre} › ${sub}`,
    nota: 'Subcategoría',
    dentro: true,
  })),
];

function DeOtros({ fuente, ids, onCambiar }: PropiedadesDeSelectorDeEntidades) {
  const { categorias, proveedores, clientes } = useStore((t) => ({
    categorias: t.categoriasActivas,
    proveedores: t.proveedores,
    clientes: t.clientes,
  }));
  // Customers are the last case, with no condition: a new source needs its own branch above or it
  // would list customers.
  const opciones = useMemo((): readonly OpcionDeVarias[] => {
    // A category with id 7 called Bebidas and a part called Jugos gives 'cat:7' and 'sub:7:Jugos'.
    // The part's name is in its id, so renaming it changes the id.
    if (fuente === 'categoria') return categorias.flatMap(deCategoria);
    if (fuente === 'pago') return METODOS_DE_PAGO.map((id) => ({ id, titulo: NOMBRE_METODO_PAGO[id] }));
    if (fuente === 'proveedor') return proveedores.map(({ id, nombre }) => ({ id, titulo: nombre }));
    return clientes.map(({ id, nombre, referencia }) => ({ id, titulo: nombre, nota: referencia }));
  }, [fuente, categorias, proveedores, clientes]);
  // La nota no cuenta: "toda" está en la de cada categoría.
  const porNombre = (texto: string) =>
    opciones.filter(({ titulo }) => normalizarTexto(titulo).includes(normalizarTexto(texto)));
  // Payment methods come from a fixed list and get no search: buscar is false for them. The Set is
  // memoized so that it stays the same object until ids changes.
  return (
    <ElegirVarios
      nombre={NOMBRES[fuente as keyof typeof NOMBRES]}
      buscar={fuente !== 'pago' && porNombre}
      opciones={opciones}
      elegidas={useMemo(() => new Set(ids), [ids])}
      onChange={(elegidas) => onCambiar([...elegidas])}
      max={MAXIMO_ELEGIDOS}
    />
  );
}

const alfabetico = (uno: Producto, otro: Producto) => compararNombres(uno.nombre, otro.nombre);

/**
 * filter(Boolean) drops a missing subcategory, so the note reads "Jugos · 9 kg" or just "9 kg",
 * with no loose dot.
 */
const deProducto = (producto: Producto): OpcionDeVarias => ({
  id: producto.id,
  titulo: producto.nombre,
  nota: [producto.sub, cantidadDeProducto(producto.stock, producto)].filter(Boolean).join(' · '),
});

function DeProductos(propiedades: PropiedadesDeSelectorDeEntidades) {
  const { ids, onCambiar, categoriaFija = null } = propiedades;
  const { productos, categorias } = useStore((t) => ({
    productos: t.productos,
    categorias: t.categoriasActivas,
  }));
  // This and sub only narrow what is offered. Changing them does not call onCambiar, so products
  // chosen under another category stay in ids.
  const [elegida, setElegida] = useState<string | null>(null);
  const [sub, setSub] = useState<string | null>(null);
  // A fixed category wins over the tapped one; with neither, products of all categories are
  // offered.
  const deCual = categoriaFija ?? elegida;
  // Not found under "Todas", which also hides the row of subcategories.
  const categoria = categorias.find(({ id }) => id === deCual);
  const suyos = useMemo(
    () => productos.filter((p) => (!deCual || p.categoria === deCual) && (!sub || p.sub === sub)),
    [productos, deCual, sub],
  );
  // The index lives inside the memo so that it belongs to one suyos: when the products or filters
  // change, a new function starts without an index and cannot search the earlier list.
  const buscar = useMemo(() => {
    // Con miles de productos se nota: se hace hasta que alguien busca.
    let indice: ReturnType<typeof indiceDeBusqueda<Producto>> | null = null;
    return (texto: string) => {
      // The first search builds the index and the following ones reuse it.
      indice ??= indiceDeBusqueda(suyos);
      return buscarProductos(indice, texto, RESULTADOS).map(deProducto);
    };
  }, [suyos]);

  const elegirCategoria = (id: string | null) => {
    setElegida(id);
    // A subcategory belongs to one category. If it stayed, the next category would be filtered by
    // both and could come out empty.
    setSub(null);
  };
  // A fixed category hides the category chips but not those of its subcategories.
  return (
    <ElegirVarios
      nombre="Productos"
      opciones={useMemo(() => losPrimeros(suyos, alfabetico, RESULTADOS).map(deProducto), [suyos])}
      elegidas={useMemo(() => new Set(ids), [ids])}
      onChange={(elegidas) => onCambiar([...elegidas])}
      max={MAXIMO_ELEGIDOS}
      buscar={buscar}
    >
      {!categoriaFija && (
        <div className="elegir-varios-chips">
          <ChipDeOpcion elegido={elegida === null} onClick={() => elegirCategoria(null)}>
            Todas
          </ChipDeOpcion>
          {categorias.map(({ id, nombre }) => (
            <ChipDeOpcion key={id} elegido={id === elegida} onClick={() => elegirCategoria(id)}>
              {nombre}
            </ChipDeOpcion>
          ))}
        </div>
      )}
      {categoria && (categoria.subs ?? []).length > 0 && (
        <div className="elegir-varios-chips">
          <ChipDeOpcion elegido={sub === null} onClick={() => setSub(null)}>
            Toda {categoria.nombre}
          </ChipDeOpcion>
          {categoria.subs!.map((nombre) => (
            <ChipDeOpcion key={nombre} elegido={nombre === sub} onClick={() => setSub(nombre)}>
              {nombre}
            </ChipDeOpcion>
          ))}
        </div>
      )}
    </ElegirVarios>
  );
}
