import type { ReactNode } from 'react';
import { SUMANDO } from '../../../base/formatos.ts';
import './Cifra.css';

/** Un juicio sobre la cifra. Un precio o un costo no lo llevan. */
export type TonoDeCifra = 'pos' | 'warn' | 'neg';

export interface PropiedadesDeRotulo {
  /** Ya con formato: "$287.80", "24.0%", "12", "•••". */
  children: ReactNode;
  tamano?: 'renglon' | 'tarjeta' | 'dato' | 'cambio' | 'total' | 'cobro';
  tono?: TonoDeCifra;
  className?: string;
}

const CON_CENTAVOS = /^(.*\$[\d,]+)(\.\d\d)$/;

/** La cifra como en las cartulinas de precio: centavos chicos y arriba. Se lee y se copia igual. */
export function Rotulo({ children, tamano = 'dato', tono, className = '' }: PropiedadesDeRotulo) {
  // En un renglón la letra ya es chica: los centavos van corridos.
  const partes = tamano !== 'renglon' && typeof children === 'string' ? CON_CENTAVOS.exec(children) : null;
  return (
    <span className={`rotulo ${className}`.trim()} data-tamano={tamano} data-tono={tono}>
      {children === SUMANDO ? <span className="rotulo-espera">{SUMANDO}</span> : (partes?.[1] ?? children)}
      {partes && <span className="rotulo-centavos">{partes[2]}</span>}
    </span>
  );
}

/** Una cifra principal con su nombre arriba: "Total", "Cambio". */
export const Cifra = ({ nombre, ...rotulo }: PropiedadesDeRotulo & { nombre: ReactNode }) => (
  <div className="cifra">
    <span className="cifra-nombre">{nombre}</span>
    <Rotulo {...rotulo} />
  </div>
);
