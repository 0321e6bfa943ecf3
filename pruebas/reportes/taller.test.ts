/*
 * Builds a PDF layout in the export workshop by keyboard and mouse, kills the program, and reopens
 * it on the same data folder to check that the layout survived. The reopened copy then saves the
 * PDF, and the text drawn out of it by pdftotext is compared with the figures on the sheet. The
 * data folder is the link between the two runs, and the positions read before the kill are the
 * reference for those read after it.
 */
import { execFileSync, spawnSync } from 'node:child_process';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { describe, expect } from 'vitest';
import { carpetaPasajera } from '../ayudas/carpeta.ts';
import { prueba } from '../ayudas/prueba.ts';
import { contestar, llegarA } from '../ayudas/teclado.ts';

/**
 * spawnSync does not throw when the program is missing: status comes back null, the comparison
 * gives false and the whole group is skipped.
 */
const hayPdftotext = spawnSync('pdftotext', ['-v']).status === 0;

const irAlTaller = async (pagina: Page) => {
  await pagina.getByRole('button', { name: 'Exportar a PDF' }).click();
  await pagina.getByRole('tab', { name: 'Exportación avanzada' }).click();
};
const irAlTablero = async (pagina: Page) => {
  await pagina.getByRole('button', { name: 'Reportes' }).click();
  await pagina.getByRole('tab', { name: 'Comparar periodos' }).click();
  await pagina.getByRole('tab', { name: 'Comparación avanzada' }).click();
};

describe.skipIf(!hayPdftotext)('el taller de exportación (pide pdftotext)', () => {
  prueba('lo armado sobrevive a que maten el programa, y el PDF dice lo que la hoja', async ({ abrir }) => {
    const datos = carpetaPasajera();
    const antes = await abrir({ datos, banco: 'abierta' });
    const { pagina } = antes;
    const apretar = (tecla: string) => pagina.keyboard.press(tecla);
    await irAlTablero(pagina);
    await pagina.getByRole('button', { name: '✦ Rápidas' }).click();
    await pagina.getByRole('button', { name: 'Tickets y ticket promedio' }).click();

    // Con el teclado: unas cifras, con sus datos, y más abajo.
    await irAlTaller(pagina);
    await pagina.getByRole('button', { name: 'Ventas', exact: true }).focus();
    await apretar('Enter');
    await llegarA(pagina, 'Cifras');
    await apretar('Enter');
    await llegarA(pagina, '+ Agregar datos');
    await apretar('Enter');
    await pagina.getByRole('dialog', { name: 'Agregar datos a las cifras' }).waitFor();
    for (const metrica of ['Ganancia neta', 'Gastos del negocio']) {
      // The boxes are focused and toggled with Space so that this half of the test works without a
      // single click.
      await pagina.getByRole('checkbox', { name: metrica }).focus();
      await apretar('Space');
    }
    // Order matters: four steps forward, then the button that places the figures.
    for (const boton of ['Siguiente', 'Siguiente', 'Siguiente', 'Siguiente', 'Poner las cifras']) {
      await llegarA(pagina, boton);
      await contestar(pagina);
    }
    await pagina.locator('.lz-cifras').waitFor();
    await apretar('Shift+ArrowDown');

    // Con el ratón: una gráfica lista, que pasa a ser más angosta.
    await pagina.getByRole('button', { name: '✦ Rápido' }).click();
    await pagina.getByRole('button', { name: 'Mes por mes, este año' }).click();
    const asa = (await pagina.locator('[data-asa="e"]').boundingBox())!;
    // Presses 3 px inside the handle and lets go 200 px to the left of its edge, so the pointer
    // travels 203 px sideways while its height stays the same. The four steps send intermediate
    // moves instead of one jump.
    await pagina.mouse.move(asa.x + 3, asa.y + 3);
    await pagina.mouse.down();
    await pagina.mouse.move(asa.x - 200, asa.y + 3, { steps: 4 });
    await pagina.mouse.up();
    await pagina.getByRole('button', { name: 'Agregar al PDF' }).click();
    // The kill further down gives the program no chance to finish anything, so the test waits for
    // the saved notice first.
    await pagina.getByRole('button', { name: 'Guardado en el PDF ✓' }).waitFor();

    // Reduces each element to its class and inline style, plain values that can leave the browser
    // and be compared between two different pages.
    const comoQuedo = (de: Page) =>
      de
        .locator('.lz-el')
        .evaluateAll((cajas) => cajas.map((caja) => [caja.className, caja.getAttribute('style')]));
    const armado = await comoQuedo(pagina);
    expect(armado).toHaveLength(2);
    // Position 0 is the block of figures, moved down by Shift+ArrowDown; position 1 is the chart,
    // which must no longer have its 720 px after the drag.
    expect(armado[0]![1]).toContain('top: 60px');
    expect(armado[1]![1]).not.toContain('width: 720px');
    await antes.matar();

    const despues = await abrir({ datos, banco: 'abierta' });
    await irAlTablero(despues.pagina);
    expect(await despues.pagina.locator('.tablero .lz-titulo').allTextContents()).toEqual(['Tickets']);
    await irAlTaller(despues.pagina);
    expect(await comoQuedo(despues.pagina)).toEqual(armado);

    // allInnerTexts does not wait for elements to appear, so the block has to be there before its
    // texts are read.
    await despues.pagina.locator('.lz-cifras').waitFor();
    const cifras = await despues.pagina.locator('.lz-cifras > div').allInnerTexts();
    const archivo = join(datos, 'armado.pdf');
    despues.responderDialogo(archivo);
    await despues.pagina.getByRole('button', { name: 'Guardar PDF' }).click();
    await despues.pagina.getByText(`Reporte guardado en ${archivo}`).waitFor();
    // The final dash makes pdftotext write to standard output, so the text arrives here without
    // another file.
    const impreso = execFileSync('pdftotext', ['-layout', archivo, '-'], { encoding: 'utf8' });
    // With an empty list the loop below would check nothing and still pass; this count prevents
    // that.
    expect(cifras).toHaveLength(2);
    // En papel los nombres van en mayúsculas.
    for (const texto of cifras.flatMap((cifra) => cifra.split('\n')))
      expect(impreso.toUpperCase()).toContain(texto.toUpperCase());

    // Lo que se ve en la hoja y no iría en el archivo se dice antes de guardarlo.
    await despues.pagina.getByRole('button', { name: 'Tabla', exact: true }).click();
    await despues.pagina.getByText('La hoja abierta tiene cambios que no están en el PDF.').waitFor();
  });
});
