/*
 * Turns program data into write orders and stored documents back into data. Building an order
 * touches no store; the reading functions receive theirs as an argument.
 */
import type { Almacen, Escritura } from './almacen.ts';
import { aCampos, deCampos } from './valores.ts';

/**
 * Properties that are undefined do not reach campos, because aCampos drops them.
 */
export const poner = (ruta: string, datos: object): Escritura => ({
  ruta,
  tipo: 'poner',
  campos: aCampos(datos as Record<string, unknown>),
});

export const borrar = (ruta: string): Escritura => ({ ruta, tipo: 'borrar' });

/** Un documento como datos del programa. */
export function leer<T>(almacen: Almacen, ruta: string): T | null {
  const documento = almacen.leer(ruta);
  return documento ? (deCampos(documento.campos) as T) : null;
}

export const leerTodos = <T>(almacen: Almacen, coleccion: string): T[] =>
  [...almacen.coleccion(coleccion)].map(({ campos }) => deCampos(campos) as T);
