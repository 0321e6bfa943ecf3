import '../teclado/teclado.ts';
import { useEnLaPila } from './pilaDeCapas.ts';

/** Mientras `activo`, Escape es de esto, hasta que algo más se abra encima. */
export const useEscape = (activo: boolean, alEscapar: () => void): void => useEnLaPila(activo, { alEscapar });
