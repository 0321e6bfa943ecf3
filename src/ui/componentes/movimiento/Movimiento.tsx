/*
 * Loads the DOM animation features for everything drawn inside it, and sets the library's two
 * global switches from the live settings, once on import and again through the reduced-motion
 * subscription.
 */
import { domAnimation, LazyMotion, MotionGlobalConfig } from 'motion/react';
import type { ReactNode } from 'react';
import {
  alCambiarMovimientoReducido,
  movimientoReducido,
  rendimientoAhora,
} from '../../../state/apariencia/rendimientoVivo.ts';

function ponerInterruptores(): void {
  MotionGlobalConfig.instantAnimations = movimientoReducido();
  MotionGlobalConfig.skipAnimations = rendimientoAhora().aspecto === 'ultra';
}

ponerInterruptores();
alCambiarMovimientoReducido(ponerInterruptores);

/** Da movimiento a los `m.…` de adentro; va una vez, en la raíz. */
export const Movimiento = ({ children }: { children: ReactNode }) => (
  <LazyMotion features={domAnimation} strict>
    {children}
  </LazyMotion>
);
