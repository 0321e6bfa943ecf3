/*
 * Searches the catalogue and hands back either one product or a list of ids. Text and category go
 * into `filtro`, `useCandidatos` turns them into matches, and the first of these are drawn as
 * rows. A click, Enter or the scanner then picks: in single mode the product goes straight to
 * `onSelect`, while in multiple mode it is gathered in `seleccion` until the footer button or
 * Ctrl+Enter passes the ids to `onVarios`. The marked row is only an index, so `filtrar` resets it
 * whenever it changes the list.
 */
import { type KeyboardEvent, type ReactNode, useRef, useState } from 'react';
import { contarCon } from '../../../base/texto.ts';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import { useEscape } from '../../componentes/capas/useEscape.ts';
import { buscarLoLeido } from '../../componentes/comunes/campos.ts';
import { useEscribirParaBuscar } from '../../componentes/comunes/useEscribirParaBuscar.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { Entrada } from '../../componentes/controles/Campo.tsx';
import { Interruptor } from '../../componentes/controles/Interruptor.tsx';
import { Selector } from '../../componentes/controles/Selector.tsx';
import { Vacio } from '../../componentes/datos/Vacio.tsx';
import { IconScan } from '../../componentes/iconos/iconos.ts';
import { MENSAJE_TECLADO_CAMBIADO } from '../../componentes/lector/lector.ts';
import { useLectorDeCodigos } from '../../componentes/lector/useLectorDeCodigos.ts';
import { RegistrarLoBuscado } from './RegistrarLoBuscado.tsx';
import { RenglonDeProducto } from './RenglonDeProducto.tsx';
import { type Candidatos, type Filtro, useCandidatos } from './useCandidatos.ts';
import { useRechazarLectura } from './useRechazarLectura.ts';
import { type NoEnVarios, useSeleccion } from './useSeleccion.ts';
import './SelectorDeProductos.css';

/** Lo que se dibuja; lo demás se encuentra escribiendo. */
const RENGLONES = 40;

/**
 * One shared array, so the default keeps the same reference on each render. A literal `[]` in the
 * parameters would look like a new list every time.
 */
const NADA: readonly string[] = [];
const SIN_FILTRO: Filtro = { texto: '', categoria: '', sub: '' };

export interface PropiedadesDeSelectorDeProductos {
  /**
   * Called only in single mode; once several are being gathered, products go to the selection
   * instead.
   */
  onSelect?: (producto: Producto) => void;
  /** Con él se pueden juntar varios. */
  onVarios?: (ids: readonly string[]) => void;
  /**
   * The text it returns replaces the details in the row, and null lets the product in. Rows
   * consult it only in multiple mode.
   */
  noEnVarios?: NoEnVarios;
  /** Se abre juntando varios, sin preguntar. */
  agregando?: boolean;
  textoVarios?: string;
  /** Los que quien llama ya tiene. */
  yaEnLista?: readonly string[];
  /** Sin los productos que se dejaron de vender. */
  sinBajas?: boolean;
  /** Enseña la existencia en lugar del precio. */
  lineas?: boolean;
  nota?: ReactNode;
  /** Lo que no esté se puede dar de alta, dejando esto: no sirve a medio llenar otra cosa. */
  conAlta?: boolean;
}

