/*
 * Selects 200 products in the inventory section and times from Enter on the continue button until
 * .lote shows, then closes that window before handing back the figure.
 */
import type { Fila } from './filas.ts';
import { hastaVerse } from './mostrador.ts';

export default {
  nombre: 'De juntar 200 productos en Inventario a ver su pedido',
  unidad: 'ms',
  async medir({ programa }) {
    const { pagina } = programa;
    const { keyboard } = pagina;
    await pagina.locator('.rail [data-modulo="inventario"]').click();
    await pagina.locator('.inv-tabla tbody').first().waitFor();
    await keyboard.press('F3');
    await pagina.getByLabel('Seleccionar varios productos').press('Space');
    await pagina.getByRole('button', { name: /^Seleccionar los/ }).click();
    // The name has to start with 200, so a smaller selection fails here instead of giving a
    // quicker time.
    await pagina.getByRole('button', { name: /^Continuar, 200/ }).focus();
    await pagina.waitForTimeout(2000);
    const medida = await hastaVerse(programa, { tecla: 'Enter', donde: '.lote' }, () =>
      keyboard.press('Enter'),
    );
    await keyboard.press('Escape');
    await pagina.locator('.scrim').waitFor({ state: 'detached' });
    return medida;
  },
} satisfies Fila;
