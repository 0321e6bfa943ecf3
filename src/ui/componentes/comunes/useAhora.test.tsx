/*
 * Checks that a clock hidden in an `Activity` shows the current time once visible again, with fake
 * timers so no real waiting happens.
 */
import { Activity, act } from 'react';
import { expect, it, vi } from 'vitest';
import { dibujar, uno } from '../pruebas/dibujar.tsx';
import { useAhora } from './useAhora.ts';

const Reloj = () => <time>{useAhora().toLocaleTimeString('es-MX', { hour12: false })}</time>;

it('lo que estuvo escondido vuelve con la hora de ahora, no con la de cuando se fue', () => {
  vi.useFakeTimers({ now: new Date(2026, 0, 5, 9, 0, 30) });
  const ver = (mode: 'visible' | 'hidden') => (
    <Activity mode={mode}>
      <Reloj />
    </Activity>
  );
  const redibujar = dibujar(ver('visible'));
  redibujar(ver('hidden'));
  vi.setSystemTime(new Date(2026, 0, 5, 14, 10, 5));
  redibujar(ver('visible'));
  // Hiding cleared the 9:01:00 timeout; showing again sets one with a negative delay, so a single
  // millisecond is enough to fire it.
  act(() => vi.advanceTimersByTime(1));
  expect(uno('time').textContent).toBe('14:10:05');
  vi.useRealTimers();
});
