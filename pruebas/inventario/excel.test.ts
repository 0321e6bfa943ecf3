import { readFileSync } from 'node:fs';
import { read, utils } from '@e965/xlsx';
import { expect } from 'vitest';
import { PRODUCTOS_DEMO } from '../../src/reglas/demo/catalogo.datos.ts';
import { prueba } from '../ayudas/prueba.ts';
import { aceptarDocumentos } from '../marco/ayudas.ts';

prueba('el inventario se guarda en un libro de Excel sin tocar el ratón', async ({ abrir }) => {
  const caja = await abrir();
  const { pagina } = caja;
  const { keyboard } = pagina;
  await aceptarDocumentos(pagina);
  await keyboard.press('3');
  await pagina.getByRole('button', { name: 'Ver herramientas' }).press('Enter');
  await pagina.getByRole('dialog', { name: 'Herramientas' }).waitFor();
  for (let i = 0; i < 4; i++) await keyboard.press('Tab');
  await keyboard.press('Enter');

  const { nombre, archivo } = await caja.aviso('descarga');
  expect(nombre).toMatch(/^Inventario Tarvi \d{4}-\d\d-\d\d\.xlsx$/);
  const libro = read(readFileSync(archivo));
  const filas = utils.sheet_to_json<Record<string, unknown>>(libro.Sheets.Inventario!);
  expect(filas).toHaveLength(PRODUCTOS_DEMO.length);
  const refresco = PRODUCTOS_DEMO[0]!;
  expect(filas.find((fila) => fila.Producto === refresco.nombre)).toMatchObject({
    'Código de barras': refresco.codigo,
    'Precio de venta': refresco.precio,
  });
});
