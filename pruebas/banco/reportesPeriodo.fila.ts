/*
 * Times switching the reports period to the last 7 days, with the menu already open and the option
 * focused.
 */
import type { Fila } from './filas.ts';
import { hastaVerse } from './mostrador.ts';

export default {
  nombre: 'De pedir los últimos 7 días a ver sus cifras',
  unidad: 'ms',
  async medir({ programa }) {
    const { pagina } = programa;
    // Passing through another section first means reports is entered anew, even if it was already
    // showing.
    await pagina.locator('.rail [data-modulo="sucursales"]').click();
    await pagina.locator('.rail [data-modulo="reportes"]').click();
    await pagina.locator('.rp-cifras').waitFor();
    await pagina.waitForTimeout(2000);
    await pagina
      .locator('.rp-franja')
      .getByRole('button', { name: /^Periodo/ })
      .click();
    await pagina.getByRole('button', { name: 'Últimos 7 días' }).focus();
    return hastaVerse(programa, { tecla: 'Enter', donde: '.rp-cifras' }, () =>
      pagina.keyboard.press('Enter'),
    );
  },
} satisfies Fila;
