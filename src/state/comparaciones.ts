/*
 * Keeps the comparisons in a module variable backed by local storage: the first read loads them,
 * and later reads return that same array until a save replaces it.
 */
import type { TarjetaComparacion } from '../reglas/taller/comparaciones.ts';
import { guardarFirme } from './memoriaFirme.ts';
import { leerListaLocal } from './memoriaLocal.ts';

/** Las comparaciones que la persona armó; se quedan en esta computadora. */

const CLAVE_COMPARACIONES = 'tarvi.comparaciones.v1';

let enMemoria: TarjetaComparacion[] | null = null;

export function leerComparaciones(): TarjetaComparacion[] {
  enMemoria ??= leerListaLocal(CLAVE_COMPARACIONES) as TarjetaComparacion[];
  return enMemoria;
}

export function guardarComparaciones(lista: TarjetaComparacion[]): void {
  // Memory changes first, so the next read sees the new list without going back to storage.
  enMemoria = lista;
  guardarFirme(CLAVE_COMPARACIONES, JSON.stringify(lista));
}
