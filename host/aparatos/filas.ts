export type EnFila = <T>(canal: string, tarea: () => Promise<T>) => Promise<T>;

/**
 * Los trabajos de un mismo aparato van uno tras otro, en el orden en que llegan; los de aparatos distintos,
 * a la vez. Uno que falla no detiene a los que siguen.
 */
export function crearFilas(): EnFila {
  const finales = new Map<string, Promise<unknown>>();
  return (canal, tarea) => {
    const trabajo = (finales.get(canal) ?? Promise.resolve()).then(tarea);
    const final = trabajo
      .catch(() => {})
      .finally(() => {
        if (finales.get(canal) === final) finales.delete(canal);
      });
    finales.set(canal, final);
    return trabajo;
  };
}
