/*
 * Lists the answers given so far beside the guided dialog. Rows animate as they come and go but
 * not on the first render, and a hint takes their place while there are none.
 */
import { AnimatePresence } from 'motion/react';
import * as m from 'motion/react-m';
import { CURVA_ENTRADA } from '../../componentes/movimiento/presets.datos.ts';
import type { RenglonResumen } from './tipos.ts';

interface Propiedades {
  titulo: string;
  /**
   * Changes only the small heading: what is about to change, or what has been answered up to now.
   */
  confirmar: boolean;
  /**
   * clave identifies each row, so it must not repeat. A row that keeps it changes its value in
   * place; only a new clave plays the entrance.
   */
  renglones: readonly RenglonResumen[];
}

/** Lo que se lleva contestado, siempre a la vista. */
export const ResumenDelFlujo = ({ titulo, confirmar, renglones }: Propiedades) => (
  <>
    <header>
      <h4>{titulo}</h4>
      <small>{confirmar ? 'Lo que va a cambiar' : 'Lo que llevas'}</small>
    </header>
    {renglones.length === 0 && <p className="ag-pista">Aquí va apareciendo lo que vayas eligiendo.</p>}
    <ul>
      <AnimatePresence initial={false}>
        {renglones.map(({ clave, etiqueta, valor, detalle, tono, fuerte }) => (
          <m.li
            key={clave}
            data-tono={tono}
            data-fuerte={fuerte || undefined}
            initial={{ opacity: 0, transform: 'translateY(-6px)', filter: 'blur(6px)' }}
            animate={{
              opacity: 1,
              transform: 'translateY(0px)',
              filter: 'blur(0px)',
              transition: { duration: 0.22, ease: CURVA_ENTRADA },
              transitionEnd: { transform: 'none', filter: 'none' },
            }}
            exit={{ opacity: 0, filter: 'blur(6px)' }}
          >
            <small>{etiqueta}</small>
            <strong>{valor}</strong>
            {detalle && <span>{detalle}</span>}
          </m.li>
        ))}
      </AnimatePresence>
    </ul>
  </>
);
