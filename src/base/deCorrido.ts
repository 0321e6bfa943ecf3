/** Un trabajo por pasos, hecho de corrido. */
export function deCorrido<R>(trabajo: Iterator<unknown, R>): R {
  for (let paso = trabajo.next(); ; paso = trabajo.next()) if (paso.done) return paso.value;
}
