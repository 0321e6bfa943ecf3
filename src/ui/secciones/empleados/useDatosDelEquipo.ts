import type { DatosDeBitacora } from '../../../reglas/accesos/bitacoraDePersona.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';

/** De dónde sale lo que hizo cada quien. Es el mismo objeto hasta que algo de eso cambia. */
export const useDatosDelEquipo = (): DatosDeBitacora =>
  useStore((t) => ({
    ventas: t.ventas,
    cortes: t.cortes,
    movsCaja: t.movsCaja,
    devoluciones: t.devoluciones,
    cancelaciones: t.cancelaciones,
    sesiones: t.sesiones,
    caja: t.caja,
    mermas: t.mermas,
    historialCambios: t.historialCambios,
    movimientos: t.movimientos,
  }));
