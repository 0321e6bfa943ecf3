import type { Fila } from './filas.ts';
import { procesadorDe, procesoDeLaPagina } from './procesos.ts';

/** Lo que la página trabaja, sin contar lo que le estorbe lo demás que corra en la computadora. */
export default {
  nombre: 'Trabajo del procesador para abrir',
  unidad: 'ms',
  async medir(tienda) {
    let trabajo = 0;
    await tienda.reabrir(async (programa) => {
      trabajo = procesadorDe(await procesoDeLaPagina(programa));
    });
    return trabajo;
  },
} satisfies Fila;
