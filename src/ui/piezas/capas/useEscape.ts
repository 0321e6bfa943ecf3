import { deArriba, useEnLaPila } from './pilaDeCapas.ts';

window.addEventListener('keydown', (evento) => {
  // Una tecla sostenida no se lleva todas las ventanas.
  if (evento.key !== 'Escape' || evento.defaultPrevented || evento.repeat || evento.isComposing) return;
  const escapar = deArriba('alEscapar');
  if (!escapar) return;
  evento.preventDefault();
  escapar();
});

/** Mientras `activo`, Escape es de esto, hasta que algo más se abra encima. */
export const useEscape = (activo: boolean, alEscapar: () => void): void => useEnLaPila(activo, { alEscapar });
