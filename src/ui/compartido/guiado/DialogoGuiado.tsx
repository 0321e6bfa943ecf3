/*
 * Puts a guided task on a layer over the page, with the running summary at the side and one view
 * at a time in the centre. useFlujoGuiado holds the progress; the dialog only chooses the view
 * that matches it and passes that state down. Escape, focus and the question before leaving are
 * handled here for the views in common. When a view changes, the old one finishes leaving before
 * the next comes in, and from that moment it no longer accepts input.
 */
import { AnimatePresence, useIsPresent, type Variants } from 'motion/react';
import * as m from 'motion/react-m';
import { type ReactNode, useRef } from 'react';
import { createPortal } from 'react-dom';
import { useCallarAlCambiar } from '../../componentes/capas/callarDobleClic.ts';
import { EnPantalla } from '../../componentes/capas/EnPantalla.ts';
import { CapaPropia } from '../../componentes/capas/pilaDeCapas.ts';
import { useEscape } from '../../componentes/capas/useEscape.ts';
import { useFocoDeCapa } from '../../componentes/capas/useFocoDeCapa.ts';
import { CURVA_ENTRADA, CURVA_SUAVE } from '../../componentes/movimiento/presets.datos.ts';
import { useEnCamino } from '../../componentes/teclado/useEnCamino.ts';
import { useSalir } from '../../componentes/ventanas/useSalir.tsx';
import { ResumenDelFlujo } from './ResumenDelFlujo.tsx';
import type { Candidato } from './tipos.ts';
import { type PropiedadesDeFlujo, useFlujoGuiado } from './useFlujoGuiado.ts';
import { useVolverALaTarea } from './useVolverALaTarea.ts';
import { VistaDeHecho, VistaDeMenu, VistaDePaso, VistaDeRevision } from './VistasDeFlujo.tsx';
import './DialogoGuiado.css';

export interface PropiedadesDeDialogoGuiado extends PropiedadesDeFlujo {
  /** Los registros entre los que se dudó al pedirlo. */
  opciones?: readonly Candidato[];
  /**
   * Called directly by the buttons of the views; Escape goes first through the question about
   * losing answers.
   */
  onCancelar: () => void;
}

/**
 * One shared empty list, so the default is the same array on each render.
 */
const NINGUNA: readonly Candidato[] = [];

/** El resumen llega un momento después que lo que se contesta. */
export const entradaDePanel = (espera: number): Variants => ({
  fuera: { opacity: 0, transform: 'translateX(46px)', filter: 'blur(14px)' },
  dentro: {
    opacity: 1,
    transform: 'translateX(0px)',
    filter: 'blur(0px)',
    transition: { duration: 0.34, ease: CURVA_ENTRADA, delay: espera },
    transitionEnd: { transform: 'none', filter: 'none' },
  },
  sale: {
    opacity: 0,
    transform: 'translateX(46px)',
    filter: 'blur(14px)',
    transition: { duration: 0.18, ease: CURVA_SUAVE },
  },
});

/**
 * Each step comes in from the right and leaves to the left. The end values switch to 'none'
 * because even translateX(0px) and blur(0px) keep the element as the containing block of fixed
 * descendants.
 */
export const ENTRADA_DE_PASO: Variants = {
  fuera: { opacity: 0, transform: 'translateX(24px)', filter: 'blur(9px)' },
  dentro: {
    opacity: 1,
    transform: 'translateX(0px)',
    filter: 'blur(0px)',
    transition: { duration: 0.26, ease: CURVA_ENTRADA },
    transitionEnd: { transform: 'none', filter: 'none' },
  },
  sale: {
    opacity: 0,
    transform: 'translateX(-18px)',
    filter: 'blur(9px)',
    transition: { duration: 0.14 },
  },
};

/**
 * Built once, outside the component, so both panels receive the same objects on each render. The
 * summary comes in 0.06 s after the centre.
 */
const CENTRO = entradaDePanel(0);
const LADO = entradaDePanel(0.06);

