import { expect } from 'vitest';
import { prueba } from '../ayudas/prueba.ts';
import { conCursor } from '../ayudas/teclado.ts';
import { abrirTurno, LA_ESQUINA, REFRESCO } from '../ayudas/tienda.ts';
import { aceptarDocumentos } from './ayudas.ts';

prueba('el teclado cambia de sección; el lector y lo que se escribe, no', async ({ abrir }) => {
  const programa = await abrir();
  const { pagina } = programa;
  const { keyboard } = pagina;
  const seccion = () => pagina.locator('.page').getAttribute('data-pagina');
  await aceptarDocumentos(pagina);

  // Sin un campo enfocado, el primer dígito de estos códigos es el atajo de una sección.
  await keyboard.press('3');
  await expect.poll(seccion).toBe('inventario');
  for (const codigo of ['0123456789012', '4000000000007', '5012345678900']) await programa.escanear(codigo);
  await pagina.waitForTimeout(300);
  expect(await seccion()).toBe('inventario');

  await keyboard.press('1');
  const buscador = pagina.getByLabel('Buscar producto');
  await expect.poll(() => buscador.evaluate((campo) => campo === document.activeElement)).toBe(true);
  await keyboard.type('3', { delay: 100 });
  await expect.poll(() => buscador.inputValue()).toBe('3');
  expect(await seccion()).toBe('pos');
});

prueba('una sección se abre desde arriba aunque la anterior se haya bajado', async ({ abrir }) => {
  const programa = await abrir();
  const { pagina } = programa;
  // En la ventana de siempre los clientes de la demostración caben completos.
  await programa.medir(1000, 667);
  await aceptarDocumentos(pagina);
  const bajado = () => pagina.locator('.contenido').evaluate((caja) => caja.scrollTop);
  const ir = async (tecla: string, titulo: string) => {
    await pagina.keyboard.press(tecla);
    await pagina.getByText(titulo).waitFor();
  };
  // La primera vez una sección tarda en cargar y se ve vacía: ahí no hay nada que bajar.
  await ir('5', 'Cortes anteriores');
  await ir('2', 'Cuentas por cobrar');
  await pagina.locator('.contenido').evaluate((caja) => caja.scrollBy(0, 300));
  expect(await bajado()).toBeGreaterThan(0);
  await ir('5', 'Cortes anteriores');
  expect(await bajado()).toBe(0);
});

prueba('después de una caída se regresa a la sección y al ticket', async ({ abrirTienda }) => {
  const { abrirCaja } = await abrirTienda({ config: LA_ESQUINA, productos: [REFRESCO] });
  const caja = await abrirCaja({ banco: '' });
  await abrirTurno(caja);
  await conCursor(caja.pagina.getByLabel('Buscar producto'));
  await caja.escanear(REFRESCO.codigo);
  const renglon = () => caja.pagina.locator('.venta-lista').getByText(REFRESCO.nombre);
  await renglon().waitFor();
  await caja.pagina.waitForTimeout(500);

  await caja.tumbarPagina();
  await renglon().waitFor();
  const nota = caja.pagina.getByRole('status').filter({ hasText: 'Tarvi se recuperó de una falla' });
  await nota.getByRole('button', { name: 'Entendido' }).click();
  await nota.waitFor({ state: 'detached' });
});
