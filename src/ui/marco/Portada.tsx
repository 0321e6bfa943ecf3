import { useIsPresent } from 'motion/react';
import * as m from 'motion/react-m';
import { type ReactNode, useRef } from 'react';
import { useEscape } from '../componentes/capas/useEscape.ts';
import { useFocoDeCapa } from '../componentes/capas/useFocoDeCapa.ts';
import { CURVA_PRINCIPAL } from '../componentes/movimiento/presets.datos.ts';
import './Portada.css';

export interface PropiedadesDePortada {
  /** Da el orden entre capas. */
  className: string;
  /** Nombre para quien no ve la pantalla. */
  nombre: string;
  /** Interrumpe: se anuncia en cuanto aparece. */
  alerta?: boolean;
  /** Ya estaba ahí antes que la tienda: no aparece poco a poco sobre ella. */
  deGolpe?: boolean;
  children: ReactNode;
}

const sinSalida = () => {};

/** Lo que se atiende antes de ver la tienda: una tarjeta con toldo sobre toda la ventana. No se cierra, se resuelve. */
export function Portada({ className, nombre, alerta, deGolpe, children }: PropiedadesDePortada) {
  const capa = useRef<HTMLDivElement>(null);
  const presente = useIsPresent();
  useFocoDeCapa(capa, presente);
  useEscape(presente, sinSalida);
  return (
    <m.div
      ref={capa}
      role={alerta ? 'alertdialog' : 'dialog'}
      aria-modal="true"
      aria-label={nombre}
      tabIndex={-1}
      className={`portada ${className}`}
      data-capa=""
      inert={!presente}
      initial={deGolpe ? false : { opacity: 0 }}
      animate={{ opacity: 1 }}
      exit={{ opacity: 0 }}
      transition={{ duration: 0.25 }}
    >
      <m.div
        className="portada-tarjeta"
        initial={deGolpe ? false : { transform: 'translateY(14px)' }}
        animate={{ transform: 'translateY(0px)' }}
        transition={{ duration: 0.34, ease: CURVA_PRINCIPAL }}
      >
        <div className="toldo toldo-entrada" />
        {children}
      </m.div>
    </m.div>
  );
}
