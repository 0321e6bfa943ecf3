/*
 * Checks what the number fields of a new product make of commas, fractions, slipped keys and
 * pasted text. Three tables run in turn on the same open form, and each row replaces the field's
 * content and compares the result with its last column. Kilos understand fractions, while in a
 * price the slash is dropped.
 */
import { expect } from 'vitest';
import { prueba } from '../ayudas/prueba.ts';
import { corregir, llenar } from '../ayudas/teclado.ts';
import { teclearSinMirar } from '../ayudas/teclas.ts';

prueba('la coma vale como punto o separa miles, y "1/2" es medio', async ({ abrir }) => {
  const caja = await abrir({ banco: 'vacia&abierta' });
  const { pagina } = caja;
  await pagina.locator('.page').waitFor();
  await pagina.keyboard.press('F2');
  await llenar(caja, 'Nombre del producto', 'Jitomate');

  // Three digits after a comma mean thousands, so '1,250' is 1250, while '1,25' is 1.25. A leading
  // zero keeps it decimal: '0,250' stays 0.250.
  for (const [campo, escrito, queda] of [
    ['¿Cuántos kilos tienes?', '1,250', '1250'],
    ['¿Cuántos kilos tienes?', '1,25', '1.25'],
    ['¿Cuántos kilos tienes?', '0,250', '0.250'],
    ['Precio de kilo', '12,50', '12.50'],
    // Encima de lo anterior, que quedó marcado.
    ['Precio de kilo', '8,5', '8.5'],
    ['Precio de kilo', '1,500', '1500'],
    ['Precio de kilo', '1,234,567.50', '1234567.50'],
    ['¿Cuántos kilos tienes?', '1/2', '0.5'],
    ['¿Cuántos kilos tienes?', '1/4', '0.25'],
    ['¿Cuántos kilos tienes?', '3/4', '0.75'],
    ['¿Cuántos kilos tienes?', '1 1/2', '1.5'],
    // Nadie quiso decir once, ni doce.
    ['¿Cuántos kilos tienes?', '11/2', '11'],
    ['¿Cuántos kilos tienes?', '1/12', '1'],
    // En dinero, la diagonal es una tecla que se rozó.
    ['Precio de kilo', '20/0', '200'],
    ['Precio de kilo', '/200', '200'],
  ] as const) {
    await corregir(caja, campo, escrito);
    await expect.poll(() => pagina.getByLabel(campo).inputValue(), { message: escrito }).toBe(queda);
  }

  // Shift se quedó apretado en una cifra; con el 7 escribe la diagonal, donde hay fracciones.
  for (const [campo, teclas, queda] of [
    ['Precio de kilo', '1 Shift+2 0', '120'],
    ['Precio de kilo', '1 Shift+7 0', '170'],
    ['Precio de kilo', '$100', '100'],
    ['Precio de kilo', '1$0', '140'],
    ['¿Cuántos kilos tienes?', '1 Shift+7 2', '0.5'],
  ] as const) {
    // Selecting everything makes the keys replace the previous row's value. The same Shift+7 gives
    // 170 between 1 and 0 in a price, but 1/2, or 0.5, in kilos.
    await pagina.getByLabel(campo).press('Control+A');
    await teclearSinMirar(pagina, teclas);
    await expect.poll(() => pagina.getByLabel(campo).inputValue(), { message: teclas }).toBe(queda);
  }

  for (const [copiado, queda] of [
    ['312,50', '312.50'],
    ['$1,312.50', '1312.50'],
    ['1,500', '1500'],
    ['0,250', '0.250'],
    ['1 1/2', '1.5'],
  ] as const) {
    // The name field takes free text, so it serves as the source to copy from. The selection
    // starts after 'Jitomate ' and only the number reaches the clipboard.
    await corregir(caja, 'Nombre del producto', `Jitomate ${copiado}`);
    const nombre = pagina.getByLabel('Nombre del producto');
    await nombre.focus();
    await nombre.evaluate((el: HTMLInputElement) =>
      el.setSelectionRange('Jitomate '.length, el.value.length),
    );
    await pagina.keyboard.press('Control+C');
    await pagina.getByLabel('Precio de kilo').press('Control+A');
    await pagina.keyboard.press('Control+V');
    // Read once, without polling: the paste must leave the value already corrected.
    expect(await pagina.getByLabel('Precio de kilo').inputValue(), copiado).toBe(queda);
  }
});
