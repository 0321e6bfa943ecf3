import type { ReactNode } from 'react';
import './Campo.css';
import './Pregunta.css';

export interface PropiedadesDePregunta {
  titulo: ReactNode;
  /** Chica, junto al título: "opcional". */
  nota?: ReactNode;
  /** Debajo, como la de un campo. */
  hint?: ReactNode;
  /** Hay que contestarla: al llenar la ventana, Enter se detiene aquí. */
  pide?: boolean;
  children: ReactNode;
}

/** Lo que se contesta tocando, con su título. Si se escribe en un solo control, es un `Campo`. */
export const Pregunta = ({ titulo, nota, hint, pide, children }: PropiedadesDePregunta) => (
  <section className="field pregunta" data-pregunta={pide ? '' : undefined}>
    <h4 className="ap-titulo">
      {titulo} {nota && <small>{nota}</small>}
    </h4>
    {children}
    {hint && <span className="field-pista">{hint}</span>}
  </section>
);
