import type { ReactNode } from 'react';
import { Cifra, type TonoDeCifra } from '../dinero/Cifra.tsx';
import './CifrasDeCuenta.css';

export interface CifraDeCuenta {
  nombre: string;
  /** Ya con formato. */
  valor: string;
  tono?: TonoDeCifra;
  nota?: ReactNode;
}

interface Propiedades {
  cifras: readonly CifraDeCuenta[];
  ancla?: string;
}

/** La cuenta de un cliente o de un proveedor en tres cifras: lo que se debe primero. */
export const CifrasDeCuenta = ({ cifras, ancla }: Propiedades) => (
  <div className="fiado-cuenta" data-ancla={ancla}>
    {cifras.map(({ nombre, valor, tono, nota }) => (
      <div key={nombre}>
        <Cifra nombre={nombre} tamano="tarjeta" tono={tono}>
          {valor}
        </Cifra>
        {nota && <small>{nota}</small>}
      </div>
    ))}
  </div>
);
