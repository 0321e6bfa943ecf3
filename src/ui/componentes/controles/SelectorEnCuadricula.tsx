/*
 * Shows a button that opens a box of options laid out as a grid, drawn in `document.body` through
 * a portal. The box is first rendered hidden, measured, placed with `ubicarDesplegable`, and only
 * then given the focus. Unlike `Selector`, the focus moves onto the options themselves, so closing
 * has to decide whether to return it to the button. The chosen value belongs to the parent.
 */
import {
  type KeyboardEvent,
  type RefObject,
  useEffect,
  useId,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { createPortal } from 'react-dom';
import { useEscape } from '../capas/useEscape.ts';
import { IconChevron } from '../iconos/iconos.ts';
import type { OpcionDeSelector } from './Selector.tsx';
import { type Sitio, ubicarDesplegable } from './ubicarDesplegable.ts';
import './Campo.css';
import './Opciones.css';
import './Selector.css';
import './SelectorEnCuadricula.css';

export interface PropiedadesDeSelectorEnCuadricula {
  value: string | null | undefined;
  onChange: (value: string) => void;
  opciones: readonly (string | OpcionDeSelector)[];
  placeholder?: string;
  titulo?: string;
  etiqueta?: string;
  /** Se despliega hacia abajo, alineado a la izquierda. */
  abajo?: boolean;
  disabled?: boolean;
  /** Está entre botones y no en un formulario: se ve como ellos. */
  comoBoton?: boolean;
}

export function SelectorEnCuadricula({
  value,
  onChange,
  opciones,
  placeholder = 'Elige',
  titulo,
  etiqueta,
  abajo = false,
  disabled,
  comoBoton,
}: PropiedadesDeSelectorEnCuadricula) {
  const boton = useRef<HTMLButtonElement>(null);
  const idValor = useId();
  const [abierta, setAbierta] = useState(false);
  const lista = opciones.map((opcion) =>
    typeof opcion === 'string' ? { value: opcion, label: opcion } : opcion,
  );
  const elegida = lista.find((opcion) => opcion.value === value);

  // Focus goes back to the button after choosing, Escape or Tab. It does not after a press
  // outside, a scroll or a resize, where it would pull the user back.
  const cerrar = (conFoco: boolean) => {
    setAbierta(false);
    if (conFoco) boton.current?.focus();
  };

  return (
    <>
      <button
        ref={boton}
        type="button"
        className="cu-boton"
        disabled={disabled}
        data-vacio={!elegida || undefined}
        data-como-boton={comoBoton || undefined}
        aria-label={etiqueta}
        // La etiqueta toma el lugar del texto: lo elegido se lee después.
        aria-describedby={etiqueta && idValor}
        aria-haspopup="dialog"
        aria-expanded={abierta}
        onClick={() => setAbierta(!abierta)}
      >
        <span id={idValor}>{elegida?.label ?? placeholder}</span>
        <IconChevron size={18} />
      </button>
      {abierta &&
        !disabled &&
        createPortal(
          <Desplegable
            boton={boton}
            titulo={titulo}
            opciones={lista}
            elegida={elegida?.value}
            abajo={abajo}
            alElegir={(valor) => {
              onChange(valor);
              cerrar(true);
            }}
            onClose={cerrar}
          />,
          document.body,
        )}
    </>
  );
}

interface PropiedadesDelDesplegable {
  boton: RefObject<HTMLButtonElement | null>;
  titulo?: string;
  opciones: readonly OpcionDeSelector[];
  elegida?: string;
  abajo: boolean;
  alElegir: (value: string) => void;
  onClose: (conFoco: boolean) => void;
}

function Desplegable({
  boton,
  titulo,
  opciones,
  elegida,
  abajo,
  alElegir,
  onClose,
}: PropiedadesDelDesplegable) {
  const desplegable = useRef<HTMLDivElement>(null);
  // Null until the box has been measured; meanwhile it is drawn at 0, 0 with hidden visibility,
  // which still gives it a size.
  const [sitio, setSitio] = useState<Sitio | null>(null);
  // Holds the latest `onClose`, so the document listeners can stay registered across renders and
  // still call the current one.
  const cerrarAhora = useRef(onClose);
  cerrarAhora.current = onClose;
  useEscape(true, () => onClose(true));

  // Runs before painting, so the box is never seen at its provisional position.
  useLayoutEffect(() => {
    if (!desplegable.current || !boton.current) return;
    const medidas = { ancho: desplegable.current.offsetWidth, alto: desplegable.current.offsetHeight };
    const ventana = { ancho: window.innerWidth, alto: window.innerHeight };
    setSitio(ubicarDesplegable(boton.current.getBoundingClientRect(), medidas, ventana, abajo));
  }, [boton, abajo]);

  // A hidden element cannot take the focus, so focusing waits for the position. Depending on this
  // boolean rather than on `sitio` keeps a later placement from moving the focus again.
  const lista = sitio !== null;
  useLayoutEffect(() => {
    if (!lista) return;
    // With nothing chosen, the first option gets the focus.
    const opcion = desplegable.current?.querySelector<HTMLElement>('[aria-checked="true"]');
    (opcion ?? desplegable.current?.querySelector('button'))?.focus();
  }, [lista]);

  useEffect(() => {
    const adentro = (evento: Event) => desplegable.current?.contains(evento.target as Node);
    const alApretar = (evento: Event) => {
      // A press on the button is left out: closing here would make the click that follows open the
      // box again.
      if (!adentro(evento) && !boton.current?.contains(evento.target as Node)) cerrarAhora.current(false);
    };
    // The box does not follow its button, so scrolling elsewhere closes it; scrolling its own
    // content does not.
    const alMover = (evento: Event) => adentro(evento) || cerrarAhora.current(false);
    const alCambiarVentana = () => cerrarAhora.current(false);
    document.addEventListener('mousedown', alApretar, true);
    // Scroll events of inner elements do not bubble; capturing is what lets the document hear
    // them.
    document.addEventListener('scroll', alMover, true);
    window.addEventListener('resize', alCambiarVentana);
    return () => {
      document.removeEventListener('mousedown', alApretar, true);
      document.removeEventListener('scroll', alMover, true);
      window.removeEventListener('resize', alCambiarVentana);
    };
  }, [boton]);

  const alTeclear = (evento: KeyboardEvent<HTMLDivElement>) => {
    // React events pass through the portal to the parent components, so keys are stopped here;
    // Escape is let through.
    if (evento.key !== 'Escape') evento.stopPropagation();
    // The box sits at the end of the body, where a normal Tab would lose the user's place; it
    // closes and returns to the button instead.
    if (evento.key === 'Tab') {
      evento.preventDefault();
      onClose(true);
      return;
    }
    const destino = vecino([...evento.currentTarget.querySelectorAll<HTMLElement>('.cu-op')], evento.key);
    // Keys without a destination keep their default, so Enter and space still press the focused
    // option.
    if (!destino) return;
    evento.preventDefault();
    destino.focus();
  };

  return (
    <div
      ref={desplegable}
      role="radiogroup"
      aria-label={titulo}
      className="cu-caja"
      style={sitio ? { left: sitio.izquierda, top: sitio.arriba } : { left: 0, top: 0, visibility: 'hidden' }}
      onKeyDown={alTeclear}
    >
      {titulo && <h4>{titulo}</h4>}
      <div className="cu-rejilla" data-muchas={opciones.length >= 5 ? '' : undefined}>
        {opciones.map(({ value, label }) => (
          // biome-ignore lint/a11y/useSemanticElements: es un botón que se ve como opción
          <button
            key={value}
            type="button"
            role="radio"
            className="cu-op"
            aria-checked={value === elegida}
            onClick={() => alElegir(value)}
          >
            {label}
          </button>
        ))}
      </div>
    </div>
  );
}

/** La opción de al lado en la cuadrícula, según la flecha. */
function vecino(opciones: HTMLElement[], tecla: string): HTMLElement | undefined {
  const actual = opciones.indexOf(document.activeElement as HTMLElement);
  // Counts the options level with the first one, so the step follows the columns actually laid
  // out.
  const columnas = opciones.filter(({ offsetTop }) => offsetTop === opciones[0]?.offsetTop).length;
  const pasos: Record<string, number> = {
    ArrowRight: 1,
    ArrowLeft: -1,
    ArrowDown: columnas,
    ArrowUp: -columnas,
  };
  // With eight options in three columns, ArrowDown goes from 1 to 4 and ArrowRight from 2 to 3,
  // the next row. ArrowUp from 1 gives -2, and any other key gives NaN; neither index exists, so
  // the result is undefined.
  return actual < 0 ? undefined : opciones[actual + (pasos[tecla] ?? Number.NaN)];
}
