import type { Icono } from '../iconos/iconos.ts';
import { enColumnas } from './Opciones.tsx';
import './Opciones.css';
import './OpcionesConNota.css';

export interface OpcionConNota<T extends string> {
  id: T;
  titulo: string;
  nota?: string;
  icono?: Icono;
  disabled?: boolean;
}

export interface PropiedadesDeOpcionesConNota<T extends string> {
  /** Qué se elige; lo dice el lector de pantalla. */
  nombre: string;
  opciones: readonly OpcionConNota<T>[];
  elegida: T | null;
  /** Para el lector de pantalla es una lista de la que se elige una. */
  radio?: boolean;
  /** Tantas por renglón, en partes iguales; sin él, una bajo otra. */
  columnas?: number;
  /** Hay que elegir una: al llenar la ventana, Enter se detiene aquí. */
  pide?: boolean;
  /** Donde se detiene ese Enter; sin ella, en la primera. */
  sugerida?: T;
  /** El teclado empieza en la primera. */
  autoFocus?: boolean;
  alElegir: (id: T) => void;
  className?: string;
  claseDeOpcion?: string;
}

/** Para decidir algo que hay que entender: cada opción dice qué va a pasar. */
export const OpcionesConNota = <T extends string>({
  nombre,
  opciones,
  elegida,
  alElegir,
  radio,
  columnas,
  pide,
  sugerida,
  autoFocus,
  className = '',
  claseDeOpcion = '',
}: PropiedadesDeOpcionesConNota<T>) => (
  // biome-ignore lint/a11y/useAriaPropsSupportedByRole: los dos papeles llevan nombre
  <div
    className={`opciones-nota ${className}`.trim()}
    role={radio ? 'radiogroup' : 'group'}
    aria-label={nombre}
    data-pregunta={pide ? '' : undefined}
    style={enColumnas(columnas)}
  >
    {opciones.map(({ id, titulo, nota, icono: Dibujo, disabled }, i) => (
      <button
        key={id}
        // biome-ignore lint/a11y/noAutofocus: la ventana se abrió para contestar esto
        autoFocus={autoFocus && i === 0}
        type="button"
        className={`opt ${claseDeOpcion}`.trim()}
        {...(radio ? { role: 'radio', 'aria-checked': id === elegida } : { 'aria-pressed': id === elegida })}
        data-sugerida={id === sugerida ? '' : undefined}
        disabled={disabled}
        onClick={() => alElegir(id)}
      >
        {Dibujo && <Dibujo />}
        <strong>{titulo}</strong>
        {nota && <small>{nota}</small>}
      </button>
    ))}
  </div>
);
