/*
 * Small pieces for showing facts and notices inside a step. A notice that appears in response to
 * an answer scrolls itself into view through useAcercarse.
 */
import type { ReactNode } from 'react';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { useAcercarse } from './useAcercarse.ts';
import './Lineas.css';

interface PropiedadesDeRenglonDato {
  etiqueta: ReactNode;
  valor: ReactNode;
  tono?: 'ok' | 'warn' | 'bad';
}

/**
 * Turns a tone into the value the styles read in data-juicio. Without a tone the attribute is left
 * out.
 */
const JUICIOS = { ok: 'pos', warn: 'warn', bad: 'neg' } as const;

export const RenglonDato = ({ etiqueta, valor, tono }: PropiedadesDeRenglonDato) => (
  <div className="ag-dato">
    <span>{etiqueta}</span>
    <strong data-juicio={tono && JUICIOS[tono]}>{valor}</strong>
  </div>
);

export const BloqueDatos = ({ children }: { children: ReactNode }) => (
  <div className="ag-datos">{children}</div>
);

/** `alto`: así no se puede. */
export const AvisoDePaso = ({ alto = false, children }: { alto?: boolean; children: ReactNode }) => (
  <div role="status" ref={useAcercarse()}>
    <NotaDeEfecto tono={alto ? 'bad' : 'warn'}>{children}</NotaDeEfecto>
  </div>
);
