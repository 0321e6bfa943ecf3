import { useRef, useState } from 'react';
import { useStore } from '../../state/publicar/useStore.tsx';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import type { HojaPorExportar, MediosDeGuardado } from './hojaPorExportar.ts';

/** Guarda un PDF a la vez y dice cómo va. */
export function useGuardado() {
  const tienda = useStore();
  const ultima = useRef<ValorTienda>(tienda);
  ultima.current = tienda;
  const [mensaje, setMensaje] = useState('');
  const [guardando, setGuardando] = useState(false);
  const enCurso = useRef(false);
  const medios: MediosDeGuardado = { avisar: setMensaje, storeActual: () => ultima.current };

  const guardar = async (hoja: HojaPorExportar) => {
    if (enCurso.current) return;
    if (typeof window.app?.reportes?.guardarPDF !== 'function') {
      setMensaje('Guardar el PDF necesita la aplicación de escritorio.');
      return;
    }
    enCurso.current = true;
    setGuardando(true);
    setMensaje('');
    try {
      setMensaje(await hoja.guardar(ultima.current, medios));
    } catch (error) {
      console.error('[exportador] no se pudo guardar:', error);
      setMensaje('No pude guardar el PDF.');
    }
    enCurso.current = false;
    setGuardando(false);
  };
  return { mensaje, setMensaje, guardando, guardar, storeActual: medios.storeActual };
}
