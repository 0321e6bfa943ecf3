/*
 * Walks through the sections of the side rail and their tabs, then through the windows for selling
 * and for credit, checking accessibility at each stop. What is found gathers in one record that is
 * judged only at the end, so one bad screen does not hide the next. The steps share a single page,
 * and each starts from what the previous one left open.
 */
import { expect } from 'vitest';
import { revisarAccesibilidad } from '../ayudas/accesibilidad.ts';
import { prueba } from '../ayudas/prueba.ts';

prueba('ninguna pantalla le cierra el paso a nadie, en ninguna paleta', async ({ abrir }) => {
  const { pagina } = await abrir({ banco: 'abierta' });
  const { keyboard } = pagina;
  const halladas: Record<string, string[]> = {};
  const revisar = async (pantalla: string) => {
    const suyas = await revisarAccesibilidad(pagina);
    // Only screens with findings get an entry, so an empty record means a pass.
    if (suyas.length > 0) halladas[pantalla] = suyas;
  };
  const boton = (name: string | RegExp) => pagina.getByRole('button', { name }).first();
  const irA = async (seccion: string) => {
    await pagina.locator(`.rail [data-modulo="${seccion}"]`).press('Space');
    // Without this wait the check could run on the section being left.
    await pagina.locator(`.page[data-pagina="${seccion}"]`).waitFor();
  };
  await pagina.emulateMedia({ reducedMotion: 'reduce' });

  const secciones = pagina.locator('.rail [data-modulo]');
  for (const seccion of await secciones.evaluateAll((b) => b.map((uno) => uno.dataset.modulo!))) {
    await irA(seccion);
    await revisar(seccion);
    const pestanas = pagina.locator('.page [role="tab"]');
    // Starts at 1 because the section's own check, just done, covers the tab shown on entering.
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
  // Opens the second ticket that the payment check needs; the next click gives it a product.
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
  // On failure, the difference shows each screen's name with its findings.
  expect(halladas).toEqual({});
});
