import type { ReactNode } from 'react';
import { Rotulo, type TonoDeCifra } from '../dinero/Cifra.tsx';
import { NumeroDePaso } from './NumeroDePaso.tsx';
import './Columnas.css';

export interface PropiedadesDeColumnas {
  /** La que necesita más lugar, o las dos primeras de tres; sin ella miden lo mismo. */
  ancha?: 'primera' | 'primeras' | 'ultima';
  children: ReactNode;
}

export const Columnas = ({ ancha, children }: PropiedadesDeColumnas) => (
  <div className="mv-columnas" data-ancha={ancha}>
    {children}
  </div>
);

export interface PropiedadesDeColumna {
  /** El número del paso; sin él, solo el título. */
  paso?: number;
  /** El paso ya está contestado: su número se vuelve palomita. */
  hecho?: boolean;
  titulo?: ReactNode;
  /** Sigue a la vista aunque se corra la ventana: la última, si dice cómo queda. */
  fija?: boolean;
  children: ReactNode;
}

export function Columna({ paso, hecho, titulo, fija, children }: PropiedadesDeColumna) {
  const contenido = (
    <>
      {titulo && (
        <TituloDePaso paso={paso} hecho={hecho}>
          {titulo}
        </TituloDePaso>
      )}
      {children}
    </>
  );
  return (
    <section className="mv-col">{fija ? <div className="mv-fija">{contenido}</div> : contenido}</section>
  );
}

/** Para una columna con dos preguntas: la segunda lleva su propio título. */
export const TituloDePaso = ({ paso, hecho, children }: Omit<PropiedadesDeColumna, 'titulo'>) => (
  <h4 className="mv-paso">
    {paso && <NumeroDePaso paso={paso} hecho={hecho} />}
    {children}
  </h4>
);

export interface DatoDeFicha {
  nombre: string;
  valor: ReactNode;
}

export interface PropiedadesDeFichaDeArriba {
  /** De quién son los datos, si el título de la ventana no lo dice. */
  nombre?: string;
  datos: readonly DatoDeFicha[];
}

/** Lo que hay ahora, a la vista mientras se escribe: existencia, costo, lo que se debe. */
export const FichaDeArriba = ({ nombre, datos }: PropiedadesDeFichaDeArriba) => (
  <div className="mv-ficha">
    {nombre && (
      <div>
        <strong>{nombre}</strong>
      </div>
    )}
    {datos.map((dato) => (
      <div key={dato.nombre}>
        <small>{dato.nombre}</small>
        <strong>{dato.valor}</strong>
      </div>
    ))}
  </div>
);

export interface RenglonDeResumen {
  nombre: string;
  valor: ReactNode;
  tono?: TonoDeCifra;
}

export interface PropiedadesDeResumen {
  renglones?: readonly RenglonDeResumen[];
  /** La cifra que decide: la más grande, bajo el corte del papel. */
  total?: RenglonDeResumen;
  /** Datos que acompañan al total, chicos y debajo de él. */
  junto?: readonly RenglonDeResumen[];
  /** Con qué se compara el total, pegado a él. */
  nota?: ReactNode;
  /** Va dentro de algo que ya tiene su recuadro. */
  sinMarco?: boolean;
  /** Con la que lo encuentran los tutoriales. */
  className?: string;
}

/** Así queda: lo que va a cambiar, antes de guardarlo. */
export const Resumen = ({
  renglones = [],
  total,
  junto = [],
  nota,
  sinMarco,
  className = '',
}: PropiedadesDeResumen) => (
  <div className={`mv-resumen ${className}`.trim()} data-sin-marco={sinMarco || undefined} aria-live="polite">
    {renglones.length > 0 && <Renglones renglones={renglones} />}
    {total && (
      <>
        {renglones.length > 0 && <div className="corte" />}
        <div className="mv-total" data-comparado={nota ? '' : undefined}>
          <dl>
            <div>
              <dt>{total.nombre}</dt>
              <dd>
                <Rotulo tono={total.tono}>{total.valor}</Rotulo>
              </dd>
            </div>
          </dl>
          {junto.length > 0 && <Renglones renglones={junto} />}
          {nota && <div className="mv-comparacion">{nota}</div>}
        </div>
      </>
    )}
  </div>
);

const Renglones = ({ renglones }: { renglones: readonly RenglonDeResumen[] }) => (
  <dl>
    {renglones.map(({ nombre, valor, tono }) => (
      <div key={nombre}>
        <dt>{nombre}</dt>
        <dd data-tono={tono}>{valor}</dd>
      </div>
    ))}
  </dl>
);
