import type { Porcentaje } from '../../base/tipos/comunes.ts';
import { enSeguida, porTurnos } from '../../state/porTurnos.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { catalogoConVentas, type RenglonCatalogo } from './catalogo.ts';
import { textoDeTienda } from './secciones.ts';

/** La tienda en el momento de una pregunta: de aquí saca el modelo lo que contesta. */
export interface RetratoDeTienda {
  texto: string;
  catalogo: RenglonCatalogo[];
  margenObjetivo: Porcentaje;
}

export function* retratar(t: ValorTienda, ahora: Date): Generator<undefined, RetratoDeTienda> {
  return {
    texto: yield* textoDeTienda(t, ahora),
    catalogo: yield* catalogoConVentas(t, t.productosEnVenta, ahora),
    margenObjetivo: t.config.precios.margenObjetivo,
  };
}

/** Lo que el asistente puede hacer: lo de siempre, y lo que viene al caso en esta pregunta. */
export interface CapacidadesIA {
  capacidades: string;
  capacidadesFijas: string;
}

export type ResumenTienda = RetratoDeTienda & CapacidadesIA;

/** Se hace por turnos: en una tienda grande son miles de renglones, y mientras tanto se cobra. */
export async function resumenParaIA(
  t: ValorTienda,
  capacidades: CapacidadesIA,
  ahora = new Date(),
): Promise<ResumenTienda> {
  const retrato = await porTurnos(retratar(t, ahora), undefined, enSeguida);
  return { ...retrato!, ...capacidades };
}
