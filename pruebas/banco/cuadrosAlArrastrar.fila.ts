/*
 * Drags a chart by its title and then by its corner handle on a full sheet, and keeps the worse of
 * the two figures. Both gestures go through jalar, which times only the movement, while enUnaHoja
 * prepares the sheet and leaves it afterwards.
 */
import type { Programa } from '../ayudas/programa.ts';
import type { Fila } from './filas.ts';
import { conDeTodo, enUnaHoja } from './hojaLlena.ts';
import { trabajoMasLargo } from './tareasLargas.ts';

const PASOS = 40;
const ENTRE_PASOS_MS = 16;

export default {
  nombre: 'Procesador del cuadro más largo al mover y estirar una gráfica en una hoja llena',
  unidad: 'ms',
  medir: ({ programa }) =>
    enUnaHoja(programa, conDeTodo, async () => {
      await programa.pagina.locator('.lz-el-grafica .lz-titulo').first().click();
      await programa.pagina.waitForTimeout(1000);
      const mover = await jalar(programa, '.lz-el[data-sel] .lz-titulo', 120, 60);
      const estirar = await jalar(programa, '[data-asa="se"]', 90, 60);
      return Math.max(mover, estirar);
    }),
} satisfies Fila;

async function jalar(programa: Programa, de: string, dx: number, dy: number): Promise<number> {
  const { mouse } = programa.pagina;
  const recuadro = (await programa.pagina.locator(de).boundingBox())!;
  // En su orilla: sobre las letras de un título se escribe.
  const [x, y] = [recuadro.x + recuadro.width - 5, recuadro.y + recuadro.height / 2];
  await mouse.move(x, y);
  await mouse.down();
  const medida = await trabajoMasLargo(programa, async () => {
    // Starting at 1 makes the last step land exactly on the target: with dx 120 each step moves 3
    // pixels, and step 40 reaches x + 120.
    for (let paso = 1; paso <= PASOS; paso++) {
      await mouse.move(x + (dx * paso) / PASOS, y + (dy * paso) / PASOS);
      await programa.pagina.waitForTimeout(ENTRE_PASOS_MS);
    }
  });
  // Released outside the timing, so the work of dropping is not counted; the pause lets it finish
  // before the next drag.
  await mouse.up();
  await programa.pagina.waitForTimeout(1000);
  return medida;
}
