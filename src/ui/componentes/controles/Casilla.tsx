import type { ReactNode } from 'react';
import './Campo.css';
import './Casilla.css';

export interface PropiedadesDeCasilla {
  on: boolean;
  onChange: (on: boolean) => void;
  titulo: ReactNode;
  /** Qué significa marcarla. */
  nota?: ReactNode;
  disabled?: boolean;
  /** Un campo a la derecha, que se llena sin tocar la casilla. */
  campo?: ReactNode;
  /** Lo que pregunta estando marcada, dentro de su renglón. */
  children?: ReactNode;
  /** Sin recuadro: un detalle opcional de lo que está arriba. */
  suelta?: boolean;
  className?: string;
}

/** Una casilla que se explica. Se toca entera; elegida se ve como todo lo elegido. */
export const Casilla = ({
  on,
  onChange,
  titulo,
  nota,
  disabled,
  campo,
  children,
  suelta,
  className = '',
}: PropiedadesDeCasilla) => (
  <div
    className="casilla"
    data-on={on || undefined}
    data-disabled={disabled || undefined}
    data-suelta={suelta || undefined}
    data-con-campo={campo ? '' : undefined}
  >
    <label className={className || undefined}>
      <input type="checkbox" checked={on} disabled={disabled} onChange={(e) => onChange(e.target.checked)} />
      <span>
        <strong>{titulo}</strong>
        {nota && <small>{nota}</small>}
      </span>
    </label>
    {campo && <div className="casilla-campo">{campo}</div>}
    {children && <div className="casilla-abajo">{children}</div>}
  </div>
);

interface PropiedadesDeCasillas {
  nombre: string;
  /** Hay que marcar al menos una: al llenar la ventana, Enter se detiene aquí. */
  pide?: boolean;
  children: ReactNode;
}

/** Casillas de una misma pregunta, una bajo otra y sin aire entre ellas. */
export const ListaDeCasillas = ({ nombre, pide, children }: PropiedadesDeCasillas) => (
  // biome-ignore lint/a11y/useSemanticElements: un fieldset no se deja acomodar como lista
  <div className="lista-de-casillas" role="group" aria-label={nombre} data-pregunta={pide ? '' : undefined}>
    {children}
  </div>
);
