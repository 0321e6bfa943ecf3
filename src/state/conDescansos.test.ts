/*
 * Checks with a hand-moved clock that conDescansos fits several stretches of work into one idle
 * period before asking the browser for another.
 */
import { expect, test, vi } from 'vitest';
import { conDescansos } from './conDescansos.ts';

test('un trabajo largo aprovecha todo el descanso de la página, y para el que sigue vuelve a esperar', async () => {
  let reloj = 0;
  vi.spyOn(performance, 'now').mockImplementation(() => reloj);
  const descansos = vi.fn((tarea: IdleRequestCallback) => {
    queueMicrotask(() => tarea({ didTimeout: false, timeRemaining: () => 50 }));
    return 1;
  });
  vi.stubGlobal('requestIdleCallback', descansos);
  function* ochoPasos() {
    for (let paso = 0; paso < 8; paso++) {
      reloj += 10;
      yield;
    }
    return 'listo';
  }
  expect(await conDescansos(ochoPasos())).toBe('listo');
  // Each step costs 10 ms, over the 8 ms limit, so each yield asks for a rest; the 80 ms fit in
  // two idle periods of 50.
  expect(descansos).toHaveBeenCalledTimes(2);
});
