/*
 * Takes the median of three price changes on one product, from pressing Enter on the save button
 * until the label in the table changes.
 */
import type { Fila } from './filas.ts';
import { CODIGOS, hastaVerse, variasVeces } from './mostrador.ts';

export default {
  nombre: 'De guardar un precio a verlo en Inventario',
  unidad: 'ms',
  async medir({ programa }) {
    const { pagina } = programa;
    await pagina.locator('.rail [data-modulo="inventario"]').click();
    await pagina.locator('.inv-tabla tbody').first().waitFor();
    // Filtering by a code narrows the table, because the Editar click below fails if several
    // buttons match.
    await pagina.locator('.buscador-input').fill(CODIGOS[0]!);
    const medida = await variasVeces(3, async () => {
      await pagina.waitForTimeout(1500);
      await pagina.locator('.inv-tabla').getByRole('button', { name: 'Editar' }).click();
      // A random price from 20 up to 30, cut to five characters such as 23.47, so it rarely
      // repeats the previous one.
      await pagina.getByLabel('Precio al público').fill(String(20 + Math.random() * 10).slice(0, 5));
      const guardar = pagina.getByRole('button', { name: 'Guardar cambios' });
      await pagina.waitForTimeout(1500);
      await guardar.focus();
      return hastaVerse(programa, { tecla: 'Enter', donde: '.inv-tabla tbody .rotulo' }, () =>
        pagina.keyboard.press('Enter'),
      );
    });
    await pagina.locator('.buscador-input').fill('');
    return medida;
  },
} satisfies Fila;
