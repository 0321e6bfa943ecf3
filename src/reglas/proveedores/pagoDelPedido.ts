import { aCentavos, aPesos } from '../../base/dinero.ts';
import { claveDia } from '../../base/fechas.ts';
import { formatearPesos } from '../../base/formatos.ts';
import type { IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type { DatosPago, Intercambio, Proveedor } from '../../base/tipos/proveedores.ts';
import { fechaLimitePago } from './deudas.ts';
import {
  aplicarSaldoAFavor,
  datosDePago,
  NADA_QUE_PAGAR,
  type PagoReabasto,
  type RevisionPagoReabasto,
  revisarPagoReabasto,
  type SaldoAplicado,
} from './pagoReabasto.ts';
import { totalSaldosDeProveedor } from './saldos.ts';

/** Lo que se contesta una vez por pedido, traiga uno o muchos productos. */
export interface BorradorDePedido {
  /** null mientras nadie elige: vale el de siempre. Vacío es sin proveedor. */
  proveedorId: IdDe<'proveedor'> | null;
  pago: PagoReabasto;
  /** Si se descuenta lo que debe cada proveedor; el que falta todavía no se decide. */
  saldos: Readonly<Record<string, boolean>>;
}

/** El cajón al momento de pagar. */
export interface CajonParaPagar {
  cajaAbierta: boolean;
  /** Lo que hay en él; cerrado, cero. */
  enCaja: Pesos;
}

/** Hasta cuándo se paga lo que se queda a deber: lo escrito o el plazo que da el proveedor. */
export function fechaDeCredito(pago: PagoReabasto, proveedor: Proveedor | null, ahora: Date): string {
  const plazo = proveedor?.diasCredito ?? 0;
  return pago.credito.fecha ?? (plazo > 0 ? claveDia(fechaLimitePago(ahora, plazo)) : '');
}

export interface PagoDelPedido {
  proveedor: Proveedor | null;
  /** Lo que ese proveedor le debe a la tienda. */
  saldo: Pesos;
  /** null mientras no se decide si se descuenta. */
  tomarSaldo: boolean | null;
  cuenta: SaldoAplicado;
  fechaCredito: string;
  revision: RevisionPagoReabasto;
  /** Lo que se le manda a la tienda. */
  pagos: DatosPago;
}

interface PedidoPorPagar extends CajonParaPagar {
  proveedor: Proveedor | null;
  /** Lo que costó la mercancía, como se tecleó. */
  total: string;
  /** Lo que le suman los intercambios que se atienden con él. */
  suma?: Pesos;
  intercambios: readonly Intercambio[];
  ahora: Date;
}

export function leerPagoDelPedido(
  { pago, saldos }: BorradorDePedido,
  { proveedor, total, suma, intercambios, ahora, ...cajon }: PedidoPorPagar,
): PagoDelPedido {
  const saldo = proveedor ? totalSaldosDeProveedor(intercambios, proveedor.id) : 0;
  const tomarSaldo = (proveedor && saldos[proveedor.id]) ?? null;
  const cuenta = aplicarSaldoAFavor({ total, suma, saldo: tomarSaldo ? saldo : 0 });
  const fechaCredito = fechaDeCredito(pago, proveedor, ahora);
  const revision = cuenta.sinPago
    ? NADA_QUE_PAGAR
    : revisarPagoReabasto({
        ...cajon,
        pago,
        total: cuenta.aPagar,
        proveedor,
        fechaCredito,
        hoy: claveDia(ahora),
      });
  const pagos = cuenta.sinPago ? {} : datosDePago({ revision, pago, fechaCredito });
  return { proveedor, saldo, tomarSaldo, cuenta, fechaCredito, revision, pagos };
}

/** "Distribuidora La Central te descuenta $40.00 y te sigue debiendo $5.00." */
export function textoDelDescuento({ proveedor, saldo, cuenta }: PagoDelPedido): string | null {
  if (!proveedor || cuenta.descuento <= 0) return null;
  const resto = aPesos(aCentavos(saldo) - aCentavos(cuenta.descuento));
  const sigue = resto > 0 ? ` y te sigue debiendo ${formatearPesos(resto)}` : '';
  return `${proveedor.nombre} te descuenta ${formatearPesos(cuenta.descuento)}${sigue}.`;
}
