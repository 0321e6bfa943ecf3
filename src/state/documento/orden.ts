import type { ConId } from './listas.ts';

/**
 * Cada documento guarda un número que da su lugar en la lista. Los nuevos van al frente con números cada
 * vez menores, así que las listas se leen de lo más nuevo a lo más viejo y ninguno se renumera.
 */
export type Ordenes = Map<string, number>;

export function compararPorOrden(ordenes: Ordenes, a: ConId, b: ConId): number {
  const diferencia = (ordenes.get(a.id) ?? 0) - (ordenes.get(b.id) ?? 0);
  if (diferencia !== 0) return diferencia;
  return a.id < b.id ? -1 : a.id > b.id ? 1 : 0;
}

/** Da su número a los registros de la lista (o de ese tramo) que no lo tienen. */
export function numerarNuevos(
  lista: readonly ConId[],
  ordenes: Ordenes,
  ahora: number,
  { desde, hasta } = { desde: 0, hasta: lista.length },
): void {
  let i = desde;
  while (i < hasta) {
    if (ordenes.has((lista[i] as ConId).id)) {
      i++;
      continue;
    }
    let fin = i;
    while (fin < hasta && !ordenes.has((lista[fin] as ConId).id)) fin++;
    const anterior = i > 0 ? ordenes.get((lista[i - 1] as ConId).id) : undefined;
    const siguiente = fin < lista.length ? ordenes.get((lista[fin] as ConId).id) : undefined;
    const numero = numerosPara(fin - i, anterior, siguiente, ahora);
    for (let k = i; k < fin; k++) ordenes.set((lista[k] as ConId).id, numero(k - i));
    i = fin;
  }
}

function numerosPara(
  cuantos: number,
  anterior: number | undefined,
  siguiente: number | undefined,
  ahora: number,
): (i: number) => number {
  if (anterior === undefined && siguiente === undefined) return (i) => i - ahora;
  if (anterior === undefined && siguiente !== undefined) {
    const inicio = Math.min(siguiente - cuantos, -ahora);
    return (i) => inicio + ((siguiente - inicio) * i) / cuantos;
  }
  if (anterior !== undefined && siguiente === undefined) return (i) => anterior + 1 + i;
  const [b, a] = [anterior as number, siguiente as number];
  return (i) => b + ((a - b) * (i + 1)) / (cuantos + 1);
}

/** Cada uno en su lugar, y ninguno repetido. */
export function estaEnOrden(
  lista: readonly ConId[],
  ordenes: Ordenes,
  { desde, hasta } = { desde: 0, hasta: lista.length },
): boolean {
  for (let i = Math.max(1, desde); i < Math.min(lista.length, hasta + 1); i++) {
    if (compararPorOrden(ordenes, lista[i - 1] as ConId, lista[i] as ConId) >= 0) return false;
  }
  return true;
}

/** Dónde está el registro en una lista en orden, o dónde iría (como `~lugar`). */
export function buscarLugar(lista: readonly ConId[], ordenes: Ordenes, id: string): number {
  const buscado = { id };
  let bajo = 0;
  let alto = lista.length;
  while (bajo < alto) {
    const medio = (bajo + alto) >>> 1;
    if (compararPorOrden(ordenes, lista[medio] as ConId, buscado) < 0) bajo = medio + 1;
    else alto = medio;
  }
  return lista[bajo]?.id === id ? bajo : ~bajo;
}
