import { expect } from 'vitest';
import { PRODUCTOS_DEMO } from '../../src/reglas/demo/catalogo.datos.ts';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import type { Programa } from '../ayudas/programa.ts';
import { prueba } from '../ayudas/prueba.ts';
import { apretar, conCursor, escanearEnVentana, irASeccion, sinVentanas } from '../ayudas/teclado.ts';
import { teclearSinMirar } from '../ayudas/teclas.ts';

declare const tiendaDelBanco: () => ValorTienda;

const REFRESCO = PRODUCTOS_DEMO.find(({ codigo }) => codigo)!;

// En una computadora lenta las ventanas tardan más en llegar, y las teclas se juntan.
for (const lentitud of [1, 4]) {
  prueba(
    `un código es de lo último que se pidió, y ninguna de sus letras manda (${lentitud}x)`,
    async ({ abrir }) => {
      const programa = await abrir({ banco: 'abierta' });
      const { pagina } = programa;
      const { keyboard } = pagina;
      const cdp = await pagina.context().newCDPSession(pagina);
      await cdp.send('Emulation.setCPUThrottlingRate', { rate: lentitud });
      const renglones = pagina.locator('.venta-lista .vrow');
      const reabasto = pagina.getByRole('dialog', { name: `Reabastecer ${REFRESCO.nombre}` });

      await irASeccion(pagina, 'pos');
      await conCursor(pagina.getByLabel('Buscar producto'));
      await keyboard.press('F3');
      await programa.escanear(REFRESCO.codigo!);
      await reabasto.waitFor();
      await keyboard.press('Escape');
      await keyboard.press('Escape');
      // La que se va ya no estorba a la que se pide.
      await keyboard.press('F3');
      await programa.escanear(REFRESCO.codigo!);
      await reabasto.waitFor();
      await keyboard.press('Escape');
      await keyboard.press('Escape');
      await sinVentanas(pagina);

      // Volver al mostrador y pasar el producto es un solo movimiento.
      await pagina.locator('.rail [data-modulo="pos"]').press('Space');
      await programa.escanear(REFRESCO.codigo!);
      await renglones.first().waitFor();
      expect(await renglones.count()).toBe(1);

      await pagina.getByRole('button', { name: /^Cobrar/ }).press('Enter');
      await conCursor(pagina.getByLabel('Monto recibido'));
      const forma = pagina.getByRole('group', { name: 'Forma de pago' }).locator('[aria-pressed="true"]');
      for (const codigo of ['TF1234567', 'f12345678', '123456789R']) await programa.escanear(codigo);
      expect(await forma.textContent()).toContain('Efectivo');
      await keyboard.press('t');
      await expect.poll(() => forma.textContent()).toContain('Tarjeta');
      expect(await pagina.getByLabel('Monto recibido').inputValue()).toBe('');
    },
  );
}

const CAFE = { nombre: 'Café', codigo: '7501020513189' };
/** Con etiqueta de la tienda, sin cifra que la compruebe. */
const VELA = { nombre: 'Vela', codigo: '100234' };
const UNA_TRAS_OTRA_MS = 90;
const DE_LECTOR_MS = 4;

/** Una mano teclea y la otra pasa el producto enseguida. */
async function teclearYPasar({ pagina }: Programa, cifras: string, codigo: string): Promise<void> {
  const pausas = [...cifras].map(() => UNA_TRAS_OTRA_MS);
  await teclearSinMirar(pagina, `${cifras}${codigo} Enter`, {
    entreTeclas: () => pausas.pop() ?? DE_LECTOR_MS,
  });
}

