/*
 * Test data that ties each request name from the settings to the simulated format that answers it,
 * the request bytes in hex and, for some families, a partial serial shape.
 */
import type { FormaSerie } from '../aparatos-nucleo/index.ts';
import type { FormatoSimulado } from '../aparatos-simulados/index.ts';

/**
 * Without as const the values would widen to number and string and lose their literal types.
 */
export const SIETE_BITS = { bitsDatos: 7, paridad: 'even' } as const;

/** Con qué se le pide a cada familia desde los ajustes, y cómo contesta. */
export const FAMILIAS: [
  peticion: string,
  formato: FormatoSimulado,
  pide: string,
  forma?: Partial<FormaSerie>,
][] = [
  ['continuo', 'cas', ''],
  ['P', 'simple', '50'],
  ['W', 'sinUnidad', '570d'],
  ['ENQ', 'simple', '05'],
  ['S', 'simple', '530d0a'],
  ['P_CRLF', 'adam', '500d0a', { baudios: 115200 }],
  ['TOLEDO', 'toledo', '57', { baudios: 9600, ...SIETE_BITS }],
  ['SMA', 'sma', '0a570d', { baudios: 9600 }],
  ['NCI', 'nci', '570d', { baudios: 9600, ...SIETE_BITS }],
  ['CAS', 'casEcr', '05', { baudios: 9600 }],
  ['ADAM', 'adam', '500d0a', { baudios: 4800 }],
  ['AND', 'and', '510d0a', { baudios: 2400, ...SIETE_BITS }],
];
