/*
 * Holds the wording around restoring a copy: the word to type, the reasons that block a restore at
 * the moment, and one message for each failure code. The codes join those from validating the
 * copy, those from reading its file and one for running without the desktop bridge.
 */
import type { CopiaLeida } from '../../base/tipos/puente.ts';
import type { FallaDeRespaldo } from './respaldo.ts';

/** La palabra que hay que escribir para restaurar. */
export const PALABRA_RESTAURAR = 'RESTAURAR';
export const HORAS_ENTRE_RESPALDOS = 20;

/** Por qué no se puede restaurar en este momento, o null. */
export function queImpideRestaurar(cajaAbierta: boolean, hayTickets: boolean): string | null {
  // The open shift is reported first, so with a ticket open as well the second message appears
  // once the drawer is closed.
  if (cajaAbierta) return 'Cierra la caja antes de restaurar: hay un turno abierto.';
  return hayTickets
    ? 'Termina o vacía el ticket abierto (y los que están en espera) antes de restaurar.'
    : null;
}

/** Por qué no se puede volver a una copia. */
export type FallaDeCopia = FallaDeRespaldo | Extract<CopiaLeida, { ok: false }>['codigo'] | 'SinPuente';

/**
 * Typed by the full union of codes, so adding a failure without its message stops the type check.
 */
export const MENSAJES_DE_RESPALDO: Readonly<Record<FallaDeCopia, string>> = {
  Ilegible: 'Ese archivo no se puede leer. ¿Está completo? Prueba con otra copia.',
  NoEsRespaldo: 'Ese archivo no es una copia de Tarvi.',
  VersionNueva:
    'Esa copia la hizo una versión más nueva de Tarvi. Actualiza el sistema y vuelve a intentarlo.',
  OtraTienda: 'Esa copia es de otra tienda. Aquí solo se puede restaurar una copia de esta.',
  Danado: 'Esa copia está dañada o incompleta, así que no se restauró nada.',
  SinPuente: 'Restaurar una copia solo se puede desde la aplicación de escritorio.',
  Cancelado: '',
  NoExiste: 'Esa copia ya no está en la carpeta.',
  MuyGrande: 'Ese archivo es demasiado grande para ser una copia de Tarvi.',
  NoSePudo: 'No se pudo leer el archivo.',
};
