/**
 * La misma cuenta, hecha una sola vez por cada registro o lista. Se reemplazan, nunca se cambian por dentro: si algo
 * cambió, es otro objeto.
 */
export function unaVezPorCada<K extends object, V>(hacer: (cual: K) => V): (cual: K) => V {
  const hechas = new WeakMap<K, V>();
  return (cual) => {
    let hecha = hechas.get(cual);
    if (hecha === undefined) {
      hecha = hacer(cual);
      hechas.set(cual, hecha);
    }
    return hecha;
  };
}
