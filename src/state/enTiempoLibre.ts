/** Lo más que se espera a que la página descanse. */
const PLAZO_MS = 250;

/** Corre la tarea cuando la página no tenga otra cosa que hacer. Regresa cómo cancelarla. */
export function enTiempoLibre(tarea: () => void): () => void {
  if (typeof requestIdleCallback === 'function') {
    const id = requestIdleCallback(tarea, { timeout: PLAZO_MS });
    return () => cancelIdleCallback(id);
  }
  const id = setTimeout(tarea, 16);
  return () => clearTimeout(id);
}
