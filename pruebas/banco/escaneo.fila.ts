/*
 * Takes the median of nine scans, each timed from the Enter that ends the code until the text of
 * the total has changed and been painted.
 */
import type { Fila } from './filas.ts';
import { CODIGOS, hastaVerse, irAlMostrador, pasarCodigo, variasVeces } from './mostrador.ts';

export default {
  nombre: 'De escanear al renglón pintado',
  unidad: 'ms',
  async medir({ programa }) {
    await irAlMostrador(programa);
    return variasVeces(9, async (vez) => {
      await programa.pagina.waitForTimeout(400);
      return hastaVerse(programa, { tecla: 'Enter', donde: '.venta-total' }, () =>
        pasarCodigo(programa, CODIGOS[vez % CODIGOS.length]!),
      );
    });
  },
} satisfies Fila;
