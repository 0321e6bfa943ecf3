/*
 * Opens a panel of frequent questions for one section, drawn at the end of the body while its open
 * state stays with the button. How it was opened matters: by keyboard the focus moves to the first
 * question and comes back on closing, while by mouse it stays where the person was typing. Inside,
 * one answer is unfolded at a time, and answers that depend on a shortcut are written with the one
 * configured at that moment.
 */
import { AnimatePresence, useIsPresent } from 'motion/react';
import * as m from 'motion/react-m';
import { useEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { mostrarCombo } from '../../../reglas/configuracion/atajos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useEscape } from '../../componentes/capas/useEscape.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { IconHelp, IconX } from '../../componentes/iconos/iconos.ts';
import { CURVA_PRINCIPAL } from '../../componentes/movimiento/presets.datos.ts';
import { PREGUNTAS_FRECUENTES, type SeccionConAyuda } from './preguntas/preguntas.ts';
import type { PreguntasDeSeccion } from './preguntas/tipos.ts';
import './BotonAyuda.css';

const PASO = { duration: 0.18, ease: CURVA_PRINCIPAL };
const ABAJO = { opacity: 0, transform: 'translateY(8px) scale(0.97)' };
/**
 * The height goes to auto because answers differ in length.
 */
const RESPUESTA = { cerrada: { opacity: 0, height: 0 }, abierta: { opacity: 1, height: 'auto' } };

/** Las preguntas frecuentes de una sección, en un panel que no tapa lo que se está haciendo. */
export function BotonAyuda({
  seccion = 'punto-de-venta',
  soloIcono,
}: {
  seccion?: SeccionConAyuda;
  soloIcono?: boolean;
}) {
  const [abierto, setAbierto] = useState(false);
  const [conTeclado, setConTeclado] = useState(false);
  const cerrar = () => setAbierto(false);
  useEscape(abierto, cerrar);
  return (
    <>
      <Boton
        tipo="discreto"
        icono={IconHelp}
        aria-label="Ayuda"
        title="Ayuda y dudas"
        aria-expanded={abierto}
        onClick={({ detail }) => {
          // A click made with Enter or Space has detail 0, and a mouse click has 1 or more. It is
          // stored before the panel mounts, since the panel's effect reads it to decide on the
          // focus.
          setConTeclado(detail === 0);
          setAbierto(!abierto);
        }}
      >
        {!soloIcono && 'Ayuda'}
      </Boton>
      {createPortal(
        <AnimatePresence>
          {abierto && (
            <Panel preguntas={PREGUNTAS_FRECUENTES[seccion]} conTeclado={conTeclado} onClose={cerrar} />
          )}
        </AnimatePresence>,
        document.body,
      )}
    </>
  );
}

interface PropiedadesDePanel {
  preguntas: PreguntasDeSeccion;
  conTeclado: boolean;
  onClose: () => void;
}

function Panel({ preguntas, conTeclado, onClose }: PropiedadesDePanel) {
  const panel = useRef<HTMLDivElement>(null);
  // Turns false as soon as closing begins, while the panel is still on screen for its exit
  // animation. The effect depends on it, so the focus returns then and not when the animation
  // ends.
  const presente = useIsPresent();
  // Está al final de la página: sin ratón nunca se llegaría a las preguntas.
  useEffect(() => {
    if (!conTeclado || !presente) return;
    // Must be read before moving the focus: at this point it is still the element that opened the
    // panel.
    const boton = document.activeElement;
    const suyo = panel.current;
    suyo?.querySelector<HTMLElement>('ul button')?.focus();
    return () => {
      // Gives the focus back only if it is still inside the panel; if the person already moved to
      // another field, it is left there.
      if (suyo?.contains(document.activeElement) && boton instanceof HTMLElement) boton.focus();
    };
  }, [conTeclado, presente]);
  const atajos = useStore((t) => t.config.atajos);
  // Holds the text of the open question, which is also the list key, so questions must not repeat
  // within a section.
  const [desplegada, setDesplegada] = useState<string | null>(null);
  // Runs once the opening animation ends, when the answer has its full height; earlier it would
  // scroll to a shorter box. With nearest, an answer already in view does not move. The optional
  // call covers environments without scrollIntoView.
  const verCompleta = () =>
    panel.current
      ?.querySelector('[data-open="true"]')
      ?.scrollIntoView?.({ block: 'nearest', behavior: 'smooth' });
  return (
    <m.div
      ref={panel}
      role="dialog"
      aria-label={`Ayuda: ${preguntas.titulo}`}
      className="ayuda"
      // Quien toca una pregunta sigue escribiendo donde estaba.
      onMouseDown={(evento) => evento.preventDefault()}
      initial={ABAJO}
      animate={{ opacity: 1, transform: 'translateY(0px) scale(1)' }}
      exit={ABAJO}
      transition={PASO}
    >
      <header>
        <IconHelp size={18} />
        <h3>{preguntas.titulo}</h3>
        <Boton tipo="mini" icono={IconX} nombre="Cerrar ayuda" onClick={onClose} />
      </header>
      <ul>
        {preguntas.tips.map(({ q, a }) => {
          // Touching the open question sets null and folds it; touching another one replaces it,
          // which folds the previous one.
          const abierta = q === desplegada;
          return (
            <li key={q} data-open={abierta}>
              <button type="button" aria-expanded={abierta} onClick={() => setDesplegada(abierta ? null : q)}>
                {q}
                <span aria-hidden="true">{abierta ? '−' : '+'}</span>
              </button>
              <AnimatePresence initial={false}>
                {abierta && (
                  <m.p
                    variants={RESPUESTA}
                    initial="cerrada"
                    animate="abierta"
                    exit="cerrada"
                    transition={PASO}
                    onAnimationComplete={(como) => como === 'abierta' && verCompleta()}
                  >
                    {typeof a === 'string' ? a : a((atajo) => mostrarCombo(atajos[atajo]))}
                  </m.p>
                )}
              </AnimatePresence>
            </li>
          );
        })}
      </ul>
    </m.div>
  );
}
