import { act } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { campo, dibujar, escribir, teclear, uno } from '../../piezas/pruebas/dibujar.tsx';
import { abrirTienda } from '../../temas/pruebas/tiendaDePrueba.tsx';
import { CalendarioCifrasPrevias } from './CalendarioCifrasPrevias.tsx';

beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 11, 21, 10), toFake: ['Date'] }));
afterEach(() => void vi.useRealTimers());

it.each(['2026-10-15', '0026-10-15'])('después de teclear la fecha %s, Enter pasa a lo vendido', (fecha) => {
  dibujar(abrirTienda().con(<CalendarioCifrasPrevias />));
  act(() => campo('Ir a una fecha anterior').focus());
  escribir(campo('Ir a una fecha anterior'), fecha);
  expect(teclear('Enter').defaultPrevented).toBe(true);
  expect(uno('.ponte-dia').textContent).toContain('15 de octubre de 2026');
  expect(document.activeElement).toBe(campo('Lo que vendiste ese día'));
});
