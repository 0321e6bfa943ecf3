import { aMilesimas, redondearCantidad } from '../../base/dinero.ts';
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

export type ConteoConVisto = Conteo & { visto: VistoAlContar };

/**
 * Lo que las demás ya habían vendido cuando `estaCaja` contó, y ella no sabía. Las ventas de una caja llegan en orden:
 * faltaban las que siguen a la última que se había visto. De un producto solo vale su último conteo.
 */
export function vendidoSinVer(
  conteos: readonly Conteo[],
  ventas: readonly Venta[],
  estaCaja: string,
): [ConteoConVisto, Cantidad][] {
  const ultimos = new Map<string, Conteo>();
  for (const conteo of conteos) if (!ultimos.has(conteo.productoId)) ultimos.set(conteo.productoId, conteo);
  const vendidas = new Map<ConteoConVisto, number>();
  for (const { dispositivoId, hora, lineas } of ventas) {
    if (!dispositivoId || dispositivoId === estaCaja) continue;
    for (const { productoId, cantidad } of lineas) {
      const conteo = ultimos.get(productoId);
      if (conteo?.visto?.dispositivoId !== estaCaja) continue;
      const { desde, hasta, ventas: vistas } = conteo.visto;
      const cuando = hora.getTime();
      if (cuando > hasta || cuando < desde || cuando <= (vistas[dispositivoId] ?? 0)) continue;
      const suyo = conteo as ConteoConVisto;
      vendidas.set(suyo, (vendidas.get(suyo) ?? 0) + aMilesimas(cantidad));
    }
  }
  return [...vendidas].map(([conteo, milesimas]) => [conteo, milesimas / 1000]);
}

/** El conteo como habría sido de saber que eso ya se había vendido; `ventas`, las últimas que ya se ven. */
export function corregirConteo(
  conteo: ConteoConVisto,
  vendido: Cantidad,
  ventas: VistoAlContar['ventas'],
): ConteoConVisto {
  const dif = redondearCantidad(conteo.dif + vendido);
  const sobra = dif > 0 && conteo.dif <= 0 ? motivoConteo('sobrante')?.texto : undefined;
  return {
    ...conteo,
    sistema: redondearCantidad(conteo.sistema - vendido),
    dif,
    motivo: dif === 0 ? 'Cuadró' : (sobra ?? conteo.motivo),
    perdida: conteo.perdida > 0 && dif < 0 ? costoDeCantidad(conteo.visto, -dif) : 0,
    visto: { ...conteo.visto, ventas },
  };
}
