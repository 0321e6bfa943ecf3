export interface TareaEnEspera {
  id: number;
  cancelar: (id: number) => void;
}

/** Corre la tarea cuando la página no tenga otra cosa que hacer, o a más tardar en un cuarto de segundo. */
export const enTiempoLibre = (tarea: () => void): TareaEnEspera =>
  typeof window.requestIdleCallback === 'function'
    ? {
        id: window.requestIdleCallback(tarea, { timeout: 250 }),
        cancelar: (id) => window.cancelIdleCallback(id),
      }
    : { id: window.setTimeout(tarea, 16), cancelar: (id) => window.clearTimeout(id) };
