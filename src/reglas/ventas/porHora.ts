import type { Milisegundos } from '../../base/tipos/comunes.ts';

/**
 * Las listas van del más nuevo al más viejo según se anotaron, pero los relojes de dos cajas difieren, y a una
 * puede írsele la pila y apuntar ventas de hace años. Se deja de buscar cuando van tantos seguidos de más de
 * un día antes.
 */
const MARGEN_DE_RELOJES_MS = 86_400_000;
const VIEJOS_SEGUIDOS = 300;

/**
 * Los que sirven de los hechos desde un instante, sin recorrer todo el historial. Solo para los que se anotan al
 * momento: una merma puede llevar fecha de días atrás y quedar al frente.
 */
export function buscarDesde<T extends { hora: Date }>(
  registros: readonly T[],
  inicio: Milisegundos,
  sirve: (registro: T, hora: Milisegundos) => boolean,
): T[] {
  const encontrados: T[] = [];
  let viejos = 0;
  for (const registro of registros) {
    const hora = registro.hora.getTime();
    const si = sirve(registro, hora);
    if (si) encontrados.push(registro);
    viejos = !si && hora < inicio - MARGEN_DE_RELOJES_MS ? viejos + 1 : 0;
    if (viejos > VIEJOS_SEGUIDOS) break;
  }
  return encontrados;
}

/** Los registros hechos entre dos instantes, con los dos incluidos. */
export function entreHoras<T extends { hora: Date }>(
  registros: readonly T[],
  desde: Date | Milisegundos,
  hasta: Date | Milisegundos = Number.POSITIVE_INFINITY,
): T[] {
  const inicio = Number(desde);
  const fin = Number(hasta);
  return buscarDesde(registros, inicio, (_, hora) => hora >= inicio && hora <= fin);
}
