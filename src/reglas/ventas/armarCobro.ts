import { aCentavos, aPesos } from '../../base/dinero.ts';
import type { Centavos, ClaveDia, IdDe } from '../../base/tipos/comunes.ts';
import type { Cobro, MetodoPago, Pago, PasoPago } from '../../base/tipos/ventas.ts';

interface PagoPorCerrar {
  /** Lo que ya entró. */
  pagos: readonly Pago[];
  metodo: MetodoPago;
  paso: PasoPago;
  redondear: boolean;
  clienteId: IdDe<'cliente'> | null;
  pagaEl: ClaveDia | '';
}

/** Un pago por método, en el orden en que apareció cada uno; los de cero no cuentan. */
function juntarPorMetodo(partes: readonly { metodo: MetodoPago; montoC: Centavos }[]): Pago[] {
  const porMetodo = new Map<MetodoPago, number>();
  for (const { metodo, montoC } of partes) {
    if (montoC > 0) porMetodo.set(metodo, (porMetodo.get(metodo) ?? 0) + montoC);
  }
  return [...porMetodo].map(([metodo, montoC]) => ({ metodo, monto: aPesos(montoC) }));
}

/** El cobro como lo recibe la tienda: lo que ya entró más el paso con que se termina. */
export function armarCobro({ pagos, metodo, paso, redondear, clienteId, pagaEl }: PagoPorCerrar): Cobro {
  const aCredito = metodo === 'fiado';
  const entraDinero = aCredito || metodo === 'efectivo';
  const final = aCredito
    ? [
        { metodo: 'efectivo' as const, montoC: paso.aplicadoC },
        { metodo, montoC: paso.aDeberC },
      ]
    : [{ metodo, montoC: paso.aplicadoC }];
  return {
    pagos: juntarPorMetodo([
      ...pagos.map((p) => ({ metodo: p.metodo, montoC: aCentavos(p.monto) })),
      ...final,
    ]),
    clienteId,
    recibido: entraDinero ? aPesos(paso.nC) : 0,
    cambio: entraDinero ? aPesos(paso.cambioC) : 0,
    redondear,
    pagaEl: aCredito ? pagaEl : null,
  };
}
