/*
 * Draws one node of the PDF tree as a row with a checkbox, fold button, icon, name, summary and
 * menu, and draws a folder's children by calling itself one level deeper. Changes to the node go
 * through setArbol as functions over the tree, so the row keeps no copy of the data; its only
 * state is whether the name is being edited. The row is also drag source and drop target through
 * arrastre, and a click on it opens the preview. That is why the controls inside it stop their
 * clicks from bubbling.
 */
import { type CSSProperties, type KeyboardEvent, useRef, useState } from 'react';
import { actualizarNodo, SIN_TITULO } from '../../../reglas/taller/arbol.ts';
import { resumenDeNodo } from '../../../reglas/taller/resumenDeNodo.ts';
import type { CarpetaTaller, HojaTaller, NodoTaller } from '../../../reglas/taller/tipos.ts';
import { useAhora } from '../../../ui/componentes/comunes/useAhora.ts';
import { Menu } from '../../../ui/componentes/listas/Menu.tsx';
import type { DocumentoEnUso } from '../useDocumentoTaller.ts';
import { opcionesDeNodo } from './opcionesDeNodo.ts';
import type { Arrastre } from './useArrastre.ts';

/**
 * Indexed directly by nodo.tipo, so each kind of node needs its entry here.
 */
export const ICONO_NODO = { carpeta: '▤', pieza: '▦', comun: '☰' } as const;

interface Propiedades {
  nodo: NodoTaller;
  /** Qué tan adentro está. */
  nivel: number;
  /**
   * Id of the sheet open in the workshop, or null. It is not the folded state of a folder, which
   * is nodo.abierta.
   */
  abierta: string | null;
  setArbol: DocumentoEnUso['setArbol'];
  setTaller: DocumentoEnUso['setTaller'];
  elegidos: readonly string[];
  alMarcar: (id: string) => void;
  arrastre: Arrastre;
  alVer: (nodo: NodoTaller) => void;
  onEditar: (hoja: HojaTaller) => void;
}

/**
 * The cast is needed because CSSProperties does not know custom properties. A child of a top-level
 * folder gets --nivel: 1.
 */
const sangria = (nivel: number) => ({ '--nivel': nivel }) as CSSProperties;

export function RenglonDeNodo(propiedades: Propiedades) {
  const { nodo, nivel, abierta, setArbol, setTaller, elegidos, alMarcar, arrastre, alVer, onEditar } =
    propiedades;
  const { id, tipo, titulo } = nodo;
  const [renombrando, setRenombrando] = useState(false);
  const resumen = resumenDeNodo(nodo, useAhora('hora'));
  // Passes a function, not a finished tree, so the change is applied to the tree as it stands when
  // it runs and not to the one this row was drawn with.
  const cambiar = (cambios: object) => setArbol((arbol) => actualizarNodo(arbol, id, cambios));
  const renombrar = (nuevo: string) => {
    cambiar({ titulo: nuevo });
    // Abierta en el taller, al guardarla volvería a su nombre de antes.
    if (id === abierta) setTaller((hoja) => hoja && { ...hoja, titulo: nuevo });
  };
  // Only an explicit false folds a folder; one with no abierta value counts as open.
  const desplegada = tipo === 'carpeta' && nodo.abierta !== false;
  const ver = () => !renombrando && alVer(nodo);
  return (
    <li>
      {/* biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: con el teclado es su nombre */}
      <div
        className="rs-nodo"
        style={sangria(nivel)}
        data-abierta={id === abierta || undefined}
        {...arrastre.de(id, tipo === 'carpeta', !renombrando)}
        onClick={ver}
      >
        <input
          type="checkbox"
          aria-label="Elegir"
          checked={elegidos.includes(id)}
          onClick={(evento) => evento.stopPropagation()}
          onChange={() => alMarcar(id)}
        />
        {tipo === 'carpeta' ? (
          <button
            type="button"
            className="rs-plegar"
            aria-label={desplegada ? 'Cerrar carpeta' : 'Abrir carpeta'}
            onClick={(evento) => {
              // Otherwise folding would also reach the row's onClick and open the preview.
              evento.stopPropagation();
              // Saves the opposite of what is seen: a folder with abierta undefined shows as open,
              // so the first press stores false and the next one true.
              cambiar({ abierta: !desplegada });
            }}
          >
            {desplegada ? '▾' : '▸'}
          </button>
        ) : (
          <span className="rs-plegar" />
        )}
        <span className="rs-icono" aria-hidden="true">
          {ICONO_NODO[tipo]}
        </span>
        <span className="rs-texto">
          {renombrando ? (
            <NombreDeNodo
              titulo={titulo}
              alTerminar={(nuevo) => {
                // An empty string means cancelled or left blank, and the old name stays. The field
                // closes either way.
                if (nuevo) renombrar(nuevo);
                setRenombrando(false);
              }}
            />
          ) : (
            <button type="button">{titulo || SIN_TITULO}</button>
          )}
          <small>
            {resumen}
            {tipo === 'pieza' && nodo.mostrarTitulo === false && ' · sin título en el PDF'}
          </small>
        </span>
        {/* biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: apretar el menú no es apretar el renglón */}
        <span onClick={(evento) => evento.stopPropagation()}>
          <Menu
            tipo="mini"
            clase="rs-menu"
            nombre="Opciones"
            opciones={opcionesDeNodo({
              nodo,
              dentro: nivel > 0,
              setArbol,
              alVer: () => alVer(nodo),
              // The menu only raises the flag; the field then takes the focus and reports back
              // through alTerminar.
              alRenombrar: () => setRenombrando(true),
              onEditar,
            })}
          >
            ⋯
          </Menu>
        </span>
      </div>
      {tipo === 'carpeta' && (
        <>
          <IntroDeCarpeta carpeta={nodo} nivel={nivel} alCambiar={cambiar} />
          {desplegada && (
            <ul>
              {nodo.hijos.map((hijo) => (
                <RenglonDeNodo key={hijo.id} {...propiedades} nodo={hijo} nivel={nivel + 1} />
              ))}
              {nodo.hijos.length === 0 && (
                <li className="rs-dentro" style={sangria(nivel + 1)}>
                  Suelta algo aquí dentro.
                </li>
              )}
            </ul>
          )}
        </>
      )}
    </li>
  );
}

