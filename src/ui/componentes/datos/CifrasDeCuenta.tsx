import type { ReactNode } from 'react';
import type { TonoDeCifra } from '../dinero/Cifra.tsx';
import { Kpi } from './Datos.tsx';
import './CifrasDeCuenta.css';

export interface CifraDeCuenta {
  nombre: string;
  /** Ya con formato. */
  valor: ReactNode;
  tono?: TonoDeCifra;
  nota?: ReactNode;
}

interface Propiedades {
  cifras: readonly CifraDeCuenta[];
  ancla?: string;
}

/** Dos o tres cifras que se leen juntas: una cuenta, un corte, lo que deja un producto. La que decide, primero. */
export const CifrasDeCuenta = ({ cifras, ancla }: Propiedades) => (
  <div className="fiado-cuenta" data-ancla={ancla}>
    {cifras.map(({ nombre, valor, tono, nota }) => (
      <Kpi key={nombre} label={nombre} value={valor} tone={tono} foot={nota} />
    ))}
  </div>
);
