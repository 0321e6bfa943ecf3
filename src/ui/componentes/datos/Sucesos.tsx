import type { ReactNode } from 'react';
import './Sucesos.css';

export type TonoDeSuceso = 'bien' | 'aviso' | 'mal' | 'fuerte' | 'tenue';

export interface PropiedadesDeSucesos {
  nombre?: string;
  /** Un día en orden: cada marca se une con la siguiente. */
  enLinea?: boolean;
  children: ReactNode;
}

/** Lo que pasó, una cosa por renglón: cuándo, una marca y la frase. */
export const Sucesos = ({ nombre, enLinea, children }: PropiedadesDeSucesos) => (
  <ol className="sucesos" aria-label={nombre} data-en-linea={enLinea || undefined}>
    {children}
  </ol>
);

export interface PropiedadesDeSuceso {
  cuando: ReactNode;
  /** Un signo; sin él, un punto. */
  marca?: string;
  tono?: TonoDeSuceso;
  /** La frase: en negritas solo quién y cuánto; el detalle, en `small`. */
  children: ReactNode;
  /** A la derecha. */
  extra?: ReactNode;
  className?: string;
}

export const Suceso = ({ cuando, marca, tono, children, extra, className }: PropiedadesDeSuceso) => (
  <li className={className} data-tono={tono}>
    <time>{cuando}</time>
    <i className={marca ? 'suceso-marca' : 'suceso-punto'} aria-hidden="true">
      {marca}
    </i>
    <span>{children}</span>
    {extra}
  </li>
);
