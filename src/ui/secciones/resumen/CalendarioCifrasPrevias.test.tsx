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

it('apuntado un día, el cursor vuelve a la fecha: lo que sigue es otro', async () => {
  const tienda = abrirTienda();
  dibujar(tienda.con(<CalendarioCifrasPrevias />));
  escribir(campo('Ir a una fecha anterior'), '2026-10-15');
  escribir(campo('Lo que vendiste ese día'), '1500');
  escribir(campo('Lo que te quedó de ganancia'), '400');
  act(() => uno<HTMLFormElement>('.ponte-cifras').requestSubmit());
  await tienda.alDia();
  expect(uno('.ponte-mensaje').textContent).toMatch(/^Guardado/);
  expect(document.activeElement).toBe(campo('Ir a una fecha anterior'));
});
