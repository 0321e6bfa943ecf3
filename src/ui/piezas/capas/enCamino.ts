import { useEffect, useLayoutEffect, useRef } from 'react';
import { esperarPantalla, navegacionPendiente } from '../../../state/navegacion/navegacion.ts';

const CADA_MS = 30;
/** Si no llega, lo que la esperaba es de lo que haya. */
const PACIENCIA_MS = 10_000;

let porLlegar = 0;
const esperando: (() => void)[] = [];

/** Mientras `falta`, alguien ya pidió una pantalla o una ventana que todavía no se ve: se va la de antes, o carga. */
export function useEnCamino(falta: boolean): void {
  const yaLlego = useRef(() => {});
  useLayoutEffect(() => {
    if (!falta) return;
    porLlegar++;
    const yaCargo = esperarPantalla();
    yaLlego.current = () => {
      porLlegar--;
      yaCargo();
    };
  }, [falta]);
  // Lo que llega se ve antes de oír al teclado: no termina de llegar hasta que corren sus efectos, y este va con ellos.
  useEffect(() => (falta ? () => yaLlego.current() : undefined), [falta]);
}

/** Lo mismo, para quien abre las pantallas de otros: no les quita el tiempo de dibujarse. Contesta cómo decir que ya llegó. */
export function ponerEnCamino(): () => void {
  porLlegar++;
  return () => void porLlegar--;
}

const vieneAlgo = (): boolean => porLlegar > 0 || navegacionPendiente() !== null;

/** Hace eso en cuanto se ve lo que la persona ya pidió; si no viene nada, en el momento. */
export function cuandoLlegue(hacer: () => void): void {
  if (esperando.length === 0 && !vieneAlgo()) {
    hacer();
    return;
  }
  esperando.push(hacer);
  if (esperando.length === 1) esperar(performance.now() + PACIENCIA_MS);
}

function esperar(limite: number, yaLlego = false): void {
  setTimeout(() => {
    const falta = vieneAlgo() && performance.now() < limite;
    // Una vuelta más: la sección que acaba de llegar apenas va a abrir su ventana.
    if (falta || !yaLlego) esperar(limite, !falta);
    else for (const hacer of esperando.splice(0)) hacer();
  }, CADA_MS);
}
