import { estadoTutorial } from '../../state/tutorial/tutorial.ts';

/** Las pausas de un tutorial, y lo que no salió como decía su guion. */

declare global {
  /** Un recorrido entero en segundos, para revisarlo. */
  var __TARVI_TUT_RAPIDO: boolean | undefined;
  var __tutFallas: { tutorial: string | null; paso: number; que: string }[] | undefined;
}

export const modoRapido = (): boolean => globalThis.__TARVI_TUT_RAPIDO === true;

const PAUSA_RAPIDA_MS = 30;

/** Lo que tarda la pantalla en acomodarse: nadie lo acorta. */
export const esperarDeVerdad = (ms: number): Promise<void> => new Promise((listo) => setTimeout(listo, ms));

/** Las pausas de la mano: quien termina un tutorial no las espera. */
const pausas = new Set<() => void>();

export const esperarMs = (ms: number): Promise<void> =>
  new Promise((listo) => {
    const acabar = () => {
      clearTimeout(reloj);
      pausas.delete(acabar);
      listo();
    };
    const reloj = setTimeout(acabar, modoRapido() ? Math.min(ms, PAUSA_RAPIDA_MS) : ms);
    pausas.add(acabar);
  });

export const cortarPausas = (): void => {
  for (const acabar of [...pausas]) acabar();
};

/** Una falla nunca detiene el recorrido. */
export function anotarFalla(que: string): void {
  const { id: tutorial, paso } = estadoTutorial();
  globalThis.__tutFallas ??= [];
  globalThis.__tutFallas.push({ tutorial, paso: paso + 1, que });
  if (!modoRapido()) console.warn(`[tutorial ${tutorial}] paso ${paso + 1}: ${que}`);
}
