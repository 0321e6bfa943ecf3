/** Lo más que espera un paso a que la página descanse. */
const PLAZO_MS = 300;
const SIN_DESCANSO_MS = 16;

export const esperarRespiro = (): Promise<void> =>
  new Promise((seguir) => {
    if (typeof requestIdleCallback === 'function') requestIdleCallback(() => seguir(), { timeout: PLAZO_MS });
    else setTimeout(seguir, SIN_DESCANSO_MS);
  });

/** Lo que tarda va de uno en uno, cada vez que la página descansa, para no congelarla. */
export function crearCola() {
  let ultimo: Promise<unknown> = Promise.resolve();
  return <T>(paso: () => T | Promise<T>): Promise<T> => {
    const turno = ultimo.then(esperarRespiro).then(paso);
    ultimo = turno.catch(() => {});
    return turno;
  };
}

export const encolarDibujo = crearCola();
