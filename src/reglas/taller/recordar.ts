/** Para no hacer dos veces una cuenta que cuesta. */

/** La misma función, que no vuelve a calcular lo que ya le preguntaron. */
export function recordando<P, R extends object>(
  claveDe: (pregunta: P) => string,
  responder: (pregunta: P) => R,
): (pregunta: P) => R {
  const sabidas = new Map<string, R>();
  return (pregunta) => {
    const clave = claveDe(pregunta);
    const respuesta = sabidas.get(clave) ?? responder(pregunta);
    sabidas.set(clave, respuesta);
    return respuesta;
  };
}

/** Igual, cuando se pregunta siempre con la misma lista: compararla entera costaría lo mismo que responder. */
export function recordandoLista<T, R extends object>(responder: (lista: readonly T[]) => R) {
  const sabidas = new WeakMap<readonly T[], R>();
  return (lista: readonly T[]): R => {
    const respuesta = sabidas.get(lista) ?? responder(lista);
    sabidas.set(lista, respuesta);
    return respuesta;
  };
}
