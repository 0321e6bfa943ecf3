/*
 * Draws the title bar and, where window.app offers ventana, the buttons that minimise, maximise
 * and close the window. Where that object is absent, only the brand and the optional centre
 * content remain. The maximised state comes back through alCambiar, not from the click.
 */
import * as m from 'motion/react-m';
import { type ReactNode, useEffect, useState } from 'react';
import { salirDelPrograma } from '../componentes/capas/salirDelPrograma.ts';
import './BarraTitulo.css';

/**
 * Path data for the 11 by 11 viewBox of the buttons; half coordinates keep the straight one-pixel
 * strokes sharp.
 */
const TRAZOS = {
  minimizar: 'M0 5.5h11',
  maximizar: 'M.5.5h10v10H.5z',
  restaurar: 'M2.5 2.5v-2h8v8h-2M.5 2.5h8v8h-8z',
  cerrar: 'm.5.5 10 10m0-10-10 10',
};

interface PropiedadesDeBotonDeVentana {
  nombre: string;
  trazo: string;
  alTocar: () => void;
  className?: string;
}

const BotonDeVentana = ({ nombre, trazo, alTocar, className = '' }: PropiedadesDeBotonDeVentana) => (
  <m.button
    type="button"
    className={`titlebar-boton ${className}`}
    title={nombre}
    aria-label={nombre}
    // El cursor se queda en lo que se escribía.
    onMouseDown={(evento) => evento.preventDefault()}
    onClick={alTocar}
    whileTap={{ scale: 0.88 }}
    transition={{ type: 'spring', stiffness: 600, damping: 24 }}
  >
    <svg width="11" height="11" viewBox="0 0 11 11" fill="none" stroke="currentColor" aria-hidden="true">
      <path d={trazo} />
    </svg>
  </m.button>
);

/** La ventana no tiene marco del sistema: esta barra la mueve, la acomoda y la cierra. */
export function BarraTitulo({ children }: { children?: ReactNode }) {
  const ventana = window.app?.ventana;
  const [maximizada, setMaximizada] = useState(false);
  // The effect returns whatever alCambiar returns, so React calls that as the unsubscribe
  // function. Without ventana it returns undefined and there is nothing to undo.
  useEffect(() => ventana?.alCambiar(setMaximizada), [ventana]);

  // Restaurar and Maximizar make the same call; only the name and the drawing change. Closing
  // hands ventana.cerrar uncalled to salirDelPrograma, so the click does not call it directly.
  return (
    <header className="titlebar">
      <div className="titlebar-marca">Tarvi</div>
      {children && <div className="titlebar-centro">{children}</div>}
      {ventana && (
        <div className="titlebar-botones">
          <BotonDeVentana nombre="Minimizar" trazo={TRAZOS.minimizar} alTocar={() => ventana.minimizar()} />
          <BotonDeVentana
            nombre={maximizada ? 'Restaurar' : 'Maximizar'}
            trazo={maximizada ? TRAZOS.restaurar : TRAZOS.maximizar}
            alTocar={() => ventana.maximizar()}
          />
          <BotonDeVentana
            nombre="Cerrar"
            trazo={TRAZOS.cerrar}
            alTocar={() => salirDelPrograma(ventana.cerrar)}
            className="titlebar-cerrar"
          />
        </div>
      )}
    </header>
  );
}
