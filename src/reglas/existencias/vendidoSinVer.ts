import { redondearCantidad } from '../../base/dinero.ts';
import type { Cantidad, IdDe } from '../../base/tipos/comunes.ts';
import type { Conteo, ExistenciaAlContar, ExistenciaVista } from '../../base/tipos/existencias.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import { motivoConteo } from './conteos.ts';
import { costoDeCantidad } from './valor.ts';

export interface VentasQueLlegan {
  ventas: readonly Venta[];
  estaCaja: string;
  /** A qué hora de la nube llegó una venta por primera vez; 0 si no se sabe. */
  llego(ventaId: IdDe<'venta'>): number;
}

/**
 * Lo que las demás cajas ya habían vendido de cada producto cuando se vio su existencia, y ella no lo traía. Una venta
 * y lo que baja del estante llegan juntas a la nube: le falta lo que llegó después, sin importar qué se recibió antes.
 */
export function vendidoSinVer(
  vistas: ReadonlyMap<string, ExistenciaVista>,
  { ventas, estaCaja, llego }: VentasQueLlegan,
): ReadonlyMap<string, Cantidad> {
  const vendido = new Map<string, Cantidad>();
  if (vistas.size === 0) return vendido;
  for (const { id, dispositivoId, hora, lineas } of ventas) {
    if (!dispositivoId || dispositivoId === estaCaja) continue;
    for (const { productoId, cantidad } of lineas) {
      const vista = vistas.get(productoId);
      if (!vista?.hora || hora.getTime() > vista.cuando || llego(id) <= vista.hora) continue;
      vendido.set(productoId, redondearCantidad((vendido.get(productoId) ?? 0) + cantidad));
    }
  }
  return vendido;
}

export type ConteoPorCorregir = Conteo & { seVeia: ExistenciaAlContar };

/** Los conteos de esta caja a los que les falta algo, y cuánto. De un producto solo vale el último. */
export function conteosPorCorregir(
  conteos: readonly Conteo[],
  llegan: VentasQueLlegan,
): [ConteoPorCorregir, Cantidad][] {
  const ultimos = new Map<string, Conteo>();
  for (const conteo of conteos) if (!ultimos.has(conteo.productoId)) ultimos.set(conteo.productoId, conteo);
  const deAqui = [...ultimos.values()].filter(
    (conteo): conteo is ConteoPorCorregir => conteo.seVeia?.dispositivoId === llegan.estaCaja,
  );
  const vendido = vendidoSinVer(new Map(deAqui.map((c) => [c.productoId, c.seVeia])), llegan);
  return deAqui.flatMap((conteo) => {
    // Lo que ya se sabía, o ya se corrigió, se le quitó a lo que decía el sistema.
    const sabido = redondearCantidad(conteo.seVeia.cuanto - conteo.sistema);
    const falta = redondearCantidad((vendido.get(conteo.productoId) ?? 0) - sabido);
    return falta > 0 ? [[conteo, falta]] : [];
  });
}

/** El conteo como habría sido de saber que eso ya se había vendido. */
export function corregirConteo(conteo: ConteoPorCorregir, vendido: Cantidad): Conteo {
  const dif = redondearCantidad(conteo.dif + vendido);
  const sobra = dif > 0 && conteo.dif <= 0 ? motivoConteo('sobrante')?.texto : undefined;
  return {
    ...conteo,
    sistema: redondearCantidad(conteo.sistema - vendido),
    dif,
    motivo: dif === 0 ? 'Cuadró' : (sobra ?? conteo.motivo),
    perdida: conteo.perdida > 0 && dif < 0 ? costoDeCantidad(conteo.seVeia, -dif) : 0,
  };
}
