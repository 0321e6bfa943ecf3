/*
 * Reduces an unknown document to a list of known line types whose fields are all text. Input
 * without a list of lines gives an empty document, not an error.
 */
import type { RenglonTicket } from '../../src/base/tipos/aparatos.ts';
import { enBlanco, objeto } from './limpieza.ts';

export const TIPOS_DE_LINEA = [
  'titulo',
  'centro',
  'texto',
  'par',
  'item',
  'regla',
  'total',
  'espacio',
] as const satisfies readonly RenglonTicket['t'][];

const CAMPOS = ['texto', 'izq', 'der', 'nombre', 'detalle', 'importe'] as const;

export const MAX_LINEAS = 400;
export const MAX_TEXTO = 300;

export type LineaLimpia = { t: (typeof TIPOS_DE_LINEA)[number] } & Record<(typeof CAMPOS)[number], string>;

export interface DocumentoLimpio {
  lineas: LineaLimpia[];
}

export function sanearDocumento(crudo: unknown): DocumentoLimpio {
  const { lineas } = objeto(crudo);
  if (!Array.isArray(lineas)) return { lineas: [] };
  // The cut comes before the filter, so lines of unknown type count toward the 400. Each surviving
  // line gets all six fields, '' where one was missing.
  return {
    lineas: lineas
      .slice(0, MAX_LINEAS)
      .map(objeto)
      .filter(({ t }) => TIPOS_DE_LINEA.includes(t as LineaLimpia['t']))
      .map((linea) => ({
        t: linea.t,
        ...Object.fromEntries(CAMPOS.map((campo) => [campo, limpiar(linea[campo])])),
      })) as LineaLimpia[],
  };
}

function limpiar(crudo: unknown): string {
  // Finite numbers are accepted, so 12.5 becomes '12.5'; NaN, booleans, null and objects become
  // ''.
  if (typeof crudo !== 'string' && !Number.isFinite(crudo)) return '';
  return enBlanco(String(crudo)).slice(0, MAX_TEXTO);
}
