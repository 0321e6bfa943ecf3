import type { Locator } from 'playwright-core';
import { expect } from 'vitest';
import { PRODUCTOS_DEMO } from '../../src/reglas/demo/catalogo.datos.ts';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import { prueba } from '../ayudas/prueba.ts';

declare const tiendaDelBanco: () => ValorTienda;

const CODIGO = '7500000712208';
const ENTRE_TECLAS_MS = 60;

/** Quien no toca el ratón espera a que el cursor llegue. */
const conCursor = (campo: Locator) =>
  expect.poll(() => campo.evaluate((suyo) => suyo === document.activeElement)).toBe(true);

prueba(
  'un producto nuevo se escanea en su ventana y se vende; toda una categoría sube de precio, sin tocar el ratón',
  async ({ abrir }) => {
    const caja = await abrir({ banco: 'abierta' });
    const { pagina } = caja;
    const seccion = async (id: string) => {
      // Enter, en el mostrador, cobra.
      await pagina.locator(`.rail [data-modulo="${id}"]`).press('Space');
      await pagina.locator(`.page[data-pagina="${id}"]`).waitFor();
    };
    const apretar = (nombre: string | RegExp) => pagina.getByRole('button', { name: nombre }).press('Enter');
    const elegir = async (lista: string, opcion: string) => {
      await pagina.getByRole('combobox', { name: lista }).press('Enter');
      const marcada = pagina.locator('.sel-op[data-marcada]', { hasText: opcion });
      while (!(await marcada.count())) await pagina.keyboard.press('ArrowDown');
      await pagina.keyboard.press('Enter');
    };
    const precios = (ids: readonly string[]) =>
      pagina.evaluate((cuales) => cuales.map((id) => tiendaDelBanco().getProducto(id)!.precio), ids);

    await seccion('inventario');
    await apretar(/^Producto nuevo/);
    const nombre = pagina.getByLabel('Nombre del producto');
    await conCursor(nombre);
    await pagina.keyboard.type('Mermelada de fresa', { delay: ENTRE_TECLAS_MS });
    // Nadie pasa el lector en menos.
    await pagina.waitForTimeout(300);
    await caja.escanear(CODIGO);
    expect(await pagina.getByLabel('Código de barras').inputValue()).toBe(CODIGO);
    expect(await nombre.inputValue()).toBe('Mermelada de fresa');
    // Del nombre al código, a cómo se vende, y de ahí a lo demás.
    await caja.teclear('', '', '', '12', '28.50', '', '39');
    await pagina.keyboard.press('Enter');
    await pagina.getByText('Mermelada de fresa dado de alta').waitFor();

    await seccion('pos');
    await conCursor(pagina.getByPlaceholder('Buscar producto o escanear código'));
    await caja.escanear(CODIGO);
    await expect.poll(() => pagina.evaluate(() => tiendaDelBanco().totales.subtotal)).toBe(39);

    const limpieza = PRODUCTOS_DEMO.filter(({ categoria }) => categoria === 'limpieza');
    const ids = limpieza.map(({ id }) => id);
    await seccion('inventario');
    await apretar(/^Editar productos/);
    await conCursor(pagina.getByPlaceholder('Buscar por nombre o código…'));
    await elegir('Categoría', 'Limpieza');
    await pagina.getByLabel('Seleccionar varios productos').press('Space');
    await apretar(/^Seleccionar/);
    await apretar(/^Continuar/);
    await elegir('Cómo cambia', 'Subir pesos');
    await pagina.getByLabel('Valor para todos').focus();
    await caja.teclear('1.50');
    await apretar('Cambiar');
    await pagina.getByText(`${ids.length} productos guardados`).waitFor();
    expect(await precios(ids)).toEqual(limpieza.map(({ precio }) => precio + 1.5));
  },
);
