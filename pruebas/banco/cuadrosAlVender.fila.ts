/*
 * Takes the longest frame of a whole sale, from three scanned codes to payment by keyboard.
 * Getting the counter ready comes before the measure, so opening the till or emptying an old
 * ticket does not count.
 */
import { cuadroMasLargo } from './cuadroMasLargo.ts';
import type { Fila } from './filas.ts';
import { CODIGOS, irAlMostrador, pasarCodigo } from './mostrador.ts';

export default {
  nombre: 'El cuadro más largo al vender',
  unidad: 'ms',
  async medir({ programa }) {
    await irAlMostrador(programa);
    const { pagina } = programa;
    return cuadroMasLargo(programa, async () => {
      for (const codigo of CODIGOS.slice(0, 3)) {
        await pasarCodigo(programa, codigo);
        await pagina.waitForTimeout(500);
      }
      // Abre el cobro, pone el monto exacto y termina.
      for (let enter = 0; enter < 3; enter++) {
        await pagina.keyboard.press('Enter');
        await pagina.waitForTimeout(700);
      }
    });
  },
} satisfies Fila;
