/*
 * Holds the constant tables for questioning an unknown scale or ticket printer: the bytes to send,
 * and the speeds and bit settings to try. Nothing here opens a port or sends anything.
 */
import type { FormaSerie } from './basculas.datos.ts';

/** Preguntas con las que se conoce a un aparato que habla distinto. Ninguna imprime. */
export interface Pregunta {
  id: string;
  /**
   * Two digits per byte without spaces, ready for deHex.
   */
  hex: string;
}

/**
 * These ids are not those of PROTOCOLOS: here W is the bare letter, 57, while the protocol W also
 * sends Enter, 570d, as W_CR does here.
 */
export const PREGUNTAS_BASCULA: readonly Pregunta[] = [
  { id: 'P', hex: '50' },
  { id: 'P_CRLF', hex: '500d0a' },
  { id: 'W', hex: '57' },
  { id: 'W_CR', hex: '570d' },
  { id: 'SMA', hex: '0a570d' },
  { id: 'ENQ', hex: '05' },
  { id: 'S_CRLF', hex: '530d0a' },
  { id: 'Q_CRLF', hex: '510d0a' },
  { id: 'SICS_SI', hex: '53490d0a' },
  { id: 'ENTER', hex: '0d' },
];

/**
 * The number in each id is decimal and the last byte is the same number in hex: GS_I_66 ends in
 * 42.
 */
export const PREGUNTAS_TICKETERA: readonly Pregunta[] = [
  { id: 'DLE_EOT_1', hex: '100401' },
  { id: 'DLE_EOT_2', hex: '100402' },
  { id: 'DLE_EOT_3', hex: '100403' },
  { id: 'DLE_EOT_4', hex: '100404' },
  { id: 'GS_I_1', hex: '1d4901' },
  { id: 'GS_I_2', hex: '1d4902' },
  { id: 'GS_I_3', hex: '1d4903' },
  { id: 'GS_I_65', hex: '1d4941' },
  { id: 'GS_I_66', hex: '1d4942' },
  { id: 'GS_I_67', hex: '1d4943' },
  { id: 'GS_I_68', hex: '1d4944' },
  { id: 'GS_I_69', hex: '1d4945' },
];

/**
 * Crossed with the eight speeds below, these give 32 combinations, against six in
 * FORMAS_DE_FABRICA.
 */
export const FORMAS_DE_BITS: readonly Omit<FormaSerie, 'baudios'>[] = [
  { bitsDatos: 8, paridad: 'none' },
  { bitsDatos: 7, paridad: 'even' },
  { bitsDatos: 7, paridad: 'odd' },
  { bitsDatos: 8, paridad: 'even' },
];

export const TODAS_LAS_VELOCIDADES = [9600, 4800, 2400, 19200, 1200, 38400, 57600, 115200] as const;

/** Como salen de fábrica las familias conocidas: para las que no dijeron nada legible. */
export const FORMAS_DE_FABRICA: readonly FormaSerie[] = [
  { baudios: 9600, bitsDatos: 8, paridad: 'none' },
  { baudios: 9600, bitsDatos: 7, paridad: 'even' },
  { baudios: 4800, bitsDatos: 8, paridad: 'none' },
  { baudios: 2400, bitsDatos: 7, paridad: 'even' },
  { baudios: 19200, bitsDatos: 8, paridad: 'none' },
  { baudios: 115200, bitsDatos: 8, paridad: 'none' },
];
