import { aCentavos, pesosPositivos } from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import type { IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type { Recepcion } from '../../base/tipos/proveedores.ts';
import {
  ORIGEN_DINERO_INICIAL,
  type OrigenDinero,
  type RepartoDelPago,
  repartoDelPago,
} from '../caja/repartoDelPago.ts';
import { coberturaDelPago, type EntregaCubierta } from './coberturaDelPago.ts';
import { deudaProveedor, entregasPorPagar, saldoRecepcion } from './deudas.ts';

/** Lo que se va escribiendo de un pago a un proveedor. */
export interface BorradorDePago {
  monto: string;
  origen: OrigenDinero;
}

export const PAGO_VACIO: BorradorDePago = { monto: '', origen: ORIGEN_DINERO_INICIAL };

export interface LecturaDelPago {
  deuda: Pesos;
  /** El saldo de cada entrega, de la más vieja a la más nueva. */
  pendientes: Pesos[];
  pago: Pesos;
  /** Es más de lo que se le debe. */
  deMas: boolean;
  /** Ya se puede registrar. */
  listo: boolean;
  reparto: RepartoDelPago;
  /** Las entregas a las que se iría el dinero. */
  cubiertas: EntregaCubierta[];
  /** De dónde sale ese dinero y qué le pasa al corte. */
  deDondeSale: string;
}

export function leerPago(
  { monto, origen }: BorradorDePago,
  {
    proveedorId,
    recepciones,
    enCaja,
  }: { proveedorId: IdDe<'proveedor'>; recepciones: readonly Recepcion[]; enCaja: Pesos },
): LecturaDelPago {
  const deuda = proveedorId ? deudaProveedor(recepciones, proveedorId) : 0;
  const pago = pesosPositivos(monto) ?? 0;
  const deMas = aCentavos(pago) > aCentavos(deuda);
  const reparto = repartoDelPago(origen, pago, enCaja);
  return {
    deuda,
    pendientes: entregasPorPagar(recepciones, proveedorId).map(saldoRecepcion),
    pago,
    deMas,
    listo: pago > 0 && !deMas,
    reparto,
    cubiertas: deMas ? [] : coberturaDelPago(recepciones, proveedorId, pago),
    deDondeSale: deDondeSale(pago, reparto),
  };
}

function deDondeSale(pago: Pesos, { externo, desdeCaja }: RepartoDelPago): string {
  if (externo === 0) return 'El dinero sale del cajón y queda registrado como salida en el corte.';
  return desdeCaja > 0
    ? `Al proveedor se le abonan ${formatearPesos(pago)} completos, pero del cajón solo salen ${formatearPesos(desdeCaja)}: eso es lo único que baja en el corte.`
    : `Al proveedor se le abonan ${formatearPesos(pago)} completos sin tocar el cajón: el corte de hoy no cambia.`;
}
