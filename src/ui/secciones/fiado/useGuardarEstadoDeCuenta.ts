/*
 * Turns a client's account into a PDF report, has it saved and tells the person how it went.
 * `guardando` is true while the save is pending, so the caller can show it.
 */
import { useState } from 'react';
import { claveDia } from '../../../base/fechas.ts';
import { nombreDeArchivo } from '../../../base/nombreDeArchivo.ts';
import type { Cliente } from '../../../base/tipos/clientes.ts';
import { estadoDeCuentaReporte } from '../../../reglas/clientes/estadoCuenta.ts';
import { guardarPDF } from '../../../state/guardarPDF.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';

/** El estado de cuenta en un PDF, donde la persona diga. */
export function useGuardarEstadoDeCuenta() {
  const [guardando, setGuardando] = useState(false);
  const toast = useStore((t) => t.toast);
  const negocio = useStore((t) => t.config.identidad.negocio);

  const guardar = async (cliente: Cliente): Promise<void> => {
    // One moment serves both the file name and the report, so the two agree even if midnight
    // passes in between.
    const ahora = new Date();
    const nombre = nombreDeArchivo(`Estado de cuenta ${cliente.nombre} ${claveDia(ahora)}`, { por: ' ' });
    const documento = estadoDeCuentaReporte(cliente, { negocio, ahora });
    setGuardando(true);
    const guardado = await guardarPDF({ documento, nombre });
    setGuardando(false);
    // Success and two kinds of failure have their own notice; any other code ends quietly.
    if (guardado.ok) toast('Estado de cuenta guardado');
    else if (guardado.codigo === 'SinPuente')
      toast('El PDF se guarda desde la aplicación de escritorio.', 'bad');
    else if (guardado.codigo === 'Fallo') toast(`No se pudo guardar el PDF${guardado.motivo}`, 'bad');
  };
  return { guardar, guardando };
}
