import type { ReactNode } from 'react';
import './Pestanas.css';

export interface Segmento<T extends string> {
  id: T;
  label: ReactNode;
  /** Chica, junto al nombre: "de 12 pz". */
  nota?: string;
  disabled?: boolean;
}

export interface PropiedadesDeSegmentos<T extends string> {
  /** Qué se elige; lo dice el lector de pantalla. */
  nombre: string;
  opciones: readonly Segmento<T>[];
  elegida: T;
  alElegir: (id: T) => void;
  /** A todo el ancho, en partes iguales. */
  ancho?: boolean;
  /** Con la que los tutoriales encuentran cada una. */
  claseDeOpcion?: string;
}

/** Dos o tres maneras de decir lo mismo, una siempre elegida: "kg" o "g", "Por fechas" o "De corrido". */
export const Segmentos = <T extends string>({
  nombre,
  opciones,
  elegida,
  alElegir,
  ancho,
  claseDeOpcion = '',
}: PropiedadesDeSegmentos<T>) => (
  // biome-ignore lint/a11y/useSemanticElements: un fieldset no se deja acomodar como fila
  <div className="mv-pestanas" role="group" aria-label={nombre} data-ancho={ancho || undefined}>
    {opciones.map(({ id, label, nota, disabled }) => (
      <button
        key={id}
        type="button"
        className={`mv-pestana ${claseDeOpcion}`.trim()}
        aria-pressed={id === elegida}
        disabled={disabled}
        onClick={() => alElegir(id)}
      >
        {label}
        {nota && <small>{nota}</small>}
      </button>
    ))}
  </div>
);
