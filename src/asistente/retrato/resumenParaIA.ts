import type { Porcentaje } from '../../base/tipos/comunes.ts';
import { conDescansos, enSeguida } from '../../state/conDescansos.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { CAPACIDADES_FIJAS, capacidadesPara } from '../despachador/capacidades.ts';
import { catalogoConVentas, type RenglonCatalogo } from './catalogo.ts';
import { leerMomento, type Momento } from './momento.ts';
import { textoDeTienda } from './secciones.ts';

/** La tienda en el momento de una pregunta, y lo que se puede hacer en ella: de aquí contesta el modelo. */
export interface ResumenTienda {
  texto: string;
  catalogo: RenglonCatalogo[];
  /** Lo que viene al caso en esta pregunta. */
  capacidades: string;
  capacidadesFijas: string;
  margenObjetivo: Porcentaje;
}

function* resumir(t: Momento, pregunta: string, ahora: Date): Generator<undefined, ResumenTienda> {
  return {
    texto: yield* textoDeTienda(t, ahora),
    catalogo: yield* catalogoConVentas(t, t.productosEnVenta, ahora),
    capacidades: capacidadesPara(pregunta, { conFijo: false }).texto,
    capacidadesFijas: CAPACIDADES_FIJAS,
    margenObjetivo: t.config.precios.margenObjetivo,
  };
}

/** Se hace con descansos: en una tienda grande son miles de renglones, y mientras tanto se cobra. */
export async function resumenParaIA(
  tienda: () => ValorTienda,
  pregunta = '',
  ahora = new Date(),
): Promise<ResumenTienda> {
  // Primero se ve lo que se acaba de preguntar.
  await new Promise<void>(enSeguida);
  const momento = await leerMomento(tienda, ahora);
  return (await conDescansos(resumir(momento, pregunta, ahora), undefined, enSeguida))!;
}
