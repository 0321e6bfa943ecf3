/*
 * Scans one item, then five times measures from Enter until the payment total shows, pressing
 * Escape after each round so the next Enter starts from the ticket again.
 */
import type { Fila } from './filas.ts';
import { CODIGOS, hastaVerse, irAlMostrador, pasarCodigo, variasVeces } from './mostrador.ts';

export default {
  nombre: 'De Enter a ver el cobro',
  unidad: 'ms',
  async medir({ programa }) {
    await irAlMostrador(programa);
    const { pagina } = programa;
    await pasarCodigo(programa, CODIGOS[0]!);
    return variasVeces(5, async () => {
      await pagina.waitForTimeout(700);
      const medida = await hastaVerse(programa, { tecla: 'Enter', donde: '.pago-total' }, () =>
        pagina.keyboard.press('Enter'),
      );
      await pagina.waitForTimeout(700);
      await pagina.keyboard.press('Escape');
      return medida;
    });
  },
} satisfies Fila;
