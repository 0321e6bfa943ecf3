import type { ReactNode } from 'react';
import { IconAlert, IconCheck } from '../iconos/iconos.ts';
import './Ficha.css';

export type TonoDeFicha = 'ok' | 'warn' | 'bad' | 'info';

interface PropiedadesDeFicha {
  tono?: TonoDeFicha;
  /** Es lo primero que se lee, no un detalle de un renglón. */
  grande?: boolean;
  /** En la columna de una tabla: en una ventana chica se parte antes que quitarle ancho a las demás. */
  enColumna?: boolean;
  children: ReactNode;
}

/** Un estado en dos o tres palabras: "Agotado", "2 por $35". No se toca. */
export const Ficha = ({ tono, grande, enColumna, children }: PropiedadesDeFicha) => (
  <span
    className={tono ? `chip chip-${tono}` : 'chip'}
    data-grande={grande || undefined}
    data-en-columna={enColumna || undefined}
  >
    {children}
  </span>
);

/** Qué hace un ajuste, o qué cuidado pide. */
export const NotaDeEfecto = ({ tono, children }: { tono?: 'ok' | 'warn' | 'bad'; children: ReactNode }) => {
  const Dibujo = tono === 'warn' || tono === 'bad' ? IconAlert : IconCheck;
  return (
    <p className="mv-nota" data-tono={tono}>
      <Dibujo size={17} />
      <span>{children}</span>
    </p>
  );
};
