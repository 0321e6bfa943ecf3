import type { Paridad, UnidadBascula } from '../../src/base/tipos/aparatos.ts';

export interface Papel {
  id: string;
  nombre: string;
  /** Letras que caben en un renglón. */
  columnas: number;
  mm: number;
}

export const PAPELES: readonly [Papel, ...Papel[]] = [
  { id: '58', nombre: '58 mm', columnas: 32, mm: 58 },
  { id: '80', nombre: '80 mm', columnas: 48, mm: 80 },
  { id: '80b', nombre: '80 mm (letra ancha)', columnas: 42, mm: 80 },
];

export const papelDe = (id: unknown): Papel =>
  PAPELES.find((papel) => papel.id === String(id ?? '')) ?? PAPELES[0];

export const BAUDIOS: readonly number[] = [1200, 2400, 4800, 9600, 19200, 38400, 57600, 115200];

export const PARIDADES: readonly Paridad[] = ['none', 'even', 'odd'];

/** "auto" es la que escriba la báscula, y si no escribe ninguna, kilos. */
export const UNIDADES: readonly UnidadBascula[] = ['auto', 'kg', 'g', 'lb'];

/** En el que escuchan las impresoras de red. */
export const PUERTO_DE_RED = 9100;
