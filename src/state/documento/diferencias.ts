/*
 * Finds what was added, changed or removed between two versions of a list or a keyed map. Lists
 * take the cheapest route that applies: a difference recorded when the list was built, then a
 * side-by-side pass, then a comparison by id, which gives no positions for new records.
 */
import { iguales } from '../../base/iguales.ts';
import { type Cambio, type ComparacionDeListas, type ConId, diferenciaConocida } from './listas.ts';

/**
 * Keyed by the array itself, so a list must not be mutated once indexed: its map would go stale.
 */
const mapas = new WeakMap<readonly ConId[], Map<string, ConId>>();

/** Los registros de una lista por su id; se arma una sola vez por lista. */
function porId<T extends ConId>(lista: readonly T[]): Map<string, T> {
  let mapa = mapas.get(lista) as Map<string, T> | undefined;
  if (!mapa) {
    mapa = new Map();
    // The first record wins when an id repeats.
    for (const registro of lista) if (!mapa.has(registro.id)) mapa.set(registro.id, registro);
    mapas.set(lista, mapa);
  }
  return mapa;
}

/** Qué documentos cambiaron de una lista a la siguiente. Casi siempre basta recorrerlas a la par. */
export function compararListas<T extends ConId>(
  previa: readonly T[],
  nueva: readonly T[],
): ComparacionDeListas<T> {
  return (
    diferenciaConocida(previa, nueva) ??
    aLaPar(previa, nueva) ?? { cambios: diferenciaPorId(porId(previa), porId(nueva)), nuevos: null }
  );
}

function aLaPar<T extends ConId>(previa: readonly T[], nueva: readonly T[]): ComparacionDeListas<T> | null {
  const demas = nueva.length - previa.length;
  if (demas < 0) return null;
  // Matching last ids mean the extra records went in front: from [b, c] to [a, b, c], `demas` is 1
  // and b is compared with index 1. Otherwise they are taken as appended.
  const alFrente = demas === 0 || previa.length === 0 || previa.at(-1)?.id === nueva.at(-1)?.id;
  const salto = alFrente ? demas : 0;
  const cambios: Cambio<T>[] = [];
  for (let i = 0; i < previa.length; i++) {
    const antes = previa[i] as T;
    const valor = nueva[i + salto] as T;
    if (antes === valor) continue;
    // A different id here means the records no longer line up, so the caller falls back to
    // comparing by id.
    if (antes.id !== valor.id) return null;
    if (!iguales(antes, valor)) cambios.push({ id: valor.id, valor, antes });
  }
  const nuevos = alFrente ? { desde: 0, hasta: demas } : { desde: previa.length, hasta: nueva.length };
  const recientes = nueva.slice(nuevos.desde, nuevos.hasta);
  if (new Set(recientes.map((r) => r.id)).size < recientes.length) return null;
  for (const valor of recientes) cambios.push({ id: valor.id, valor });
  return { cambios, nuevos };
}

/** Lo mismo para los días, que se guardan por su clave. */
export function compararMapas(
  antes: Readonly<Record<string, unknown>>,
  ahora: Readonly<Record<string, unknown>>,
): Cambio[] {
  const cambios: Cambio[] = [];
  for (const id in ahora) {
    if (!iguales(antes[id], ahora[id])) cambios.push({ id, valor: ahora[id], antes: antes[id] });
  }
  // Keys gone from `ahora` carry no `valor`, which marks a deletion.
  for (const id in antes) if (!(id in ahora)) cambios.push({ id, antes: antes[id] });
  return cambios;
}

function diferenciaPorId<T>(previa: ReadonlyMap<string, T>, nueva: ReadonlyMap<string, T>): Cambio<T>[] {
  const cambios: Cambio<T>[] = [];
  for (const [id, valor] of nueva) {
    const antes = previa.get(id);
    if (antes === valor) continue;
    if (antes === undefined) cambios.push({ id, valor });
    else if (!iguales(antes, valor)) cambios.push({ id, valor, antes });
  }
  for (const [id, antes] of previa) if (!nueva.has(id)) cambios.push({ id, antes });
  return cambios;
}
