import type { TarjetaComparacion } from '../reglas/taller/comparaciones.ts';
import { guardarFirme } from './memoriaFirme.ts';
import { leerLocal } from './memoriaLocal.ts';

/** Las comparaciones que la persona armó; se quedan en esta computadora. */

const CLAVE_COMPARACIONES = 'tarvi.comparaciones.v1';

let enMemoria: TarjetaComparacion[] | null = null;

function leerGuardadas(): TarjetaComparacion[] | null {
  try {
    const lista: unknown = JSON.parse(leerLocal(CLAVE_COMPARACIONES) ?? 'null');
    return Array.isArray(lista) ? lista : null;
  } catch {
    return null;
  }
}

export function leerComparaciones(): TarjetaComparacion[] {
  enMemoria ??= leerGuardadas();
  return enMemoria ?? [];
}

export function guardarComparaciones(lista: TarjetaComparacion[]): void {
  enMemoria = lista;
  guardarFirme(CLAVE_COMPARACIONES, JSON.stringify(lista));
}
