/*
 * Draws the list under the search field: the matching rows, the message when there are none, and
 * the key hints at the foot. The chosen row is not kept here: it comes in as a position, and the
 * mouse sends its moves and clicks back through the two callbacks. Rows are drawn in batches, and
 * the effect that brings the chosen row into view needs that row to be among those already drawn.
 * The icon and the shortcut of a row come from the entry's type first, then from its section or
 * task.
 */
import { memo, useEffect, useRef } from 'react';
import { atajoDeTarea, mostrarCombo } from '../../reglas/configuracion/atajos.ts';
import { EnPantalla } from '../../ui/componentes/capas/EnPantalla.ts';
import { useListaProgresiva } from '../../ui/componentes/comunes/useListaProgresiva.ts';
import { Tecla } from '../../ui/componentes/controles/Boton.tsx';
import { IconClock, IconGear, IconLupa, type Icono } from '../../ui/componentes/iconos/iconos.ts';
import { ICONOS_DE_SECCION } from '../../ui/marco/iconosDeSeccion.datos.ts';
import { palabrasPorResaltar, Resaltado } from './Resaltado.tsx';
import { ETIQUETAS_DE_TIPO } from './resultados.datos.ts';
import type { EntradaDeBusqueda, ResultadoDeBusqueda } from './tipos.ts';

/** Una lista entera de golpe no cabe en un cuadro de una computadora lenta. */
const TANDAS = { primero: 5, tanda: 4 };

interface PropiedadesDeLaLista {
  /**
   * Goes on the listbox itself and starts the id of each option in it.
   */
  id: string;
  /**
   * As typed, spaces included: it is trimmed below for the messages, but the highlighting gets it
   * whole.
   */
  texto: string;
  resultados: readonly ResultadoDeBusqueda[];
  /** Todavía puede salir algo. */
  buscando: boolean;
  /**
   * Position in resultados, counted from 0. If it falls outside the rows drawn, none is marked as
   * selected.
   */
  elegido: number;
  /**
   * Called as the mouse moves over a row that is not yet the chosen one, so moving within the same
   * row does not repeat the call.
   */
  alSenalar: (cual: number) => void;
  alElegir: (entrada: EntradaDeBusqueda) => void;
  /** La combinación de cada atajo de la tienda. */
  atajos: Readonly<Record<string, string>>;
}

/**
 * With lista "x" and cual 2 it gives "x-2". It follows the position, not the entry, so after
 * another search the same id may belong to a different result.
 */
export const idDeOpcion = (lista: string, cual: number): string => `${lista}-${cual}`;

/** La letra recién tecleada no la cambia: eso lo hace lo que encuentra. */
export const ListaDeResultados = memo((propiedades: PropiedadesDeLaLista) => {
  const { id, texto, resultados, buscando, elegido, alSenalar, alElegir, atajos } = propiedades;
  const lista = useRef<HTMLDivElement>(null);
  // Starts with the first position received, so the effect's first run finds them equal and leaves
  // without scrolling.
  const asomado = useRef(elegido);
  useEffect(() => {
    // Solo al moverse: medir la lista recién puesta detiene la página.
    if (asomado.current === elegido) return;
    // Noted before scrolling, so that returning later to an earlier position still counts as a
    // move.
    asomado.current = elegido;
    // The effect runs once the new aria-selected is in the page, so this finds the row just
    // chosen. With "nearest", a row already in full view does not move the list.
    lista.current?.querySelector('[aria-selected="true"]')?.scrollIntoView({ block: 'nearest' });
  }, [elegido]);

  // Spaces alone count as nothing written: the heading for the most used appears, and the "not
  // found" message does not.
  const escrito = texto.trim();
  // The chosen position goes along with the batch sizes because a row left out of the slice does
  // not exist in the page, and the effect above would have nothing to scroll to.
  const cuantos = useListaProgresiva(resultados.length, { ...TANDAS, incluir: elegido });
  return (
    // Apretar algo de la lista no le quita el cursor al campo: se cerraría antes de llegar al clic.
    // biome-ignore lint/a11y/noStaticElementInteractions: solo cuida el cursor
    <div className="bg-lista" onMouseDown={(evento) => evento.preventDefault()}>
      <EnPantalla cosa="buscador" />
      <div className="bg-resultados" ref={lista}>
        {!escrito && <p className="bg-titulo">Lo más usado</p>}
        {resultados.length === 0 && escrito && (
          <p className="bg-nada" role="status">
            {buscando ? (
              'Buscando…'
            ) : (
              <>
                No encontré <strong>«{escrito}»</strong>. Prueba con otra palabra: «merma», «corte»,
                «proveedor», o el nombre de un producto o de un cliente.
              </>
            )}
          </p>
        )}
        <div id={id} role="listbox" aria-label="Resultados">
          {resultados.slice(0, cuantos).map(({ entrada }, i) => (
            <button
              key={entrada.id}
              id={idDeOpcion(id, i)}
              type="button"
              role="option"
              tabIndex={-1}
              className="bg-op"
              aria-selected={i === elegido}
              onMouseMove={() => i !== elegido && alSenalar(i)}
              onClick={() => alElegir(entrada)}
            >
              <Contenido entrada={entrada} texto={texto} tecla={mostrarCombo(atajos[atajoDe(entrada)])} />
            </button>
          ))}
        </div>
      </div>
      <footer>
        <span>
          <Tecla>↑</Tecla> <Tecla>↓</Tecla> para moverte
        </span>
        <span>
          <Tecla>Enter</Tecla> para ir
        </span>
        <span>
          <Tecla>Esc</Tecla> para cerrar
        </span>
      </footer>
    </div>
  );
});

/** Con cada letra, lo que sigue en la lista solo cambia sus negritas. */
const Contenido = memo(
  ({ entrada, texto, tecla }: { entrada: EntradaDeBusqueda; texto: string; tecla: string }) => (
    <>
      <Dibujo de={iconoDe(entrada)} />
      <span className="bg-op-titulo">
        <Resaltado texto={entrada.titulo} palabras={palabrasPorResaltar(texto)} />
      </span>
      {tecla && <Tecla>{tecla}</Tecla>}
      <span className="bg-op-tipo">{ETIQUETAS_DE_TIPO[entrada.tipo]}</span>
      {entrada.ruta.length > 0 && <span className="bg-op-ruta">{entrada.ruta.join('  ›  ')}</span>}
    </>
  ),
);

/**
 * The prop is renamed with a capital letter because JSX takes a lowercase tag for an HTML element,
 * not for a component.
 */
const Dibujo = memo(({ de: Icono }: { de: Icono }) => <Icono size={19} />);

/**
 * The type is looked at before the section: a setting also carries modulo "configuracion" and
 * would otherwise get that section's icon. A section without an icon in the table ends with the
 * magnifying glass.
 */
function iconoDe({ tipo, modulo }: EntradaDeBusqueda): Icono {
  if (tipo === 'historial') return IconClock;
  if (tipo === 'ajuste') return IconGear;
  return (ICONOS_DE_SECCION as Readonly<Record<string, Icono>>)[modulo ?? ''] ?? IconLupa;
}

/**
 * Gives the key to look up in atajos: the section "fiado" gives "ir-fiado", and other entries use
 * the shortcut of their task. Without a task it gives an empty string, and the row shows a key
 * only if there is text for it.
 */
const atajoDe = ({ tipo, modulo, tarea }: EntradaDeBusqueda): string =>
  tipo === 'seccion' ? `ir-${modulo}` : ((tarea && atajoDeTarea(tarea)) ?? '');
