import { sumarDias } from '../../base/fechas.ts';
import type { Cliente } from '../../base/tipos/clientes.ts';

/** Un documento de la nube guarda unos 1,450 cargos con todo y sus renglones. */
const MUCHOS_MOVIMIENTOS = 1000;
const DIAS_CON_RENGLONES = 365;

/**
 * Un cliente con años de fiado, sin el detalle de lo que se llevó hace más de un año. Los montos y la deuda
 * no cambian. Null si no hace falta.
 */
export function aligerarMovimientos(cliente: Cliente, ahora: Date): Cliente | null {
  if (cliente.movimientos.length <= MUCHOS_MOVIMIENTOS) return null;
  const limite = sumarDias(ahora, -DIAS_CON_RENGLONES);
  const pesa = (m: Cliente['movimientos'][number]) =>
    m.tipo === 'cargo' && m.lineas !== null && m.fecha < limite;
  if (!cliente.movimientos.some(pesa)) return null;
  return {
    ...cliente,
    movimientos: cliente.movimientos.map((m) => (pesa(m) ? { ...m, lineas: null } : m)),
  };
}
