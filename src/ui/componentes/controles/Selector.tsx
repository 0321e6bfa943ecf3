/*
 * Replaces a native select with a button and a popover list. The button keeps the focus and
 * handles the keys, while `Lista` draws the options and reports pointer movement and clicks. Both
 * share one piece of state, the index of the marked option, which also says whether the list is
 * open. The chosen value belongs to the parent and changes only through `onChange`.
 */
import { type KeyboardEvent, useId, useLayoutEffect, useRef, useState } from 'react';
import { useApretarFuera } from '../capas/useApretarFuera.ts';
import { useEscape } from '../capas/useEscape.ts';
import { IconCheck, IconChevron } from '../iconos/iconos.ts';
import './Campo.css';
import './Selector.css';

export interface OpcionDeSelector {
  value: string;
  label: string;
  nota?: string;
}

export interface PropiedadesDeSelector {
  value: string | null | undefined;
  onChange: (value: string) => void;
  opciones: readonly (string | OpcionDeSelector)[];
  placeholder?: string;
  disabled?: boolean;
  ancho?: number | string;
  /** Nombre para quien no ve la pantalla; sobra dentro de un `Campo`. */
  etiqueta?: string;
}

export function Selector({
  value,
  onChange,
  opciones,
  placeholder = 'Selecciona…',
  disabled = false,
  ancho,
  etiqueta,
}: PropiedadesDeSelector) {
  const id = useId();
  const control = useRef<HTMLSpanElement>(null);
  const boton = useRef<HTMLButtonElement>(null);
  // Null means closed; a number means open with that option marked. Marking is not choosing:
  // `onChange` waits for a click, Enter or space.
  const [marcada, setMarcada] = useState<number | null>(null);
  // Disabling the control hides the list even if an option is still marked.
  const abierta = marcada !== null && !disabled;
  const lista = opciones.map((opcion) =>
    typeof opcion === 'string' ? { value: opcion, label: opcion, nota: undefined } : opcion,
  );
  // Is -1 when the value matches no option; the button then shows the placeholder and no option
  // gets the check.
  const actual = lista.findIndex((opcion) => opcion.value === value);

  const cerrar = () => setMarcada(null);
  const abrir = () => {
    // Un tutorial también la abre, y ese clic no trae el foco.
    boton.current?.focus();
    // Opens on the chosen option, or on the first when nothing is chosen, as -1 becomes 0.
    setMarcada(Math.max(0, actual));
  };
  // An index with no option behind it closes the list without calling `onChange`.
  const elegir = (indice: number) => {
    const opcion = lista[indice];
    if (opcion) onChange(opcion.value);
    cerrar();
  };
  useEscape(abierta, cerrar);

  useApretarFuera(control, abierta, () => setMarcada(null));

  const alTeclear = (evento: KeyboardEvent) => {
    const { key } = evento;
    // While closed, just the three keys that open it are handled; the others go on to whatever
    // surrounds the control.
    if (disabled || (!abierta && !['Enter', ' ', 'ArrowDown'].includes(key))) return;
    // Tab returns before `preventDefault`, so the browser still moves the focus to the next
    // control.
    if (abierta && key === 'Tab') return cerrar();
    // Abierta, ninguna tecla sigue de largo: Enter no debe guardar también la ventana.
    evento.stopPropagation();
    // Without this, Enter or space would also click the button and toggle the list again, and the
    // arrows could scroll the page.
    if (['Enter', ' ', 'ArrowDown', 'ArrowUp', 'Escape'].includes(key)) evento.preventDefault();
    // The key that opens the list does nothing more: the first ArrowDown marks the current option
    // without advancing. After that the arrows stop at both ends; with three options, ArrowDown on
    // index 2 stays at 2.
    if (!abierta) abrir();
    else if (key === 'Escape') cerrar();
    else if (key === 'Enter' || key === ' ') elegir(marcada);
    else if (key === 'ArrowDown') setMarcada(Math.min(marcada + 1, lista.length - 1));
    else if (key === 'ArrowUp') setMarcada(Math.max(marcada - 1, 0));
  };

  return (
    <span className="selector" ref={control} style={{ width: ancho }}>
      <button
        ref={boton}
        type="button"
        role="combobox"
        className="sel-btn"
        disabled={disabled}
        data-vacio={actual < 0 || undefined}
        aria-label={etiqueta}
        aria-haspopup="listbox"
        aria-expanded={abierta}
        aria-controls={abierta ? id : undefined}
        aria-activedescendant={abierta ? `${id}-${marcada}` : undefined}
        onClick={() => (abierta ? cerrar() : abrir())}
        onKeyDown={alTeclear}
      >
        <span>{lista[actual]?.label ?? placeholder}</span>
        <IconChevron size={18} />
      </button>
      {abierta && (
        <Lista
          id={id}
          opciones={lista}
          actual={actual}
          marcada={marcada}
          alMarcar={setMarcada}
          alElegir={elegir}
        />
      )}
    </span>
  );
}

interface PropiedadesDeLista {
  id: string;
  opciones: readonly OpcionDeSelector[];
  actual: number;
  marcada: number;
  alMarcar: (indice: number) => void;
  alElegir: (indice: number) => void;
}

/**
 * Must never take the focus, because the keys are handled on the button; that is why pressing the
 * mouse here has its default prevented.
 */
function Lista({ id, opciones, actual, marcada, alMarcar, alElegir }: PropiedadesDeLista) {
  const lista = useRef<HTMLDivElement>(null);
  // A manual popover stays hidden until it is shown by code. The layout effect does it before the
  // browser paints, and the optional call tolerates a DOM without that method.
  useLayoutEffect(() => {
    lista.current?.showPopover?.();
  }, []);
  // Finds the option by its position, so the options must remain the direct children of the list,
  // in the same order.
  useLayoutEffect(() => {
    lista.current?.children[marcada]?.scrollIntoView?.({ block: 'nearest' });
  }, [marcada]);

  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: el teclado lo atiende el botón, que conserva el foco
    <div
      ref={lista}
      id={id}
      popover="manual"
      role="listbox"
      tabIndex={-1}
      className="sel-lista"
      // Dentro de un `Campo`, el clic en la lista también apretaría el botón.
      onClick={(evento) => evento.preventDefault()}
      onMouseDown={(evento) => evento.preventDefault()}
    >
      {opciones.map(({ value, label, nota }, indice) => (
        // biome-ignore lint/a11y/useKeyWithClickEvents: igual que la lista
        // biome-ignore lint/a11y/useFocusableInteractive: la marcada se dice con aria-activedescendant
        <div
          key={value}
          id={`${id}-${indice}`}
          role="option"
          aria-selected={indice === actual}
          className="sel-op"
          data-marcada={indice === marcada || undefined}
          onPointerMove={() => indice !== marcada && alMarcar(indice)}
          onClick={() => alElegir(indice)}
        >
          <span>{label}</span>
          {nota && <em>{nota}</em>}
          {indice === actual && <IconCheck size={18} />}
        </div>
      ))}
    </div>
  );
}
