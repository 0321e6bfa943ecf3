import { movimientoReducido } from '../../state/apariencia/rendimientoVivo.ts';
import { TIEMPOS_DE_GUIA } from '../../state/guia.ts';
import { paginaALaVista } from '../../ui/componentes/comunes/paginaALaVista.ts';

export const esperar = (ms: number): Promise<void> => new Promise((seguir) => setTimeout(seguir, ms));

/** Mira en cada cuadro hasta que haya algo, o hasta que se acabe el plazo. */
function esperarQue<T>(mirar: () => T | null, plazo: number): Promise<T | null> {
  const limite = performance.now() + plazo;
  return new Promise((seguir) => {
    const intentar = () => {
      const visto = mirar();
      if (visto || performance.now() >= limite) seguir(visto);
      else requestAnimationFrame(intentar);
    };
    intentar();
  });
}

/** El primero que se vea: un botón escondido no se puede enseñar. */
export const esperarElemento = (
  selector: string,
  plazo = TIEMPOS_DE_GUIA.elemento,
): Promise<HTMLElement | null> =>
  esperarQue(
    () =>
      [...document.querySelectorAll<HTMLElement>(selector)].find((e) => e.getClientRects().length > 0) ??
      null,
    plazo,
  );

/** Lo que cuesta dibujar aparta su lugar y llega después: señalarlo vacío no enseña nada. */
export const esperarContenido = (elemento: Element): Promise<true | null> =>
  esperarQue(() => !elemento.querySelector(':scope > [data-cargando]') || null, TIEMPOS_DE_GUIA.pagina);

export const esperarPagina = (modulo: string): Promise<true | null> =>
  esperarQue(() => paginaALaVista(modulo) || null, TIEMPOS_DE_GUIA.pagina);

export const cuantasVentanas = (): number => document.querySelectorAll('.scrim').length;

export const esperarVentanaNueva = (antes: number): Promise<true | null> =>
  esperarQue(() => (cuantasVentanas() > antes ? true : null), TIEMPOS_DE_GUIA.ventana);

/** Lo trae a la vista si no se ve entero; de lo que no cabe, el principio. */
export function asomar(elemento: Element): void {
  const { top, bottom, height } = elemento.getBoundingClientRect();
  if (top >= 40 && bottom <= innerHeight - 8) return;
  elemento.scrollIntoView({
    block: height > innerHeight - 160 ? 'start' : 'center',
    behavior: movimientoReducido() ? 'instant' : 'smooth',
  });
}
