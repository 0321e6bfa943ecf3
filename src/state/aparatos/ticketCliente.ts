/*
 * Builds the two papers a customer of the credit book can take away: the receipt for a payment and
 * the account statement. Both return a DocumentoTicket, a list of lines made with the helpers of
 * renglones.ts, and print nothing themselves. They share saldo, which picks the label and amount
 * of the balance, and both put the business name on top when there is one, moving the document's
 * own name to the line below.
 */
import { fechaYHora, formatearPesos } from '../../base/formatos.ts';
import { contarCon } from '../../base/texto.ts';
import type { DocumentoTicket } from '../../base/tipos/aparatos.ts';
import type { AbonoCliente, Cliente } from '../../base/tipos/clientes.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import { nombreCliente } from '../../reglas/clientes/ficha.ts';
import { NOMBRES_METODO_ABONO } from '../../reglas/clientes/libreta.datos.ts';
import { rotuloMovimientoCliente, totalesDeCuenta } from '../../reglas/clientes/movimientos.ts';
import { aFavorDe } from '../../reglas/clientes/saldo.ts';
import { centro, fechaValida, item, par, REGLA, si, texto, titulo, total } from './renglones.ts';

const MOVIMIENTOS_QUE_CABEN = 30;

/** Quien pagó lo mismo en dos cajas no debe: tiene dinero a favor. */
function saldo(deuda: Pesos, nombres: { debe: string; aFavor: string }): [nombre: string, monto: string] {
  // The sign never reaches the paper: if aFavorDe gives 50, the line takes the aFavor label with
  // 50 instead of deuda.
  const aFavor = aFavorDe({ deuda });
  return aFavor > 0 ? [nombres.aFavor, formatearPesos(aFavor)] : [nombres.debe, formatearPesos(deuda)];
}

/** Lo que se lleva quien vino a abonar. */
export function armarComprobanteAbono(
  cliente: Pick<Cliente, 'nombre' | 'referencia'>,
  abono: Pick<AbonoCliente, 'fecha' | 'monto' | 'metodo' | 'saldo' | 'empleado'>,
  { negocio, telefono }: { negocio?: string; telefono?: string } = {},
): DocumentoTicket {
  // si gets its lines already built, even when the condition is false, hence the empty string for
  // a missing empleado. A missing or unreadable fecha prints the current time, and a missing or
  // unknown metodo prints the name for efectivo.
  return {
    lineas: [
      titulo(negocio || 'Comprobante de abono'),
      ...si(negocio, centro('COMPROBANTE DE ABONO')),
      ...si(telefono, centro(`Tel. ${telefono}`)),
      centro(fechaYHora(fechaValida(abono.fecha, new Date()))),
      REGLA,
      texto(nombreCliente(cliente)),
      total('ABONÓ', formatearPesos(abono.monto)),
      par('Forma de pago', NOMBRES_METODO_ABONO[abono.metodo ?? 'efectivo'] ?? NOMBRES_METODO_ABONO.efectivo),
      par(...saldo(abono.saldo, { debe: 'Saldo después', aFavor: 'Queda a su favor' })),
      ...si(abono.empleado, par('Recibió', abono.empleado ?? '')),
    ],
  };
}

/** La cuenta de un cliente de la libreta, con sus últimos movimientos. */
export function armarEstadoDeCuentaTicket(
  cliente: Cliente,
  { negocio, ahora = new Date() }: { negocio?: string; ahora?: Date } = {},
): DocumentoTicket {
  const { llevado, abonado, devuelto, perdonado } = totalesDeCuenta(cliente);
  const { movimientos } = cliente;
  // With 42 movements this is 12, and the last line mentions them; with 5 it is -25 and that line
  // is left out.
  const sobran = movimientos.length - MOVIMIENTOS_QUE_CABEN;
  // The totals come from the whole account, not just the movements printed. slice takes the first
  // 30, so the ticket shows the latest ones only if the list comes newest first.
  return {
    lineas: [
      titulo(negocio || 'Estado de cuenta'),
      ...si(negocio, centro('ESTADO DE CUENTA')),
      centro(fechaYHora(ahora)),
      REGLA,
      texto(nombreCliente(cliente)),
      par('Se ha llevado', formatearPesos(llevado)),
      par('Ha abonado', formatearPesos(abonado)),
      ...si(devuelto > 0, par('Devuelto', formatearPesos(devuelto))),
      ...si(perdonado > 0, par('Perdonado', formatearPesos(perdonado))),
      total(...saldo(cliente.deuda, { debe: 'DEBE', aFavor: 'A SU FAVOR' })),
      ...si(movimientos.length > 0, REGLA),
      ...movimientos.slice(0, MOVIMIENTOS_QUE_CABEN).map((movimiento) => {
        // titulo is renamed here because the imported titulo helper has the same name.
        const { titulo: nombre, dia, monto } = rotuloMovimientoCliente(movimiento);
        return item(nombre, dia, monto);
      }),
      ...si(sobran > 0, texto(`y ${contarCon(sobran, 'movimiento')} más`)),
    ],
  };
}
