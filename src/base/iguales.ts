import { esRegistro } from './registro.ts';

/**
 * Igualdad de lo que se guarda: las fechas por su instante, las listas en orden y los registros por sus
 * campos, sin contar los que no tienen valor.
 */
export function iguales(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  if (typeof a !== 'object' || typeof b !== 'object' || a === null || b === null) return a === b;
  if (a instanceof Date || b instanceof Date) {
    return a instanceof Date && b instanceof Date && Object.is(a.getTime(), b.getTime());
  }
  if (Array.isArray(a) || Array.isArray(b)) {
    if (!Array.isArray(a) || !Array.isArray(b) || a.length !== b.length) return false;
    for (let i = 0; i < a.length; i++) if (!iguales(a[i], b[i])) return false;
    return true;
  }
  if (!esRegistro(a) || !esRegistro(b)) return false;
  for (const campo in a) if (!iguales(a[campo], b[campo])) return false;
  for (const campo in b) if (b[campo] !== undefined && a[campo] === undefined) return false;
  return true;
}

/** Lo que no se tocó pudo cambiarlo otra caja mientras tanto: de un formulario solo se guarda lo que sí. */
export const soloLoCambiado = <T extends object>(vistos: T, escrito: T): Partial<T> =>
  Object.fromEntries(
    Object.entries(escrito).filter(([clave, valor]) => !iguales(valor, vistos[clave as keyof T])),
  ) as Partial<T>;
