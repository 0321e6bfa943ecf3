/** Lo mismo junto, en el orden en que aparece. */
export function agrupar<T, C>(lista: Iterable<T>, claveDe: (cosa: T) => C): Map<C, T[]> {
  const grupos = new Map<C, T[]>();
  for (const cosa of lista) {
    const clave = claveDe(cosa);
    const suyos = grupos.get(clave);
    if (suyos) suyos.push(cosa);
    else grupos.set(clave, [cosa]);
  }
  return grupos;
}
