/*
 * Finds products by text, code, filters, arrows or touch and hands the chosen one to the parent.
 * The typed text lives in the input itself and filtro follows later, so Enter and the arrows ask
 * encontrados, which searches again when the two differ. The marked row and the one Enter asks
 * about are kept as ids and reset when the search changes. Touches and Enter on a listed product
 * end in tocar, which pins, opens the quantity window or adds. The parent clears and focuses
 * through the ref.
 */
import {
  type KeyboardEvent,
  memo,
  type Ref,
  startTransition,
  useCallback,
  useImperativeHandle,
  useMemo,
  useRef,
  useState,
} from 'react';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import type { IdDe } from '../../../../base/tipos/comunes.ts';
import { MAX_ACCESOS_RAPIDOS } from '../../../../reglas/productos/edicion.ts';
import { esSoloUnaParte, seEligeCuanto } from '../../../../reglas/ventas/mostrador.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { callarDobleClic } from '../../../componentes/capas/callarDobleClic.ts';
import { enfocarAlPintar } from '../../../componentes/capas/focoEnCamino.ts';
import { Boton, Tecla } from '../../../componentes/controles/Boton.tsx';
import { IconScan, IconX } from '../../../componentes/iconos/iconos.ts';
import { pitidoDeError } from '../../../componentes/lector/pitido.ts';
import { useSegundoEnter } from '../../../componentes/teclado/useSegundoEnter.ts';
import { useTeclasDeSeccion } from '../../../componentes/teclado/useTeclas.ts';
import { useEnterDelMostrador } from '../teclas.ts';
import { useFocoEnBuscador } from '../useFocoEnBuscador.ts';
import { AccesosRapidos } from './AccesosRapidos.tsx';
import { Filtros } from './Filtros.tsx';
import { LineaDeLasTeclas, type ManijaDeLinea } from './LineaDeLasTeclas.tsx';
import { ListaDeProductos } from './ListaDeProductos.tsx';
import { useBuscarAlEscribir } from './useBuscarAlEscribir.ts';
import { type Filtro, useProductosDelCatalogo } from './useProductosDelCatalogo.ts';
import './Catalogo.css';

export interface ManijaDelCatalogo {
  /** Borra lo buscado y, con `todo`, también la categoría; y deja de fijar accesos rápidos. */
  limpiar: (todo?: boolean) => void;
  /** El cursor pasa al buscador: ahora o, si el cobro se va, cuando se vea lo que sigue. */
  recibirCursor: (alPintar?: boolean) => void;
}

interface Propiedades {
  ref?: Ref<ManijaDelCatalogo>;
  /** Se está cobrando. */
  pausado: boolean;
  /** Ninguna ventana tapa el mostrador. */
  activo: boolean;
  uidUltimo: string | null;
  alAgregar: (producto: Producto) => void;
  alElegirCuanto: (producto: Producto) => void;
  alCambiarCantidad: (uid: string) => void;
  /** Enter sin nada buscado; null si el ticket está vacío. */
  alCobrar: (() => void) | null;
}

const SIN_FILTRO: Filtro = { texto: '', categoria: '', sub: '' };

/** Sin ninguno, o si ya no está, el primero. */
const lugarDe = (id: IdDe<'producto'> | null, productos: readonly Producto[]): number =>
  Math.max(
    0,
    productos.findIndex((p) => p.id === id),
  );

