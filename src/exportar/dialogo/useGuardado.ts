/*
 * Runs a save from start to end and keeps its message, its busy state and the way to stop it. The
 * sheet does the actual saving and returns the closing words; this hook wraps it with the guard,
 * the listener and the cleanup.
 */
import { useRef, useState } from 'react';
import { puedeGuardarPDF } from '../../state/guardarPDF.ts';
import { useTiendaAhora } from '../../state/publicar/useStore.tsx';
import type { HojaPorExportar, MediosDeGuardado } from './hojaPorExportar.ts';

/** Guarda un PDF a la vez y dice cómo va. */
export function useGuardado() {
  const storeActual = useTiendaAhora();
  const [mensaje, setMensaje] = useState('');
  const [guardando, setGuardando] = useState(false);
  const [componiendo, setComponiendo] = useState(false);
  // A ref because it changes at once: `guardando` is not seen until the next render, so two quick
  // clicks would both get through.
  const enCurso = useRef(false);
  const medios: MediosDeGuardado = { avisar: setMensaje, storeActual };

  const guardar = async (hoja: HojaPorExportar) => {
    if (enCurso.current) return;
    if (!puedeGuardarPDF()) {
      setMensaje('Guardar el PDF necesita la aplicación de escritorio.');
      return;
    }
    enCurso.current = true;
    setGuardando(true);
    setMensaje('');
    const { reportes } = window.app!;
    const dejarDeOir = reportes.alComponer?.(() => {
      setComponiendo(true);
      setMensaje('Componiendo la hoja…');
    });
    // A failure ends as a message, so the cleanup below runs in both cases. A cancelled save
    // returns an empty string and leaves the line blank.
    try {
      setMensaje(await hoja.guardar(storeActual(), medios));
    } catch (error) {
      console.error('[exportador] no se pudo guardar:', error);
      setMensaje('No pude guardar el PDF.');
    }
    dejarDeOir?.();
    enCurso.current = false;
    setComponiendo(false);
    setGuardando(false);
  };
  /** Null cuando no hay qué detener. */
  const detener = componiendo ? () => window.app?.reportes.detener?.() : null;
  return { mensaje, setMensaje, guardando, guardar, detener, storeActual };
}
