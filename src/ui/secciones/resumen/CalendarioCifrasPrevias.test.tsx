/*
 * Checks keyboard and focus behaviour when noting past days: where the cursor goes after a date or
 * a save, and when leaving asks for confirmation. Each case draws the component over a test store
 * and acts through the visible labels.
 */
import { act } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { abrirTienda } from '../../compartido/pruebas/tiendaDePrueba.tsx';
import { boton, campo, dibujar, escribir, teclear, tocar, uno } from '../../componentes/pruebas/dibujar.tsx';
import { CalendarioCifrasPrevias } from './CalendarioCifrasPrevias.tsx';
import { PonteAlCorriente } from './PonteAlCorriente.tsx';

// The clock stands at 21 December 2026, as months count from 0, so the October dates used below
// are in the past. Only Date is faked; timers keep running, and waiting for the store still works.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 11, 21, 10), toFake: ['Date'] }));
afterEach(() => void vi.useRealTimers());

// The second value is what the field holds when the year is typed as 26. Both must end on the same
// day in 2026, though the full one is chosen while typing and the short one when the field loses
// focus.
it.each(['2026-10-15', '0026-10-15'])('después de teclear la fecha %s, Enter pasa a lo vendido', (fecha) => {
  dibujar(abrirTienda().con(<CalendarioCifrasPrevias open onClose={() => {}} />));
  act(() => campo('Ir a una fecha anterior').focus());
  escribir(campo('Ir a una fecha anterior'), fecha);
  expect(teclear('Enter').defaultPrevented).toBe(true);
  expect(uno('.ponte-dia').textContent).toContain('15 de octubre de 2026');
  expect(document.activeElement).toBe(campo('Lo que vendiste ese día'));
});

it('apuntado un día, el cursor vuelve a la fecha: lo que sigue es otro', async () => {
  const tienda = abrirTienda();
  dibujar(tienda.con(<CalendarioCifrasPrevias open onClose={() => {}} />));
  escribir(campo('Ir a una fecha anterior'), '2026-10-15');
  escribir(campo('Lo que vendiste ese día'), '1500');
  escribir(campo('Lo que te quedó de ganancia'), '400');
  // Submits through the form itself, so its onSubmit handler runs as it would with the button.
  act(() => uno<HTMLFormElement>('.ponte-cifras').requestSubmit());
  await tienda.alDia();
  expect(uno('.ponte-mensaje').textContent).toMatch(/^Guardado/);
  expect(document.activeElement).toBe(campo('Ir a una fecha anterior'));
});

it('lo escrito de un día no se pierde con Escape: lo pregunta; guardado o como estaba, ya no', async () => {
  const tienda = abrirTienda();
  dibujar(tienda.con(<PonteAlCorriente />));
  tocar(boton('Apuntar un día'));
  // No day is picked first: the editor opens with yesterday already chosen, and the figure is
  // written for that day.
  escribir(campo('Lo que vendiste ese día'), '1500');
  teclear('Escape');
  expect(uno('.modal-mini').textContent).toContain('Lo que escribiste de ese día se pierde.');
  tocar(boton('Seguir aquí'));
  escribir(campo('Lo que te quedó de ganancia'), '400');
  tocar(boton('Guardar día'));
  await tienda.alDia();
  escribir(campo('Lo que vendiste ese día'), '1500');
  tocar(boton('Guardar cambios'));
  await tienda.alDia();
  // Changes the figure and puts the saved one back. What counts is the difference from what is
  // stored, not whether a key was pressed, so Escape must close without asking.
  escribir(campo('Lo que vendiste ese día'), '150');
  escribir(campo('Lo que vendiste ese día'), '1500');
  teclear('Escape');
  expect(document.querySelector('.scrim:not([inert])')).toBeNull();
});
