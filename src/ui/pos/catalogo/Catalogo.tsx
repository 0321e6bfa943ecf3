/*
 * Lets the cashier find a product by typing, by category or by quick access, and hands it to the
 * parent to be added to the ticket. One filter feeds everything: the box shows it at once, while
 * the list and its title follow a deferred copy. Keys arrive by two routes: Enter and Escape
 * through the counter's shared keys, arrows and plus or minus through the search box. An Enter
 * with nothing typed charges the sale, so clearing the search after each pick decides what the
 * next Enter does.
 */
import {
  type KeyboardEvent,
  memo,
  type ReactNode,
  type Ref,
  useCallback,
  useDeferredValue,
  useImperativeHandle,
  useMemo,
  useRef,
  useState,
} from 'react';
import type { Producto } from '../../../base/tipos/catalogo';
import { sinPreciosFijos } from '../../../reglas/productos/preciosPorParte';
import { useStore } from '../../../state/publicar/useStore';
import { Boton, Tecla } from '../../controles/Boton';
import { SelectorEnCuadricula } from '../../controles/SelectorEnCuadricula';
import { IconPin, IconScan, IconX } from '../../iconos/iconos';
import { MAX_ACCESOS_RAPIDOS } from '../mostrador.datos';
import { lineaDeLasTeclas, pasoDeCantidad, seEligeCuanto } from '../productos';
import { type PausaDeEnter, useTeclasDelMostrador } from '../teclas';
import { useFocoEnBuscador } from '../useFocoEnBuscador';
import { AccesosRapidos } from './AccesosRapidos';
import { ListaDeProductos } from './ListaDeProductos';
import { type Filtro, useProductosDelCatalogo } from './useProductosDelCatalogo';
import './Catalogo.css';

export interface ManijaDelCatalogo {
  /** Borra lo buscado y, con `todo`, también la categoría. */
  limpiar: (todo?: boolean) => void;
}

interface Propiedades {
  ref?: Ref<ManijaDelCatalogo>;
  /** Se está cobrando. */
  pausado: boolean;
  /** Ninguna ventana tapa el mostrador. */
  activo: boolean;
  ultimoAgregado: string | null;
  /**
   * When its sigue returns true for an Enter, that press does nothing here.
   */
  pausaDeEnter: PausaDeEnter;
  alAgregar: (producto: Producto) => void;
  /**
   * For products that need an amount first; nothing is added from here in that case.
   */
  alElegirCuanto: (producto: Producto) => void;
  alCambiarCantidad: (productoId: string) => void;
  alCobrar: () => void;
}

/**
 * Doubles as a change for filtrar: passing it whole empties the text, the category and the
 * subcategory.
 */
const SIN_FILTRO: Filtro = { texto: '', categoria: '', sub: '' };

