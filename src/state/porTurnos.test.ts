/*
 * Checks, with a clock moved by hand, that one rest of the page serves several turns of a long
 * job.
 */
import { expect, test, vi } from 'vitest';
import { porTurnos } from './porTurnos.ts';

test('un trabajo largo aprovecha todo el descanso de la página, y para el que sigue vuelve a esperar', async () => {
  let reloj = 0;
  vi.spyOn(performance, 'now').mockImplementation(() => reloj);
  const descansos = vi.fn((tarea: IdleRequestCallback) => {
    queueMicrotask(() => tarea({ didTimeout: false, timeRemaining: () => 50 }));
    return 1;
  });
  vi.stubGlobal('requestIdleCallback', descansos);
  function* ochoTurnos() {
    for (let turno = 0; turno < 8; turno++) {
      // 10 is over TURNO_MS (8), so each of the eight yields asks for a rest, yet only two calls
      // to requestIdleCallback are expected.
      reloj += 10;
      yield;
    }
    return 'listo';
  }
  expect(await porTurnos(ochoTurnos())).toBe('listo');
  expect(descansos).toHaveBeenCalledTimes(2);
});
