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
  return filas
    .map((fila) => ({ fila, valor: opcion.valor(fila) }))
    .sort(({ valor: a }, { valor: b }) => {
      const diferencia = typeof a === 'string' ? compararNombres(a, String(b)) : a - Number(b);
      return sentido * diferencia;
    })
    .map(({ fila }) => fila);
}
