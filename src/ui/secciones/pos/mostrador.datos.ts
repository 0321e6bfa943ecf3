/** El mostrador: catálogo y tickets. */
export const VISTA_VENTA = 'venta';
/** El panel de cobro, encima del mostrador. */
export const VISTA_PAGO = 'pago';

export type Vista = typeof VISTA_VENTA | typeof VISTA_PAGO;

/** Después de abrir el cajón, su botón descansa: un doble toque lo abriría dos veces. */
export const BLOQUEO_CAJON_MS = 2500;

/** Cada cuánto vuelve el cursor al buscador, si nadie más lo necesita. */
export const RONDA_DE_FOCO_MS = 400;

/** Lo que el cursor espera a quien recorre los botones con Tab. */
export const PACIENCIA_CON_TAB_MS = 5000;

export const MAX_RESULTADOS = 60;
