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
