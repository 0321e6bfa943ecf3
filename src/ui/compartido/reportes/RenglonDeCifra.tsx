import type { ReactNode } from 'react';
import { OCULTO } from '../../../base/formatos.ts';
import { AzulejoIcono } from '../../componentes/datos/Datos.tsx';
import { Rotulo, type TonoDeCifra } from '../../componentes/dinero/Cifra.tsx';
import type { Icono } from '../../componentes/iconos/iconos.ts';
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

/** "$0.00", "0.0%": no hay nada que atender, y la cifra se apaga para que resalten las demás. */
export const claseDeCifra = (texto: string): string => (/^[^1-9]*0[^1-9]*$/.test(texto) ? 'res-en-cero' : '');

/** Una cifra del negocio con lo que hay que saber de ella, en un renglón. */
export function RenglonDeCifra(propiedades: PropiedadesDeRenglonDeCifra) {
  const { icono: Dibujo, titulo, nota, cifra, tono, tapado, alTocar, children } = propiedades;
  const texto = tapado ? OCULTO : cifra;
  const juicio = tapado ? undefined : tono || undefined;
  const contenido = (
    <>
      <AzulejoIcono tono={juicio}>
        <Dibujo />
      </AzulejoIcono>
      <span>
        <strong>{titulo}</strong>
        <small>{nota}</small>
      </span>
      <Rotulo tamano="renglon" tono={juicio} className={claseDeCifra(texto)}>
        {texto}
      </Rotulo>
      {children}
    </>
  );
  return alTocar ? (
    <button type="button" className="res-renglon" onClick={alTocar}>
      {contenido}
    </button>
  ) : (
    <div className="res-renglon rp-fila">{contenido}</div>
  );
}