export const Catalogo = memo((propiedades: Propiedades) => {
  const { ref, pausado, activo, alAgregar, alElegirCuanto, alCobrar } = propiedades;
  const buscador = useRef<HTMLInputElement>(null);
  const lineaDeLasTeclas = useRef<ManijaDeLinea>(null);
  /** Lo que enseña la lista. Lo tecleado es del campo: se ve sin esperarla. */
  const [filtro, setFiltro] = useState(SIN_FILTRO);
  // An id and not a position, so the mark follows its product when the list is reordered. If the
  // product leaves the list, lugarDe falls back to row 0.
  const [marcado, setMarcado] = useState<IdDe<'producto'> | null>(null);
  /** Mueve la lista; lo que nada más se señala ya está a la vista. */
  const { preguntado, preguntar, yaEsEse } = useSegundoEnter<IdDe<'producto'>>();
  const [fijando, setFijando] = useState(false);
  const { productos, recientes, buscar, alEstarListo } = useProductosDelCatalogo(filtro);
  const actualizarProducto = useStore((t) => t.actualizarProducto);
  const toast = useStore((t) => t.toast);
  const { enVenta, fueraDeVenta, productoConCodigo } = useStore((t) => ({
    enVenta: t.productosEnVenta,
    fueraDeVenta: t.fueraDeVenta,
    productoConCodigo: t.productoConCodigo,
  }));
  // filter returns a new array, so sorting it leaves the store's list untouched. fijo holds the
  // moment of pinning, which puts the oldest pin first and a new one at the end.
  const fijos = useMemo(() => enVenta.filter((p) => p.fijo).sort((a, b) => a.fijo! - b.fijo!), [enVenta]);

  const cabeOtroFijo = fijos.length < MAX_ACCESOS_RAPIDOS;

  const volverArriba = useCallback(() => {
    setMarcado(null);
    preguntar(null);
  }, [preguntar]);
  const ponerFiltro = useCallback((cambio: Partial<Filtro>) => {
    // Returning the same f when no field changed lets React skip the update, for example when
    // limpiar runs with nothing searched.
    setFiltro((f) => {
      const nuevo = { ...f, ...cambio };
      return nuevo.texto === f.texto && nuevo.categoria === f.categoria && nuevo.sub === f.sub ? f : nuevo;
    });
  }, []);
  const filtrar = useCallback(
    (cambio: Partial<Filtro>) => {
      ponerFiltro(cambio);
      volverArriba();
    },
    [ponerFiltro, volverArriba],
  );
  const limpiar = useCallback(
    (todo = false) => {
      // React does not control this value, so it is emptied by hand. It happens outside the
      // transition: escrito() gives '' at once, even if the list still shows the old results.
      if (buscador.current) buscador.current.value = '';
      // Casi siempre se acaba de agregar algo: eso se ve primero, y la lista vuelve un cuadro después.
      startTransition(() => filtrar(todo ? SIN_FILTRO : { texto: '' }));
      // Lo que toque el siguiente cliente se vende: ya nadie está acomodando los accesos.
      if (todo) setFijando(false);
    },
    [filtrar],
  );
  const escrito = () => buscador.current?.value ?? '';
  // Quien ya bajó con las flechas sigue donde iba, aunque la lista llegue después.
  const alEscribir = useBuscarAlEscribir(() => alEstarListo(() => ponerFiltro({ texto: escrito() })));
  // After typing “leche” and pressing Enter quickly, productos may still belong to “lec”;
  // searching directly keeps Enter from taking a row of the earlier text. With an empty box, or
  // once filtro has caught up, the drawn list is reused.
  const encontrados = () => {
    const buscado = escrito().trim();
    return buscado && filtro.texto !== escrito() ? buscar(buscado) : productos;
  };
  // A disabled input cannot take focus, and pausado disables this one. It is enabled directly on
  // the element because the render that lifts the pause may not have happened yet.
  const recibirCursor = useCallback((alPintar = false) => {
    const campo = buscador.current;
    if (!campo) return;
    if (alPintar) enfocarAlPintar(campo);
    campo.disabled = false;
    if (!alPintar) campo.focus({ preventScroll: true });
  }, []);
  useImperativeHandle(ref, () => ({ limpiar, recibirCursor }), [limpiar, recibirCursor]);

  const alternarFijo = useCallback(
    (producto: Producto) => {
      // The limit stops new pins alone; removing one must still work when the row is full, as it
      // is the way to make room.
      if (!producto.fijo && !cabeOtroFijo) {
        toast(`Caben ${MAX_ACCESOS_RAPIDOS} accesos rápidos. Quita uno para poner otro.`, 'bad');
        return;
      }
      // The timestamp serves as both flag and sort key. undefined drops the product from fijos,
      // and pinning it again later sends it to the end.
      actualizarProducto(producto.id, { fijo: producto.fijo ? undefined : Date.now() });
    },
    [cabeOtroFijo, actualizarProducto, toast],
  );

  // While fijando the search is left as it is, so several results can be pinned in a row. When
  // selling, the box is cleared before the product is handed over, ready for the next one.
  const tocar = useCallback(
    (producto: Producto) => {
      if (fijando) return alternarFijo(producto);
      // Al borrar lo buscado queda otro producto bajo el puntero.
      if (buscador.current?.value) callarDobleClic();
      limpiar();
      if (seEligeCuanto(producto)) alElegirCuanto(producto);
      else alAgregar(producto);
    },
    [fijando, alternarFijo, limpiar, alElegirCuanto, alAgregar],
  );

  // The order of the checks matters: an empty box means charging, a full code wins over the marked
  // row, and the list comes last. A code whose product is in fueraDeVenta is not taken directly
  // and goes on as ordinary text.
  const alEntrar = () => {
    const buscado = escrito().trim();
    if (!buscado) return alCobrar?.();
    const conEseCodigo = productoConCodigo(buscado);
    if (conEseCodigo && !fueraDeVenta.has(conEseCodigo.id)) {
      limpiar();
      if (seEligeCuanto(conEseCodigo, { porCodigo: true })) alElegirCuanto(conEseCodigo);
      else alAgregar(conEseCodigo);
      return;
    }
    const lista = encontrados();
    // With nothing marked this is the first result; an empty list gives undefined and ends in the
    // error beep.
    const elegido = lista[lugarDe(marcado, lista)];
    if (!elegido) return pitidoDeError();
    const aMedias = esSoloUnaParte(buscado, elegido);
    // The first Enter is enough when no row was asked about and the text is not part of a code.
    // Otherwise yaEsEse decides, and a no adds nothing: the notice names the product so the
    // cashier can check it before pressing again.
    if ((preguntado === null && !aMedias) || yaEsEse(elegido.id)) return tocar(elegido);
    const porQue = aMedias ? `“${buscado}” no es un código completo. ` : '';
    toast(`${porQue}Con otro Enter entra ${elegido.nombre}.`, 'bad');
  };

  useEnterDelMostrador(activo, alEntrar);
  useTeclasDeSeccion(activo, (evento) => {
    // Escape is consumed when there is text to clear; with an empty box its default action is left
    // alone.
    if (evento.key !== 'Escape' || !escrito()) return;
    evento.preventDefault();
    limpiar();
  });
  useFocoEnBuscador(buscador, activo);

  const alTeclear = (evento: KeyboardEvent) => {
    const { key } = evento;
    if (evento.ctrlKey || evento.altKey || evento.metaKey) return;
    if (key === 'ArrowDown' || key === 'ArrowUp') {
      const lista = encontrados();
      // With nothing marked the first row already counts as current, so the first ArrowDown goes
      // to position 1.
      const destino = lugarDe(marcado, lista) + (key === 'ArrowDown' ? 1 : -1);
      // Keeps the position inside the list: in three rows, going down from 2 stays at 2 and going
      // up from 0 stays at 0. With an empty list the index ends at 0, finds nothing and gives
      // null.
      const id = lista[Math.max(0, Math.min(destino, lista.length - 1))]?.id ?? null;
      setMarcado(id);
      preguntar(id);
    } else if (escrito() || (key !== '+' && key !== '-')) return;
    else if (!lineaDeLasTeclas.current?.cambiarCantidad(key === '+' ? 1 : -1, evento.repeat)) return;
    // Reached after an arrow, which would move the text cursor, or after a + or - that changed a
    // quantity and must not be typed too. With text in the box those signs are written normally,
    // as in “coca-cola”.
    evento.preventDefault();
  };

  // Taken from filtro and not from the input, so the title, hints and pins change together with
  // the results they describe.
  const buscando = filtro.texto.trim() !== '';
  // While fijando the group shows even when empty, because it carries the instructions. Otherwise
  // a search or a category hides it.
  const conAccesos = fijando || (fijos.length > 0 && !buscando && !filtro.categoria);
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
          data-espera-lecturas=""
          disabled={pausado}
          onChange={(e) => {
            // The mark is dropped on the keystroke, without waiting for the list; if it stayed,
            // Enter could take the row chosen for the previous text.
            volverArriba();
            alEscribir(e.target.value);
          }}
          onKeyDown={alTeclear}
        />
        {buscando && !pausado && (
          <Boton tipo="mini" icono={IconX} nombre="Limpiar" onClick={() => limpiar()} />
        )}
      </span>
      {/* El buscador va aparte: al terminar de cobrar es lo primero que se usa. */}
      <div className="catalogo-resto" inert={pausado}>
        <Filtros
          categoria={filtro.categoria}
          sub={filtro.sub}
          filtrar={filtrar}
          fijando={fijando}
          setFijando={setFijando}
        />
        {conAccesos && <AccesosRapidos fijos={fijos} fijando={fijando} alTocar={tocar} />}
        <div className="pos-encabezado">
          <TituloDeLista filtro={filtro} recientes={recientes} cuantos={productos.length} />
          {buscando && productos.length > 0 && <TeclasDeBusqueda enter={fijando ? 'fijar' : 'agregar'} />}
          <LineaDeLasTeclas
            ref={lineaDeLasTeclas}
            visible={!buscando}
            uidUltimo={propiedades.uidUltimo}
            alCambiarCantidad={propiedades.alCambiarCantidad}
          />
        </div>
        <ListaDeProductos
          clave={`${filtro.texto}|${filtro.categoria}|${filtro.sub}`}
          texto={filtro.texto.trim()}
          productos={productos}
          marcado={lugarDe(marcado, productos)}
          porFlecha={lugarDe(preguntado, productos)}
          buscando={buscando}
          enCategoria={filtro.categoria !== ''}
          fijando={fijando}
          alTocar={tocar}
          alSenalar={setMarcado}
        />
      </div>
    </section>
  );
});

