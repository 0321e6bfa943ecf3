import { aCentavos } from '../../base/dinero.ts';
import type { Cliente } from '../../base/tipos/clientes.ts';
import type { Centavos } from '../../base/tipos/comunes.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import { prorrateoVenta } from '../ventas/resumen.ts';
import { porCobrarC, sobranteC } from './ventasFiadas.ts';

/** Las ventas de clientes que no estaban así en la lista de antes. Las nuevas van al frente. */
export function ventasCambiadas(antes: readonly Venta[], ahora: readonly Venta[]): Venta[] {
  const nuevas = ahora.length - antes.length;
  return ahora.filter((venta, i) => venta !== antes[i - nuevas] && venta.clienteId);
}

/**
 * Los clientes cuyos tickets fiados no dicen lo mismo que su deuda. Dos computadoras sin internet pueden
 * aplicarle al mismo ticket dos abonos distintos; la deuda los suma bien, el ticket queda pagado de más.
 */
export function clientesPorEmparejar<C extends Pick<Cliente, 'id' | 'deuda'>>(
  clientes: readonly C[],
  ventas: readonly Venta[],
): C[] {
  const debenC = new Map<string, Centavos>();
  const descuadrados = new Set<string>();
  for (const venta of ventas) {
    if (!venta.clienteId || !venta.fiadoOriginal) continue;
    debenC.set(venta.clienteId, (debenC.get(venta.clienteId) ?? 0) + porCobrarC(venta));
    if (sobranteC(venta) > 0 || prorrateoVenta(venta).gananciaRealizada !== venta.gananciaRealizada) {
      descuadrados.add(venta.clienteId);
    }
  }
  return clientes.filter(
    ({ id, deuda }) => descuadrados.has(id) || (debenC.get(id) ?? 0) > Math.max(0, aCentavos(deuda)),
  );
}
