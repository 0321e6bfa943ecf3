import { esLista } from '../../base/colecciones.ts';
import { iguales } from '../../base/iguales.ts';
import type { Coleccion, DatosTienda } from '../../base/tipos/tienda.ts';
import { COLECCIONES_RESPALDO, type DatosRespaldados } from '../../reglas/respaldo/respaldo.ts';
import type { ConId } from '../documento/listas.ts';

/** Lo que la nube acepta de una vez, con lugar para la marca de la restauración. */
const REGISTROS_POR_PARTE = 150;

/** Registros que se ponen juntos, por colección. */
export type Parte = ReadonlyMap<Coleccion, ReadonlySet<string>>;

/** De lo que no es una lista, solo los días van por partes; la caja y los ajustes cambian al final. */
const VA_POR_PARTES = (coleccion: Coleccion) => esLista(coleccion) || coleccion === 'resumenes';

const porId = (valor: unknown): Map<string, unknown> =>
  new Map(Array.isArray(valor) ? (valor as ConId[]).map((r) => [r.id, r]) : Object.entries(valor as object));

/** Lo que le falta a la tienda para quedar como esos datos. */
export function partesQueFaltan(
  datos: DatosRespaldados,
  leer: <C extends Coleccion>(coleccion: C) => DatosTienda[C],
): Parte[] {
  const faltan = COLECCIONES_RESPALDO.filter(VA_POR_PARTES).flatMap((coleccion) => {
    if (!datos[coleccion]) return [];
    const [quedan, hay] = [porId(datos[coleccion]), porId(leer(coleccion))];
    return [...new Set([...quedan.keys(), ...hay.keys()])]
      .filter((id) => !iguales(quedan.get(id), hay.get(id)))
      .map((id) => ({ coleccion, id }));
  });
  return Array.from({ length: Math.ceil(faltan.length / REGISTROS_POR_PARTE) }, (_, i) => {
    const parte = new Map<Coleccion, Set<string>>();
    for (const { coleccion, id } of faltan.slice(i * REGISTROS_POR_PARTE, (i + 1) * REGISTROS_POR_PARTE)) {
      parte.set(coleccion, (parte.get(coleccion) ?? new Set()).add(id));
    }
    return parte;
  });
}

export const contarCambios = (partes: readonly Parte[]): number =>
  partes.flatMap((parte) => [...parte.values()]).reduce((suma, ids) => suma + ids.size, 0);

/** Sin los días: los que la copia no trae se quedan en ceros. */
export const contarRegistros = (partes: readonly Parte[]): number =>
  partes
    .flatMap((parte) => [...parte])
    .reduce((suma, [coleccion, ids]) => suma + (esLista(coleccion) ? ids.size : 0), 0);

/** La colección con esos registros como están en la copia; los que ella no trae se quitan. */
export const ponerParte = <V extends object>(actual: V, copia: V, ids: ReadonlySet<string>): V =>
  (Array.isArray(actual) ? enSuLista(actual, copia as ConId[], ids) : ponerDias(actual, copia, ids)) as V;

function ponerDias(dias: object, copia: object, ids: ReadonlySet<string>): object {
  const nuevos = Object.entries(copia).filter(([dia]) => ids.has(dia));
  return Object.fromEntries([...Object.entries(dias).filter(([dia]) => !ids.has(dia)), ...nuevos]);
}

/** Los que faltaban quedan entre los mismos vecinos que en la copia. */
function enSuLista(lista: readonly ConId[], copia: readonly ConId[], ids: ReadonlySet<string>): ConId[] {
  const suyos = new Map(copia.filter((r) => ids.has(r.id)).map((r) => [r.id, r]));
  const quedan = lista.flatMap((r) => (ids.has(r.id) ? (suyos.get(r.id) ?? []) : r));
  const presentes = new Set(quedan.map((r) => r.id));
  if ([...suyos.keys()].every((id) => presentes.has(id))) return quedan;

  const alFrente: ConId[] = [];
  const tras = new Map<string, ConId[]>();
  let vecino: string | null = null;
  for (const r of copia) {
    if (presentes.has(r.id)) vecino = r.id;
    else if (!ids.has(r.id)) continue;
    else if (vecino === null) alFrente.push(r);
    else tras.set(vecino, [...(tras.get(vecino) ?? []), r]);
  }
  return [...alFrente, ...quedan.flatMap((r) => [r, ...(tras.get(r.id) ?? [])])];
}