/** Desde que se empieza a ir, lo que se teclea es de la que sigue. */
function VistaQueCambia({ children }: { children: ReactNode }) {
  // Turns false as soon as AnimatePresence starts removing this view, although it stays in the DOM
  // until its exit ends.
  const presente = useIsPresent();
  useEnCamino(!presente);
  return (
    <m.div
      className="ag-centro-vista"
      inert={!presente}
      variants={ENTRADA_DE_PASO}
      initial="fuera"
      animate="dentro"
      exit="sale"
    >
      {children}
    </m.div>
  );
}

/**
 * Lleva una tarea paso por paso, la enseña completa y la hace cuando la persona lo autoriza. Lo de atrás se sigue viendo y
 * tocando. Quien la abre la quita al terminar, y le da otra `key` a cada apertura.
 */
export function DialogoGuiado({
  opciones = NINGUNA,
  onCancelar,
  ...propiedades
}: PropiedadesDeDialogoGuiado) {
  const { flujo, confirmar = false } = propiedades;
  const estado = useFlujoGuiado(propiedades);
  const { vista, paso, ocupado } = estado;
  const capa = useRef<HTMLDivElement>(null);
  const listo = vista === 'listo';
  // While the task runs, or once it is done, there is nothing left to cancel.
  const yaSeHace = listo || ocupado;
  // Gets the warning only when there is something answered that could still be lost; otherwise it
  // gets a false value and leaving needs no question.
  const [salir, pregunta] = useSalir(!yaSeHace && estado.hayCaptura && 'Lo que contestaste se pierde.');
  // Stays registered while saving too, but its handler does nothing then, so Escape cannot abandon
  // a task halfway.
  useEscape(true, () => {
    if (!yaSeHace) salir(onCancelar);
  });
  useFocoDeCapa(capa, true);
  useVolverALaTarea(capa);
  // The step id changes between questions, while vista stays at 'pasos' for all of them.
  useCallarAlCambiar(paso?.id ?? vista);

  // The order decides: done and menu are recognised by vista, then a current step, and the review
  // is whatever remains.
  const contenido = () => {
    if (listo) return <VistaDeHecho exito={estado.exito} hecho={estado.hecho} />;
    if (vista === 'menu') return <VistaDeMenu estado={estado} />;
    if (paso) return <VistaDePaso estado={estado} opciones={opciones} onCancelar={onCancelar} />;
    return <VistaDeRevision estado={estado} confirmar={confirmar} onCancelar={onCancelar} />;
  };
  // The review has no vista value of its own: it is 'pasos' with no step left to ask. The same
  // rule gives the centre its 'revision' key below, so entering it counts as a change of view.
  const enRevision = vista === 'pasos' && !paso;
  // The portal hangs the layer from the body, outside the layout of whoever opened it. The
  // question about leaving is a sibling of the dialog, not a child, but shares its CapaPropia.
  return createPortal(
    <CapaPropia value={capa}>
      <div
        className="ag-capa"
        ref={capa}
        role="dialog"
        aria-modal="true"
        aria-label={flujo.titulo}
        tabIndex={-1}
        data-capa=""
        data-listo={listo || undefined}
      >
        <EnPantalla cosa="guiado" />
        <AnimatePresence>
          {!listo && (
            <m.aside
              className="ag-resumen"
              data-revisar={enRevision || undefined}
              variants={LADO}
              initial="fuera"
              animate="dentro"
              exit="sale"
            >
              <ResumenDelFlujo titulo={flujo.titulo} confirmar={confirmar} renglones={estado.resumen} />
            </m.aside>
          )}
        </AnimatePresence>
        <m.div className="ag-centro" variants={CENTRO} initial="fuera" animate="dentro">
          <AnimatePresence mode="wait" initial={false}>
            <VistaQueCambia key={vista === 'pasos' ? (paso?.id ?? 'revision') : vista}>
              {contenido()}
            </VistaQueCambia>
          </AnimatePresence>
        </m.div>
      </div>
      {pregunta}
    </CapaPropia>,
    document.body,
  );
}
