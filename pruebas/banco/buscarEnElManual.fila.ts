/*
 * Measures the longest stretch of work while a misspelled search is typed into the manual and one
 * topic is then opened.
 */
import type { Fila } from './filas.ts';
import { trabajoMasLargo } from './tareasLargas.ts';

const ENTRE_LETRAS_MS = 180;

export default {
  nombre: 'Lo más que se traba al buscar en el Manual y abrir su tema más grande',
  unidad: 'ms',
  async medir({ programa }) {
    const { pagina } = programa;
    await pagina.locator('.rail [data-modulo="manual"]').click();
    await pagina.locator('.manual').waitFor();
    // Opening the manual and this pause come before the measured callback, so the work of loading
    // it stays out of the figure.
    await pagina.waitForTimeout(2000);
    return trabajoMasLargo(programa, async () => {
      await pagina.getByLabel('Buscar en el Manual').pressSequentially('cobrar kon tarjeta', {
        delay: ENTRE_LETRAS_MS,
      });
      await pagina.keyboard.press('Escape');
      await pagina.locator('.manual-tema', { hasText: 'Ventas y cobro' }).click();
      await pagina.waitForTimeout(1500);
    });
  },
} satisfies Fila;
