export type LibreriaGraficas = typeof import('./libreria.ts');

let libreria: Promise<LibreriaGraficas> | null = null;

/** Una sola carga para toda la página, con la primera gráfica. Si falla, no se intenta hasta volver a abrirla. */
export function cargarLibreriaGraficas(): Promise<LibreriaGraficas> {
  libreria ??= import('./libreria.ts');
  return libreria;
}
