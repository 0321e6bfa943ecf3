import { claveDia } from '../../../base/fechas.ts';
import { nombreDeArchivo } from '../../../base/nombreDeArchivo.ts';
import type { Cliente } from '../../../base/tipos/clientes.ts';
import { estadoDeCuentaReporte } from '../../../reglas/clientes/estadoCuenta.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';

/** El estado de cuenta en un PDF, donde la persona diga. */
export function useGuardarEstadoDeCuenta() {
  const toast = useStore((t) => t.toast);
  const negocio = useStore((t) => t.config.identidad.negocio);

  return async (cliente: Cliente): Promise<void> => {
    const reportes = window.app?.reportes;
    if (typeof reportes?.guardarPDF !== 'function') {
      toast('El PDF se guarda desde la aplicación de escritorio.', 'bad');
      return;
    }
    const ahora = new Date();
    const nombre = nombreDeArchivo(`Estado de cuenta ${cliente.nombre} ${claveDia(ahora)}`, { por: ' ' });
    const guardado = await reportes
      .guardarPDF({ documento: estadoDeCuentaReporte(cliente, { negocio, ahora }), nombre })
      .catch(() => ({ ok: false, codigo: 'ErrorPDF', error: undefined }) as const);
    if (guardado.ok) toast('Estado de cuenta guardado');
    else if (guardado.codigo !== 'Cancelado')
      toast(`No se pudo guardar el PDF${guardado.error ? `: ${guardado.error}` : '.'}`, 'bad');
  };
}
