/** En qué va una pregunta, como se lee mientras se espera. */
export const ETIQUETAS_FASE = {
  pensando: 'Pensando…',
  consultando_catalogo: 'Consultando el catálogo…',
  consultando_ventas: 'Consultando ventas…',
  consultando_persona: 'Revisando la cuenta…',
  armando: 'Armando la gráfica…',
} as const;

export type Fase = keyof typeof ETIQUETAS_FASE;

export const ETIQUETAS_ESTADO = { espera: 'En espera...', pensando: 'Pensando...' } as const;

/**
 * Any name other than the two compared here, even one the model makes up, falls to the sales
 * label, so the wait shows a valid phase whatever the model asks for.
 */
export function faseDeConsulta(nombre: string): Fase {
  if (nombre === 'consultar_catalogo') return 'consultando_catalogo';
  return nombre === 'consultar_movimientos_entidad' ? 'consultando_persona' : 'consultando_ventas';
}
