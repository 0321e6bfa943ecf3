/*
 * Reassigns every configurable shortcut by keyboard, then presses the new keys to see that each
 * one with a section still opens it and, where it has one, its window. Both loops derive the key
 * from the same index in the list, so the list order ties them together. Shortcuts without a
 * section are only reassigned, except the discreet mode, which is tried at the end.
 */
import { expect } from 'vitest';
import { ATAJOS_CONFIGURABLES, type Atajo } from '../../src/reglas/configuracion/atajos.datos.ts';
import { prueba } from '../ayudas/prueba.ts';
import { darEnter } from '../ayudas/teclado.ts';

/** Una que no trae ninguno de fábrica. */
const otraTecla = (numero: number): string =>
  `Control+Alt+${numero < 26 ? '' : 'Shift+'}${String.fromCharCode(65 + (numero % 26))}`;

const seccionDe = (atajo: Atajo): string | null => {
  if (atajo.tipo === 'modulo') return atajo.modulo;
  return atajo.tipo === 'destino' ? atajo.destino.modulo : null;
};

/** Con la caja abierta y sin tickets apartados solo avisan; las promociones son una pestaña. */
const SIN_VENTANA = new Set(['abrir-caja', 'ticket-espera', 'promocion']);

prueba('cada atajo toma otra tecla sin usar el ratón, y esa tecla hace lo suyo', async ({ abrir }) => {
  const { pagina } = await abrir({ banco: 'abierta' });
  const { keyboard } = pagina;
  const elegida = pagina.getByText('Pulsa una tecla…');
  await keyboard.press('0');
  await darEnter(pagina.locator('[data-guia=cfg-atajos]'));
  for (const [i, { nombre }] of ATAJOS_CONFIGURABLES.entries()) {
    await darEnter(pagina.getByRole('button', { name: `Cambiar la tecla de ${nombre}`, exact: true }));
    await elegida.waitFor();
    // Index 0 gives Control+Alt+A, 25 gives Control+Alt+Z and 26 gives Control+Alt+Shift+A, so the
    // first 52 shortcuts get different keys.
    await keyboard.press(otraTecla(i));
    await elegida.waitFor({ state: 'detached' });
  }

  const perdidos: string[] = [];
  for (const [i, atajo] of ATAJOS_CONFIGURABLES.entries()) {
    const seccion = seccionDe(atajo);
    if (!seccion) continue;
    // Going back to `sucursales` first makes the section change attributable to the key about to
    // be pressed.
    await pagina.locator('.rail [data-modulo=sucursales]').click();
    await pagina.locator('.page[data-pagina=sucursales]').waitFor();
    await keyboard.press(otraTecla(i));
    const conVentana = atajo.tipo === 'destino' && atajo.tarea && !SIN_VENTANA.has(atajo.id);
    const ventana = pagina.getByRole('dialog');
    try {
      await pagina.locator(`.page[data-pagina=${seccion}]`).waitFor({ timeout: 5_000 });
      if (!conVentana) continue;
      await ventana.waitFor({ timeout: 5_000 });
      // Las del estante vuelven al menú de donde salieron.
      const alSalir = () => keyboard.press('Escape').then(() => ventana.count());
      // Each try presses Escape once and counts the dialogs left, so nested windows can close one
      // by one. A window that stays open throws here and lands in `perdidos`, like a section that
      // never appeared.
      await expect.poll(alSalir, { interval: 400 }).toBe(0);
    } catch {
      perdidos.push(atajo.nombre);
    }
  }
  expect(perdidos).toEqual([]);
  await keyboard.press(otraTecla(ATAJOS_CONFIGURABLES.findIndex(({ id }) => id === 'modo-discreto')));
  await pagina.getByText('Tapar costos y ganancias: encendido').waitFor();
});
