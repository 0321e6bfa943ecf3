import type { ReactNode } from 'react';
import './CuentaDelCajon.css';

export interface RenglonDeCuenta {
  nombre: string;
  nota?: ReactNode;
  /** Ya con formato y signo. */
  valor: string;
  tono?: 'neg';
  /** Se dice, pero no cambia el total. */
  tenue?: boolean;
}

/** Cómo se llega al efectivo que debería haber: el último renglón es el total. */
export const CuentaDelCajon = ({ renglones }: { renglones: readonly RenglonDeCuenta[] }) => (
  <table className="fc-desglose cuenta-cajon">
    <tbody>
      {renglones.map(({ nombre, nota, valor, tono, tenue }) => (
        <tr key={nombre}>
          <th scope="row">
            {nombre}
            {nota && <small>{nota}</small>}
          </th>
          <td data-tono={tenue ? 'tenue' : tono}>{valor}</td>
        </tr>
      ))}
    </tbody>
  </table>
);
