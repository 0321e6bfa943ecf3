/*
 * Shows a moving bar and the current stage of a job of unknown length, fading from one message to
 * the next.
 */
import { AnimatePresence } from 'motion/react';
import * as m from 'motion/react-m';
import './GenerandoArchivo.css';

const RENGLON = { duration: 0.16 };

/** Se está haciendo algo que tarda y no se sabe cuánto. */
export const GenerandoArchivo = ({ etapa }: { etapa?: string }) => {
  // The text is also the key below, so a new message replaces the old one with its animation,
  // while a repeated one stays still. A blank stage falls back to the general message.
  const texto = etapa || 'Generando el archivo…';
  return (
    <div className="generando" role="status">
      <span className="generando-barra" aria-hidden="true" />
      <AnimatePresence mode="wait" initial={false}>
        <m.p
          key={texto}
          initial={{ opacity: 0, transform: 'translateY(5px)' }}
          animate={{ opacity: 1, transform: 'translateY(0px)', transition: RENGLON }}
          exit={{ opacity: 0, transform: 'translateY(-5px)', transition: RENGLON }}
        >
          {texto}
        </m.p>
      </AnimatePresence>
    </div>
  );
};
