/*
 * Starts from an empty sheet and takes the longest stretch of work while a single button fills it.
 */
import type { Fila } from './filas.ts';
import { enUnaHoja } from './hojaLlena.ts';
import { trabajoMasLargo } from './tareasLargas.ts';

const HASTA_DIBUJAR_MS = 6000;

export default {
  nombre: 'Procesador del cuadro más largo al poner todo de una vez en una hoja',
  unidad: 'ms',
  medir: ({ programa }) =>
    enUnaHoja(
      programa,
      () => [],
      async () => {
        const { pagina } = programa;
        await pagina.getByRole('button', { name: '✦ Rápido' }).click();
        // The first button is pressed before timing starts, so only the second click and the six
        // seconds after it count.
        return trabajoMasLargo(programa, async () => {
          await pagina.getByRole('button', { name: 'Todo de una vez' }).click();
          await pagina.waitForTimeout(HASTA_DIBUJAR_MS);
        });
      },
    ),
} satisfies Fila;
