import { type RefObject, useEffect } from 'react';
import { hayFocoEnCamino } from '../../componentes/capas/focoEnCamino.ts';
import { capaDeArriba } from '../../componentes/capas/pilaDeCapas.ts';
import { esCampoEditable } from '../../componentes/comunes/campos.ts';
import { oirTeclas } from '../../componentes/teclado/teclado.ts';
import { PACIENCIA_CON_TAB_MS, RONDA_DE_FOCO_MS } from './mostrador.datos.ts';
import { tieneTeclasPropias } from './teclas.ts';

/** El cursor vuelve solo al buscador: quien cobra teclea o escanea sin buscar dónde. */
export function useFocoEnBuscador(buscador: RefObject<HTMLInputElement | null>, activo: boolean): void {
  useEffect(() => {
    if (!activo) return;
    let ultimoTab = Number.NEGATIVE_INFINITY;
    const alTeclear = ({ key, timeStamp }: KeyboardEvent) => {
      if (key === 'Tab') ultimoTab = timeStamp;
      // Lo que se teclea enseguida de cerrar un menú ya busca.
      if (/^[\p{L}\d]$/u.test(key)) volver();
    };
    /** Sin ratón se va de botón en botón: quitarle el lugar a quien va a medio camino lo dejaría sin llegar. */
    const vaEnCamino = () => performance.now() - ultimoTab < PACIENCIA_CON_TAB_MS;

    const volver = () => {
      if (vaEnCamino() || hayFocoEnCamino()) return;
      const enfocado = document.activeElement;
      if (enfocado === buscador.current || esCampoEditable(enfocado)) return;
      if (tieneTeclasPropias(enfocado) || capaDeArriba()) return;
      buscador.current?.focus({ preventScroll: true });
    };
    volver();
    const ronda = setInterval(volver, RONDA_DE_FOCO_MS);
    // Tras tocar un botón no se espera a la ronda: lo siguiente suele ser un código.
    const alTocar = () => {
      ultimoTab = Number.NEGATIVE_INFINITY;
      setTimeout(volver);
    };
    document.addEventListener('click', alTocar);
    const dejarDeOir = oirTeclas('todas', alTeclear);
    return () => {
      clearInterval(ronda);
      document.removeEventListener('click', alTocar);
      dejarDeOir();
    };
  }, [activo, buscador]);
}
