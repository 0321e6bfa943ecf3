import type { Fila } from './filas.ts';
import { trabajoMasLargo } from './tareasLargas.ts';

export default {
  nombre: 'Lo más que se traba mientras llega el resto',
  unidad: 'ms',
  async medir(tienda) {
    let mayor = 0;
    await tienda.reabrir(async (programa) => {
      mayor = await trabajoMasLargo(programa, () => tienda.completa(programa));
    });
    return mayor;
  },
} satisfies Fila;
