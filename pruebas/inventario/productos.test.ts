/*
 * Follows one new product from its registration by scanner to its sale, and then raises the price
 * of a whole category, all in a single program opened with its register ready. The screens are
 * driven by keyboard, while prices and the sale's subtotal are read from the store state inside
 * the page.
 */
import { expect } from 'vitest';
import { PRODUCTOS_DEMO } from '../../src/reglas/demo/catalogo.datos.ts';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import { prueba } from '../ayudas/prueba.ts';
import { apretar, conCursor, contestar, elegirDeLista, irASeccion } from '../ayudas/teclado.ts';

declare const tiendaDelBanco: () => ValorTienda;

const CODIGO = '7500000712208';
/**
 * Spaces out the letters of the name as hand typing, in contrast with the burst of the scanner
 * that follows in the same window.
 */
const ENTRE_TECLAS_MS = 60;

prueba(
  'un producto nuevo se escanea en su ventana y se vende; toda una categoría sube de precio, sin tocar el ratón',
  async ({ abrir }) => {
    const caja = await abrir({ banco: 'abierta' });
    const { pagina } = caja;
    // The ids travel as an argument because the callback runs in the browser and cannot see the
    // test's variables. Prices come back in the order of the ids.
    const precios = (ids: readonly string[]) =>
      pagina.evaluate((cuales) => cuales.map((id) => tiendaDelBanco().getProducto(id)!.precio), ids);

    await irASeccion(pagina, 'inventario');
    await apretar(pagina, /^Producto nuevo/);
    const nombre = pagina.getByLabel('Nombre del producto');
    await conCursor(nombre);
    await pagina.keyboard.type('Mermelada de fresa', { delay: ENTRE_TECLAS_MS });
    // Nadie pasa el lector en menos.
    await pagina.waitForTimeout(300);
    await caja.escanear(CODIGO);
    // The cursor was in the name when the code was scanned: the code must land in its own field
    // and leave no digits in the name.
    expect(await pagina.getByLabel('Código de barras').inputValue()).toBe(CODIGO);
    expect(await nombre.inputValue()).toBe('Mermelada de fresa');
    // Del nombre a cuántas hay: el código dice que va por pieza, y el costo por todo ya se llenó.
    await caja.teclear('', '12', '28.50', '39');
    await contestar(pagina);
    await pagina.getByText('Mermelada de fresa dado de alta').waitFor();

    await irASeccion(pagina, 'pos');
    await conCursor(pagina.getByPlaceholder('Buscar producto o escanear código'));
    await caja.escanear(CODIGO);
    // One piece at the price just registered, which shows that the sale finds the product by its
    // new code.
    await expect.poll(() => pagina.evaluate(() => tiendaDelBanco().totales.subtotal)).toBe(39);

    const limpieza = PRODUCTOS_DEMO.filter(({ categoria }) => categoria === 'limpieza');
    const ids = limpieza.map(({ id }) => id);
    await irASeccion(pagina, 'inventario');
    await apretar(pagina, /^Editar productos/);
    await conCursor(pagina.getByPlaceholder('Buscar por nombre o código…'));
    await elegirDeLista(pagina, 'Categoría', 'Limpieza');
    await pagina.getByLabel('Seleccionar varios productos').press('Space');
    await apretar(pagina, /^Seleccionar/);
    await apretar(pagina, /^Continuar/);
    await elegirDeLista(pagina, 'Cómo cambia', 'Subir pesos');
    await pagina.getByLabel('Valor para todos').focus();
    await caja.teclear('1.50');
    await apretar(pagina, 'Cambiar');
    await pagina.getByText(`${ids.length} productos guardados`).waitFor();
    // Both lists follow the order of `limpieza`, so each price is compared with its own catalogue
    // price plus 1.50.
    expect(await precios(ids)).toEqual(limpieza.map(({ precio }) => precio + 1.5));
  },
);
