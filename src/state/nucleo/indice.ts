/** Hasta estas se buscan recorriendo la lista: para el primer código del día, anotar miles tarda más que hallarlo. */
const POCAS = 20;

/**
 * En qué lugar de una lista está lo que tiene esa clave, o -1, sin armar el mapa otra vez en cada cambio:
 * recuerda lugares, y casi ningún cambio mueve a los demás.
 */
export function crearIndice<T>(
  lista: () => readonly T[],
  claveDe: (registro: T) => string | null | undefined,
): (clave: string) => number {
  let lugares = new Map<string, number>();
  let medida: readonly T[] | null = null;
  let buscadas = 0;
  return (clave) => {
    const actual = lista();
    const recordado = lugares.get(clave) ?? -1;
    if (recordado < actual.length && recordado >= 0 && claveDe(actual[recordado] as T) === clave) {
      return recordado;
    }
    if (medida === actual) return -1;
    if (buscadas < POCAS) {
      buscadas++;
      const lugar = actual.findIndex((registro) => claveDe(registro) === clave);
      if (lugar >= 0) lugares.set(clave, lugar);
      return lugar;
    }
    lugares = new Map();
    // Del último al primero: si dos comparten clave, vale el primero.
    for (let i = actual.length - 1; i >= 0; i--) {
      const suya = claveDe(actual[i] as T);
      if (suya) lugares.set(suya, i);
    }
    medida = actual;
    return lugares.get(clave) ?? -1;
  };
}
