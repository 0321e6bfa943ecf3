/*
 * Shows a bar with the sections that have unsaved changes and the buttons to discard or save them.
 * It keeps no state: a list with names shows it, an empty one sends it away, and both buttons call
 * back to the parent.
 */
import { AnimatePresence } from 'motion/react';
import * as m from 'motion/react-m';
import { enumerar } from '../../../base/texto.ts';
import { EnPantalla } from '../../componentes/capas/EnPantalla.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { IconAlert, IconCheck } from '../../componentes/iconos/iconos.ts';
import { CURVA_PRINCIPAL } from '../../componentes/movimiento/presets.datos.ts';

interface PropiedadesDeBarra {
  /** Los apartados con algo por guardar. */
  nombres: readonly string[];
  onGuardar: () => void;
  onDescartar: () => void;
}

/**
 * The condition sits inside AnimatePresence, which must stay mounted to play the exit; returning
 * nothing from the component would cut it short. Configuracion finds this bar by its class name to
 * move the focus, so the two must match.
 */
export const BarraCambiosSinGuardar = ({ nombres, onGuardar, onDescartar }: PropiedadesDeBarra) => (
  <AnimatePresence initial={false}>
    {nombres.length > 0 && (
      <m.div
        className="cfg-por-guardar"
        role="status"
        initial={{ opacity: 0, transform: 'translateY(12px)' }}
        animate={{ opacity: 1, transform: 'translateY(0px)' }}
        exit={{ opacity: 0, transform: 'translateY(12px)' }}
        transition={{ duration: 0.24, ease: CURVA_PRINCIPAL }}
      >
        <EnPantalla cosa="por-guardar" />
        <IconAlert />
        <strong>Tienes cambios sin guardar en {enumerar(nombres)}</strong>
        <Boton tipo="discreto" onClick={onDescartar}>
          Descartar
        </Boton>
        <Boton tipo="principal" icono={IconCheck} onClick={onGuardar}>
          Guardar cambios
        </Boton>
      </m.div>
    )}
  </AnimatePresence>
);
