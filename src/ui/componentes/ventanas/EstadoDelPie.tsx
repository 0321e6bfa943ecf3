import type { CSSProperties, ReactNode } from 'react';
import { IconAlert, IconInfo, type Icono } from '../iconos/iconos.ts';
import '../datos/Datos.css';
import './EstadoDelPie.css';

export interface EfectoAlGuardar {
  texto: string;
  icono?: Icono;
}

export interface CuentaDeCaptura {
  hechos: number;
  total: number;
  /** Qué se cuenta, para quien no ve la lista: "productos". */
  de?: string;
}

export interface EstadoDeCaptura {
  /** Por qué no se pudo guardar. */
  error?: ReactNode;
  /** Lo que falta para poder guardar: "Escribe cuánto costó." Toma el lugar de los efectos. */
  falta?: ReactNode;
  /** Lo que va a pasar al guardar, sobre todo con el dinero: una frase por renglón. */
  efectos?: readonly (string | EfectoAlGuardar)[];
  /** Lo que la persona vino a saber: si perdió o ganó. */
  veredicto?: { texto: string; tono: 'pos' | 'neg' };
  /** Cuántos renglones de una lista ya están listos. */
  cuenta?: CuentaDeCaptura;
  /** Con qué encuentran los tutoriales lo que va a pasar. */
  guiaDeEfectos?: string;
}

/** Izquierda del pie de una ventana: lo que falta o lo que va a pasar. Los botones van después. */
export const EstadoDelPie = ({
  error,
  falta,
  efectos,
  veredicto,
  cuenta,
  guiaDeEfectos = '',
}: EstadoDeCaptura) => (
  <>
    {cuenta && <Cuenta {...cuenta} />}
    <div className={`pie-estado ${error || falta ? '' : guiaDeEfectos}`.trim()} role="status">
      {error ? (
        <p className="pie-falta" data-tono="neg" role="alert">
          <IconAlert size={17} />
          <span>{error}</span>
        </p>
      ) : falta ? (
        <p className="pie-falta">
          <IconAlert size={17} />
          <span>{falta}</span>
        </p>
      ) : (
        <LoQuePasara efectos={efectos} veredicto={veredicto} />
      )}
    </div>
  </>
);

const LoQuePasara = ({ efectos = [], veredicto }: EstadoDeCaptura) => (
  <>
    {efectos.map((efecto) => (
      <Efecto key={typeof efecto === 'string' ? efecto : efecto.texto} efecto={efecto} />
    ))}
    {veredicto && (
      <p className="pie-veredicto" data-tono={veredicto.tono}>
        {veredicto.tono === 'neg' ? <IconAlert size={18} /> : <IconInfo size={18} />}
        <span>{veredicto.texto}</span>
      </p>
    )}
  </>
);

const Efecto = ({ efecto }: { efecto: string | EfectoAlGuardar }) => {
  const { texto, icono: Dibujo = IconInfo } = typeof efecto === 'string' ? { texto: efecto } : efecto;
  return (
    <p>
      <Dibujo size={16} />
      <span>{texto}</span>
    </p>
  );
};

const Cuenta = ({ hechos, total, de }: CuentaDeCaptura) => (
  <div className="pie-cuenta">
    {hechos} de {total}
    {de && <span className="solo-lectores"> {de}</span>}
    <span className="bar" style={{ '--nivel': total > 0 ? hechos / total : 0 } as CSSProperties} />
  </div>
);
