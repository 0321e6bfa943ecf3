import { iguales } from '../../src/base/iguales.ts';
import { esRegistro } from '../../src/base/registro.ts';
import type { DatosTienda } from '../../src/base/tipos/tienda.ts';

/** En qué no se parece lo que ven dos computadoras. */
export const diferencias = (a: DatosTienda, b: DatosTienda): string[] =>
  (Object.keys(a) as (keyof DatosTienda)[]).flatMap((campo) =>
    iguales(a[campo], b[campo]) ? [] : diferencia(a[campo], b[campo], campo),
  );

/** Lo primero que es distinto, con el camino para llegar a él. */
function diferencia(a: unknown, b: unknown, donde: string): string {
  if (Array.isArray(a) && Array.isArray(b)) {
    if (a.length !== b.length) return `${donde}: ${a.length} contra ${b.length}. ${losDeMas(a, b)}`;
    const i = a.findIndex((uno, lugar) => !iguales(uno, b[lugar]));
    return diferencia(a[i], b[i], `${donde}[${(a[i] as { id?: string }).id ?? i}]`);
  }
  if (esRegistro(a) && esRegistro(b)) {
    const campo = Object.keys({ ...a, ...b }).find((c) => !iguales(a[c], b[c]));
    if (campo !== undefined) return diferencia(a[campo], b[campo], `${donde}.${campo}`);
  }
  return `${donde}: ${JSON.stringify(a)?.slice(0, 300)} contra ${JSON.stringify(b)?.slice(0, 300)}`;
}

/** Lo que está en una sola de las dos listas. */
function losDeMas(a: readonly { id: string }[], b: readonly { id: string }[]): string {
  const sinPar = (lista: typeof a, otra: typeof a) =>
    lista.filter(({ id }) => !otra.some((registro) => registro.id === id));
  const escribir = (lista: typeof a) => JSON.stringify(lista).slice(0, 500);
  return `Faltan ${escribir(sinPar(b, a))} y sobran ${escribir(sinPar(a, b))}`;
}
