/*
 * Watches for slow frames and, once the slowness is sustained, offers a lighter look when nobody
 * is busy. A value shared by the whole page moves from no signs to pending, visible and attended,
 * and each stage starts only the watcher it needs. If a sale begins while the offer is visible, it
 * goes back to pending and waits for calm again. Any answer ends the cycle until the page reloads.
 */
import { useEffect, useRef } from 'react';
import {
  anotarFin,
  type CuadroLargo,
  esCuadroLento,
  esLentitudSostenida,
  puedeSugerirse,
} from '../../state/apariencia/lentitud.ts';
import {
  cambiarRendimiento,
  rendimientoAhora,
  SILENCIO_MAXIMO_MS,
  useRendimiento,
} from '../../state/apariencia/rendimientoVivo.ts';
import { tutorialCorriendo } from '../../state/tutorial/ejemplos.ts';
import { crearValorVivo, useValorVivo } from '../../state/valorVivo.ts';
import { estaEnPantalla } from '../componentes/capas/EnPantalla.ts';
import { capaDeArriba } from '../componentes/capas/pilaDeCapas.ts';

const PRUEBA_CADA_MS = 15_000;
/**
 * Checked only on each tick of the interval: with no input since the start, the tick at 15 s is
 * too early and the one at 30 s passes.
 */
const CALMA_MS = 20_000;
const ENTRADAS = ['keydown', 'pointerdown', 'pointermove', 'wheel'];

/** Vive lo que la página: "atendida" ya no vuelve a ofrecerse hasta recargar. */
const lentitud = crearValorVivo<'sin señales' | 'pendiente' | 'visible' | 'atendida'>(() => 'sin señales');

export interface Lentitud {
  visible: boolean;
  optimizar: () => void;
  verOpciones: () => void;
  descartar: () => void;
}

/** Ofrece el aspecto ligero cuando la pantalla se traba seguido, y solo en un momento de calma. */
export function useLentitud(
  carrito: readonly unknown[],
  cobroEnCurso: boolean,
  irAOpciones: () => void,
): Lentitud {
  const estado = useValorVivo(lentitud);
  const puede = puedeSugerirse(useRendimiento());
  const libre = carrito.length === 0 && !cobroEnCurso;
  const libreAhora = useRef(libre);
  // Refreshed on each render so the interval reads the current value. As an effect dependency it
  // would restart the wait with each change in the cart.
  libreAhora.current = libre;

  useEffect(() => {
    // Returning the watcher's cleanup makes React stop it when the stage changes or the component
    // unmounts.
    if (estado === 'sin señales' && puede) return observarCuadros();
    if (estado === 'pendiente') return esperarCalma(() => libreAhora.current);
  }, [estado, puede]);

  useEffect(() => {
    // Without this the offer would pop up again the moment the cart was emptied.
    if (estado === 'visible' && !libre) lentitud.poner('pendiente');
  }, [estado, libre]);

  const atender = (accion: () => void) => () => {
    // Set before acting, so the offer is closed whatever the action does.
    lentitud.poner('atendida');
    accion();
  };
  return {
    visible: estado === 'visible' && libre,
    optimizar: atender(() =>
      cambiarRendimiento({ animaciones: false, sombras: false, vidrio: false, aspecto: 'esencial' }),
    ),
    verOpciones: atender(irAOpciones),
    descartar: atender(() => cambiarRendimiento({ silenciadoHasta: Date.now() + SILENCIO_MAXIMO_MS })),
  };
}

function observarCuadros(): (() => void) | undefined {
  let fines: readonly number[] = [];
  try {
    const observador = new PerformanceObserver((lista) => {
      // What is noted is when the slow frame ended: one that starts at 1000 ms and lasts 120 is
      // noted as 1120.
      for (const cuadro of lista.getEntries() as unknown as CuadroLargo[])
        if (esCuadroLento(cuadro)) fines = anotarFin(fines, cuadro.startTime + cuadro.duration);
      // Runs outside any render, so it asks for the current settings instead of using those from
      // when the watching began.
      if (!esLentitudSostenida(fines, performance.now()) || !puedeSugerirse(rendimientoAhora())) return;
      observador.disconnect();
      lentitud.poner('pendiente');
    });
    observador.observe({ type: 'long-animation-frame' });
    return () => observador.disconnect();
  } catch {
    // La plataforma no mide sus cuadros: no hay qué sugerir.
    return undefined;
  }
}

function esperarCalma(libre: () => boolean): () => void {
  let ultimaEntrada = performance.now();
  const anotar = () => {
    ultimaEntrada = performance.now();
  };
  // Capturing on window sees the input even if a component stops it from propagating; passive
  // promises not to block scrolling.
  for (const tipo of ENTRADAS) window.addEventListener(tipo, anotar, { capture: true, passive: true });
  const reloj = setInterval(() => {
    const quieto = performance.now() - ultimaEntrada >= CALMA_MS;
    // Being idle isn't enough: an open sale, a layer on top, the assistant or a running tutorial
    // each postpone the offer to a later tick.
    if (quieto && libre() && !capaDeArriba() && !estaEnPantalla('asistente') && !tutorialCorriendo())
      lentitud.poner('visible');
  }, PRUEBA_CADA_MS);
  return () => {
    clearInterval(reloj);
    // The capture flag must match the one used to add them, or the listeners would stay on.
    for (const tipo of ENTRADAS) window.removeEventListener(tipo, anotar, { capture: true });
  };
}
