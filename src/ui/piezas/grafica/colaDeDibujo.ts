/** Lo más que espera un paso a que la página descanse. */
const PLAZO_MS = 300;
const SIN_DESCANSO_MS = 16;

export const esperarRespiro = (): Promise<void> =>
  new Promise((seguir) => {
    if (typeof requestIdleCallback === 'function') requestIdleCallback(() => seguir(), { timeout: PLAZO_MS });
    else setTimeout(seguir, SIN_DESCANSO_MS);
  });

let ultimo: Promise<unknown> = Promise.resolve();

/** Lo que tarda en dibujarse va de uno en uno, cada vez que la página descansa, para no congelarla. */
export function encolarDibujo<T>(paso: () => T | Promise<T>): Promise<T> {
  const turno = ultimo.then(esperarRespiro).then(paso);
  ultimo = turno.catch(() => {});
  return turno;
}