/** Vacío o con Escape, se queda el que tenía. */
function NombreDeNodo({ titulo, alTerminar }: { titulo: string; alTerminar: (titulo: string) => void }) {
  // A ref and not state: blur() runs onBlur inside the same key handler, before any new render, so
  // onBlur has to read the value at once.
  const cancelado = useRef(false);
  const alTeclear = (evento: KeyboardEvent<HTMLTextAreaElement>) => {
    // Keeps what is typed in the name from reaching key handlers further up.
    evento.stopPropagation();
    // Other keys just type. Enter with Shift ends the edit too, since only the key name is looked
    // at.
    if (evento.key !== 'Enter' && evento.key !== 'Escape') return;
    evento.preventDefault();
    // Also stops listeners that come later on the same element where React listens, which
    // stopPropagation alone would let run.
    evento.nativeEvent.stopImmediatePropagation();
    cancelado.current = evento.key === 'Escape';
    // Enter and Escape both end through onBlur, the one place that calls alTerminar, so leaving
    // with the mouse saves as Enter does. There, runs of whitespace become one space: "Ventas  de
    // mayo " is saved as "Ventas de mayo".
    evento.currentTarget.blur();
  };
  return (
    <textarea
      className="rs-nombre"
      // biome-ignore lint/a11y/noAutofocus: se pidió cambiarlo
      autoFocus
      aria-label="Nombre"
      maxLength={80}
      defaultValue={titulo}
      onFocus={({ target }) => target.select()}
      onClick={(evento) => evento.stopPropagation()}
      onKeyDown={alTeclear}
      onBlur={({ target }) => alTerminar(cancelado.current ? '' : target.value.replace(/\s+/g, ' ').trim())}
    />
  );
}

interface PropiedadesDeIntro {
  carpeta: CarpetaTaller;
  nivel: number;
  /**
   * Takes only the fields that change; the row merges them into the folder with actualizarNodo.
   */
  alCambiar: (cambios: Partial<CarpetaTaller>) => void;
}

function IntroDeCarpeta({ carpeta: { intro = '', editandoIntro }, nivel, alCambiar }: PropiedadesDeIntro) {
  // The flag lives in the node because the menu raises it from outside this component. Leaving the
  // field lowers it and saves the trimmed text in a single change.
  if (editandoIntro)
    return (
      <textarea
        className="input rs-intro"
        // biome-ignore lint/a11y/noAutofocus: se pidió escribirlo
        autoFocus
        rows={3}
        aria-label="Texto introductorio"
        placeholder="Texto introductorio de esta sección"
        maxLength={1200}
        style={sangria(nivel + 1)}
        defaultValue={intro.trim()}
        onKeyDown={(evento) => evento.stopPropagation()}
        onBlur={({ target }) => alCambiar({ intro: target.value.trim(), editandoIntro: false })}
      />
    );
  // A blank introduction evaluates to an empty string, which React draws as nothing.
  return (
    intro.trim() && (
      <p className="rs-intro" style={sangria(nivel + 1)}>
        {intro}
      </p>
    )
  );
}