for (const lentitud of [1, 4]) {
  prueba(
    `lo que se teclea justo antes de pasar un producto se queda como se tecleó (${lentitud}x)`,
    async ({ abrir }) => {
      const programa = await abrir({ banco: 'vacia&abierta' });
      const { pagina } = programa;
      await pagina.evaluate(
        (productos) => {
          const comun = {
            unidad: 'pieza',
            categoria: 'abarrotes',
            stock: 500,
            costo: 5,
            precio: 10,
          } as const;
          for (const producto of productos) tiendaDelBanco().altaProducto({ ...comun, ...producto });
        },
        [CAFE, VELA],
      );
      const cdp = await pagina.context().newCDPSession(pagina);
      await cdp.send('Emulation.setCPUThrottlingRate', { rate: lentitud });

      // "1" es el mostrador, y ahí entra la etiqueta.
      await irASeccion(pagina, 'inventario');
      await teclearYPasar(programa, '1', VELA.codigo);
      const renglon = (nombre: string) => pagina.locator('.venta-lista .vrow', { hasText: nombre });
      await renglon('Vela').waitFor();

      await renglon('Vela').getByTitle('Escribir la cantidad').click();
      await conCursor(pagina.getByLabel('Cantidad', { exact: true }));
      await teclearYPasar(programa, '100', CAFE.codigo);
      await renglon('Café').waitFor();
      await expect.poll(() => renglon('Vela').textContent()).toContain('100 pz');

      await pagina.getByRole('button', { name: /^Cobrar/ }).press('Enter');
      const recibido = pagina.getByLabel('Monto recibido');
      await conCursor(recibido);
      await teclearYPasar(programa, '2000', CAFE.codigo);
      await pagina.getByText(/^Ese código no entró/).waitFor();
      expect(await recibido.inputValue()).toBe('2000');
      await pagina.keyboard.press('Escape');

      await irASeccion(pagina, 'inventario');
      await apretar(pagina, 'Pesar o contar');
      await escanearEnVentana(programa, CAFE.codigo, VELA.codigo);
      const hay = (nombre: string) => pagina.getByLabel(`Lo que hay de ${nombre}`);
      await hay('Café').waitFor();
      await programa.escanear(CAFE.codigo);
      await conCursor(hay('Café'));
      await teclearYPasar(programa, '100', VELA.codigo);
      await conCursor(hay('Vela'));
      await teclearYPasar(programa, '12', CAFE.codigo);
      await conCursor(hay('Café'));
      expect([await hay('Café').inputValue(), await hay('Vela').inputValue()]).toEqual(['100', '12']);
    },
  );
}

prueba('un código no deja cifras en el fondo con que se abre la caja', async ({ abrir }) => {
  const programa = await abrir({ banco: 'vacia' });
  const { pagina } = programa;
  await irASeccion(pagina, 'pos');
  await apretar(pagina, 'Abrir caja');
  const fondo = pagina.getByRole('dialog').getByLabel('Fondo inicial');
  await expect.poll(() => fondo.inputValue()).toBe('500');
  await programa.escanear(REFRESCO.codigo!);
  await pagina.getByText(/^Ese código no entró/).waitFor();
  await programa.teclear('300');
  await pagina.getByText('Caja abierta con $300.00 de fondo').waitFor();
});

prueba('en una tienda sin productos, el código que se pasa es el del primero', async ({ abrir }) => {
  const programa = await abrir({ banco: 'vacia' });
  const { pagina } = programa;
  const alta = pagina.getByRole('dialog', { name: 'Producto nuevo' });
  // Con la caja cerrada, el mostrador tampoco lo rechaza.
  for (const seccion of ['resumen', 'pos', 'inventario', 'abastecimiento']) {
    await irASeccion(pagina, seccion);
    // Quien no vio que se abrió lo pasa otra vez.
    for (const _ of [1, 2]) await programa.escanear(REFRESCO.codigo!);
    await expect
      .poll(() => alta.getByLabel('Código de barras').inputValue(), { message: seccion })
      .toBe(REFRESCO.codigo);
    expect(await alta.getByLabel('Nombre del producto').inputValue()).toBe('');
    await pagina.keyboard.press('Escape');
    await sinVentanas(pagina);
  }
});
