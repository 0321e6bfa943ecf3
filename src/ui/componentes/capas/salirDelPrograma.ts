import { useSyncExternalStore } from 'react';
import { deArriba, type EnLaPila, suscribirPila, useEnLaPila } from './pilaDeCapas.ts';

const hayAlgoAMedias = (): boolean => deArriba('alSalir') !== undefined;

/** Hay algo que se perdería al salir ahora. */
export const useAlgoAMedias = (): boolean => useSyncExternalStore(suscribirPila, hayAlgoAMedias);

/** Cierra la ventana del programa. Si se perdería algo, decide quien lo tiene. */
export function salirDelPrograma(cerrar: () => void): void {
  const alSalir = deArriba('alSalir');
  if (alSalir) alSalir(cerrar);
  else cerrar();
}

/** Mientras `activo`, la equis del programa pregunta antes: queda junto a la de cada ventana, y se confunden. */
export const useAntesDeSalir = (activo: boolean, alSalir: NonNullable<EnLaPila['alSalir']>): void =>
  useEnLaPila(activo, { alSalir });
