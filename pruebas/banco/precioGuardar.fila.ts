/*
 * Changes the price of one product three times from the inventory table, timing each round from
 * Enter on the save button through hastaVerse. The search is done once, and every round opens the
 * editor again.
 */
import type { Fila } from './filas.ts';
import { CODIGOS, hastaVerse, variasVeces } from './mostrador.ts';

export default {
  nombre: 'De guardar un precio a verlo en Inventario',
  unidad: 'ms',
  async medir({ programa }) {
    const { pagina } = programa;
    const { keyboard } = pagina;
    await pagina.locator('.rail [data-modulo="inventario"]').click();
    await pagina.locator('.inv-tabla tbody').first().waitFor();
    await pagina.locator('.buscador-input').fill(CODIGOS[0]!);
    // Waits for a single match: with more rows, the Editar click below would find several buttons
    // and throw.
    await pagina.getByText(/^1 de /).waitFor();
    return variasVeces(3, async () => {
      await pagina
        .locator('.inv-tabla')
        .getByRole('button', { name: /^Editar/ })
        .click();
      const precio = pagina.getByLabel('Precio al público');
      // Each save needs a real change, so 18 becomes 19.
      await precio.fill(String(Number(await precio.inputValue()) + 1));
      await pagina.getByRole('button', { name: 'Guardar cambios' }).focus();
      await pagina.waitForTimeout(2000);
      const medida = await hastaVerse(programa, { tecla: 'Enter', donde: '.inv-tabla' }, () =>
        keyboard.press('Enter'),
      );
      await pagina.locator('.scrim').waitFor({ state: 'detached' });
      return medida;
    });
  },
} satisfies Fila;
