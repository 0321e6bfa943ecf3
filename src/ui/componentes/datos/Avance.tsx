import { type CSSProperties, type ReactNode, useId } from 'react';
import { Boton } from '../controles/Boton.tsx';
import './Datos.css';
import './Avance.css';

export interface PropiedadesDeAvance {
  /** Qué se está haciendo: "Importando productos". */
  nombre: string;
  /** Cuánto lleva, de 0 a 1. Null si no se sabe cuánto falta. */
  avance: number | null;
  /** "120 de 186". */
  detalle?: ReactNode;
  /** Sin él no se puede detener. */
  alCancelar?: () => void;
  /** Ya se pidió detenerlo y está terminando lo que tenía a medias. */
  cancelando?: boolean;
}

/** Un trabajo que tarda: qué se hace, cuánto falta y cómo detenerlo. */
export function Avance({ nombre, avance, detalle, alCancelar, cancelando = false }: PropiedadesDeAvance) {
  const id = useId();
  const hecho = avance === null ? null : Math.min(1, Math.max(0, avance));
  return (
    <div className="avance">
      <p>
        <strong id={id}>{nombre}</strong>
        {detalle && <small>{detalle}</small>}
      </p>
      <div
        className="bar"
        role="progressbar"
        aria-labelledby={id}
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={hecho === null ? undefined : Math.round(hecho * 100)}
        data-sin-fin={hecho === null || undefined}
        style={{ '--nivel': hecho ?? 0.3, '--grueso': '8px' } as CSSProperties}
      />
      {alCancelar && (
        <Boton tipo="renglon" ocupado={cancelando} textoOcupado="Deteniendo…" onClick={alCancelar}>
          Cancelar
        </Boton>
      )}
    </div>
  );
}
