import type { ReactNode } from 'react';
import type { Icono } from '../iconos/iconos.ts';
import './Franja.css';

export interface PropiedadesDeFranja {
  icono: Icono;
  /** Con lo que empieza. */
  fuerte?: ReactNode;
  /** Se lee en voz alta en cuanto aparece. */
  urge?: boolean;
  botones?: ReactNode;
  /** Sin él pide cuidado. "info" pide decidir algo; "ok" dice lo que ya se decidió. */
  tono?: 'info' | 'ok';
  className?: string;
  children?: ReactNode;
}

/** Un renglón arriba de la sección o de lo que se llena en una ventana: recuerda algo sin tapar nada. */
export const Franja = ({
  icono: Dibujo,
  fuerte,
  urge,
  botones,
  tono,
  className = '',
  children,
}: PropiedadesDeFranja) => (
  <div
    className={`franja ${className}`.trim()}
    data-tono={tono}
    role={urge ? 'alert' : tono ? 'status' : 'note'}
  >
    <Dibujo size={20} />
    <p>
      {fuerte && <strong>{fuerte}</strong>}
      {children}
    </p>
    {botones}
  </div>
);
