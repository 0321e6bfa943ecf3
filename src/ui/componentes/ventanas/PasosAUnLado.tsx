import type { ReactNode } from 'react';
import { useCallarAlCambiar } from '../capas/callarDobleClic.ts';
import { NumeroDePaso } from './NumeroDePaso.tsx';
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
  /** Con lo que los tutoriales encuentran la lista de pasos y lo que preguntan. */
  clases?: { pasos: string; cuerpo: string };
  /** Lo que pregunta el paso actual. */
  children: ReactNode;
}

/** Una ventana de varios pasos donde se puede saltar a cualquiera. Su alto no cambia entre uno y otro. */
export const PasosAUnLado = <T extends string>({
  pasos,
  actual,
  ir,
  clases,
  children,
}: PropiedadesDePasos<T>) => {
  useCallarAlCambiar(actual);
  return (
    <div className="pasos-lado">
      <ol aria-label="Pasos" className={clases?.pasos}>
        {pasos.map(({ id, titulo, hecho, disabled }, i) => (
          <li key={id}>
            <button
              type="button"
              aria-current={id === actual ? 'step' : undefined}
              disabled={disabled}
              onClick={() => ir(id)}
            >
              <NumeroDePaso paso={i + 1} hecho={hecho && id !== actual} />
              {titulo}
            </button>
          </li>
        ))}
      </ol>
      <div className={clases?.cuerpo}>{children}</div>
    </div>
  );
};
