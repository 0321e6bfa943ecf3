/**
 * La ventana de escritorio (Electron) llega a cada módulo como argumento: solo `main` y `puente` la
 * importan, y todo lo demás se puede cargar y probar en Node.
 */
export type Escritorio = typeof import('electron');

/** Las partes de la ventana de escritorio que usa un módulo. */
export type Con<Partes extends keyof Escritorio> = Pick<Escritorio, Partes>;

/** El mensaje de cualquier cosa que se haya lanzado. */
export function motivoDe(error: unknown): string {
  if (error instanceof Error) return error.message;
  try {
    return String(error);
  } catch {
    return 'Error desconocido';
  }
}
