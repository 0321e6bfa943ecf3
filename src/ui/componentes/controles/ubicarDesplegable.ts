/**
 * Computes where a popover goes from the button's edges and two sizes, without touching the DOM;
 * it keeps this margin from the button and the window.
 */
export const MARGEN_POPOVER = 8;

export interface Medidas {
  ancho: number;
  alto: number;
}

export interface Sitio {
  izquierda: number;
  arriba: number;
}

type Orillas = Pick<DOMRect, 'top' | 'bottom' | 'left' | 'right'>;

/** Dónde cabe un desplegable junto a su botón, sin tocar la orilla de la ventana. */
export function ubicarDesplegable(boton: Orillas, medidas: Medidas, ventana: Medidas, abajo: boolean): Sitio {
  const encima = boton.top - medidas.alto - MARGEN_POPOVER;
  const debajo = boton.bottom + MARGEN_POPOVER;
  const masAbajo = ventana.alto - medidas.alto - MARGEN_POPOVER;
  // The preferred side wins if it fits, then above; failing both, it goes below, raised as needed
  // and possibly covering the button.
  const arriba =
    abajo && debajo <= masAbajo ? debajo : encima >= MARGEN_POPOVER ? encima : Math.min(debajo, masAbajo);
  const izquierda = abajo ? boton.left : boton.right - medidas.ancho;
  return {
    arriba: Math.max(MARGEN_POPOVER, arriba),
    izquierda: Math.max(MARGEN_POPOVER, Math.min(izquierda, ventana.ancho - medidas.ancho - MARGEN_POPOVER)),
  };
}
