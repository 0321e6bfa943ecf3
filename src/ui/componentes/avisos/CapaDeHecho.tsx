/*
 * Shows the current notice of something done, with a check mark, and takes it away after
 * AVISO_HECHO_MS. The notice comes from useAvisoHecho, and its id serves both as the key that lets
 * AnimatePresence animate one out as another enters and as the mark of which one to remove.
 */
import { AnimatePresence } from 'motion/react';
import * as m from 'motion/react-m';
import { useEffect } from 'react';
import { IconCheck } from '../iconos/iconos.ts';
import { CURVA_PRINCIPAL } from '../movimiento/presets.datos.ts';
import { AVISO_HECHO_MS, quitarAvisoHecho, useAvisoHecho } from './avisoHecho.ts';
import './avisos.css';

const PASO = { duration: 0.24, ease: CURVA_PRINCIPAL };

export function CapaDeHecho() {
  const aviso = useAvisoHecho();
  const id = aviso?.id;
  // Depends on the id alone, so repainting the same notice doesn't restart its clock, while a new
  // one cancels the previous timer.
  useEffect(() => {
    if (id === undefined) return;
    const reloj = setTimeout(() => quitarAvisoHecho(id), AVISO_HECHO_MS);
    return () => clearTimeout(reloj);
  }, [id]);

  return (
    <div className="hecho-capa" role="status" aria-live="polite">
      <AnimatePresence>
        {aviso && (
          <m.div
            key={aviso.id}
            className="hecho"
            initial={{ opacity: 0, transform: 'translateY(10px) scale(0.97)' }}
            animate={{ opacity: 1, transform: 'translateY(0px) scale(1)', transition: PASO }}
            exit={{ opacity: 0, transform: 'translateY(-6px) scale(0.98)', transition: PASO }}
          >
            <Palomita />
            <span>
              <strong>{aviso.titulo}</strong>
              {aviso.detalle && <small>{aviso.detalle}</small>}
            </span>
          </m.div>
        )}
      </AnimatePresence>
    </div>
  );
}

const Palomita = () => (
  <span className="sello">
    <IconCheck size={18} />
  </span>
);
