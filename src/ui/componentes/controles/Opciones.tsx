import type { ComponentProps, CSSProperties, ReactNode } from 'react';
import type { Icono } from '../iconos/iconos.ts';
import { Tecla } from './Boton.tsx';
import './Opciones.css';

export interface Opcion<T extends string> {
  id: T;
  label: ReactNode;
  icono?: Icono;
  tecla?: string;
  disabled?: boolean;
  /** Monto de un billete: la opción lleva su color. */
  billete?: 20 | 50 | 100 | 200 | 500 | 1000;
}

export interface PropiedadesDeOpciones<T extends string> {
  /** Qué se elige; lo dice el lector de pantalla. */
  nombre: string;
  opciones: readonly Opcion<T>[];
  /** Una, o varias; sin ella son atajos: se tocan y no quedan elegidos. */
  elegida?: T | readonly T[] | null;
  alElegir: (id: T) => void;
  /** Altas y a todo el ancho, para el mostrador. */
  mostrador?: boolean;
  /** Tantas por renglón, en partes iguales. */
  columnas?: number;
  /** Entre todas llenan el renglón; cada una mide según lo que dice. */
  repartidas?: boolean;
  /** El teclado empieza en la primera. */
  autoFocus?: boolean;
  /** Con la que la encuentran los tutoriales. */
  className?: string;
}

export const enColumnas = (columnas?: number) =>
  columnas === undefined ? undefined : ({ '--columnas': columnas } as CSSProperties);

const estaElegida = <T,>(id: T, elegida: T | readonly T[] | null | undefined) =>
  elegida === undefined ? undefined : [elegida].flat().includes(id);

export const Opciones = <T extends string>({
  nombre,
  opciones,
  elegida,
  alElegir,
  mostrador,
  columnas,
  repartidas,
  autoFocus,
  className,
}: PropiedadesDeOpciones<T>) => (
  // biome-ignore lint/a11y/useSemanticElements: un fieldset no se deja acomodar como fila
  <div
    className={['opts', mostrador && 'opts-mostrador', className].filter(Boolean).join(' ')}
    role="group"
    aria-label={nombre}
    data-repartidas={repartidas || undefined}
    data-columnas={columnas}
    style={enColumnas(columnas)}
  >
    {opciones.map(({ id, label, icono: Dibujo, tecla, disabled, billete }, i) => (
      <button
        key={id}
        // biome-ignore lint/a11y/noAutofocus: la ventana se abrió para contestar esto
        autoFocus={autoFocus && i === 0}
        type="button"
        className="opt"
        data-billete={billete}
        aria-pressed={estaElegida(id, elegida)}
        disabled={disabled}
        onClick={() => alElegir(id)}
      >
        {Dibujo && <Dibujo />}
        {label}
        {tecla && <Tecla>{tecla}</Tecla>}
      </button>
    ))}
  </div>
);

export interface Chip<T extends string | number> {
  id: T;
  titulo: ReactNode;
  /** Por qué no se puede, junto al título: "caja cerrada". */
  nota?: string;
  disabled?: boolean;
}

export interface PropiedadesDeChips<T extends string | number> {
  /** Qué se elige; lo dice el lector de pantalla. */
  nombre: string;
  opciones: readonly Chip<T>[];
  /** Una, o varias; sin ella son atajos: se tocan y no quedan elegidos. */
  elegida?: T | readonly T[] | null;
  alElegir: (id: T) => void;
  /** Para que quepan más en un renglón. */
  chicos?: boolean;
  /** Hay que elegir uno: al llenar la ventana, Enter se detiene aquí. */
  pide?: boolean;
  className?: string;
}

/** Varios chips de una misma pregunta. */
export const Chips = <T extends string | number>({
  nombre,
  opciones,
  elegida,
  alElegir,
  chicos,
  pide,
  className = '',
}: PropiedadesDeChips<T>) => (
  // biome-ignore lint/a11y/useSemanticElements: un fieldset no se deja acomodar como fila
  <div
    className={`chips ${className}`.trim()}
    role="group"
    aria-label={nombre}
    data-chicos={chicos || undefined}
    data-pregunta={pide ? '' : undefined}
  >
    {opciones.map(({ id, titulo, nota, disabled }) => (
      <ChipDeOpcion
        key={id}
        disabled={disabled}
        elegido={estaElegida(id, elegida)}
        onClick={() => alElegir(id)}
      >
        {titulo}
        {nota && <small>{nota}</small>}
      </ChipDeOpcion>
    ))}
  </div>
);

/** Un chip que se prende y se apaga: motivos, unidades, ideas. */
export const ChipDeOpcion = ({ elegido, ...resto }: ComponentProps<'button'> & { elegido?: boolean }) => (
  <button type="button" className="mv-chip" aria-pressed={elegido} {...resto} />
);
