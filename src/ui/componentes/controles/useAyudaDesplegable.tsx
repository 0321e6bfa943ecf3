/*
 * Returns a help button and a function that draws its panel, so the caller can place each one
 * where it suits. Both close over the same open state and the same id, which ties the button to
 * the panel for screen readers. The caller has to render both for the button to have any visible
 * effect.
 */
import { AnimatePresence } from 'motion/react';
import * as m from 'motion/react-m';
import { type ReactNode, useId, useState } from 'react';
import { IconHelp } from '../iconos/iconos.ts';
import { CURVA_PRINCIPAL } from '../movimiento/presets.datos.ts';

export interface AyudaDesplegable {
  boton: ReactNode;
  panel: (contenido: ReactNode) => ReactNode;
}

/** Una explicación que se abre junto a lo que explica. El botón y el panel se acomodan por separado. */
export function useAyudaDesplegable(titulo: string): AyudaDesplegable {
  const id = useId();
  const [abierta, setAbierta] = useState(false);
  return {
    boton: (
      <button
        type="button"
        className="ayuda-boton"
        aria-label={abierta ? `Ocultar la ayuda de ${titulo}` : `Qué es ${titulo}`}
        title={abierta ? 'Ocultar la explicación' : '¿Qué es esto?'}
        aria-expanded={abierta}
        aria-controls={id}
        onClick={() => setAbierta(!abierta)}
      >
        <IconHelp size={18} />
      </button>
    ),
    // The outer div stays even when closed, so the id in `aria-controls` still exists and
    // `AnimatePresence` remains mounted to play the exit animation.
    panel: (contenido) => (
      <div id={id}>
        <AnimatePresence initial={false}>
          {abierta && (
            <m.div
              className="ayuda-panel"
              initial={{ height: 0, opacity: 0 }}
              animate={{ height: 'auto', opacity: 1, transition: { duration: 0.26, ease: CURVA_PRINCIPAL } }}
              exit={{ height: 0, opacity: 0, transition: { duration: 0.14 } }}
            >
              <div className="ayuda-texto">{contenido}</div>
            </m.div>
          )}
        </AnimatePresence>
      </div>
    ),
  };
}
