/** Corre la tarea cuando el siguiente cuadro ya está en la pantalla. Regresa cómo cancelarla. */
export function trasPintar(tarea: () => void): () => void {
  let reloj: ReturnType<typeof setTimeout> | undefined;
  const cuadro = requestAnimationFrame(() => {
    reloj = setTimeout(tarea);
  });
  return () => {
    cancelAnimationFrame(cuadro);
    clearTimeout(reloj);
  };
}
