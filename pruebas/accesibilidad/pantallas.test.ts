import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { AxeResults, RunOptions } from 'axe-core';
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { prueba } from '../ayudas/prueba.ts';

declare const axe: { run(donde: Document, como: RunOptions): Promise<AxeResults> };

const AXE = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8');
const PALETAS = ['oscuro', 'neutro', 'claro', 'sistema'];
const OPCIONES: RunOptions = {
  resultTypes: ['violations'],
  // "Categoría" conserva su nombre aunque enseñe la elegida: esa va en su descripción.
  rules: { 'label-content-name-mismatch': { enabled: false } },
};

/** Lo que en esta pantalla le cierra el paso a alguien, en cualquiera de las paletas. */
const barreras = (pagina: Page): Promise<string[]> =>
  pagina.evaluate(
    async ({ paletas, opciones }) => {
      const halladas = new Set<string>();
      for (const tema of paletas) {
        document.documentElement.dataset.tema = tema;
        // Aun sin movimiento, lo que aparece se desvanece un momento: todavía no tiene su color.
        await new Promise((listo) => setTimeout(listo, 400));
        const { violations } = await axe.run(document, opciones);
        for (const { id, impact, nodes } of violations) {
          if (impact !== 'serious' && impact !== 'critical') continue;
          for (const { html } of nodes) halladas.add(`${tema}, ${id}: ${html.slice(0, 200)}`);
        }
      }
      return [...halladas];
    },
    { paletas: PALETAS, opciones: OPCIONES },
  );

prueba('ninguna pantalla le cierra el paso a nadie, en ninguna paleta', async ({ abrir }) => {
  const { pagina } = await abrir({ banco: 'abierta' });
  const { keyboard } = pagina;
  const halladas: Record<string, string[]> = {};
  const revisar = async (pantalla: string) => {
    const suyas = await barreras(pagina);
    if (suyas.length > 0) halladas[pantalla] = suyas;
  };
  const boton = (name: string | RegExp) => pagina.getByRole('button', { name }).first();
  const irA = async (seccion: string) => {
    await pagina.locator(`.rail [data-modulo="${seccion}"]`).press('Space');
    await pagina.locator(`.page[data-pagina="${seccion}"]`).waitFor();
  };
  await pagina.emulateMedia({ reducedMotion: 'reduce' });
  await pagina.evaluate(AXE);

  const secciones = pagina.locator('.rail [data-modulo]');
  for (const seccion of await secciones.evaluateAll((b) => b.map((uno) => uno.dataset.modulo!))) {
    await irA(seccion);
    await revisar(seccion);
    const pestanas = pagina.locator('.page [role="tab"]');
    for (let i = 1; i < (await pestanas.count()); i++) {
      await pestanas.nth(i).click();
      await revisar(`${seccion}, ${await pestanas.nth(i).textContent()}`);
    }
  }

  await irA('pos');
  await pagina.locator('.prow[data-ventanita]').first().click();
  await revisar('cuánto se lleva');
  await keyboard.press('Escape');
  await pagina.locator('.prow:not([data-ventanita])').first().click();
  await boton('Agregar, crear').click();
  await revisar('el menú del ticket');
  await pagina.getByRole('menuitem', { name: 'Ticket nuevo' }).click();
  await pagina.locator('.prow:not([data-ventanita])').first().click();
  await boton(/^Cobrar/).click();
  await revisar('el cobro con dos tickets');
  await keyboard.press('f');
  await revisar('a quién se le fía');
  await keyboard.press('Escape');

  await irA('fiado');
  await boton('Ver cuenta').click();
  await revisar('la cuenta de un cliente');
  await pagina.getByRole('dialog').getByRole('button', { name: 'Registrar abono' }).click();
  await revisar('un abono');
  expect(halladas).toEqual({});
});
