/*
 * Writes a payment for goods in up to two places: the drawer, when it is open, and the movement
 * log. `pagar` builds the payment from form data, while `anotar` takes one already worked out and
 * does nothing with null.
 */
import type { IdDe } from '../../base/tipos/comunes.ts';
import type { DatosPago } from '../../base/tipos/proveedores.ts';
import { type PagoDeCompra, pagoDeCompra } from '../../reglas/proveedores/pagoDeCompra.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import type { Bitacora } from './bitacora.ts';
import type { Caja } from './caja.ts';

export type PagosDeCompra = ReturnType<typeof crearPagosDeCompra>;

/** Cómo se anota lo que se pagó por mercancía: la salida del cajón, si pasó por él, y la bitácora. */
export function crearPagosDeCompra(nucleo: Nucleo, { bitacora, caja }: { bitacora: Bitacora; caja: Caja }) {
  function anotar(
    pago: PagoDeCompra | null,
    { motivo, productoId, nombre }: { motivo: string; productoId: IdDe<'producto'> | null; nombre: string },
  ): void {
    if (!pago) return;
    const { total, externo, fuente, detalle } = pago;
    if (nucleo.leer('caja').abierta) {
      caja.acciones.movimientoCaja({ tipo: 'salida', monto: total, externo, fuente, motivo });
    }
    // Logged even with the drawer closed, when it is the only record made here. The sign is
    // negative because money goes out.
    bitacora.acciones.registrarMovimiento({ tipo: 'pago', productoId, nombre, monto: -total, detalle });
  }
  return {
    anotar,
    pagar: (datos: DatosPago, aQuien: string, para: Parameters<typeof anotar>[1]): void =>
      anotar(pagoDeCompra(datos, aQuien), para),
  };
}
