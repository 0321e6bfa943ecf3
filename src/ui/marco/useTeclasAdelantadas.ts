import { useEffect } from 'react';
import { navegacionPendiente, suscribirNavegacion } from '../../state/navegacion/navegacion.ts';
import { cuidarTeclas } from '../piezas/capas/teclasAdelantadas.ts';

/** Se pidió una ventana, con una tecla o con un botón de otra sección: lo que se teclee ya es para ella. */
export const useTeclasAdelantadas = () =>
  useEffect(() => {
    let atendida = 0;
    return suscribirNavegacion(() => {
      const pedida = navegacionPendiente();
      if (!pedida || pedida.nonce === atendida || !('accion' in pedida)) return;
      atendida = pedida.nonce;
      // No abre nada: el ticket que vuelve ya se puede cobrar.
      if (pedida.accion !== 'espera') cuidarTeclas()();
    });
  }, []);
