/*
 * Draws the drawer calculation as a two-column table, keeping the rows in the order received. The
 * name and optional note go on the left; on the right, the part decides how the amount is signed
 * and toned.
 */
import { formatearPesos, pesosConSigno } from '../../../base/formatos.ts';
import type { RenglonDelCajon } from '../../../reglas/caja/cuentaDelCajon.ts';
import './CuentaDelCajon.css';

/** Cómo se llega al efectivo que debería haber: el último renglón es el total. */
export const CuentaDelCajon = ({ renglones }: { renglones: readonly RenglonDelCajon[] }) => (
  <table className="fc-desglose cuenta-cajon">
    <tbody>
      {renglones.map((renglon) => (
        <tr key={renglon.parte}>
          <th scope="row">
            {renglon.nombre}
            {renglon.nota && <small>{renglon.nota}</small>}
          </th>
          <td data-tono={tonoDe(renglon)}>{comoSeSuma(renglon)}</td>
        </tr>
      ))}
    </tbody>
  </table>
);

/**
 * The amount of 'salidas' is negated here, so 200 goes to the formatter as -200. An 'externo' row
 * prints zero whatever its monto.
 */
function comoSeSuma({ parte, monto }: RenglonDelCajon): string {
  if (parte === 'fondo' || parte === 'esperado') return formatearPesos(monto);
  if (parte === 'externo') return formatearPesos(0);
  return pesosConSigno(parte === 'salidas' ? -monto : monto, ' ');
}

/**
 * A 'salidas' row of zero stays untoned.
 */
function tonoDe({ parte, monto }: RenglonDelCajon): string | undefined {
  if (parte === 'externo') return 'tenue';
  return parte === 'salidas' && monto > 0 ? 'neg' : undefined;
}
