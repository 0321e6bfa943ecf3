import { ACCIONES } from './acciones/index.ts';

/** Cada acción tantas veces como pesa. */
export const SORTEO = Object.entries(ACCIONES).flatMap(([nombre, { peso }]) =>
  Array<string>(peso).fill(nombre),
);
