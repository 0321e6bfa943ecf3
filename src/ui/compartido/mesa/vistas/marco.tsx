/*
 * Common pieces around the charts: the discreet-mode notice, the empty gap, the legend and the
 * caption. They hold no state and draw only what they are given.
 */
import type { ReactNode } from 'react';
import { minusculaInicial } from '../../../../base/texto.ts';
import './Mesa.css';

/** Lo que no se enseña en modo discreto. */
export const PiezaTapada = ({ que = 'Esta parte' }: { que?: string }) => (
  <p className="mesa-tapada">En modo discreto no se enseña {minusculaInicial(que)}.</p>
);

/**
 * Taken from the keys of SILUETAS, so a new drawing there becomes a valid name without touching
 * this type.
 */
export type Silueta = keyof typeof SILUETAS;

/** Lo que habría, sin valores. */
const SILUETAS = {
  renglones: <path d="M0 11h104M0 30h104M0 49h104" strokeWidth="5" strokeLinecap="round" />,
  columnas: <path d="M10 60V20M31 60V20M52 60V20M73 60V20M94 60V20" strokeWidth="12" />,
  lineas: (
    <>
      <path d="M0 14h104M0 36h104" strokeWidth="2" strokeDasharray="4 4" />
      <path d="M0 58h104" strokeWidth="2" />
    </>
  ),
  aro: <circle cx="52" cy="30" r="23" strokeWidth="9" />,
  cuadros: <path d="M1 7.5h104M1 22.5h104M1 37.5h104M1 52.5h104" strokeWidth="12" strokeDasharray="12 3" />,
};

/**
 * The height is applied as a minimum, so a long message can still stretch the gap. Without a
 * silueta only the text appears.
 */
interface PropiedadesDeHueco {
  children: ReactNode;
  silueta?: Silueta;
  /** El que tendría la gráfica: así nada cambia de lugar al llegar los datos. */
  alto?: number;
}

/** Una pieza sin nada que dibujar. */
export const Hueco = ({ children, silueta, alto }: PropiedadesDeHueco) => (
  <div className="mesa-hueco" style={{ minHeight: alto }}>
    {silueta && (
      <svg width="104" height="60" viewBox="0 0 104 60" fill="none" aria-hidden="true">
        {SILUETAS[silueta]}
      </svg>
    )}
    <p className="mesa-vacio">{children}</p>
  </div>
);

interface RenglonDeLeyenda {
  nombre: string;
  color: string;
  rayada?: boolean;
}

/**
 * Names are the keys, so they must differ within one legend. The colour travels as the CSS
 * variable --color, and data-rayada is present only on dashed entries.
 */
export const LeyendaDeGrafica = ({ items }: { items: readonly RenglonDeLeyenda[] }) => (
  <p className="mesa-leyenda">
    {items.map(({ nombre, color, rayada }) => (
      <span key={nombre}>
        <i data-rayada={rayada || undefined} style={{ '--color': color } as React.CSSProperties} /> {nombre}
      </span>
    ))}
  </p>
);

/**
 * Children land inside a paragraph, so they should be text or inline elements.
 */
export const PieDeGrafica = ({ children }: { children: ReactNode }) => (
  <p className="mesa-pie-p">{children}</p>
);
