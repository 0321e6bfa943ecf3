import { expect } from 'vitest';
import { prueba } from '../ayudas/prueba.ts';
import { abrirTurno, LA_ESQUINA, REFRESCO } from '../ayudas/tienda.ts';

const LECHE = 'Leche Lala Deslactosada Light Reducida en Grasa';

prueba('de un nombre que no cabe se lee el tamaño', async ({ abrirTienda }) => {
  const productos = ['1 L', '1.8 L'].map((tamano, i) => ({
    ...REFRESCO,
    id: tamano,
    nombre: `${LECHE} ${tamano}`,
    fijo: i + 1,
  }));
  const { abrirCaja } = await abrirTienda({ config: LA_ESQUINA, productos });
  const caja = await abrirCaja({ banco: '' });
  await abrirTurno(caja);
  await caja.medir(1000, 667);

  // En la lista del mostrador y en sus accesos rápidos.
  const nombres = caja.pagina.locator('.catalogo').getByText(LECHE);
  await expect.poll(() => nombres.count()).toBe(4);
  const cortados = await nombres.evaluateAll(
    (todos) =>
      todos.filter((nombre) => {
        const hojas = document.createTreeWalker(nombre, NodeFilter.SHOW_TEXT);
        const final = document.createRange();
        while (hojas.nextNode()) final.selectNodeContents(hojas.currentNode);
        const [suyo, lugar] = [final.getBoundingClientRect(), nombre.getBoundingClientRect()];
        return suyo.right > lugar.right || suyo.bottom > lugar.bottom;
      }).length,
  );
  expect(cortados).toBe(0);
});
