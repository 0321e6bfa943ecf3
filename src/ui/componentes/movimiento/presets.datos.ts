import type { Transition, Variants } from 'motion/react';

type Curva = [number, number, number, number];

export const CURVA_PRINCIPAL: Curva = [0.16, 1, 0.3, 1];
export const CURVA_ENTRADA: Curva = [0.2, 0.7, 0, 1];
export const CURVA_SUAVE: Curva = [0.33, 1, 0.68, 1];

export const RESORTE = { type: 'spring', stiffness: 320, damping: 26, mass: 0.7 } satisfies Transition;
export const RESORTE_FIRME = { type: 'spring', stiffness: 380, damping: 34, mass: 0.8 } satisfies Transition;

/*
 * `transform` va escrito entero, no por partes (x, y, scale): así lo mueve la tarjeta de video y una
 * computadora ocupada no lo traba.
 */

/** La página que sale termina antes de que entre la nueva. */
export const TRANSICION_PAGINA: Variants = {
  fuera: { opacity: 0, transform: 'translateY(14px) scale(0.988)', filter: 'blur(8px)' },
  dentro: {
    opacity: 1,
    transform: 'translateY(0px) scale(1)',
    filter: 'blur(0px)',
    transition: { duration: 0.32, ease: CURVA_ENTRADA },
    // Un filtro o un transform puestos volverían a la página el marco de lo que lleva fijo.
    transitionEnd: { transform: 'none', filter: 'none' },
  },
  sale: {
    opacity: 0,
    transform: 'translateY(-10px) scale(0.994)',
    filter: 'blur(6px)',
    transition: { duration: 0.14, ease: CURVA_PRINCIPAL },
  },
};

/** `lista` en el contenedor y `renglon` en cada elemento. */
export const LISTA_ESCALONADA: { lista: Variants; renglon: Variants } = {
  lista: { fuera: {}, dentro: { transition: { staggerChildren: 0.022, delayChildren: 0.04 } } },
  renglon: {
    fuera: { opacity: 0, transform: 'translateX(-10px)' },
    dentro: {
      opacity: 1,
      transform: 'translateX(0px)',
      transition: { duration: 0.34, ease: CURVA_ENTRADA },
      transitionEnd: { transform: 'none' },
    },
  },
};
