/*
 * Draws the current notices in a polite live region, each sliding in from the right and leaving
 * the same way. It keeps no state: the array received decides what shows, and `AnimatePresence`
 * holds a removed notice until its exit ends.
 */
import { AnimatePresence } from 'motion/react';
import * as m from 'motion/react-m';
import { IconAlert, IconCheck } from '../iconos/iconos';
import { CURVA_PRINCIPAL } from '../movimiento/presets.datos';
import './avisos.css';

export interface ToastVisible {
  /**
   * Also the React key, so it must be unique among the notices on show.
   */
  id: string | number;
  texto: string;
  tipo: 'ok' | 'bad';
}

const AL_LADO = { opacity: 0, transform: 'translateX(24px)' };
/**
 * Motion counts in seconds: 0.22 is 220 ms.
 */
const PASO = { duration: 0.22, ease: CURVA_PRINCIPAL };

export const ListaDeToasts = ({ toasts }: { toasts: readonly ToastVisible[] }) => (
  <div className="toasts" role="status" aria-live="polite">
    <AnimatePresence>
      {toasts.map(({ id, texto, tipo }) => (
        <m.div
          key={id}
          className={`toast toast-${tipo}`}
          initial={AL_LADO}
          animate={{ opacity: 1, transform: 'translateX(0px)', transition: PASO }}
          exit={{ ...AL_LADO, transition: PASO }}
        >
          <span className="sello">{tipo === 'bad' ? <IconAlert size={18} /> : <IconCheck size={18} />}</span>
          <span>{texto}</span>
        </m.div>
      ))}
    </AnimatePresence>
  </div>
);
