import { AnimatePresence } from 'motion/react';
import * as m from 'motion/react-m';
import { createPortal } from 'react-dom';
import { CURVA_ENTRADA } from '../../componentes/movimiento/presets.datos.ts';

interface PropiedadesDeBorron {
  activo: boolean;
  /** Ya tapó toda la ventana. */
  alTapar: () => void;
}

const PASADA = { duration: 0.42, ease: CURVA_ENTRADA };

/** Como un trapo sobre el mostrador: tapa la ventana de izquierda a derecha y se va por donde iba. */
export const BorronDeInicio = ({ activo, alTapar }: PropiedadesDeBorron) =>
  createPortal(
    <AnimatePresence>
      {activo && (
        <m.div
          aria-hidden="true"
          className="inicio-borron"
          initial={{ transform: 'scaleX(0)', transformOrigin: '0 0' }}
          animate={{ transform: 'scaleX(1)', transition: PASADA }}
          exit={{ transform: 'scaleX(0)', transformOrigin: '100% 0', transition: PASADA }}
          onAnimationComplete={alTapar}
        />
      )}
    </AnimatePresence>,
    document.body,
  );
