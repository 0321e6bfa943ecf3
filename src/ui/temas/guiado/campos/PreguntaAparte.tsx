import { type ReactNode, useEffect, useRef, useState } from 'react';
import './PreguntaAparte.css';

interface PropiedadesDePreguntaAparte {
  titulo: string;
  ayuda?: string;
  children: ReactNode;
}

/** Otra pregunta del mismo paso. Si sale por la opción que se acaba de elegir, se acerca a la vista y toma el foco. */
export function PreguntaAparte({ titulo, ayuda, children }: PropiedadesDePreguntaAparte) {
  const lugar = useRef<HTMLElement>(null);
  // Antes de dibujarse: un campo de esta misma pregunta puede tomar el foco por su cuenta.
  const [elegida] = useState(() => document.activeElement);
  useEffect(() => {
    const pregunta = lugar.current;
    const salePorElla = elegida?.matches('.ag-opcion') && pregunta?.closest('.ag-cuerpo')?.contains(elegida);
    if (!pregunta || !salePorElla) return;
    pregunta.scrollIntoView({ block: 'nearest' });
    if (!pregunta.contains(document.activeElement))
      pregunta.querySelector<HTMLElement>('input, .ag-opcion')?.focus({ preventScroll: true });
  }, [elegida]);
  return (
    <section className="ag-aparte" ref={lugar}>
      <header>
        <h4>{titulo}</h4>
        {ayuda && <p>{ayuda}</p>}
      </header>
      {children}
    </section>
  );
}
