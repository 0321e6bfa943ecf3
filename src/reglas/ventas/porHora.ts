import type { Milisegundos } from '../../base/tipos/comunes.ts';

/**
 * Las listas van del más nuevo al más viejo, pero los relojes de dos cajas pueden diferir: se deja de buscar
 * un día antes del inicio, no en el primero que se pasa.
 */
const MARGEN_DE_RELOJES_MS = 86_400_000;

/**
 * Los registros hechos entre dos instantes, con los dos incluidos, sin recorrer todo el historial. Solo para
 * los que se anotan al momento: una merma puede llevar fecha de días atrás y quedar al frente.
 */
export function entreHoras<T extends { hora: Date }>(
  registros: readonly T[],
  desde: Date | Milisegundos,
  hasta: Date | Milisegundos = Number.POSITIVE_INFINITY,
): T[] {
  const inicio = Number(desde);
  const fin = Number(hasta);
  const dentro: T[] = [];
  for (const registro of registros) {
    const hora = registro.hora.getTime();
    if (hora < inicio - MARGEN_DE_RELOJES_MS) break;
    if (hora >= inicio && hora <= fin) dentro.push(registro);
  }
  return dentro;
}
