import { expect } from 'vitest';
import { CONFIG_INICIAL } from '../../src/reglas/configuracion/ajustes.datos.ts';
import { PRODUCTOS_DEMO } from '../../src/reglas/demo/catalogo.datos.ts';
import { revisarAccesibilidad } from '../ayudas/accesibilidad.ts';
import { prueba } from '../ayudas/prueba.ts';

const COCA = {
  ...PRODUCTOS_DEMO.find(({ nombre }) => nombre.startsWith('Coca-Cola 600'))!,
  precio: 18,
  costo: 12,
  stock: 40,
  codigo: '0500000123457',
};
const CONFIG = {
  ...CONFIG_INICIAL,
  identidad: { negocio: 'La Esquina', encargado: 'Lupita', correo: 'lupita@tienda.mx', telefono: '' },
};

prueba('con el asistente abierto se pregunta, se autoriza y se sigue vendiendo', async ({ abrirTienda }) => {
  const { nube, ruta, abrirCaja } = await abrirTienda();
  nube.escribir(`${ruta}/config/actual`, CONFIG);
  nube.escribir(`${ruta}/productos/${COCA.id}`, COCA);
  const programa = await abrirCaja({ banco: 'chat' });
  const { pagina } = programa;
  const precio = () => (nube.leer(`${ruta}/productos/${COCA.id}`) as { precio: number }).precio;
  const chat = pagina.getByRole('dialog', { name: 'Asistente de Tarvi' });
  const guiado = pagina.locator('.ag-capa');
  const campo = chat.getByRole('textbox');
  const ver = (texto: string | RegExp) => pagina.getByText(texto).last().waitFor();
  const preguntar = async (texto: string) => {
    await campo.fill(texto);
    await campo.press('Enter');
  };

  await pagina.getByRole('button', { name: 'Abrir el asistente' }).waitFor();
  await pagina.locator('.rail [data-modulo="pos"]').last().press('Enter');
  await pagina.getByRole('button', { name: 'Abrir caja' }).first().press('Enter');
  await pagina.getByLabel('Fondo inicial').waitFor();
  await programa.teclear('200');
  await pagina.getByPlaceholder(/código/).waitFor();
  await pagina.keyboard.press('F1');

  // Lo que se escanea a media pregunta va al ticket, y lo escrito se queda.
  await campo.fill('Súbele 2 pesos a la coca');
  await programa.escanear(COCA.codigo);
  await ver('1 producto');
  expect(await campo.inputValue()).toBe('Súbele 2 pesos a la coca');
  await pagina.keyboard.press('Enter');
  await guiado.waitFor();
  await guiado.getByRole('button', { name: /^Autorizar/ }).click();
  await ver('Ver cambio');
  await expect.poll(precio).toBe(20);

  await preguntar('Súbele 2 pesos a la coca');
  await guiado.waitFor();
  await pagina.keyboard.press('Escape');
  await ver('Rechazaste el cambio: no se tocó nada.');
  expect(precio()).toBe(20);

  // Cada tarea se abre cuando terminó la anterior.
  await preguntar('Haz varias cosas');
  for (const tarea of ['gasto', 'cliente', 'merma', 'categoría']) {
    await pagina.getByRole('dialog', { name: new RegExp(tarea, 'i') }).waitFor();
    await pagina.keyboard.press('Escape');
  }
  await ver('Cancelado: no se guardó nada.');

  await preguntar('MalHecha');
  await ver('Te lo dejé a la izquierda: Lo que pediste.');
  await preguntar('Una gráfica de lo de hoy');
  await ver('Mesa de trabajo');
  await pagina.getByText('Lo vendido hoy', { exact: true }).waitFor();
  expect(await revisarAccesibilidad(pagina)).toEqual([]);

  await pagina.keyboard.press('Escape');
  await chat.waitFor({ state: 'detached' });
});
