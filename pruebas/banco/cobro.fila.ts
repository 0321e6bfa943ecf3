/*
 * Rings up five items and pays for them in each of three rounds, timing only the last Enter, until
 * the ticket count is back to 0 productos.
 */
import type { Fila } from './filas.ts';
import { CODIGOS, hastaVerse, irAlMostrador, pasarCodigo, variasVeces } from './mostrador.ts';

export default {
  nombre: 'De terminar una compra al siguiente ticket',
  unidad: 'ms',
  async medir({ programa }) {
    await irAlMostrador(programa);
    const { pagina } = programa;
    return variasVeces(3, async (vez) => {
      for (let i = 0; i < 5; i++) {
        // Round 1 asks for positions 5 to 9; the remainder wraps them to the start when CODIGOS is
        // shorter.
        await pasarCodigo(programa, CODIGOS[(vez * 5 + i) % CODIGOS.length]!);
        await pagina.waitForTimeout(400);
      }
      await pagina.keyboard.press('Enter');
      await pagina.locator('.pago').waitFor();
      await pagina.waitForTimeout(500);
      await pagina.keyboard.press('Enter');
      await pagina.waitForTimeout(500);
      return hastaVerse(programa, { tecla: 'Enter', donde: '.tk-cuantos', texto: '0 productos' }, () =>
        pagina.keyboard.press('Enter'),
      );
    });
  },
} satisfies Fila;
