/*
 * Small text helpers for showing a backup's size, its moment and the names found in it.
 */
import { formatearFecha, formatearHora } from '../../../../base/formatos.ts';
import { enumerar } from '../../../../base/texto.ts';

const MIB = 1024 * 1024;
const CABEN_NOMBRES = 6;

/**
 * The comparison is strict: 1,048,576 bytes give "1024 KB" and 1,572,864 give "1.5 MB".
 */
export const pesoDeCopia = (bytes: number): string =>
  bytes > MIB ? `${(bytes / MIB).toFixed(1)} MB` : `${Math.max(1, Math.round(bytes / 1024))} KB`;

export const momentoDeCopia = (fecha: Date | null | undefined): string =>
  fecha ? `${formatearFecha(fecha)} · ${formatearHora(fecha)}` : '—';

/** "Caja 1, Caja 2 y Bodega"; los primeros seis que tengan nombre. */
export function listaDeNombres(registros: readonly { nombre?: unknown }[]): string {
  // Blank and non-text names are dropped before the cut, so they don't use up any of the six
  // places.
  const nombres = registros
    .flatMap(({ nombre }) => (typeof nombre === 'string' && nombre.trim() ? [nombre.trim()] : []))
    .slice(0, CABEN_NOMBRES);
  return enumerar(nombres);
}
