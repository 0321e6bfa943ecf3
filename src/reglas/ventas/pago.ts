import { aCentavos, pesosEscritos, sumarEnCentavos } from '../../base/dinero.ts';
import type { Centavos } from '../../base/tipos/comunes.ts';
import type { MetodoPago, Pago, PasoPago } from '../../base/tipos/ventas.ts';

/** Los centavos escritos en el campo de pago. Ahí la coma es punto decimal: "12,5" son $12.50. */
const centavosTecleados = (tecleado: string | number): number =>
  aCentavos(pesosEscritos(Number.parseFloat(String(tecleado).replace(',', '.'))));

/** Las cuentas de un paso del cobro, que puede ir partido en varios pagos. */
export function pasoDePago({
  totalC,
  pagos = [],
  tecleado = '',
  metodo = 'efectivo',
}: {
  totalC: Centavos;
  pagos?: readonly Pick<Pago, 'monto'>[];
  tecleado?: string | number;
  metodo?: MetodoPago;
}): PasoPago {
  const pagadoC = sumarEnCentavos(pagos.map((p) => p.monto));
  const restanteC = Math.max(0, totalC - pagadoC);
  const nC = centavosTecleados(tecleado);
  const aplicadoC = Math.min(nC, restanteC);
  const aCredito = metodo === 'fiado';
  return {
    pagadoC,
    restanteC,
    nC,
    aplicadoC,
    aDeberC: aCredito ? restanteC - aplicadoC : 0,
    cambioC: aCredito || metodo === 'efectivo' ? Math.max(0, nC - restanteC) : 0,
    cubre: nC > 0 && nC >= restanteC,
    parcial: !aCredito && nC > 0 && nC < restanteC,
  };
}
