/*
 * Checks the help text through real pointerover events, faking only scrollWidth. One element
 * starts without a title and gains or loses it with the width; the other brings its own, which
 * must survive each pass.
 */
import { expect, it } from 'vitest';
import { dejarLeerLoCortado } from './leerLoCortado.ts';

/**
 * Queued after the listener's own frame and timeout, so the measuring has already run when this
 * resolves.
 */
const cuadroDibujado = () => new Promise((seguir) => requestAnimationFrame(() => setTimeout(seguir)));

it('lo que no cupo se lee entero bajo el puntero, y deja de decirse cuando ya cabe', async () => {
  dejarLeerLoCortado();
  document.body.innerHTML = `<button><strong style="text-overflow: ellipsis"><b>Galletas de avena</b></strong></button>
    <span title="Quitar" style="text-overflow: ellipsis">Quitar de la lista</span>`;
  const [nombre, conAyuda] = document.querySelectorAll<HTMLElement>('strong, span');
  const pasar = async (ancho: number) => {
    for (const parte of [nombre!, conAyuda!]) {
      // Hides the inherited getter; configurable lets the next pass define it again.
      Object.defineProperty(parte, 'scrollWidth', { value: ancho, configurable: true });
      (parte.firstElementChild ?? parte).dispatchEvent(new Event('pointerover', { bubbles: true }));
      await cuadroDibujado();
    }
    return [nombre!.title, conAyuda!.title];
  };
  expect(await pasar(200)).toEqual(['Galletas de avena', 'Quitar']);
  expect(await pasar(0)).toEqual(['', 'Quitar']);
  // Ya trae el suyo: no es de los que se pusieron aquí.
  nombre!.title = 'Agotadas';
  expect(await pasar(200)).toEqual(['Agotadas', 'Quitar']);
});
