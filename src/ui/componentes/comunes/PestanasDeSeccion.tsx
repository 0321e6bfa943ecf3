/*
 * Shows a row of tabs and, below it, the component of the active one. The active tab is derived on
 * each render from the chosen id, which changes by a click or by a navigation request; an id
 * missing from tabs falls back to the first. Keying the animated div by that id makes
 * AnimatePresence finish the old screen's exit before the new one mounts, so a screen's local
 * state is lost on leaving it.
 */
import { AnimatePresence, type Variants } from 'motion/react';
import * as m from 'motion/react-m';
import { type ComponentType, type ReactNode, useRef, useState } from 'react';
import { type Pestana, Pestanas } from '../controles/Pestanas.tsx';
import { CURVA_PRINCIPAL } from '../movimiento/presets.datos.ts';
import './PestanasDeSeccion.css';

export interface PestanaDeSeccion<T extends string = string> extends Pestana<T> {
  Comp: ComponentType;
}

export interface PropiedadesDePestanasDeSeccion<T extends string> {
  /** Al menos una. */
  tabs: readonly PestanaDeSeccion<T>[];
  inicial?: T;
  /** La que pide una solicitud de navegación; otra `clave` es otra solicitud. */
  pedida?: { id: string; clave: number } | null;
  /** Al final del renglón de pestañas. */
  extra?: ReactNode;
}

const PASO = { duration: 0.18, ease: CURVA_PRINCIPAL };
const CAMBIO: Variants = {
  fuera: { opacity: 0, transform: 'translateY(8px)' },
  dentro: {
    opacity: 1,
    transform: 'translateY(0px)',
    transition: PASO,
    transitionEnd: { transform: 'none' },
  },
  sale: { opacity: 0, transform: 'translateY(-4px)', transition: PASO },
};

/** Una sección hecha de varias pantallas: solo existe la que se está viendo. */
export function PestanasDeSeccion<T extends string>({
  tabs,
  inicial,
  pedida = null,
  extra,
}: PropiedadesDePestanasDeSeccion<T>) {
  const lugar = useRef<HTMLDivElement>(null);
  const [elegida, setElegida] = useState<string | undefined>(inicial);
  const [atendida, setAtendida] = useState<number | null>(null);
  // Setting state while rendering makes React render again before the children. Recording clave
  // first stops the loop: with clave 7 and atendida null, the second pass finds 7 equal to 7. A
  // request for an unknown id is also recorded, and the tab stays.
  if (pedida && pedida.clave !== atendida) {
    setAtendida(pedida.clave);
    if (tabs.some(({ id }) => id === pedida.id)) setElegida(pedida.id);
  }
  // Una pestaña se va cuando a la persona le quitan su permiso.
  const activa = tabs.find(({ id }) => id === elegida) ?? tabs[0];
  if (!activa) return null;

  const elegir = (id: T) => {
    // Pressing the active tab keeps its scroll position.
    if (id === activa.id) return;
    const pagina = lugar.current?.closest('.page');
    for (const caja of [pagina, pagina?.parentElement]) if (caja) caja.scrollTop = 0;
    setElegida(id);
  };
  return (
    <>
      <div className="pestanas-de-seccion" ref={lugar}>
        <Pestanas tabs={tabs} activa={activa.id} onElegir={elegir} />
        {extra}
      </div>
      <AnimatePresence mode="wait" initial={false}>
        <m.div
          key={activa.id}
          className="pantalla-de-pestana"
          variants={CAMBIO}
          initial="fuera"
          animate="dentro"
          exit="sale"
        >
          <activa.Comp />
        </m.div>
      </AnimatePresence>
    </>
  );
}
