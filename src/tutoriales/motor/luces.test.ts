/*
 * Checks which of its two places the tutorial bar chooses for a lit rectangle, starting from below
 * and from above.
 */
import { beforeAll, expect, it } from 'vitest';
import { convieneArriba } from './luces.ts';

// With this height the bar ends at 132 when above and starts at 630 when below.
beforeAll(() => {
  document.body.innerHTML = '<div class="tut-barra"></div>';
  Object.defineProperty(document.querySelector('.tut-barra'), 'offsetHeight', { value: 120 });
});

/** En una ventana de 1024 × 768, pegado a la derecha. */
it.each([
  ['un botón de su esquina', 700, 40, true, true],
  ['algo de más arriba', 200, 100, false, false],
  ['una lista que no llega hasta arriba', 200, 500, true, true],
  ['una ventana de arriba abajo', 20, 730, false, true],
])('con %s alumbrado, la barra se quita solo si gana algo', (_que, y, h, desdeAbajo, desdeArriba) => {
  const luces = [{ x: 700, y, w: 300, h, propio: false }];
  // Last case: it would cover 132 − 20 = 112 above and 750 − 630 = 120 below, so it stays put.
  expect([convieneArriba(luces, false), convieneArriba(luces, true)]).toEqual([desdeAbajo, desdeArriba]);
});
