import type { ReactNode } from 'react';
import type { Icono } from '../iconos/iconos.ts';
import './Franja.css';

export interface PropiedadesDeFranja {
  icono: Icono;
  fuerte: ReactNode;
  /** Se lee en voz alta en cuanto aparece. */
  urge?: boolean;
  botones?: ReactNode;
  children: ReactNode;
}

/** Un renglón arriba de la sección: recuerda algo sin tapar nada. */
export const Franja = ({ icono: Dibujo, fuerte, urge, botones, children }: PropiedadesDeFranja) => (
  <div className="franja" role={urge ? 'alert' : 'note'}>
    <Dibujo size={20} />
    <p>
      <strong>{fuerte}</strong>
      {children}
    </p>
    {botones}
  </div>
);
