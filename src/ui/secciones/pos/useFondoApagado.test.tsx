/*
 * Checks that the value from useFondoApagado turns true once the browser is idle during a charge,
 * and stays false if the charge ends right then. The idle callback is captured and run by hand,
 * and each render records what the hook returned.
 */
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { afterEach, expect, it, vi } from 'vitest';
import { useFondoApagado } from './useFondoApagado.ts';

afterEach(() => vi.unstubAllGlobals());

function Mostrador({ cobrando, visto }: { cobrando: boolean; visto: boolean[] }) {
  visto.push(useFondoApagado(cobrando));
  return null;
}

it.each([
  ['mientras se cobra, lo de atrás se apaga en cuanto el navegador descansa', true, true],
  ['si el cobro termina en ese momento, ya no se apaga', false, false],
])('%s', async (_, sigueCobrando, seApaga) => {
  // With this flag on, React warns about updates made outside act, as the ones here are.
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', false);
  let descansar: IdleRequestCallback | undefined;
  vi.stubGlobal('requestIdleCallback', (tarea: IdleRequestCallback) => {
    descansar = tarea;
  });
  vi.stubGlobal('cancelIdleCallback', () => {});
  const visto: boolean[] = [];
  const raiz = createRoot(document.createElement('div'));
  const dibujar = (cobrando: boolean) =>
    flushSync(() => raiz.render(<Mostrador cobrando={cobrando} visto={visto} />));
  dibujar(true);
  await vi.waitFor(() => expect(descansar).toBeDefined());
  descansar?.({ didTimeout: false, timeRemaining: () => 50 });
  // This urgent render can overtake the transition the idle task has just started, so the hook's
  // reducer then reads the new cobrando.
  dibujar(sigueCobrando);
  await new Promise((seguir) => setTimeout(seguir, 100));
  raiz.unmount();
  expect(visto.includes(true)).toBe(seApaga);
});
