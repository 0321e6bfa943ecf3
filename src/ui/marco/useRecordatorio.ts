/*
 * Runs a timer that picks a section with pending work, other than the one on screen, and returns
 * it with its height on the rail so the caller can point at it for a few seconds. The choice made
 * by the timer is kept in `visto`, checked again on every render against the current props, and
 * dropped by a second effect when its time runs out or the page changes. Nothing is picked while
 * the document is hidden or a layer is open.
 */
import { type RefObject, useEffect, useRef, useState } from 'react';
import { capaDeArriba } from '../componentes/capas/pilaDeCapas.ts';
import { alturaEnElRiel } from './lugarEnElRiel.ts';

export const RECORDATORIO_PRIMERO_MS = 15_000;
export const RECORDATORIO_CADA_MS = 60_000;
export const RECORDATORIO_VISIBLE_MS = 6_000;

export interface SeccionConPendientes {
  id: string;
  nombre: string;
  pendientes?: number;
}

const estorba = () => document.hidden || capaDeArriba() !== null;

/** De vez en cuando señala una sección que espera algo, sin repetir la misma si hay otra. */
export function useRecordatorio(
  riel: RefObject<HTMLElement | null>,
  secciones: readonly SeccionConPendientes[],
  actual: string,
  callado: boolean,
): { seccion: SeccionConPendientes; altura: number } | null {
  const [visto, setVisto] = useState<{ id: string; altura: number } | null>(null);
  const anterior = useRef('');
  // Refreshed after each render so the long timer reads current props; listing them as its
  // dependencies would restart the 15 seconds on every change.
  const ultimas = useRef({ secciones, actual, callado });
  useEffect(() => {
    ultimas.current = { secciones, actual, callado };
  });

  useEffect(() => {
    const revisar = () => {
      // Booked before the early returns, or one skipped round would end the reminders. Rounds fall
      // at about 15 s, 75 s, 135 s.
      reloj = setTimeout(revisar, RECORDATORIO_CADA_MS);
      const { secciones, actual, callado } = ultimas.current;
      const rail = riel.current;
      if (callado || !rail || estorba()) return;
      const candidatas = secciones.flatMap(({ id, pendientes = 0 }) => {
        const altura = pendientes > 0 && id !== actual ? alturaEnElRiel(rail, id, true) : null;
        return altura === null ? [] : [{ id, altura }];
      });
      // With A and B waiting and A shown last, B is taken; if A is alone, it is repeated.
      const elegida = candidatas.find(({ id }) => id !== anterior.current) ?? candidatas[0];
      if (!elegida) return;
      anterior.current = elegida.id;
      setVisto(elegida);
    };
    let reloj = setTimeout(revisar, RECORDATORIO_PRIMERO_MS);
    return () => clearTimeout(reloj);
  }, [riel]);

  const seccion = secciones.find(({ id }) => id === visto?.id);
  const vale = visto !== null && !callado && (seccion?.pendientes ?? 0) > 0 && visto.id !== actual;
  // Cleared during render, so a section that was opened or has nothing left does not reappear by
  // itself if it qualifies again.
  if (visto && !vale) setVisto(null);

  useEffect(() => {
    if (!visto) return;
    const quitar = () => setVisto(null);
    const quitarSiEstorba = () => estorba() && quitar();
    const reloj = setTimeout(quitar, RECORDATORIO_VISIBLE_MS);
    const cambios = new MutationObserver(quitarSiEstorba);
    cambios.observe(document.body, { childList: true, subtree: true });
    document.addEventListener('visibilitychange', quitarSiEstorba);
    // Lo señalado se movió: la lista del riel se desplazó o cambió la ventana.
    document.addEventListener('scroll', quitarSiEsDelRiel, true);
    window.addEventListener('resize', quitar);
    function quitarSiEsDelRiel({ target }: Event) {
      if (riel.current?.contains(target as Node)) quitar();
    }
    return () => {
      clearTimeout(reloj);
      cambios.disconnect();
      document.removeEventListener('visibilitychange', quitarSiEstorba);
      document.removeEventListener('scroll', quitarSiEsDelRiel, true);
      window.removeEventListener('resize', quitar);
    };
  }, [visto, riel]);

  return vale && seccion ? { seccion, altura: visto.altura } : null;
}
