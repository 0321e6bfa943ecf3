import type { Fila } from './filas.ts';
import { trabajoMasLargo } from './tareasLargas.ts';

/** Mal escritas se comparan con todas las palabras de la tienda; las cortas están en miles de productos. */
const BUSQUEDAS = ['vascula', 'galletas chokolate', 'co'];
const ENTRE_LETRAS_MS = 180;

export default {
  nombre: 'Lo más que se traba al teclear en el buscador de arriba',
  unidad: 'ms',
  async medir({ programa }) {
    const { pagina } = programa;
    return trabajoMasLargo(programa, async () => {
      for (const texto of BUSQUEDAS) {
        await pagina.keyboard.press('Control+K');
        await pagina.keyboard.type(texto, { delay: ENTRE_LETRAS_MS });
        await pagina.waitForTimeout(500);
        await pagina.keyboard.press('Escape');
        await pagina.keyboard.press('Escape');
      }
    });
  },
} satisfies Fila;