interface PropiedadesDeTitulo {
  filtro: Filtro;
  recientes: number | null;
  cuantos: number;
}

/**
 * Text wins over category. recientes null means the title comes from the category, and 0 that
 * there are no recent sales to announce. With 5 recent in a list of 12 the extra words appear;
 * with 5 of 5 they do not.
 */
function TituloDeLista({ filtro, recientes, cuantos }: PropiedadesDeTitulo) {
  const categoria = useStore((t) => t.categoriasActivas.find((c) => c.id === filtro.categoria)?.nombre);
  const texto = filtro.texto.trim();
  const titulo = () => {
    if (texto) return `Resultados de “${texto}”`;
    if (recientes === null) return filtro.sub ? `${categoria} · ${filtro.sub}` : categoria;
    if (recientes === 0) return 'Tus productos';
    return (
      <>
        Vendidos hace poco{cuantos > recientes && <span className="pos-titulo-extra"> y lo más nuevo</span>}
      </>
    );
  };
  return <strong className="pos-titulo">{titulo()}</strong>;
}

const TeclasDeBusqueda = ({ enter }: { enter: string }) => (
  <span className="pos-pista">
    <Tecla>↑</Tecla>
    <Tecla>↓</Tecla> elegir <Tecla>Enter</Tecla> {enter}{' '}
    <span className="pos-pista-teclas">
      <Tecla>Esc</Tecla> borrar
    </span>
  </span>
);
