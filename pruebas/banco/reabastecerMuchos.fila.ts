/*
 * Opens restocking from the inventory section, selects MAX_SELECCION products and times from Enter
 * on the continue button until .lote shows. The window is closed before the figure is returned.
 */
import { MAX_SELECCION } from '../../src/reglas/productos/seleccion.ts';
import type { Fila } from './filas.ts';
import { hastaVerse } from './mostrador.ts';

export default {
  nombre: `De elegir ${MAX_SELECCION} productos a reabastecerlos`,
  unidad: 'ms',
  async medir({ programa }) {
    const { pagina } = programa;
    await pagina.locator('.rail [data-modulo="inventario"]').click();
    await pagina.locator('.inv-tabla tbody').first().waitFor();
    await pagina.getByRole('button', { name: 'Reabastecer' }).first().click();
    await pagina.getByRole('switch', { name: 'Seleccionar varios productos' }).click();
    await pagina.getByRole('button', { name: /^Seleccionar los/ }).click();
    // Name and label both take the count from MAX_SELECCION, so they follow the limit if it
    // changes. Focusing beforehand keeps the button lookup out of the timing.
    await pagina.getByRole('button', { name: `Continuar, ${MAX_SELECCION} seleccionados` }).focus();
    await pagina.waitForTimeout(1500);
    const medida = await hastaVerse(programa, { tecla: 'Enter', donde: '.lote' }, () =>
      pagina.keyboard.press('Enter'),
    );
    await pagina.keyboard.press('Escape');
    await pagina.locator('.scrim').waitFor({ state: 'detached' });
    return medida;
  },
} satisfies Fila;
