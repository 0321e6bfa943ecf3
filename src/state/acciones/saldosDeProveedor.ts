/*
 * Settles what a supplier still owes on an exchange: it is collected, written off as a loss, or
 * given another form of payment. Collecting and writing off first look the exchange up again with
 * `conSaldo`, record the money or the loss where it belongs, and then update the exchange through
 * `poner`. They return false when nothing was changed.
 */
import { leerNumero, redondearPesos } from '../../base/dinero.ts';
import type { Escrito, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type { FormaDeCobroSaldo, Intercambio } from '../../base/tipos/proveedores.ts';
import { type DestinoDelDinero, problemaDelDestino } from '../../reglas/proveedores/destinoDelDinero.ts';
import {
  cambiarFormaDeCobro,
  cobrarSaldo,
  perderSaldo,
  saldoPendiente,
} from '../../reglas/proveedores/saldos.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import type { Caja } from './caja.ts';
import type { Existencias } from './existencias.ts';

interface Dominios {
  caja: Caja;
  existencias: Existencias;
}

/** Lo que un proveedor quedó debiendo: lo paga, se descuenta después o se pierde. */
export function crearSaldosDeProveedor(nucleo: Nucleo, { caja, existencias }: Dominios) {
  const { estaComputadora, cambiar, leer, rechazar } = nucleo;
  const ahora = () => estaComputadora.ahora().getTime();

  const poner = (id: IdDe<'intercambio'>, cambio: (intercambio: Intercambio) => Intercambio) =>
    cambiar('intercambios', (lista) => lista.map((i) => (i.id === id ? cambio(i) : i)));

  // The caller's object may be out of date, so only its id is used; a balance already settled
  // gives null and can't be collected twice.
  const conSaldo = ({ id }: Intercambio): Intercambio | null =>
    nucleo.intercambios().find((i) => i.id === id && saldoPendiente(i) > 0) ?? null;

  function cobrarSaldoProveedor(
    visto: Intercambio,
    { monto: escrito, destino }: { monto: Escrito<Pesos>; destino: DestinoDelDinero },
  ): boolean {
    const guardado = conSaldo(visto);
    // Unreadable text becomes 0 and is refused below. With 50 owed, 50 or 20 passes and 80 returns
    // false.
    const monto = redondearPesos(leerNumero(escrito) ?? 0);
    if (!guardado || monto <= 0 || monto > saldoPendiente(guardado)) return false;
    const problema = problemaDelDestino(destino, leer('caja').abierta);
    if (problema) {
      rechazar(problema);
      return false;
    }
    // Only money put in the drawer becomes a caja entry; other destinations are recorded just on
    // the balance.
    if (destino === 'cajon') {
      const motivo = `Pago de ${guardado.proveedorNombre}`;
      caja.acciones.movimientoCaja({ tipo: 'entrada', monto, motivo });
    }
    poner(guardado.id, (i) => cobrarSaldo(i, { monto, destino, ahora: ahora() }));
    return true;
  }

  function perderSaldoProveedor(visto: Intercambio): boolean {
    const guardado = conSaldo(visto);
    if (!guardado) return false;
    nucleo.sellar('saldoPerdido', guardado);
    existencias.registrarPerdida({
      productoId: guardado.productoId,
      producto: guardado.nombre,
      motivo: `${guardado.proveedorNombre} no pagó lo que debía`,
      perdida: saldoPendiente(guardado),
    });
    poner(guardado.id, (i) => perderSaldo(i, ahora()));
    return true;
  }

  return {
    acciones: {
      cobrarSaldoProveedor,
      perderSaldoProveedor,
      cambiarCobroSaldo: ({ id }: Intercambio, cobro: FormaDeCobroSaldo): void =>
        poner(id, (i) => cambiarFormaDeCobro(i, cobro)),
    },
  };
}
