import type { Fila } from './filas.ts';
import { CODIGOS, hastaVerse, irAlMostrador, pasarCodigo, variasVeces } from './mostrador.ts';

/** Cuando la base de datos más trabaja: recién abierta la tienda, con meses de historia en camino. */
export default {
  nombre: 'De pasar un código a verlo, con la tienda llegando',
  unidad: 'ms',
  async medir(tienda) {
    let mediana = 0;
    await tienda.reabrir(async (programa) => {
      await irAlMostrador(programa);
      mediana = await variasVeces(9, async (vez) => {
        await programa.pagina.waitForTimeout(700);
        return hastaVerse(programa, { tecla: 'Enter', donde: '.tk-cuantos' }, () =>
          pasarCodigo(programa, CODIGOS[vez % CODIGOS.length]!),
        );
      });
    });
    return mediana;
  },
} satisfies Fila;
