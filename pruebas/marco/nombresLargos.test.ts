import { expect } from 'vitest';
import { prueba } from '../ayudas/prueba.ts';
import { abrirTurno, LA_ESQUINA, REFRESCO } from '../ayudas/tienda.ts';

const LECHE = 'Leche Lala Deslactosada Light Reducida en Grasa';

prueba('un nombre largo se lee entero en el mostrador', async ({ abrirTienda }) => {
  // No caben todos en los accesos rápidos: se desplazan, y ninguno se aplasta.
  const productos = ['250 ml', '1 L', '1.5 L', '1.8 L'].map((tamano, i) => ({
    ...REFRESCO,
    id: tamano,
    nombre: `${LECHE} ${tamano}`,
    fijo: i + 1,
  }));
  const { abrirCaja } = await abrirTienda({ config: LA_ESQUINA, productos });
  const caja = await abrirCaja({ banco: '' });
  await abrirTurno(caja);
  await caja.medir(1000, 667);

  // En la lista y en los accesos rápidos.
  const nombres = caja.pagina.locator('.catalogo').getByText(LECHE);
  await expect.poll(() => nombres.count()).toBe(8);
  const cortados = await nombres.evaluateAll((todos) =>
    todos
      // El nombre en su lugar, y con él su precio en el botón.
      .flatMap((nombre) => [nombre, nombre.closest('button')!])
      .filter((parte) => parte.scrollHeight > parte.clientHeight)
      .map((parte) => parte.textContent),
  );
  expect(cortados).toEqual([]);
});