/** Encuentra un producto por nombre, código, categoría o lector; o junta varios. */
export function SelectorDeProductos({
  onSelect,
  onVarios,
  noEnVarios = () => null,
  agregando = false,
  textoVarios = 'Continuar',
  yaEnLista = NADA,
  sinBajas = false,
  lineas = false,
  nota,
  conAlta = false,
}: PropiedadesDeSelectorDeProductos) {
  const rechazar = useRechazarLectura();
  const [filtro, setFiltro] = useState(SIN_FILTRO);
  // Position within `visibles`, not an id: it means nothing once the list changes.
  const [marcado, setMarcado] = useState(0);
  // `agregando` only sets the starting mode; a later change of the prop does not move this state.
  const [varios, setVarios] = useState(agregando);
  const buscador = useRef<HTMLInputElement>(null);
  const candidatos = useCandidatos(filtro, { sinBajas, yaEnLista });
  // Diría que no existe, y se daría de alta otra vez.
  if (candidatos.enOtraCategoria) setFiltro({ ...SIN_FILTRO, texto: filtro.texto });
  const seleccion = useSeleccion(noEnVarios);
  const { hallados, porCodigo } = candidatos;
  // The cut affects only what is drawn and what the arrows can reach. The count and "select all"
  // work on the whole of `hallados`.
  const visibles = hallados.slice(0, RENGLONES);

  const filtrar = (cambio: Partial<Filtro>) => {
    // Merges over the latest filter, so a change of text alone keeps the category and subcategory.
    setFiltro((anterior) => ({ ...anterior, ...cambio }));
    setMarcado(0);
  };
  /** Ya se eligió lo que se buscaba: el siguiente nombre lo reemplaza. */
  const buscarOtro = () => buscador.current?.setSelectionRange(0, filtro.texto.length);
  // Shared by row clicks and Enter. The scanner does not pass through here because a repeated scan
  // must not untick a product, as `alternar` would.
  const tomar = (producto: Producto) => {
    if (varios) {
      seleccion.alternar(producto);
      buscarOtro();
    } else onSelect?.(producto);
  };
  // Cerraría la ventana, y con ella todo lo que se ha juntado.
  useEscape(seleccion.ids.length > 0 && filtro.texto !== '', () => filtrar({ texto: '' }));
  // The footer button is disabled at zero, but Ctrl+Enter gets here without it, so the count is
  // checked again.
  const confirmar = () => seleccion.ids.length > 0 && onVarios?.(seleccion.ids);

  useLectorDeCodigos(
    (codigo) => {
      const producto = porCodigo(codigo);
      if (producto) {
        if (varios) seleccion.escanear(producto);
        else onSelect?.(producto);
        // A known code ends here and leaves the search text as it was.
        return;
      }
      // Only a code with no product gets this far. It goes into the search box, where it can be
      // read or corrected, and the notice gives the reason.
      buscador.current?.focus();
      buscarLoLeido(buscador.current, codigo);
      rechazar(candidatos.motivoDeFaltante(codigo));
    },
    { onLayout: () => rechazar(MENSAJE_TECLADO_CAMBIADO) },
  );

  const alTeclear = (evento: KeyboardEvent) => {
    // Any other key gives undefined and falls through to the Enter check.
    const paso = { ArrowDown: 1, ArrowUp: -1 }[evento.key];
    if (paso) {
      // Keeps the caret from jumping to the start or end of the text while the mark moves.
      evento.preventDefault();
      // Stays inside the drawn rows: with three, down from 2 stays at 2 and up from 0 stays at 0.
      // With none, the upper limit is -1 and Math.max brings it back to 0.
      setMarcado((lugar) => Math.max(0, Math.min(lugar + paso, visibles.length - 1)));
    }
    if (evento.key !== 'Enter') return;
    evento.preventDefault();
    // Has to come before the plain Enter below, which would toggle the marked row instead of
    // confirming.
    if (varios && evento.ctrlKey) {
      confirmar();
      return;
    }
    // A complete code wins over the mark: '0750000000031' takes its own product wherever the
    // arrows are. Otherwise the marked row is taken, and with no rows nothing happens.
    const producto = porCodigo(filtro.texto.trim()) ?? visibles[marcado];
    if (producto) tomar(producto);
  };
  // Quien tocó un renglón con el ratón sigue con otro nombre.
  useEscribirParaBuscar(buscador, true, () => {});

  return (
    <div className="bp">
      <div className="bp-barra">
        <Entrada
          ref={buscador}
          autoFocus
          icono={IconScan}
          className="buscador-input"
          placeholder="Buscar por nombre o código…"
          aria-label="Buscar producto"
          autoComplete="off"
          spellCheck={false}
          value={filtro.texto}
          onChange={({ target }) => filtrar({ texto: target.value })}
          onKeyDown={alTeclear}
        />
        <Categorias candidatos={candidatos} filtro={filtro} filtrar={filtrar} />
        {onVarios && !agregando && (
          <span className="bp-seleccionar">
            Seleccionar
            <Interruptor
              etiqueta="Seleccionar varios productos"
              on={varios}
              onChange={(si) => {
                setVarios(si);
                // Going back to single mode hides the footer, so ids left behind could no longer
                // be confirmed and would still make Escape clear the text first.
                if (!si) seleccion.vaciar();
                // The click left the focus on the switch; this returns it to the search box.
                buscador.current?.focus();
              }}
            />
          </span>
        )}
      </div>
      {nota && <p className="bp-nota">{nota}</p>}
      {hallados.length > 0 && (
        <Cuenta
          cuantos={hallados.length}
          todos={varios ? seleccion.todos(hallados) : null}
          alTocarTodos={buscarOtro}
          deMas={hallados.length > RENGLONES}
        />
      )}
      <div className="bp-lista">
        {visibles.map((producto, lugar) => (
          <RenglonDeProducto
            key={producto.id}
            producto={producto}
            marcado={lugar === marcado}
            buscando={filtro.texto.trim() !== ''}
            conExistencia={lineas}
            elegido={varios ? seleccion.tiene(producto) : undefined}
            motivo={varios ? noEnVarios(producto) : null}
            alTocar={() => tomar(producto)}
          />
        ))}
        {visibles.length === 0 && (
          <SinProductos
            hay={candidatos.todos.length > 0}
            accion={conAlta && <RegistrarLoBuscado buscado={filtro.texto} />}
          />
        )}
      </div>
      {varios && (
        <footer className="bp-pie">
          <Boton tipo="principal" disabled={seleccion.ids.length === 0} onClick={confirmar}>
            {textoVarios}
            {textoDeElegidos(seleccion.ids.length)}
          </Boton>
        </footer>
      )}
    </div>
  );
}

