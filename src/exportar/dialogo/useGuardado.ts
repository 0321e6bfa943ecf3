import { useRef, useState } from 'react';
import { puedeGuardarPDF } from '../../state/guardarPDF.ts';
import { useTiendaAhora } from '../../state/publicar/useStore.tsx';
import type { HojaPorExportar, MediosDeGuardado } from './hojaPorExportar.ts';

/** Guarda un PDF a la vez y dice cómo va. */
export function useGuardado() {
  const storeActual = useTiendaAhora();
  const [mensaje, setMensaje] = useState('');
  const [guardando, setGuardando] = useState(false);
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
    try {
      setMensaje(await hoja.guardar(storeActual(), medios));
    } catch (error) {
      console.error('[exportador] no se pudo guardar:', error);
      setMensaje('No pude guardar el PDF.');
    }
    enCurso.current = false;
    setGuardando(false);
  };
  return { mensaje, setMensaje, guardando, guardar, storeActual };
}
