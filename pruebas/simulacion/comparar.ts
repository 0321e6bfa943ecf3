import type { DatosTienda } from '../../src/base/tipos/tienda.ts';
import { iguales } from '../../src/state/repositorio/iguales.ts';

/** En qué no se parece lo que ven dos computadoras. */
export function diferencias(a: DatosTienda, b: DatosTienda): string[] {
  return (Object.keys(a) as (keyof DatosTienda)[]).flatMap((campo) => {
    if (iguales(a[campo], b[campo])) return [];
    return [`${campo}: ${primeraDiferencia(a[campo], b[campo])}`];
  });
}

function primeraDiferencia(a: unknown, b: unknown): string {
  if (Array.isArray(a) && Array.isArray(b)) {
    if (a.length !== b.length) return `${a.length} contra ${b.length} registros. ${losDeMas(a, b)}`;
    const i = a.findIndex((registro, n) => !iguales(registro, b[n]));
    return `[${i}] ${JSON.stringify(a[i])?.slice(0, 600)}\n   contra ${JSON.stringify(b[i])?.slice(0, 600)}`;
  }
  return `${JSON.stringify(a)?.slice(0, 300)}\n   contra ${JSON.stringify(b)?.slice(0, 300)}`;
}

/** Lo que está en una sola de las dos listas. */
function losDeMas(a: readonly { id: string }[], b: readonly { id: string }[]): string {
  const sinPar = (lista: typeof a, otra: typeof a) =>
    lista.filter(({ id }) => !otra.some((registro) => registro.id === id));
  return JSON.stringify([...sinPar(a, b), ...sinPar(b, a)]).slice(0, 1500);
}
