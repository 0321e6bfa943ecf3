import type { ReactNode } from 'react';
import './SeccionDeReporte.css';

interface PropiedadesDeSeccion {
  /** El de su título: con él la encuentran los tutoriales. */
  id: string;
  titulo: string;
  /** Junto al título, en chico. */
  nota?: string;
  className?: string;
  children: ReactNode;
}

/** Un apartado con su título dentro de una página de cifras. */
export const SeccionDeReporte = ({ id, titulo, nota, className = '', children }: PropiedadesDeSeccion) => (
  <section className={`res-seccion ${className}`.trim()} aria-labelledby={id}>
    <h3>
      <span id={id}>{titulo}</span>
      {nota && <small>{nota}</small>}
    </h3>
    {children}
  </section>
);
