import type { ReactNode } from 'react';
import type { TonoDeCifra } from '../dinero/Cifra.tsx';
import './Columnas.css';

export const Columnas = ({ children }: { children: ReactNode }) => (
  <div className="mv-columnas">{children}</div>
);

export interface PropiedadesDeColumna {
  /** El número del paso; sin él, solo el título. */
  paso?: number;
  titulo?: ReactNode;
  children: ReactNode;
}

export const Columna = ({ paso, titulo, children }: PropiedadesDeColumna) => (
  <section className="mv-col">
    {titulo && (
      <h4 className="mv-paso">
        {paso && <b>{paso}</b>}
        {titulo}
      </h4>
    )}
    {children}
  </section>
);

export interface DatoDeFicha {
  nombre: string;
  valor: ReactNode;
}

/** El producto, el cliente o el proveedor del que trata la ventana, con lo que hay que tener a la vista. */
export const FichaDeArriba = ({
  nombre,
  nota,
  datos,
}: {
  nombre: string;
  nota?: string;
  datos: DatoDeFicha[];
}) => (
  <div className="mv-ficha">
    <div>
      <strong>{nombre}</strong>
      {nota && <small>{nota}</small>}
    </div>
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

/** Lo que va a cambiar, antes de guardarlo. */
export const Resumen = ({ renglones }: { renglones: RenglonDeResumen[] }) => (
  <dl className="mv-resumen">
    {renglones.map(({ nombre, valor, tono }) => (
      <div key={nombre}>
        <dt>{nombre}</dt>
        <dd data-tono={tono}>{valor}</dd>
      </div>
    ))}
  </dl>
);
