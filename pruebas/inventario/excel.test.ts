/*
 * Checks the two ways inventory crosses into files: exporting it to an Excel workbook and
 * importing it from a CSV list. The first test opens the downloaded workbook and compares it with
 * the demo catalogue. The second cuts the power in the middle of an import, reopens on the same
 * folder and cloud, and counts what reached the cloud.
 */
import { readFileSync } from 'node:fs';
import { read, utils } from '@e965/xlsx';
import { expect } from 'vitest';
import type { Producto } from '../../src/base/tipos/catalogo.ts';
import { PRODUCTOS_DEMO } from '../../src/reglas/demo/catalogo.datos.ts';
import { carpetaPasajera } from '../ayudas/carpeta.ts';
import { prueba } from '../ayudas/prueba.ts';
import { apretar, darEnter, irASeccion } from '../ayudas/teclado.ts';
import { CONFIG } from '../jornada/tienda.ts';
import { aceptarDocumentos } from '../marco/ayudas.ts';

prueba('el inventario se guarda en un libro de Excel sin tocar el ratón', async ({ abrir }) => {
  const caja = await abrir();
  const { pagina } = caja;
  const { keyboard } = pagina;
  await aceptarDocumentos(pagina);
  await keyboard.press('3');
  await pagina.getByRole('button', { name: 'Ver herramientas' }).press('Enter');
  await pagina.getByRole('dialog', { name: 'Herramientas' }).waitFor();
  // Four tabs lead from the opened dialog to the export button, so adding or moving a control
  // ahead of it makes Enter press something else.
  for (let i = 0; i < 4; i++) await keyboard.press('Tab');
  await keyboard.press('Enter');

  const { nombre, archivo } = await caja.aviso('descarga');
  expect(nombre).toMatch(/^Inventario Tarvi \d{4}-\d\d-\d\d\.xlsx$/);
  const libro = read(readFileSync(archivo));
  // The first row of the sheet supplies the keys, so the column titles checked below are part of
  // what is being tested.
  const filas = utils.sheet_to_json<Record<string, unknown>>(libro.Sheets.Inventario!);
  expect(filas).toHaveLength(PRODUCTOS_DEMO.length);
  const refresco = PRODUCTOS_DEMO[0]!;
  expect(filas.find((fila) => fila.Producto === refresco.nombre)).toMatchObject({
    'Código de barras': refresco.codigo,
    'Precio de venta': refresco.precio,
  });
});

prueba(
  'se va la luz a media importación: al volver entra lo que faltaba, una sola vez',
  async ({ abrir, abrirTienda }) => {
    const { nube, ruta, abrirCaja } = await abrirTienda();
    nube.escribir(`${ruta}/config/actual`, CONFIG);
    const datos = carpetaPasajera();
    const caja = await abrirCaja({ datos, banco: '' });
    const { pagina } = caja;
    await irASeccion(pagina, 'inventario');
    await apretar(pagina, 'Ver herramientas');
    await darEnter(pagina.locator('[data-herramienta="importar"]'));
    // From "Dulce 0,1" to "Dulce 4999,5000": no name repeats, which lets the names serve as
    // identity at the end.
    const renglones = Array.from({ length: 5000 }, (_, i) => `Dulce ${i},${i + 1}`);
    await pagina.locator('input[type="file"]').setInputFiles({
      name: 'lista.csv',
      mimeType: 'text/csv',
      buffer: Buffer.from(['Producto,Precio', ...renglones].join('\n')),
    });
    await apretar(pagina, 'Importar 5000 productos');
    await pagina.getByRole('progressbar', { name: 'Importando productos' }).waitFor();
    // Lo que falta se guarda en cuanto empieza; el disco tarda un momento.
    await pagina.waitForTimeout(300);
    // The cut has to land while the import is running, hence the wait for the progress bar first.
    await caja.cortarLaLuz();

    await abrir({ datos, nube, banco: '' });
    const nombres = () => nube.leerTodos<Producto>(`${ruta}/productos`).map(({ nombre }) => nombre);
    await expect.poll(() => nombres().length, { timeout: 120_000 }).toBe(5000);
    // The count alone is not enough: one product entered twice and another lost would still give
    // 5000, but only 4999 different names.
    expect(new Set(nombres()).size).toBe(5000);
  },
);
