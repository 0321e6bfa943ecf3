/*
 * A button that opens a keyboard-driven list of actions. Menu holds the open state and turns its
 * mixed options into groups; Desplegado is mounted only while the list is open, shows it as a
 * popover and moves focus among its buttons, which it reads from the DOM. A choice goes back up to
 * Menu, which closes the list, returns focus to the button and then runs the action.
 */
import {
  Fragment,
  type KeyboardEvent,
  type ReactNode,
  useId,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { useEnLaPila } from '../capas/pilaDeCapas.ts';
import { useApretarFuera } from '../capas/useApretarFuera.ts';
import { useEscape } from '../capas/useEscape.ts';
import { Boton, type PropiedadesDeBoton, Tecla } from '../controles/Boton.tsx';
import type { Icono } from '../iconos/iconos.ts';
import './Menu.css';

export interface OpcionDeMenu {
  /**
   * Doubles as the React key, so it must be unique within its group, and it is what the
   * first-letter search matches against.
   */
  texto: string;
  /** A la derecha, en letra de apoyo: un total, de qué ticket se trata. */
  nota?: ReactNode;
  icono?: Icono;
  /**
   * Only displayed here; the menu does not bind the key.
   */
  tecla?: string;
  hacer: () => void;
  disabled?: boolean;
  /** Quitar o borrar: va en rojo. */
  peligro?: boolean;
}

export interface GrupoDeMenu {
  titulo?: string;
  opciones: readonly OpcionDeMenu[];
}

export interface PropiedadesDeMenu extends Omit<PropiedadesDeBoton, 'onClick'> {
  /** Los grupos se separan con una línea. */
  opciones: readonly (OpcionDeMenu | GrupoDeMenu)[];
  /** La clase con que lo encuentran los tutoriales; la de sus opciones termina en "-op". */
  clase?: string;
}

/** Un botón que despliega acciones. Con el teclado: flechas, Inicio, Fin, la primera letra y Escape. */
export function Menu({ opciones, disabled, clase, ...delBoton }: PropiedadesDeMenu) {
  const id = useId();
  const control = useRef<HTMLSpanElement>(null);
  const [abierto, setAbierto] = useState(false);
  const cerrar = () => setAbierto(false);
  // For the exits that leave the user on the button: Escape and choosing an option. Tab and a
  // press outside use cerrar, which does not move focus.
  const volver = () => {
    cerrar();
    control.current?.querySelector('button')?.focus();
  };
  // Disabling the button takes the list away without clearing abierto.
  const desplegado = abierto && !disabled;
  useEscape(desplegado, volver);
  useEnLaPila(desplegado, { alLeer: cerrar });
  // control wraps both the button and the list, so a press on an option happens inside it.
  useApretarFuera(control, desplegado, cerrar);

  return (
    <span className="menu-control" ref={control}>
      <Boton
        {...delBoton}
        disabled={disabled}
        aria-haspopup="menu"
        aria-expanded={desplegado}
        aria-controls={desplegado ? id : undefined}
        onClick={() => setAbierto(!abierto)}
        onKeyDown={(evento) => {
          if (evento.key !== 'ArrowDown' || desplegado) return;
          evento.preventDefault();
          setAbierto(true);
        }}
      />
      {desplegado && (
        <Desplegado
          id={id}
          clase={clase}
          nombre={delBoton.nombre ?? (typeof delBoton.children === 'string' ? delBoton.children : undefined)}
          grupos={enGrupos(opciones)}
          alElegir={(opcion) => {
            // El foco vuelve antes de hacer nada: lo que se abra sabrá a dónde regresarlo.
            volver();
            opcion.hacer();
          }}
          alSalir={cerrar}
        />
      )}
    </span>
  );
}

/**
 * Runs of loose options become untitled groups, split wherever an explicit group appears: a, b,
 * {c}, d gives [a, b], [c], [d].
 */
function enGrupos(opciones: PropiedadesDeMenu['opciones']): GrupoDeMenu[] {
  const grupos: { titulo?: string; opciones: OpcionDeMenu[] }[] = [];
  let sueltas: OpcionDeMenu[] | null = null;
  for (const opcion of opciones) {
    if ('opciones' in opcion) {
      grupos.push({ titulo: opcion.titulo, opciones: [...opcion.opciones] });
      sueltas = null;
    } else if (sueltas) sueltas.push(opcion);
    else {
      sueltas = [opcion];
      // The group and sueltas share this array, so loose options pushed later land in the same
      // group.
      grupos.push({ opciones: sueltas });
    }
  }
  // An empty group would otherwise draw a separator line with nothing under it.
  return grupos.filter((grupo) => grupo.opciones.length > 0);
}

interface PropiedadesDeDesplegado {
  id: string;
  clase?: string;
  nombre?: string;
  grupos: readonly GrupoDeMenu[];
  alElegir: (opcion: OpcionDeMenu) => void;
  alSalir: () => void;
}

function Desplegado({ id, clase, nombre, grupos, alElegir, alSalir }: PropiedadesDeDesplegado) {
  const menu = useRef<HTMLDivElement>(null);
  const deOpciones = () =>
    [...(menu.current?.querySelectorAll<HTMLButtonElement>('[role="menuitem"]') ?? [])].filter(
      (boton) => !boton.disabled,
    );
  useLayoutEffect(() => {
    // Order matters: a popover is not rendered until it is shown, and its buttons cannot take
    // focus before that. In manual mode the browser does not close it on Escape or on a press
    // outside, so that is left to Menu's hooks.
    menu.current?.showPopover?.();
    menu.current?.querySelector<HTMLButtonElement>('[role="menuitem"]:not(:disabled)')?.focus();
  }, []);

  const alTeclear = (evento: KeyboardEvent) => {
    // Tab keeps its default action, so focus moves on as the list closes.
    if (evento.key === 'Tab') return alSalir();
    // Ninguna tecla sigue de largo, salvo Escape: el menú no es de la pantalla de abajo.
    if (evento.key !== 'Escape') evento.stopPropagation();
    const botones = deOpciones();
    const destino = siguiente(botones, evento.key);
    // Keys without a destination keep their default action, so Enter and Space still press the
    // focused option.
    if (!destino) return;
    evento.preventDefault();
    destino.focus();
  };
  return (
    <div
      ref={menu}
      id={id}
      popover="manual"
      role="menu"
      aria-label={nombre}
      className={clase ? `menu ${clase}` : 'menu'}
      onKeyDown={alTeclear}
    >
      {grupos.map(({ titulo, opciones }, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: un menú abierto no cambia de grupos
        <Fragment key={i}>
          {i > 0 && <hr />}
          {/* biome-ignore lint/a11y/useSemanticElements: un fieldset no va dentro de un menú */}
          <div role="group" aria-label={titulo}>
            {titulo && <p aria-hidden="true">{titulo}</p>}
            {opciones.map((opcion) => (
              <button
                key={opcion.texto}
                type="button"
                role="menuitem"
                className={clase && `${clase}-op`}
                tabIndex={-1}
                disabled={opcion.disabled}
                data-peligro={opcion.peligro || undefined}
                onPointerMove={({ currentTarget }) => currentTarget.focus()}
                onClick={() => alElegir(opcion)}
              >
                {opcion.icono && <opcion.icono size={18} />}
                <span>{opcion.texto}</span>
                {opcion.nota && <small>{opcion.nota}</small>}
                {opcion.tecla && <Tecla>{opcion.tecla}</Tecla>}
              </button>
            ))}
          </div>
        </Fragment>
      ))}
    </div>
  );
}

function siguiente(botones: readonly HTMLButtonElement[], tecla: string): HTMLButtonElement | undefined {
  // This is -1 when no enabled option has focus; then down goes to the first and up to the last.
  // With three buttons, down from index 2 gives 3 % 3 = 0. With no buttons, the result is
  // undefined for any key.
  const actual = botones.indexOf(document.activeElement as HTMLButtonElement);
  if (tecla === 'ArrowDown') return botones[(actual + 1) % botones.length];
  if (tecla === 'ArrowUp') return botones.at(actual <= 0 ? -1 : actual - 1);
  if (tecla === 'Home') return botones[0];
  if (tecla === 'End') return botones.at(-1);
  if (!/^[\p{L}\d]$/u.test(tecla)) return undefined;
  const letra = tecla.toLowerCase();
  // The search starts after the current button and leaves it for last, so repeating a letter
  // cycles through the options that share it.
  return [...botones.slice(actual + 1), ...botones.slice(0, actual + 1)].find((boton) =>
    boton.textContent?.toLowerCase().startsWith(letra),
  );
}
