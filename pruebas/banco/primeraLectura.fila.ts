import type { Fila } from './filas.ts';
import { aparezca, CODIGOS, hastaVerse, pasarCodigo } from './mostrador.ts';

const codigo = CODIGOS[0]!;

/** Lo que espera el primer cliente del día. */
export default {
  nombre: 'Del arranque al primer código en el ticket',
  unidad: 'ms',
  async medir(tienda) {
    let enElMostrador = 0;
    const alAbrir = await tienda.reabrir(async (programa) => {
      const inicio = performance.now();
      const { pagina } = programa;
      await pagina.keyboard.press('1');
      // La primera vez la caja está cerrada; abrirla no es parte de lo que se espera.
      await aparezca(programa, '.pos-caja-cerrada, .buscador-input');
      enElMostrador = performance.now() - inicio;
      if (await pagina.locator('.pos-caja-cerrada').isVisible()) {
        await pagina.getByRole('button', { name: 'Abrir caja' }).click();
        await pagina.getByRole('button', { name: /^Abrir con/ }).click();
        await pagina.locator('.buscador-input').waitFor();
      }
      enElMostrador += await hastaVerse(programa, { tecla: 'Enter', donde: '.venta-total' }, () =>
        pasarCodigo(programa, codigo),
      );
    });
    return alAbrir + enElMostrador;
  },
} satisfies Fila;
