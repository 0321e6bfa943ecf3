import { expect } from 'vitest';
import { prueba } from '../ayudas/prueba.ts';
import { apretar, darEnter } from '../ayudas/teclado.ts';
import { aceptarDocumentos } from './ayudas.ts';

prueba('una computadora nueva abre su tienda sin tocar el ratón', async ({ abrir, abrirTienda }) => {
  const { nube, ruta, llave } = await abrirTienda();
  const programa = await abrir({ nube });
  const { pagina } = programa;
  const { keyboard } = pagina;
  await aceptarDocumentos(pagina);

  await pagina.getByLabel('Llave de la tienda').waitFor();
  await keyboard.type('trv aaaa bbbb cccc dddd eeee ffff');
  await keyboard.press('Enter');
  await pagina.getByRole('alert').filter({ hasText: 'Esa llave no abre ninguna tienda' }).waitFor();
  await keyboard.press('Control+A');
  await keyboard.type(llave.toLowerCase());
  await keyboard.press('Enter');

  // Le faltan sus datos: son los tres que se piden, y se guardan donde les toca.
  await pagina.getByLabel('Nombre de tu tienda').waitFor();
  await keyboard.type('Abarrotes La Esquina');
  await keyboard.press('Tab');
  await keyboard.type('Lupita');
  await keyboard.press('Tab');
  await keyboard.type('Lupita@Tienda.MX');
  await keyboard.press('Enter');
  await pagina.locator('.portada').waitFor({ state: 'detached' });
  await expect
    .poll(() => nube.leer(ruta))
    .toMatchObject({
      nombre: 'Abarrotes La Esquina',
      encargado: 'Lupita',
      correo_propietario: 'lupita@tienda.mx',
    });
  await expect.poll(() => nube.leerTodos(`${ruta}/consentimientos`)).toHaveLength(1);
  await expect
    .poll(() => nube.leerTodos(`${ruta}/dispositivos`))
    .toMatchObject([{ nombre: 'Computadora 1' }]);

  // La siguiente vez entra directo, y si fue por una caída, soporte se entera.
  await programa.tumbarPagina();
  await programa.pagina.getByRole('button', { name: 'Ponte al corriente' }).waitFor();
  expect(await programa.pagina.locator('.portada').count()).toBe(0);
  await expect
    .poll(() => nube.leerTodos('incidencias'), { timeout: 15_000 })
    .toMatchObject([{ tipo: 'ventana', gravedad: 'grave', donde: 'el módulo resumen', estado: 'nueva' }]);
});

prueba(
  'sin llave se puede ver la tienda de prueba, y de ahí volver a escribirla',
  async ({ abrir, abrirTienda }) => {
    const { nube } = await abrirTienda();
    const { pagina } = await abrir({ nube });
    await aceptarDocumentos(pagina);
    await darEnter(pagina.getByRole('button', { name: 'ver la tienda de prueba' }));
    await apretar(pagina, 'Empezar');
    await pagina.getByRole('alert').filter({ hasText: 'Escribe primero la llave' }).waitFor();
    await darEnter(pagina.getByRole('button', { name: 'Escribir la llave' }));
    await pagina.getByLabel('Llave de la tienda').waitFor();
  },
);
