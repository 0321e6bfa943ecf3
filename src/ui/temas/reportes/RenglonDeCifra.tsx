/*
 * Lays out one figure as a row with icon, title, note and amount, plus any children after it.
 */
import type { ReactNode } from 'react';
import { AzulejoIcono } from '../../piezas/datos/Datos.tsx';
import { Rotulo, type TonoDeCifra } from '../../piezas/dinero/Cifra.tsx';
import type { Icono } from '../../piezas/iconos/iconos.ts';
import './RenglonDeCifra.css';

export interface PropiedadesDeRenglonDeCifra {
  icono: Icono;
  titulo: string;
  nota: string;
  /** Ya con formato. */
  cifra: string;
  tono?: TonoDeCifra | false;
  tapado?: boolean;
  alTocar?: () => void;
  children?: ReactNode;
}

/** Una cifra del negocio con lo que hay que saber de ella, en un renglón. */
export function RenglonDeCifra(propiedades: PropiedadesDeRenglonDeCifra) {
  // When tapado is set the tone is dropped along with the amount, so the colour gives no hint
  // about the hidden figure. A false tone becomes undefined.
  const { icono: Dibujo, titulo, nota, cifra, tono, tapado, alTocar, children } = propiedades;
  const contenido = (
    <>
      <AzulejoIcono>
        <Dibujo />
      </AzulejoIcono>
      <span>
        <strong>{titulo}</strong>
        <small>{nota}</small>
      </span>
      <Rotulo tamano="renglon" tono={tapado ? undefined : tono || undefined}>
        {tapado ? '•••' : cifra}
      </Rotulo>
      {children}
    </>
  );
  // Only a row with a handler becomes a button; the others stay out of the keyboard's tab order.
  return alTocar ? (
    <button type="button" className="res-renglon" onClick={alTocar}>
      {contenido}
    </button>
  ) : (
    <div className="res-renglon rp-fila">{contenido}</div>
  );
}
