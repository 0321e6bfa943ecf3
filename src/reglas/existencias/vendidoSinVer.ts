import { redondearCantidad } from '../../base/dinero.ts';
import type { Cantidad, Milisegundos } from '../../base/tipos/comunes.ts';
import type { Conteo, VistoAlContar } from '../../base/tipos/existencias.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import { motivoConteo } from './conteos.ts';
import { costoDeCantidad } from './valor.ts';

/** La hora más nueva a la que vendió cada caja: si alguien atrasa su reloj, lo ya visto no parece nuevo. */
export function ultimasPorCaja(ventas: readonly Venta[]): Record<string, Milisegundos> {
  const ultimas: Record<string, Milisegundos> = {};
  for (const { dispositivoId, hora } of ventas)
    if (dispositivoId) ultimas[dispositivoId] = Math.max(ultimas[dispositivoId] ?? 0, hora.getTime());
  return ultimas;
}

type ConteoConVisto = Conteo & { visto: VistoAlContar };

export interface VendidoSinVer {
  conteo: ConteoConVisto;
  cantidad: Cantidad;
  ventas: readonly string[];
}

/**
 * Lo que las demás ya habían vendido cuando `estaCaja` contó, y ella no sabía: lo que sigue a la última venta que les
 * había visto. De un producto solo vale su último conteo.
 */
export function vendidoSinVer(
  conteos: readonly Conteo[],
  ventas: readonly Venta[],
  estaCaja: string,
): VendidoSinVer[] {
  const ultimos = new Map<string, Conteo>();
  for (const conteo of conteos) if (!ultimos.has(conteo.productoId)) ultimos.set(conteo.productoId, conteo);
  const vendido = new Map<string, VendidoSinVer>();
  for (const { id, dispositivoId, hora, lineas } of ventas) {
    if (!dispositivoId || dispositivoId === estaCaja) continue;
    for (const { productoId, cantidad } of lineas) {
      const conteo = ultimos.get(productoId);
      if (conteo?.visto?.dispositivoId !== estaCaja) continue;
      const { desde, hasta, ventas: vistas, llegaron } = conteo.visto;
      const cuando = hora.getTime();
      if (cuando > hasta || cuando < desde || cuando <= (vistas[dispositivoId] ?? 0)) continue;
      if (llegaron?.includes(id)) continue;
      const previo = vendido.get(productoId);
      vendido.set(productoId, {
        conteo: conteo as ConteoConVisto,
        cantidad: redondearCantidad((previo?.cantidad ?? 0) + cantidad),
        ventas: [...(previo?.ventas ?? []), id],
      });
    }
  }
  return [...vendido.values()];
}

/** El conteo como habría sido de saber que eso ya se había vendido. */
export function corregirConteo({ conteo, cantidad, ventas }: VendidoSinVer): ConteoConVisto {
  const dif = redondearCantidad(conteo.dif + cantidad);
  const sobra = dif > 0 && conteo.dif <= 0 ? motivoConteo('sobrante')?.texto : undefined;
  const { llegaron = [] } = conteo.visto;
  return {
    ...conteo,
    sistema: redondearCantidad(conteo.sistema - cantidad),
    dif,
    motivo: dif === 0 ? 'Cuadró' : (sobra ?? conteo.motivo),
    perdida: conteo.perdida > 0 && dif < 0 ? costoDeCantidad(conteo.visto, -dif) : 0,
    visto: { ...conteo.visto, llegaron: [...llegaron, ...ventas] },
  };
}
