import { aCentavos, aPesos } from '../../base/dinero.ts';
import type { IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type { Recepcion } from '../../base/tipos/proveedores.ts';
import { entregasPorPagar, repartirPagoAProveedor, saldoRecepcion } from './deudas.ts';

export interface EntregaCubierta {
  recepcion: Recepcion;
  /** Lo que se debía de ella. */
  saldo: Pesos;
  aplicado: Pesos;
  /** Lo que se seguiría debiendo; cero es que queda saldada. */
  resta: Pesos;
}

/** A qué entregas se iría un pago, con el mismo reparto con que se registra. */
export function coberturaDelPago(
  recepciones: readonly Recepcion[],
  proveedorId: IdDe<'proveedor'>,
  monto: Pesos,
): EntregaCubierta[] {
  const pendientes = entregasPorPagar(recepciones, proveedorId);
  const despues = repartirPagoAProveedor(pendientes, proveedorId, monto, new Date(0));
  return pendientes.flatMap((recepcion, i) => {
    const saldo = saldoRecepcion(recepcion);
    const resta = saldoRecepcion(despues[i]!);
    const aplicado = aPesos(aCentavos(saldo) - aCentavos(resta));
    return aplicado > 0 ? [{ recepcion, saldo, aplicado, resta }] : [];
  });
}
