/*
 * Types three words at the counter and times each letter separately, from its key press until the
 * title quotes it.
 */
import type { Fila } from './filas.ts';
import { hastaVerse, irAlMostrador, variasVeces } from './mostrador.ts';

const PALABRAS = ['coca', 'leche', 'galle'];

export default {
  nombre: 'De teclear a ver los resultados',
  unidad: 'ms',
  async medir({ programa }) {
    await irAlMostrador(programa);
    const { keyboard } = programa.pagina;
    return variasVeces(PALABRAS.length, async (vez) => {
      const palabra = PALABRAS[vez]!;
      const medida = await variasVeces(palabra.length, async (letra) => {
        await programa.pagina.waitForTimeout(200);
        // For "coca" the awaited texts are “c”, “co”, “coc” and “coca”, so results left from the
        // previous letter cannot end the timing early.
        const texto = `“${palabra.slice(0, letra + 1)}”`;
        return hastaVerse(programa, { tecla: palabra[letra]!, donde: '.pos-titulo', texto }, () =>
          keyboard.press(palabra[letra]!),
        );
      });
      await keyboard.press('Escape');
      return medida;
    });
  },
} satisfies Fila;
