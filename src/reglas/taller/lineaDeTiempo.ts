import { agrupar } from '../../base/agrupar.ts';
import type { Milisegundos } from '../../base/tipos/comunes.ts';
import { unaVezPorCada } from '../../base/unaVezPorCada.ts';
import type { RangoFechas } from '../periodo/periodo.ts';

type Cuando = Date | number | string | null | undefined;

/** Registros del más viejo al más nuevo, para pedir muchas veces los de un rato sin recorrerlos todos. */
export interface LineaDeTiempo<T> {
  /** Con los dos extremos. */
  entre(rango: RangoFechas): T[];
}

/** NaN cuando no hay fecha o no se entiende. */
export const instante = (cuando: Cuando): Milisegundos =>
  cuando instanceof Date ? cuando.getTime() : new Date(cuando ?? Number.NaN).getTime();

/** El lugar de la primera hora que no va antes que esa. */
export function primeroDesde(horas: ArrayLike<Milisegundos>, hora: Milisegundos): number {
  let [inicio, fin] = [0, horas.length];
  while (inicio < fin) {
    const medio = (inicio + fin) >> 1;
    if (horas[medio]! < hora) inicio = medio + 1;
    else fin = medio;
  }
  return inicio;
}

export function lineaDeTiempo<T>(registros: Iterable<T>, cuando: (registro: T) => Cuando): LineaDeTiempo<T> {
  const puntos: { hora: Milisegundos; registro: T }[] = [];
  for (const registro of registros) {
    const hora = instante(cuando(registro));
    if (!Number.isNaN(hora)) puntos.push({ hora, registro });
  }
  puntos.sort((a, b) => a.hora - b.hora);
  const horas = puntos.map((punto) => punto.hora);
  const enOrden = puntos.map((punto) => punto.registro);
  return {
    entre: ({ desde, hasta }) =>
      enOrden.slice(primeroDesde(horas, desde.getTime()), primeroDesde(horas, hasta.getTime() + 1)),
  };
}

/** Los de unos productos, proveedores o clientes entre dos fechas. */
export function lineasPorClave<T>(
  registros: Iterable<T>,
  claveDe: (registro: T) => string | null,
  cuando: (registro: T) => Cuando,
): (claves: readonly string[], rango: RangoFechas) => T[] {
  const porClave = agrupar(registros, claveDe);
  const lineaDe = unaVezPorCada((claves: readonly string[]) =>
    lineaDeTiempo(
      claves.flatMap((clave) => porClave.get(clave) ?? []),
      cuando,
    ),
  );
  return (claves, rango) => lineaDe(claves).entre(rango);
}
