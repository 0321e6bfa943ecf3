import type { ReactNode } from 'react';
import { IconCheck } from '../iconos/iconos.ts';
import './PasosAUnLado.css';

export interface PasoDeVentana<T extends string> {
  id: T;
  titulo: string;
  hecho?: boolean;
  /** Todavía no se puede llegar a él. */
  disabled?: boolean;
}

export interface PropiedadesDePasos<T extends string> {
  pasos: readonly PasoDeVentana<T>[];
  actual: T;
  ir: (paso: T) => void;
  /** Lo que pregunta el paso actual. */
  children: ReactNode;
}

/** Una ventana de varios pasos donde se puede saltar a cualquiera. Su alto no cambia entre uno y otro. */
export const PasosAUnLado = <T extends string>({ pasos, actual, ir, children }: PropiedadesDePasos<T>) => (
  <div className="pasos-lado">
    <ol>
      {pasos.map(({ id, titulo, hecho, disabled }, i) => (
        <li key={id}>
          <button
            type="button"
            aria-current={id === actual ? 'step' : undefined}
            disabled={disabled}
            onClick={() => ir(id)}
          >
            <b>{hecho && id !== actual ? <IconCheck size={14} /> : i + 1}</b>
            {titulo}
          </button>
        </li>
      ))}
    </ol>
    <div>{children}</div>
  </div>
);
