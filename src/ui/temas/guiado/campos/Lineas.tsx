/*
 * Small display pieces for guided steps: rows of label and value, the block that groups them, and
 * a notice, with the tone passed to the styles through data attributes.
 */
import type { ReactNode } from 'react';
import { IconAlert } from '../../../piezas/iconos/iconos.ts';
import './Lineas.css';

interface PropiedadesDeRenglonDato {
  etiqueta: ReactNode;
  valor: ReactNode;
  tono?: 'ok' | 'warn' | 'bad';
}

/**
 * Translates the tone into the words used in data-juicio. With no tone the value is undefined and
 * React leaves the attribute out.
 */
const JUICIOS = { ok: 'pos', warn: 'warn', bad: 'neg' } as const;

export const RenglonDato = ({ etiqueta, valor, tono }: PropiedadesDeRenglonDato) => (
  <div className="ag-dato" data-juicio={tono && JUICIOS[tono]}>
    <span>{etiqueta}</span>
    <strong>{valor}</strong>
  </div>
);

export const BloqueDatos = ({ children }: { children: ReactNode }) => (
  <div className="ag-datos">{children}</div>
);

/** `alto`: así no se puede. */
export const AvisoDePaso = ({ alto = false, children }: { alto?: boolean; children: ReactNode }) => (
  <p className="mv-nota" data-tono={alto ? 'bad' : 'warn'} role="status">
    <IconAlert size={15} />
    <span>{children}</span>
  </p>
);
