/*
 * Takes the longest frame while a phrase is typed in the search box and a topic is then opened.
 * Reaching the section and letting it settle stay outside the measure.
 */
import { cuadroMasLargo } from './cuadroMasLargo.ts';
import type { Fila } from './filas.ts';

const ENTRE_LETRAS_MS = 180;

export default {
  nombre: 'El cuadro más largo al buscar en el Manual y abrir su tema más grande',
  unidad: 'ms',
  async medir({ programa }) {
    const { pagina } = programa;
    await pagina.locator('.rail [data-modulo="manual"]').click();
    await pagina.locator('.manual').waitFor();
    await pagina.waitForTimeout(2000);
    return cuadroMasLargo(programa, async () => {
      // Typed key by key so the page can work between letters: 18 characters at 180 ms take about
      // 3.2 seconds.
      await pagina.getByLabel('Buscar en el Manual').pressSequentially('cobrar kon tarjeta', {
        delay: ENTRE_LETRAS_MS,
      });
      await pagina.keyboard.press('Escape');
      await pagina.locator('.manual-tema', { hasText: 'Ventas y cobro' }).click();
      await pagina.waitForTimeout(1500);
    });
  },
} satisfies Fila;
