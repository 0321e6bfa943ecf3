/*
 * Checks what a computer keeps by itself when the power is cut: its name, the ticket in progress
 * and its copy of the store. Each test opens a till on a temporary data folder, does something,
 * cuts the power and opens Tarvi again on the same folder. Sharing that folder is what makes the
 * second window the same computer.
 */
import { expect } from 'vitest';
import type { Dispositivo } from '../../src/base/tipos/accesos.ts';
import { CONFIG_INICIAL } from '../../src/reglas/configuracion/ajustes.datos.ts';
import { PRODUCTOS_DEMO } from '../../src/reglas/demo/catalogo.datos.ts';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import { carpetaPasajera } from '../ayudas/carpeta.ts';
import { prueba } from '../ayudas/prueba.ts';
import { conCursor, darEnter } from '../ayudas/teclado.ts';
import { abrirTurno, LA_ESQUINA } from '../ayudas/tienda.ts';

declare const tiendaDelBanco: () => ValorTienda;

/**
 * Products sold by the piece that have a code, so one scan adds one line to the cart with no
 * weight to ask for.
 */
const DE_PIEZA = PRODUCTOS_DEMO.filter(({ unidad, codigo }) => unidad === 'pieza' && codigo).slice(0, 4);

prueba(
  'una computadora recién nombrada se llama igual después de un apagón',
  async ({ abrir, abrirTienda }) => {
    const { nube, ruta, abrirCaja } = await abrirTienda();
    nube.escribir(`${ruta}/dispositivos/otra`, { nombre: 'Caja', creado: new Date() });
    const identidad = { ...CONFIG_INICIAL.identidad, encargado: 'Lupita', correo: 'lupita@tienda.mx' };
    nube.escribir(`${ruta}/config/actual`, { ...CONFIG_INICIAL, identidad });
    const datos = carpetaPasajera();
    // The null name makes the window ask for one, which the test then types in.
    const caja = await abrirCaja({ nombre: null, datos, banco: '' });
    const nombre = caja.pagina.getByLabel('Nombre de esta computadora');
    await nombre.fill('Bodega');
    await darEnter(nombre);
    await nombre.waitFor({ state: 'detached' });
    await caja.cortarLaLuz();

    const bodegas = () =>
      nube.leerTodos<Dispositivo>(`${ruta}/dispositivos`).filter((d) => d.nombre === 'Bodega');
    const encendida = Date.now();
    // The time is taken before reopening, so a visto left from the first session does not count. A
    // missing visto becomes NaN, which is never greater, and the poll goes on.
    await abrir({ datos, nube, banco: '' });
    // Solo quien ya tiene nombre anota que volvió.
    await expect.poll(() => bodegas().some(({ visto }) => Number(visto) > encendida)).toBe(true);
    // A computer that had forgotten its name would not pass by registering a second Bodega.
    expect(bodegas()).toHaveLength(1);
  },
);

prueba('después de un apagón el ticket tiene hasta lo último que se pasó', async ({ abrir, abrirTienda }) => {
  const { nube, abrirCaja } = await abrirTienda({ config: LA_ESQUINA, productos: DE_PIEZA });
  const datos = carpetaPasajera();
  const cuantos = () => tiendaDelBanco().carrito.length;
  const caja = await abrirCaja({ datos, banco: '' });
  await abrirTurno(caja);
  await conCursor(caja.pagina.getByPlaceholder('Buscar producto o escanear código'));
  for (const [i, { codigo }] of DE_PIEZA.entries()) {
    await caja.escanear(codigo!);
    // Waits for each product before scanning the next. The codes belong to different products, so
    // the cart grows by one line per scan: 1, 2, 3, 4.
    await caja.pagina.waitForFunction((van) => tiendaDelBanco().carrito.length === van, i + 1);
  }
  // Lo que tarda alguien en tomar el siguiente producto.
  await caja.pagina.waitForTimeout(300);
  await caja.cortarLaLuz();

  const otraVez = await abrir({ datos, nube, banco: '' });
  await otraVez.pagina.locator('.page').waitFor();
  expect(await otraVez.pagina.evaluate(cuantos)).toBe(DE_PIEZA.length);
});

prueba(
  'una computadora que acaba de llegar a la tienda abre sin internet después de un apagón',
  async ({ abrir, abrirTienda }) => {
    const { nube, tiendaId, abrirCaja } = await abrirTienda();
    const datos = carpetaPasajera();
    // Runs inside the page, so the store's id comes in as an argument. The store must be the right
    // one and have finished arriving.
    const yaLlego = (suya: string) => {
      const tienda = tiendaDelBanco() as ValorTienda | null;
      return tienda?.tiendaId === suya && !tienda.llegando;
    };
    const caja = await abrirCaja({ datos, banco: '' });
    await caja.pagina.waitForFunction(yaLlego, tiendaId);
    await caja.pagina.waitForTimeout(1000); // lo que tarda el disco, no el minuto que espera el navegador
    await caja.cortarLaLuz();
    // Closed before reopening, so whatever the window shows can come only from the folder.
    await nube.servicio.cerrar();
    await (await abrir({ datos, nube, banco: '' })).pagina.waitForFunction(yaLlego, tiendaId);
  },
);
