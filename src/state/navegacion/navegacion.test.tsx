/*
 * Drives the pending navigation request and the hook that hands it to mounted screens, with fake
 * timers and a real React root. A request enters through pedirNavegacion, sits in a module-level
 * value, and reaches two Pantalla components listening for the same section. The tests then read
 * navegacionPendiente to see whether the request survived the landing. That value and the list of
 * awaited screens outlive a single test, so the cleanup has to empty both.
 */
import { act } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { navegacionPendiente, pedirNavegacion, terminarNavegacion } from './navegacion.ts';
import { type Aterrizaje, useAterrizar } from './useAterrizar.ts';

let raiz: Root;

function Pantalla({ modulo, aterrizar }: { modulo: 'fiado'; aterrizar: Aterrizaje<'fiado'> }) {
  useAterrizar(modulo, aterrizar);
  return null;
}
const dibujar = (primera: Aterrizaje<'fiado'>, segunda: Aterrizaje<'fiado'> = () => false) =>
  act(() =>
    raiz.render(
      <>
        <Pantalla modulo="fiado" aterrizar={primera} />
        <Pantalla modulo="fiado" aterrizar={segunda} />
      </>,
    ),
  );

beforeEach(() => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  vi.useFakeTimers();
  raiz = createRoot(document.createElement('div'));
});
afterEach(() => {
  // Unmounting runs the hook's cleanup, which drops its entry from the awaited screens. An entry
  // left behind would keep later requests from ever starting to expire.
  act(() => raiz.unmount());
  terminarNavegacion();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('una solicitud que nadie atiende caduca a los seis segundos de pedirse', () => {
  pedirNavegacion({ modulo: 'pos' });
  vi.advanceTimersByTime(2000);
  pedirNavegacion({ modulo: 'fiado', clienteId: 'c1' });
  // The clock stands at 7999 ms here. The first request's timer would have fired at 6000, so this
  // also proves that asking again restarts the six seconds.
  vi.advanceTimersByTime(5999);
  expect(navegacionPendiente()).toMatchObject({ modulo: 'fiado', clienteId: 'c1' });
  vi.advanceTimersByTime(1);
  expect(navegacionPendiente()).toBeNull();
});

test('todas las pantallas montadas de la sección la reciben una vez, aunque la primera la termine', () => {
  const primera = vi.fn(() => true);
  const segunda = vi.fn();
  dibujar(primera, segunda);
  act(() => pedirNavegacion({ modulo: 'pos' }));
  expect(primera).not.toHaveBeenCalled();

  act(() => pedirNavegacion({ modulo: 'fiado', clienteId: 'c1' }));
  // Drawing again with the same request must not deliver it twice: each hook remembers the nonce
  // it last handled.
  dibujar(primera, segunda);
  expect(primera).toHaveBeenCalledTimes(1);
  expect(segunda).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ clienteId: 'c1' }));
  expect(navegacionPendiente()).toBeNull();
});

test('la que estaba pendiente antes de montarse también; lo que pide al aterrizar no se pierde', () => {
  const ir = vi.fn(() => {
    pedirNavegacion({ modulo: 'inventario' });
    return true;
  });
  pedirNavegacion({ modulo: 'fiado' });
  dibujar(ir);
  expect(ir).toHaveBeenCalledTimes(1);
  // The landing ends only the nonce it received, so the newer request made inside it stays
  // pending.
  expect(navegacionPendiente()).toMatchObject({ modulo: 'inventario' });
});

test('la que no era para esa pantalla sigue pendiente; la que falla, no', () => {
  dibujar(() => undefined);
  act(() => pedirNavegacion({ modulo: 'fiado' }));
  expect(navegacionPendiente()).not.toBeNull();

  const consola = vi.spyOn(console, 'error').mockImplementation(() => {});
  // A throw leaves the hook's result at true, so the request counts as handled instead of staying
  // pending.
  dibujar(() => {
    throw new Error('sin cliente');
  });
  act(() => pedirNavegacion({ modulo: 'fiado' }));
  expect(navegacionPendiente()).toBeNull();
  expect(consola).toHaveBeenCalledWith('[navegacion] no pude aterrizar en', 'fiado', expect.any(Error));
});
