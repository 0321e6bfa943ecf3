/*
 * Counts the components drawn again by the second code of a ticket, once the first has settled.
 */
import { contarDibujados } from './dibujados.ts';
import type { Fila } from './filas.ts';
import { CODIGOS, irAlMostrador, pasarCodigo } from './mostrador.ts';

export default {
  nombre: 'Lo que vuelve a dibujar un código escaneado',
  unidad: 'componentes',
  async medir({ programa }) {
    await irAlMostrador(programa);
    // El primer renglón además llena un ticket vacío.
    await pasarCodigo(programa, CODIGOS[0]!);
    // Whatever the first code is still drawing must end before counting starts, or it would be
    // added in.
    await programa.pagina.waitForTimeout(3000);
    return contarDibujados(programa, async () => {
      await pasarCodigo(programa, CODIGOS[1]!);
      await programa.pagina.waitForTimeout(1000);
    });
  },
} satisfies Fila;
