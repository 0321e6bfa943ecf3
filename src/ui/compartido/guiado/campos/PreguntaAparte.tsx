import type { ReactNode } from 'react';
import { dondeSeContesta } from '../tecladoDePaso.ts';
import { useAcercarse } from './useAcercarse.ts';
import './PreguntaAparte.css';

interface PropiedadesDePreguntaAparte {
  titulo: string;
  ayuda?: string;
  children: ReactNode;
}

/** Quien la hizo salir eligiendo algo sigue en ella; a quien está escribiendo no se le quita el campo. */
function tomarElFoco(pregunta: HTMLElement, desde: Element): void {
  if (desde.matches('.ag-opcion') && !pregunta.contains(document.activeElement))
    dondeSeContesta(pregunta)?.focus({ preventScroll: true });
}

/** Otra pregunta del mismo paso. */
export const PreguntaAparte = ({ titulo, ayuda, children }: PropiedadesDePreguntaAparte) => (
  <section className="ag-aparte" ref={useAcercarse(tomarElFoco)}>
    <header>
      <h4>{titulo}</h4>
      {ayuda && <p>{ayuda}</p>}
    </header>
    {children}
  </section>
);
