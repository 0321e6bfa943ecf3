import { act, useEffect, useLayoutEffect } from 'react';
import { createRoot } from 'react-dom/client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { navegacionPendiente, pedirNavegacion, vienePantalla } from '../../../state/navegacion/navegacion.ts';
import { type Aterrizaje, useAterrizar } from '../../../state/navegacion/useAterrizar.ts';
import { useEnCamino } from './useEnCamino.ts';

beforeEach(() => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

function Cargando() {
  useEnCamino(true);
  return null;
}

function Inventario({ abrir }: { abrir: Aterrizaje<'inventario'> }) {
  useAterrizar('inventario', abrir);
  return null;
}

test('lo que se pidió espera a su sección, tarde lo que tarde en cargar', () => {
  const abrirConteo = vi.fn(() => true);
  const raiz = createRoot(document.createElement('div'));
  act(() => pedirNavegacion({ modulo: 'inventario', accion: 'conteo' }));
  act(() => raiz.render(<Cargando />));
  act(() => vi.advanceTimersByTime(60_000));
  act(() => raiz.render(<Inventario abrir={abrirConteo} />));
  expect(abrirConteo).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ accion: 'conteo' }));

  // Si ya cargó y nadie la atiende, caduca como cualquiera.
  act(() => raiz.render(<Cargando />));
  act(() => pedirNavegacion({ modulo: 'inventario' }));
  act(() => raiz.unmount());
  vi.advanceTimersByTime(6000);
  expect(navegacionPendiente()).toBeNull();
});

const viene = { alVerse: false, alAtender: true };

function Seccion() {
  useLayoutEffect(() => {
    viene.alVerse = vienePantalla();
  }, []);
  return null;
}

function Marco({ falta }: { falta: boolean }) {
  useEnCamino(falta);
  useEffect(() => {
    viene.alAtender = vienePantalla();
  });
  return falta ? null : <Seccion />;
}

test('una pantalla no termina de llegar hasta que atiende, aunque ya se vea', () => {
  const raiz = createRoot(document.createElement('div'));
  act(() => raiz.render(<Marco falta />));
  act(() => raiz.render(<Marco falta={false} />));
  expect(viene).toEqual({ alVerse: true, alAtender: false });
});
