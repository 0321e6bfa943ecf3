import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect } from 'vitest';
import { prueba } from '../ayudas/prueba.ts';
import { contestar, llegarA } from '../ayudas/teclado.ts';

prueba('el reporte de hoy se saca con el teclado y dice lo mismo que la pantalla', async ({ abrir }) => {
  const caja = await abrir({ banco: 'abierta' });
  const { pagina } = caja;
  const apretar = (tecla: string) => pagina.keyboard.press(tecla);
  const estado = pagina.locator('.exp-estado');

  await pagina.getByRole('button', { name: 'Reportes' }).click();
  await pagina.getByText('Ganancia neta (real)').waitFor();
  // Las dos ganancias: lo vendido, en pantalla, todavía no resta lo que un cliente devolvió.
  const cifras = (await pagina.locator('.rp-cifras .res-cifra').allTextContents()).slice(1, 3);
  expect(cifras).toHaveLength(2);
  await pagina.getByRole('button', { name: 'Exportar a PDF' }).focus();
  await apretar('Enter');

  await llegarA(pagina, 'Hoy');
  await apretar('Enter');
  await pagina.getByText('Lo que va del día · 4 secciones').waitFor();

  const dicho: string[] = [];
  await pagina.exposeFunction('anotar', (texto: string) => dicho.push(texto));
  await estado.evaluate((lugar) => {
    const { anotar } = window as unknown as { anotar(texto: string | null): void };
    const observador = new MutationObserver(() => anotar(lugar.textContent));
    observador.observe(lugar, { childList: true, characterData: true, subtree: true });
  });
  const PREGUNTA = 'Elige dónde guardar el archivo…';
  caja.responderDialogo('');
  await llegarA(pagina, 'Guardar PDF', 'Shift+Tab');
  await apretar('Enter');
  await expect.poll(() => dicho).toEqual([PREGUNTA, '']);

  const archivo = join(caja.datos, 'hoy.pdf');
  caja.responderDialogo(archivo);
  await contestar(pagina);
  await expect
    .poll(() => dicho.slice(2))
    .toEqual([PREGUNTA, 'Componiendo la hoja…', `Reporte guardado en ${archivo}`]);
  expect(readFileSync(archivo).subarray(0, 5).toString()).toBe('%PDF-');

  await pagina.getByRole('button', { name: 'Ver cómo sale la hoja' }).focus();
  await apretar('Enter');
  const hoja = pagina.frameLocator('iframe[title="Vista de la hoja"]').locator('body');
  await hoja.getByText('Ventas y ganancia').waitFor();
  const impreso = await hoja.innerText();
  for (const cifra of cifras) expect(impreso).toContain(cifra);

  // Cada Escape cierra una sola cosa.
  await apretar('Escape');
  await hoja.waitFor({ state: 'detached' });
  await pagina.getByRole('dialog', { name: 'Exportar a PDF' }).waitFor();
  await apretar('Escape');
  await pagina.getByRole('dialog').waitFor({ state: 'detached' });
});
