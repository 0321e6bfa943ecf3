/*
 * Draws the header of a section: its name and description, the tutorial button, and the current
 * date and time. FechaDeHoy uses one reading of the clock for all its formats, so they cannot
 * disagree.
 */
import * as m from 'motion/react-m';
import { fechaHoyLarga, formatearHora } from '../../base/formatos.ts';
import type { Seccion } from '../../reglas/configuracion/secciones.ts';
import { useAhora } from '../componentes/comunes/useAhora.ts';
import { CURVA_PRINCIPAL } from '../componentes/movimiento/presets.datos.ts';
import { BotonTutorial } from './ayuda/BotonTutorial.tsx';

/** El día y la hora, como los lleva la cabecera de cada sección. */
export function FechaDeHoy() {
  const ahora = useAhora();
  return (
    <time className="topbar-fecha" dateTime={ahora.toISOString()}>
      {fechaHoyLarga(ahora)}
      <br />
      {formatearHora(ahora)}
    </time>
  );
}

/**
 * The key remounts the title block when the section changes, which replays its entrance; the date
 * stays mounted outside it.
 */
export const Cabecera = ({ seccion }: { seccion: Seccion }) => (
  <header className="topbar">
    <m.div
      key={seccion.id}
      initial={{ opacity: 0, transform: 'translateX(-8px)' }}
      animate={{ opacity: 1, transform: 'translateX(0px)' }}
      transition={{ duration: 0.34, delay: 0.04, ease: CURVA_PRINCIPAL }}
    >
      <h2>{seccion.nombre}</h2>
      <p>{seccion.desc}</p>
    </m.div>
    <BotonTutorial modulo={seccion.id} />
    <FechaDeHoy />
  </header>
);