export const Catalogo = memo((propiedades: Propiedades) => {
  const { ref, pausado, activo, pausaDeEnter, alAgregar, alElegirCuanto, alCobrar } = propiedades;
  const buscador = useRef<HTMLInputElement>(null);
  const [filtro, setFiltro] = useState(SIN_FILTRO);
  // Position within the listed products. It goes back to 0 with each filter change, since the old
  // position would point to another product.
  const [marcado, setMarcado] = useState(0);
  const [fijando, setFijando] = useState(false);
  // Lo tecleado se ve al instante; la lista lo alcanza en cuanto puede.
  const pintado = useDeferredValue(filtro);
  const { productos, recientes, buscar } = useProductosDelCatalogo(pintado);
  const { esDueno, actualizarProducto, toast } = useStore((t) => ({
    esDueno: t.esDueno,
    actualizarProducto: t.actualizarProducto,
    toast: t.toast,
  }));
  const enVenta = useStore((t) => t.productosEnVenta);
  // The value of fijo is the moment it was pinned, so the oldest pin goes first and a new one
  // lands at the end. filter returns a new array, so sorting does not disturb the store's.
  const fijos = useMemo(() => enVenta.filter((p) => p.fijo).sort((a, b) => a.fijo! - b.fijo!), [enVenta]);

  const filtrar = useCallback((cambio: Partial<Filtro>) => {
    setFiltro((f) => ({ ...f, ...cambio }));
    setMarcado(0);
  }, []);
  // By default the category stays, so several products of the same one can be picked in a row.
  const limpiar = useCallback((todo = false) => filtrar(todo ? SIN_FILTRO : { texto: '' }), [filtrar]);
  useImperativeHandle(ref, () => ({ limpiar }), [limpiar]);

  const alternarFijo = useCallback(
    (producto: Producto) => {
      // The limit only stops new pins; with the places full, one can still be removed.
      if (!producto.fijo && fijos.length >= MAX_ACCESOS_RAPIDOS) {
        toast(`Caben ${MAX_ACCESOS_RAPIDOS} accesos rápidos. Quita uno para poner otro.`, 'bad');
        return;
      }
      actualizarProducto(producto.id, { fijo: producto.fijo ? undefined : Date.now() });
    },
    [fijos, actualizarProducto, toast],
  );

  const tocar = useCallback(
    (producto: Producto) => {
      // While pinning, a touch pins or unpins and leaves the search as it was, so nothing reaches
      // the ticket.
      if (fijando) return alternarFijo(producto);
      limpiar();
      if (seEligeCuanto(producto)) alElegirCuanto(producto);
      else alAgregar(producto);
    },
    [fijando, alternarFijo, limpiar, alElegirCuanto, alAgregar],
  );

  const buscado = filtro.texto.trim();
  // Tries in order: charge if nothing is typed, the product with exactly that code, and last the
  // marked result. The code is looked up among everything on sale, so a category filter does not
  // hide it.
  const alEntrar = () => {
    if (!buscado) return alCobrar();
    const conEseCodigo = enVenta.find((p) => p.codigo?.trim() === buscado);
    if (conEseCodigo) {
      limpiar();
      // Sin precio por kilo saldría en $0.00: hay que decir cuánto se cobra.
      if (sinPreciosFijos(conEseCodigo)) alElegirCuanto(conEseCodigo);
      else alAgregar(conEseCodigo);
      return;
    }
    // If the list has not caught up, its products answer an older text: with “coca” typed and “co”
    // still drawn, Enter would add the wrong one. In that case it searches again with what is
    // typed now. Comparing by identity works because filtrar creates a new object for each change.
    const resultados = filtro === pintado ? productos : buscar(buscado);
    const elegido = resultados[marcado];
    // With no results there is nothing at that position and Enter does nothing; it does not fall
    // through to charging.
    if (elegido) tocar(elegido);
  };

  useTeclasDelMostrador(activo, (evento) => {
    // An Escape that something else already handled does not also erase the search.
    if (evento.key === 'Escape' && !evento.defaultPrevented) limpiar();
    if (evento.key !== 'Enter') return;
    // Goes before the pause check, so even an Enter that is ignored here does not press the
    // focused button.
    evento.preventDefault();
    if (!pausaDeEnter.sigue(evento)) alEntrar();
  });
  useFocoEnBuscador(buscador, activo);

  const mover = (evento: KeyboardEvent) => {
    const paso = { ArrowDown: 1, ArrowUp: -1 }[evento.key];
    if (!paso) return;
    evento.preventDefault();
    // Stays within the list: from 0, up remains at 0, and with 5 products down stops at 4. With an
    // empty list the upper limit is -1 and the outer max brings it back to 0.
    setMarcado((i) => Math.max(0, Math.min(i + paso, productos.length - 1)));
  };
  const cambiarCantidad = useCantidadConTeclas(propiedades.ultimoAgregado, propiedades.alCambiarCantidad);

  // While pinning they show even if there are none yet; otherwise only when nothing is typed and
  // no category is chosen.
  const conAccesos = fijando || (fijos.length > 0 && !buscado && !filtro.categoria);
  return (
    <section className="catalogo" aria-label="Productos">
      <span className="entrada buscador">
        <IconScan />
        <input
          ref={buscador}
          className="buscador-input"
          aria-label="Buscar producto"
          placeholder={pausado ? 'Búsqueda en pausa…' : 'Buscar producto o escanear código'}
          autoComplete="off"
          spellCheck={false}
          disabled={pausado}
          value={filtro.texto}
          onChange={(e) => filtrar({ texto: e.target.value })}
          onKeyDown={(evento) => {
            mover(evento);
            // With text in the box, plus and minus are part of what is being searched.
            if (!filtro.texto) cambiarCantidad(evento);
          }}
        />
        {filtro.texto && !pausado && (
          <Boton tipo="mini" icono={IconX} nombre="Limpiar" onClick={() => limpiar()} />
        )}
      </span>
      <Filtros filtro={filtro} filtrar={filtrar} pausado={pausado}>
        {esDueno && (
          <Boton
            tipo="discreto"
            icono={IconPin}
            data-guia="pos-fijos"
            title="Productos fijos arriba, a un toque: para lo que no tiene código de barras"
            aria-pressed={fijando}
            disabled={pausado}
            onClick={() => setFijando(!fijando)}
          >
            <span>{fijando ? 'Listo' : 'Accesos rápidos'}</span>
          </Boton>
        )}
      </Filtros>
      {conAccesos && <AccesosRapidos fijos={fijos} fijando={fijando} pausado={pausado} alTocar={tocar} />}
      <div className="pos-encabezado">
        <TituloDeLista filtro={pintado} recientes={recientes} cuantos={productos.length} />
        {!pausado && (
          <Pista
            buscando={buscado !== ''}
            hayResultados={productos.length > 0}
            ultimoAgregado={propiedades.ultimoAgregado}
          />
        )}
      </div>
      <ListaDeProductos
        productos={productos}
        marcado={marcado}
        buscando={pintado.texto.trim() !== ''}
        enCategoria={pintado.categoria !== ''}
        fijando={fijando}
        pausado={pausado}
        alTocar={tocar}
        alSenalar={setMarcado}
      />
    </section>
  );
});

