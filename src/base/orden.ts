export interface OpcionDeOrden<Fila> {
  id: string;
  valor: (fila: Fila) => string | number;
}

/** El orden alfabético del español; hacer un comparador por cada pareja es lentísimo. */
export const compararNombres = new Intl.Collator('es-MX').compare;

/** Las filas ordenadas por la opción elegida; las mismas, sin tocar, si esa opción no existe. */
export function ordenarSegun<Fila>(
  filas: readonly Fila[],
  opciones: readonly OpcionDeOrden<Fila>[],
  id: string,
  descendente = false,
): readonly Fila[] {
  const opcion = opciones.find((o) => o.id === id);
  if (!opcion) return filas;
  const sentido = descendente ? -1 : 1;
  // Las existencias de miles de productos son unas cuantas cifras: se ordenan las cifras, no los productos.
  const iguales = new Map<string | number, Fila[]>();
  for (const fila of filas) {
    const valor = opcion.valor(fila);
    const suyas = iguales.get(valor);
    if (suyas) suyas.push(fila);
    else iguales.set(valor, [fila]);
  }
  return [...iguales]
    .sort(([a], [b]) => {
      const diferencia = typeof a === 'string' ? compararNombres(a, String(b)) : a - Number(b);
      return sentido * diferencia;
    })
    .flatMap(([, suyas]) => suyas);
}

/** Los primeros en orden, sin ordenar toda la lista: de veinte mil se enseñan unos cuantos. */
export function losPrimeros<T>(
  lista: readonly T[],
  comparar: (uno: T, otro: T) => number,
  cuantos: number,
): T[] {
  const primeros: T[] = [];
  for (const nuevo of lista) {
    const ultimo = primeros.at(-1);
    if (primeros.length === cuantos && (ultimo === undefined || comparar(nuevo, ultimo) >= 0)) continue;
    let [inicio, fin] = [0, primeros.length];
    while (inicio < fin) {
      const medio = (inicio + fin) >> 1;
      if (comparar(primeros[medio]!, nuevo) <= 0) inicio = medio + 1;
      else fin = medio;
    }
    primeros.splice(inicio, 0, nuevo);
    primeros.length = Math.min(primeros.length, cuantos);
  }
  return primeros;
}
