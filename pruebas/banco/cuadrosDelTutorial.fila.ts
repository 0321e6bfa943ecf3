import type { Fila } from './filas.ts';
import { irAlMostrador } from './mostrador.ts';
import { trabajoMasLargo } from './tareasLargas.ts';

export default {
  nombre: 'Procesador del cuadro más largo mientras un tutorial mueve su luz',
  unidad: 'ms',
  async medir({ programa }) {
    await irAlMostrador(programa);
    const { pagina } = programa;
    await pagina.locator('.tut-boton').click();
    await pagina.locator('.tut-barra').waitFor();
    // En el primer paso y el segundo la luz va del catálogo al ticket y de botón en botón, sin apretar nada.
    const medida = await trabajoMasLargo(programa, () => pagina.waitForTimeout(16_000));
    await pagina.keyboard.press('Escape');
    await pagina.locator('.tut-barra').waitFor({ state: 'detached' });
    return medida;
  },
} satisfies Fila;
