/*
 * Measures customers' credit and payments, and what suppliers deliver and are paid. Each builder
 * groups the records by owner and orders them by date through `lineasPorClave`; the measures then
 * ask for some ids and a range, and add up or count what comes back. Payments are first brought to
 * one shape, `Pago`.
 */
import { aCentavos, aPesos, sumarEnCentavos } from '../../../base/dinero.ts';
import type { Cliente } from '../../../base/tipos/clientes.ts';
import type { Pesos } from '../../../base/tipos/comunes.ts';
import type { Recepcion } from '../../../base/tipos/proveedores.ts';
import { abonoVigente, esAbono, esCargo } from '../../clientes/movimientos.ts';
import type { DatosDeTaller } from '../cuentas.ts';
import { lineasPorClave } from '../lineaDeTiempo.ts';
import { type Medicion, type Medidas, sumaDeCantidad, sumaDeDinero } from './medida.ts';

/** Lo que se mide de un cliente que fía y de un proveedor. */

interface Pago {
  fecha: Date;
  /**
   * Can be negative: see `pagosDe`.
   */
  monto: Pesos;
}

/** Lo que ha abonado un cliente, con sus correcciones. */
export const abonosDe = ({ movimientos }: Pick<Cliente, 'movimientos'>): Pago[] =>
  movimientos
    .filter(esAbono)
    .map((abono) => ({ fecha: abono.fecha, monto: abonoVigente(abono, movimientos).monto }));

/**
 * The customer's id is set beside each record because the grouping reads its key from there; that
 * is why the measures go through `dato`.
 */
const deCadaCliente = <T extends { fecha: Date }>(
  { clientes }: DatosDeTaller,
  suyos: (cliente: Cliente) => readonly T[],
) =>
  lineasPorClave(
    clientes.flatMap((cliente) => suyos(cliente).map((dato) => ({ id: cliente.id, dato }))),
    ({ id }) => id,
    ({ dato }) => dato.fecha,
  );

/**
 * A corrected payment keeps its own date: one of the 10th corrected on the 20th counts on the
 * 10th, with the corrected amount.
 */
const abonos = (datos: DatosDeTaller) => deCadaCliente(datos, abonosDe);
const cargos = (datos: DatosDeTaller) =>
  deCadaCliente(datos, ({ movimientos }) => movimientos.filter(esCargo));

export const DE_CLIENTE: Medidas = {
  fiado: ({ cuentas, ids, rango }) => sumaDeDinero(cuentas.una(cargos)(ids, rango), ({ dato }) => dato.monto),
  abonos: ({ cuentas, ids, rango }) =>
    sumaDeDinero(cuentas.una(abonos)(ids, rango), ({ dato }) => dato.monto),
};

const recepciones = (datos: DatosDeTaller) =>
  lineasPorClave(
    datos.recepciones,
    (r) => r.proveedorId,
    (r) => r.fecha,
  );

/** Lo que se pagó al recibir no siempre dejó su abono: es lo abonado que ningún abono explica. */
function pagosDe(recepcion: Recepcion): Pago[] {
  const { fecha, montoAbonado, abonos } = recepcion;
  // With 40 paid and one payment of 25, the other 15 are dated at reception. With 50 paid and a
  // payment of 70 it gives -20, so the payments still add up to `montoAbonado`.
  const alRecibir = aCentavos(montoAbonado) - sumarEnCentavos(abonos.map((abono) => abono.monto));
  return [...abonos, ...(alRecibir === 0 ? [] : [{ fecha, monto: aPesos(alRecibir) }])];
}

/**
 * The payment's own date decides the range, not the day the goods came.
 */
const pagos = (datos: DatosDeTaller) =>
  lineasPorClave(
    datos.recepciones.flatMap((r) => pagosDe(r).map((pago) => ({ ...pago, proveedorId: r.proveedorId }))),
    (pago) => pago.proveedorId,
    (pago) => pago.fecha,
  );

const surtidos = ({ cuentas, ids, rango }: Medicion) => cuentas.una(recepciones)(ids, rango);

export const DE_PROVEEDOR: Medidas = {
  compras: (m) => sumaDeDinero(surtidos(m), (r) => r.total),
  compras_unidades: (m) => sumaDeCantidad(surtidos(m), (r) => r.unidades),
  compras_veces: (m) => surtidos(m).length,
  pagos: ({ cuentas, ids, rango }) => sumaDeDinero(cuentas.una(pagos)(ids, rango), (pago) => pago.monto),
};
