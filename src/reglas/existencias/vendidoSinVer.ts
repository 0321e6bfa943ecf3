import { redondearCantidad } from '../../base/dinero.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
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

export type LoQueHabia = (vistas: ReadonlyMap<string, ExistenciaVista>) => ReadonlyMap<string, Cantidad>;

type Vista = ExistenciaVista | null | undefined;

/** Contra qué se cuenta: lo que había cuando se vio o, si se cuenta al momento, lo que hay ahora. */
export const habiaAlContar = ({ id, stock }: Producto, vista: Vista, loQueHabia: LoQueHabia): Cantidad =>
  (vista && loQueHabia(new Map([[id, vista]])).get(id)) ?? redondearCantidad(stock);

/** Lo que se contó contra lo que había. `motivo` es el de que no cuadre. */
export function compararConteo(
  { p, real, vista, motivo }: { p: Producto; real: Cantidad; vista: Vista; motivo: string },
  loQueHabia: LoQueHabia,
) {
  const referencia = habiaAlContar(p, vista, loQueHabia);
  const dif = redondearCantidad(real - referencia);
  const perdida = dif < 0 ? costoDeCantidad(p, -dif) : 0;
  return { p, real, vista, referencia, dif, motivo: dif === 0 ? 'Cuadró' : motivo, perdida };
}

export type ConteoPorCorregir = Conteo & { seVeia: ExistenciaAlContar };

/** Los conteos de esta caja a los que les faltó algo, con todo lo que ya se había vendido. De un producto vale el último. */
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
    const todo = vendido.get(conteo.productoId) ?? 0;
    // Lo que ya se sabía, o ya se corrigió, se le quitó a lo que decía el sistema.
    const sabido = redondearCantidad(conteo.seVeia.cuanto - conteo.sistema);
    return todo > sabido ? [[conteo, todo]] : [];
  });
}

/** El conteo como habría sido de saber todo lo que ya se había vendido. */
export function corregirConteo(conteo: ConteoPorCorregir, vendido: Cantidad): Conteo {
  const sistema = redondearCantidad(conteo.seVeia.cuanto - vendido);
  const dif = redondearCantidad(conteo.real - sistema);
  const sobra = dif > 0 && conteo.dif <= 0 ? motivoConteo('sobrante')?.texto : undefined;
  return {
    ...conteo,
    sistema,
    dif,
    motivo: dif === 0 ? 'Cuadró' : (sobra ?? conteo.motivo),
    perdida: conteo.perdida > 0 && dif < 0 ? costoDeCantidad(conteo.seVeia, -dif) : 0,
  };
}