/** "+" y "−" con el buscador vacío cambian la cantidad del renglón que está de turno. */
function useCantidadConTeclas(ultimoAgregado: string | null, alCambiar: (productoId: string) => void) {
  const { carrito, getProducto, setCantidad } = useStore((t) => ({
    carrito: t.carrito,
    getProducto: t.getProducto,
    setCantidad: t.setCantidad,
  }));
  return (evento: KeyboardEvent) => {
    const sentido = { '+': 1, '-': -1 }[evento.key];
    const linea = sentido && lineaDeLasTeclas(carrito, ultimoAgregado);
    // Combinations with Ctrl, Alt or Meta are left to the browser, such as its zoom. Without a
    // line to change, the sign is typed normally.
    if (!linea || evento.ctrlKey || evento.altKey || evento.metaKey) return;
    // Keeps the sign out of the box; once there, it would become a search.
    evento.preventDefault();
    // The step depends on the line and its product: with a step of 0.5, minus takes a quantity of
    // 2 to 1.5.
    setCantidad(linea.uid, linea.cantidad + sentido * pasoDeCantidad(linea, getProducto(linea.productoId)));
    alCambiar(linea.productoId);
  };
}

interface PropiedadesDeFiltros {
  filtro: Filtro;
  filtrar: (cambio: Partial<Filtro>) => void;
  pausado: boolean;
  children: ReactNode;
}

/**
 * Choosing a category clears the subcategory, which belonged to the previous one. The second
 * selector appears only if the chosen category has subcategories.
 */
function Filtros({ filtro, filtrar, pausado, children }: PropiedadesDeFiltros) {
  const categorias = useStore((t) => t.categoriasActivas);
  const subs = categorias.find((c) => c.id === filtro.categoria)?.subs;
  return (
    <div className="pos-filtros">
      <SelectorEnCuadricula
        abajo
        titulo="Categoría"
        etiqueta="Categoría"
        value={filtro.categoria}
        onChange={(categoria) => filtrar({ categoria, sub: '' })}
        opciones={[
          { value: '', label: 'Todas las categorías' },
          ...categorias.map((c) => ({ value: c.id, label: c.nombre })),
        ]}
        disabled={pausado}
      />
      {subs && (
        <SelectorEnCuadricula
          abajo
          titulo="Subcategoría"
          etiqueta="Subcategoría"
          value={filtro.sub}
          onChange={(sub) => filtrar({ sub })}
          opciones={[{ value: '', label: 'Toda la categoría' }, ...subs]}
          disabled={pausado}
        />
      )}
      {children}
    </div>
  );
}

interface PropiedadesDeTitulo {
  filtro: Filtro;
  recientes: number | null;
  cuantos: number;
}

function TituloDeLista({ filtro, recientes, cuantos }: PropiedadesDeTitulo) {
  const categoria = useStore((t) => t.categoriasActivas.find((c) => c.id === filtro.categoria)?.nombre);
  const texto = filtro.texto.trim();
  // The text wins over the category, and a null in recientes means the list is titled by category.
  // With a number, 12 recent among 40 listed announces the newest too; 12 among 12, only the
  // recently sold.
  const titulo = () => {
    if (texto) return `Resultados de “${texto}”`;
    if (recientes === null) return filtro.sub ? `${categoria} · ${filtro.sub}` : categoria;
    if (recientes === 0) return 'Tus productos';
    return cuantos > recientes ? 'Vendidos hace poco y lo más nuevo' : 'Vendidos hace poco';
  };
  return <strong className="pos-titulo">{titulo()}</strong>;
}

interface PropiedadesDePista {
  buscando: boolean;
  hayResultados: boolean;
  ultimoAgregado: string | null;
}

/** Qué hacen las teclas en este momento. */
function Pista({ buscando, hayResultados, ultimoAgregado }: PropiedadesDePista) {
  // Uses the same lineaDeLasTeclas as the keys, so the name shown is that of the line plus and
  // minus will change.
  const enTurno = useStore((t) => {
    const linea = lineaDeLasTeclas(t.carrito, ultimoAgregado);
    return linea && t.getProducto(linea.productoId)?.nombre;
  });
  if (buscando) {
    return hayResultados ? (
      <span className="pos-pista">
        <Tecla>↑</Tecla>
        <Tecla>↓</Tecla> elegir <Tecla>Enter</Tecla> agregar <Tecla>Esc</Tecla> borrar
      </span>
    ) : null;
  }
  return enTurno ? (
    <span className="pos-pista">
      <Tecla>+</Tecla>
      <Tecla>−</Tecla> <span>cantidad de {enTurno}</span>
    </span>
  ) : null;
}
