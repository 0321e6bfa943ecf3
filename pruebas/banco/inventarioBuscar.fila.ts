/*
 * Takes the median of three letters typed in the Inventario search box, each timed until the
 * product count is painted with a new text.
 */
import type { Fila } from './filas.ts';
import { hastaVerse, variasVeces } from './mostrador.ts';

const LETRAS = ['z', 'j', 'q'];

export default {
  nombre: 'De teclear en Inventario a ver los productos',
  unidad: 'ms',
  async medir({ programa }) {
    const { pagina } = programa;
    await pagina.locator('.rail [data-modulo="inventario"]').click();
    await pagina.locator('.inv-tabla tbody').first().waitFor();
    await pagina.locator('.buscador-input').focus();
    return variasVeces(LETRAS.length, async (vez) => {
      await pagina.waitForTimeout(2000);
      const letra = LETRAS[vez]!;
      // The count must really change: a letter that leaves the same text makes hastaVerse fail
      // after 20 seconds.
      const medida = await hastaVerse(programa, { tecla: letra, donde: '.barra-lista-cuenta' }, () =>
        pagina.keyboard.press(letra),
      );
      await pagina.keyboard.press('Escape');
      return medida;
    });
  },
} satisfies Fila;
