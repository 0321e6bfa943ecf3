import type { ConId } from '../repositorio/diferencias.ts';

/**
 * Busca en una lista por id sin armar el mapa otra vez en cada cambio: recuerda lugares, y casi ningún
 * cambio mueve a los demás de lugar.
 */
export function crearIndice<T extends ConId>(lista: () => readonly T[]): (id: string) => T | undefined {
  let lugares = new Map<string, number>();
  let medida: readonly T[] | null = null;
  return (id) => {
    const actual = lista();
    const lugar = lugares.get(id);
    const recordado = lugar === undefined ? undefined : actual[lugar];
    if (recordado?.id === id) return recordado;
    if (medida === actual) return undefined;
    lugares = new Map();
    for (let i = actual.length - 1; i >= 0; i--) lugares.set((actual[i] as T).id, i);
    medida = actual;
    const nuevo = lugares.get(id);
    return nuevo === undefined ? undefined : actual[nuevo];
  };
}
