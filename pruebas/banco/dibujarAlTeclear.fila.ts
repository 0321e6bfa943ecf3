/*
 * Counts the components drawn again during the second that follows one typed letter.
 */
import { contarDibujados } from './dibujados.ts';
import type { Fila } from './filas.ts';
import { irAlMostrador } from './mostrador.ts';

export default {
  nombre: 'Lo que vuelve a dibujar una letra en el buscador',
  unidad: 'componentes',
  async medir({ programa }) {
    await irAlMostrador(programa);
    const { keyboard } = programa.pagina;
    const dibujados = await contarDibujados(programa, async () => {
      await keyboard.press('c');
      await programa.pagina.waitForTimeout(1000);
    });
    // Escape comes after the count has closed, so undoing the letter adds nothing to it.
    await keyboard.press('Escape');
    return dibujados;
  },
} satisfies Fila;
