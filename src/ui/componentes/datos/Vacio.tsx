import type { ReactNode } from 'react';
import './Vacio.css';

export interface PropiedadesDeVacio {
  /** Sin icono se dibuja el puesto con su toldo. */
  icon?: ReactNode;
  /** Qué pasa: "Tu libreta está en blanco". */
  title: ReactNode;
  /** Qué hacer. */
  children?: ReactNode;
  accion?: ReactNode;
}

const ONDAS = [12, 30, 48, 66, 84, 102];

/** Un puesto abierto, sin mercancía todavía. */
const Puesto = () => (
  <svg className="puesto" width="132" height="72" viewBox="0 0 132 72" aria-hidden="true">
    <path className="puesto-postes" d="M20 24v46M112 24v46M20 50h92M7 70.5h118" />
    {ONDAS.map((x) => (
      <path key={x} className="puesto-onda" d={`M${x} 0h18v24a9 9 0 0 1-18 0z`} />
    ))}
  </svg>
);

export const Vacio = ({ icon, title, children, accion }: PropiedadesDeVacio) => (
  <div className="empty">
    {icon ?? <Puesto />}
    <h3>{title}</h3>
    {children && <p>{children}</p>}
    {accion && <div className="empty-accion">{accion}</div>}
  </div>
);
