import type { ComponentProps, CSSProperties, ReactNode } from 'react';
import './Renglones.css';

export interface PropiedadesDeRenglones {
  /** Qué lista es, para quien no la ve; sobra dentro de un `Panel` con título. */
  nombre?: string;
  /** Sin líneas entre ellos y con sus esquinas: para elegir uno, como en un menú. */
  sueltos?: boolean;
  /** Cada uno en su recuadro: pocos, grandes, y cada uno lleva a otra ventana. */
  enRecuadros?: boolean;
  /** Nombres cortos, sin segunda línea: caben más. */
  bajos?: boolean;
  /** Cuántas cosas lleva cada uno a la derecha, si se comparan: quedan en columna, por larga que sea una cifra. */
  columnas?: number;
  children: ReactNode;
}

/** Una lista corta de cosas con nombre. Si pasan de cien, o llevan columnas, es una `Tabla`. */
export const Renglones = ({
  nombre,
  sueltos,
  enRecuadros,
  bajos,
  columnas,
  children,
}: PropiedadesDeRenglones) => (
  <ul
    className="renglones"
    aria-label={nombre}
    data-sueltos={sueltos || undefined}
    data-cajas={enRecuadros || undefined}
    data-bajos={bajos || undefined}
    data-columnas={columnas}
    style={columnas ? ({ '--columnas': columnas } as CSSProperties) : undefined}
  >
    {children}
  </ul>
);

export interface PropiedadesDeRenglon extends Omit<ComponentProps<'button'>, 'onClick'> {
  /** A la izquierda: `Iniciales`, `AzulejoIcono` o una casilla. */
  antes?: ReactNode;
  titulo: ReactNode;
  nota?: ReactNode;
  /** Se toca entero. Entonces lo de la derecha no lleva botones. */
  alTocar?: () => void;
  elegido?: boolean;
  /** Ya no cuenta: va en letra tenue. */
  apagado?: boolean;
  /** Con lo que la navegación lo encuentra: `proveedor:12`. */
  ancla?: string;
  /** A la derecha: cifras, fichas, botones. */
  children?: ReactNode;
}

export function Renglon({
  antes,
  titulo,
  nota,
  alTocar,
  elegido,
  apagado,
  ancla,
  className = '',
  children,
  ...resto
}: PropiedadesDeRenglon) {
  const contenido = (
    <>
      {antes}
      <span className="renglon-texto">
        <strong>{titulo}</strong>
        {nota && <small>{nota}</small>}
      </span>
      {children}
    </>
  );
  return (
    <li data-ancla={ancla} data-apagado={apagado || undefined}>
      {alTocar ? (
        <button
          type="button"
          className={`renglon ${className}`.trim()}
          aria-current={elegido || undefined}
          onClick={alTocar}
          {...resto}
        >
          {contenido}
        </button>
      ) : (
        <div className={`renglon ${className}`.trim()} {...(resto as ComponentProps<'div'>)}>
          {contenido}
        </div>
      )}
    </li>
  );
}

/** Una cifra con su nombre arriba, a la derecha de un renglón. */
export const CifraDeRenglon = ({ nombre, children }: { nombre: string; children: ReactNode }) => (
  <span className="renglon-cifra">
    <small>{nombre}</small>
    <strong>{children}</strong>
  </span>
);
