import type { CodigoAparato, EstadoTicketera } from '../../src/base/tipos/aparatos.ts';
import { deHex, enCaracteres } from './bytes.ts';

/** Se contestan con un byte cada una y al momento, hasta sin papel. */
export const PREGUNTAS_ESTADO = {
  impresora: deHex('10 04 01'),
  fueraDeLinea: deHex('10 04 02'),
  papel: deHex('10 04 04'),
} as const;

/** Las genéricas casi nunca dicen su nombre; no es una falla. */
export const PREGUNTAS_NOMBRE = {
  fabricante: deHex('1d 49 42'),
  modelo: deHex('1d 49 43'),
} as const;

/** A qué velocidades se busca una ticketera en un puerto: primero las de fábrica más comunes. */
export const BAUDIOS_TICKETERA = [9600, 19200, 38400, 115200, 4800] as const;

/** Los bits 1 y 4 siempre prendidos y los 0 y 7 siempre apagados: así se distingue de cualquier otro byte. */
export const esEstado = (b: unknown): b is number =>
  typeof b === 'number' && Number.isInteger(b) && (b & 0x93) === 0x12;

/** Los tres primeros bytes son las respuestas a las tres preguntas, en su orden. */
export function leerEstadoTicketera(bytes: ArrayLike<number>): EstadoTicketera | null {
  const [impresora, linea, papel] = [bytes[0], bytes[1], bytes[2]].map((b) => (esEstado(b) ? b : null));
  if (impresora == null && linea == null && papel == null) return null;
  const todos = (byte: number | null | undefined, bits: number) =>
    byte == null ? null : (byte & bits) === bits;
  return {
    fueraDeLinea: todos(impresora, 0x08),
    senalCajon: todos(impresora, 0x04),
    tapaAbierta: todos(linea, 0x04),
    sinPapel: todos(papel, 0x60) ?? todos(linea, 0x20),
    papelPorAcabarse: todos(papel, 0x0c),
    error: todos(linea, 0x40),
  };
}

/** Lo que no la deja imprimir, empezando por lo que la tienda puede arreglar ahí mismo. */
export function impideImprimir(estado: EstadoTicketera | null): CodigoAparato | null {
  if (estado?.sinPapel) return 'SinPapel';
  if (estado?.tapaAbierta) return 'TapaAbierta';
  if (estado?.error) return 'TicketeraConError';
  if (estado?.fueraDeLinea) return 'TicketeraFueraDeLinea';
  return null;
}

const NOMBRE = /_([ -~]{1,40})\0/g;

/** Cada nombre viene entre "_" y un byte en cero. */
export const leerNombres = (bytes: Uint8Array): string[] =>
  [...enCaracteres(bytes).matchAll(NOMBRE)].map(([, nombre = '']) => nombre.trim()).filter(Boolean);
