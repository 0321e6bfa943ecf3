import { guardarLocal, leerLocal } from '../memoriaLocal.ts';

const EXISTE = 'tarvi.llave.existe.';
const CALLADA = 'tarvi.llave.callada.';

export const RECORDAR_LLAVE_MS = 72 * 60 * 60 * 1000;

/** Ya se vio la llave de esa tienda: no hay que recordar que se cree. */
export const marcarLlaveExiste = (tiendaId: string): void => guardarLocal(`${EXISTE}${tiendaId}`, '1');

export const callarRecordatorio = (tiendaId: string): void =>
  guardarLocal(`${CALLADA}${tiendaId}`, String(Date.now()));

export function tocaRecordarLlave(tiendaId: string): boolean {
  if (leerLocal(`${EXISTE}${tiendaId}`) === '1') return false;
  const callada = Number(leerLocal(`${CALLADA}${tiendaId}`)) || 0;
  return Date.now() - callada > RECORDAR_LLAVE_MS;
}
