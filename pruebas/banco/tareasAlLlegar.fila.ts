import type { Fila } from './filas.ts';
import { tareasLargas } from './tareasLargas.ts';

export default {
  nombre: 'Tareas de más de 50 ms mientras llega el resto',
  unidad: 'tareas',
  async medir(tienda) {
    let largas = 0;
    await tienda.reabrir(async (programa) => {
      largas = await tareasLargas(programa, () => tienda.completa(programa));
    });
    return largas;
  },
} satisfies Fila;
