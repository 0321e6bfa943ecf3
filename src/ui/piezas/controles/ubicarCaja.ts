/**
 * Places a box below or above its button, then clamps it so the top and left margins win when the
 * window is too small.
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

/** Dónde cabe una caja junto a su botón, sin tocar la orilla de la ventana. */
export function ubicarCaja(boton: Orillas, caja: Medidas, ventana: Medidas, abajo: boolean): Sitio {
  const encima = boton.top - caja.alto - MARGEN_POPOVER;
  const debajo = boton.bottom + MARGEN_POPOVER;
  const masAbajo = ventana.alto - caja.alto - MARGEN_POPOVER;
  // With a button from 700 to 740, a box 200 high and a window 768 high, 748 exceeds 560, so it
  // goes above at 492.
  const arriba =
    abajo && debajo <= masAbajo ? debajo : encima >= MARGEN_POPOVER ? encima : Math.min(debajo, masAbajo);
  const izquierda = abajo ? boton.left : boton.right - caja.ancho;
  return {
    arriba: Math.max(MARGEN_POPOVER, arriba),
    izquierda: Math.max(MARGEN_POPOVER, Math.min(izquierda, ventana.ancho - caja.ancho - MARGEN_POPOVER)),
  };
}