/**
 * Completes the button label: 'Continuar' alone at zero, 'Continuar, 2 seleccionados' at two.
 */
const textoDeElegidos = (cuantos: number): string =>
  cuantos > 0 ? `, ${contarCon(cuantos, 'seleccionado')}` : '';

interface PropiedadesDeCategorias {
  candidatos: Candidatos;
  filtro: Filtro;
  filtrar: (cambio: Partial<Filtro>) => void;
}

/**
 * Choosing a category also clears `sub`, since the subcategories on offer come from the chosen
 * node. The second list appears only when that node has some.
 */
const Categorias = ({ candidatos: { nodos, nodo }, filtro, filtrar }: PropiedadesDeCategorias) => (
  <>
    {nodos.length > 0 && (
      <Selector
        ancho={212}
        etiqueta="Categoría"
        value={nodo?.id ?? ''}
        onChange={(categoria) => filtrar({ categoria, sub: '' })}
        opciones={[
          { value: '', label: 'Todas las categorías' },
          ...nodos.map(({ id, nombre }) => ({ value: id, label: nombre })),
        ]}
      />
    )}
    {nodo && nodo.subs.length > 0 && (
      <Selector
        ancho={212}
        etiqueta="Subcategoría"
        value={filtro.sub}
        onChange={(sub) => filtrar({ sub })}
        opciones={[{ value: '', label: 'Todas las subcategorías' }, ...nodo.subs]}
      />
    )}
  </>
);

interface PropiedadesDeCuenta {
  cuantos: number;
  /**
   * Null in single mode, which removes the button.
   */
  todos: { texto: string; tocar: () => void } | null;
  alTocarTodos: () => void;
  deMas: boolean;
}

const Cuenta = ({ cuantos, todos, alTocarTodos, deMas }: PropiedadesDeCuenta) => (
  <p className="bp-cuenta">
    {contarCon(cuantos, 'producto')}
    {todos && (
      <Boton
        tipo="renglon-discreto"
        onClick={() => {
          // Chooses first and then selects the search text, the same order `tomar` follows for one
          // row.
          todos.tocar();
          alTocarTodos();
        }}
      >
        {todos.texto}
      </Boton>
    )}
    {deMas && <span>Mostrando los primeros {RENGLONES} · escribe para filtrar</span>}
  </p>
);

const SinProductos = ({ hay, accion }: { hay: boolean; accion: ReactNode }) =>
  hay ? (
    <Vacio title="Sin coincidencias" accion={accion}>
      Prueba otro nombre o código.
    </Vacio>
  ) : (
    <Vacio title="Aún no hay productos" accion={accion}>
      Registra uno desde Inventario.
    </Vacio>
  );
