/*
 * Moves and stretches one box past its limits to pin down which edge stays still and where each
 * size stops.
 */
import { expect, it } from 'vitest';
import { type Asa, moverRecuadro } from './moverRecuadro.ts';

const RECUADRO = { x: 10, y: 5, w: 20, h: 10 };

// With a 72-column sheet, x 10 + 100 is cut to 72 - 20 = 52. From the left, the right edge 30 less
// the minimum width 6 gives x 24.
it.each<[string, [dx: number, dy: number, asa?: Asa], [x: number, y: number, w: number, h: number]]>([
  ['se mueve sin salirse por la derecha', [100, -100], [52, 0, 20, 10]],
  ['se estira a lo más ancho y no se corre', [100, 0, 'e'], [0, 5, 72, 10]],
  ['por la izquierda, su orilla derecha se queda', [-100, 0, 'w'], [0, 5, 30, 10]],
  ['por la izquierda no se encoge de más', [100, 0, 'w'], [24, 5, 6, 10]],
  ['por arriba, su orilla de abajo se queda', [0, -100, 'n'], [10, 0, 20, 15]],
  ['por arriba no se encoge de más', [0, 100, 'n'], [10, 12, 20, 3]],
  ['por la esquina, de los dos lados', [2, 3, 'se'], [10, 5, 22, 13]],
])('%s', (_, [dx, dy, asa], [x, y, w, h]) => {
  expect(moverRecuadro(RECUADRO, dx, dy, asa)).toEqual({ x, y, w, h });
});
