/**
 * Busca en una lista por una clave sin armar el mapa otra vez en cada cambio: recuerda lugares, y casi
 * ningún cambio mueve a los demás de lugar.
 */
export function crearIndice<T>(
  lista: () => readonly T[],
  claveDe: (registro: T) => string | null | undefined,
): (clave: string) => T | undefined {
  let lugares = new Map<string, number>();
  let medida: readonly T[] | null = null;
  return (clave) => {
    const actual = lista();
    const recordado = actual[lugares.get(clave) ?? -1];
    if (recordado && claveDe(recordado) === clave) return recordado;
    if (medida === actual) return undefined;
    lugares = new Map();
    // Del último al primero: si dos comparten clave, vale el primero.
    for (let i = actual.length - 1; i >= 0; i--) {
      const suya = claveDe(actual[i] as T);
      if (suya) lugares.set(suya, i);
    }
    medida = actual;
    return actual[lugares.get(clave) ?? -1];
  };
}
