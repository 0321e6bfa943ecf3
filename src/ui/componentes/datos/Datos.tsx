import type { CSSProperties, ReactNode } from 'react';
import { Rotulo, type TonoDeCifra } from '../dinero/Cifra.tsx';
import './Datos.css';

export interface PropiedadesDeKpi {
  label: ReactNode;
  icon?: ReactNode;
  /** Ya con formato. */
  value: ReactNode;
  foot?: ReactNode;
  tone?: TonoDeCifra;
}

export const Kpi = ({ label, icon, value, foot, tone }: PropiedadesDeKpi) => (
  <div className="kpi">
    <div className="res-dato-cabeza">
      {icon}
      <span className="kpi-nombre">{label}</span>
    </div>
    <Rotulo tamano="tarjeta" tono={tone}>
      {value}
    </Rotulo>
    {foot && <span className="kpi-pie">{foot}</span>}
  </div>
);

/** Qué tan lleno está algo, de 0 a 1. La cifra va escrita junto a ella. */
export const Barra = ({ nivel, grueso }: { nivel: number; grueso?: number }) => (
  <span className="bar" style={{ '--nivel': nivel, '--grueso': grueso && `${grueso}px` } as CSSProperties} />
);

/** Colores para distinguir, no para juzgar; la paleta de siempre no los usa. */
export type Tinta = 1 | 2 | 3 | 4 | 5 | 6;

/** Verde junto a una cifra en ámbar diría lo contrario que ella. */
const TINTA_DEL_TONO: Record<TonoDeCifra, Tinta> = { pos: 1, warn: 2, neg: 4 };

interface PropiedadesDeAzulejo {
  /** Sin ella, la que va con el tono de su cifra. */
  tinta?: Tinta;
  tono?: TonoDeCifra;
  children: ReactNode;
}

/** El recuadro del icono, a la izquierda de datos y renglones. */
export const AzulejoIcono = ({ tinta, tono, children }: PropiedadesDeAzulejo) => (
  <span className="res-azulejo" data-tinta={tinta ?? (tono && TINTA_DEL_TONO[tono])} aria-hidden="true">
    {children}
  </span>
);

export interface PropiedadesDeDato {
  icono: ReactNode;
  titulo: ReactNode;
  /** Ya con formato. */
  valor: ReactNode;
  tono?: TonoDeCifra;
  /** La nota bajo la cifra. */
  children?: ReactNode;
  guia?: string;
  tinta?: Tinta;
}

export const DatoDeResumen = ({ icono, titulo, valor, tono, children, guia, tinta }: PropiedadesDeDato) => (
  <article className="res-panel res-dato" data-guia={guia}>
    <header className="res-dato-cabeza">
      <AzulejoIcono tinta={tinta} tono={tono}>
        {icono}
      </AzulejoIcono>
      <h4>{titulo}</h4>
    </header>
    <Rotulo tamano="tarjeta" tono={tono} className="res-cifra">
      {valor}
    </Rotulo>
    {children && <p className="res-nota">{children}</p>}
  </article>
);
