/*
 * Checks that the invitation leaves when the .contenido element scrolls down and returns once it
 * is back at the top.
 */
import { act, createRef } from 'react';
import { expect, test, vi } from 'vitest';
import { dibujar, uno } from '../componentes/pruebas/dibujar.tsx';
import { BurbujaPonteAlCorriente } from './BurbujaPonteAlCorriente.tsx';

// A fixed height, because the bubble is not drawn while altura is null and the test page has no
// real layout to measure.
vi.mock('./lugarEnElRiel.ts', () => ({ alturaEnElRiel: () => 90 }));

test('la invitación se quita mientras la página no está arriba: no tapa lo que se usa', async () => {
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
  const riel = createRef<HTMLDivElement>();
  dibujar(
    <>
      <div ref={riel} />
      <main className="contenido" />
      <BurbujaPonteAlCorriente riel={riel} visible />
    </>,
  );
  const bajar = (hasta: number) =>
    act(() => {
      uno('.contenido').scrollTop = hasta;
      uno('.contenido').dispatchEvent(new Event('scroll'));
    });
  const seVe = () => document.querySelector('.burbuja') !== null;
  expect(seVe()).toBe(true);
  // AnimatePresence keeps the bubble in the document until its exit fade ends, hence the wait;
  // coming back needs none.
  bajar(200);
  await vi.waitFor(() => expect(seVe()).toBe(false));
  bajar(0);
  expect(seVe()).toBe(true);
});
