/*
 * Tests the search box that covers the whole system and the guide that walks to what was found.
 * Two tests build the index from the shop that is open, hand its entries to caminarATodo and
 * expect an empty list back, which means that every entry was reached and that the stored data did
 * not change. The other two drive the box by keyboard and scanner, reading the ticket and the
 * sales from the page's own state to see what each key really did.
 */
import { expect } from 'vitest';
import { indiceDe } from '../../src/manual/busqueda/indice.prueba.ts';
import { CONFIG_INICIAL } from '../../src/reglas/configuracion/ajustes.datos.ts';
import type { TIEMPOS_DE_GUIA } from '../../src/state/guia.ts';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import { revisarAccesibilidad } from '../ayudas/accesibilidad.ts';
import { vincular } from '../ayudas/nube.ts';
import { prueba } from '../ayudas/prueba.ts';
import { conSusDatos, irASeccion } from '../ayudas/teclado.ts';
import { agregarEmpleado, protegerTienda } from './ayudas.ts';
import { caminarATodo, laTienda, llenarTienda } from './caminatas.ts';

/**
 * Both exist only inside the page; they are declared here so that the functions sent there can be
 * typed.
 */
declare const tiemposDeGuia: typeof TIEMPOS_DE_GUIA;
declare const tiendaDelBanco: () => ValorTienda | null;

/**
 * Ids and types share this list. Each is compared whole, so a type brings in all of its entries
 * and an id just its own.
 */
const UNA_DE_CADA_CLASE = [
  'mod-reportes',
  'inv-baja',
  'inv-almacen',
  'inv-exportar',
  'pos-cajon',
  'abas-intercambio',
  'fc-corte',
  'mov-merma',
  'rp-vendido',
  'cfg-aparatos',
  'aj-cobro-Redondear al peso',
  'producto',
  'proveedor',
];

prueba(
  'el guía lleva a lo que se busca, desde otra sección y sin cambiar nada',
  { timeout: 300_000 },
  async ({ abrir }) => {
    const programa = await abrir({ banco: 'abierta' });
    await conSusDatos(programa);
    // The index also holds one product, one customer and one provider of this very shop, when it
    // has them, so it has to be built after the program has its data.
    const todas = indiceDe(await laTienda(programa)).entradas.map(({ entrada }) => entrada);
    const algunas = todas.filter(({ id, tipo }) =>
      [id, tipo].some((suyo) => UNA_DE_CADA_CLASE.includes(suyo)),
    );
    expect(await caminarATodo(programa, algunas)).toEqual([]);
  },
);

const TAMANOS = [
  [1000, 667],
  [1222, 800],
] as const;

/** Con `BUSCADOR=todo`: a todo lo que se puede encontrar. Tarda unos ocho minutos. */
prueba.runIf(process.env.BUSCADOR === 'todo').for(['dueño', 'empleado sin permisos'])(
  'el guía lleva a todo lo que encuentra un %s',
  { timeout: 3_600_000, retry: 0 },
  async (quien, { abrir, abrirTienda }) => {
    const { nube, tiendaId, ruta } = await abrirTienda();
    llenarTienda(nube, ruta);
    const sesion = await protegerTienda(nube, tiendaId, '20301010');
    const beto = await agregarEmpleado(nube, tiendaId, { sesion, nombre: 'Beto', contrasena: '44554455' });
    // The employee's id is only known once he has been added, so the configuration is written
    // after that. An empty list leaves him with no permissions.
    const equipo = { ...CONFIG_INICIAL.equipo, permisos: { [beto]: [] } };
    const identidad = { ...CONFIG_INICIAL.identidad, encargado: 'Lupita', correo: 'lupita@tienda.mx' };
    nube.escribir(`${ruta}/config/actual`, { ...CONFIG_INICIAL, equipo, identidad });
    const programa = await abrir({ nube, banco: '' });
    await vincular(programa, nube, tiendaId);
    await programa.pagina.getByLabel('Tu contraseña').waitFor();
    // The password alone decides who enters.
    await programa.teclear(quien === 'dueño' ? '20301010' : '44554455');
    await programa.pagina.getByLabel('Tu contraseña').waitFor({ state: 'detached' });
    await conSusDatos(programa);

    // Has to agree with the permissions written above: the employee's index is built with
    // everything denied, so that no walk is asked for that his screen would not offer.
    const puede = quien === 'dueño' ? undefined : () => false;
    const { entradas } = indiceDe({ ...(await laTienda(programa)), puede });
    const todo = entradas.map(({ entrada }) => entrada);
    // Walked first, while the register is still closed and this entry can open its window. It is
    // walked again later with the rest, when the notice that the register is already open counts
    // as arriving.
    const conCajaCerrada = todo.filter(({ id }) => id === 'fc-abrir');
    expect(await caminarATodo(programa, conCajaCerrada)).toEqual([]);
    nube.escribir(`${ruta}/caja/actual`, { abierta: true, fondo: 500, empleado: null, desde: new Date() });
    // Waits until the page knows about it. The register is part of what caminarATodo compares
    // before and after, so a late arrival would look like something the guide wrote.
    await programa.pagina.waitForFunction(() => tiendaDelBanco()!.caja.abierta);
    for (const [ancho, alto] of TAMANOS) {
      await programa.medir(ancho, alto);
      // A soft check, so that a failure at the first size does not keep the second from being
      // walked.
      expect.soft(await caminarATodo(programa, todo)).toEqual([]);
    }
  },
);

prueba('mientras el guía camina, un Enter no cobra y un código espera a que termine', async ({ abrir }) => {
  const programa = await abrir({ banco: 'abierta' });
  const { pagina } = programa;
  const enElTicket = () => pagina.evaluate(() => tiendaDelBanco()!.carrito.length);
  const ventas = () => pagina.evaluate(() => tiendaDelBanco()!.ventas.length);
  await irASeccion(pagina, 'pos');
  // Taken before any key is pressed, to compare at the end.
  const antes = await ventas();
  await programa.escanear('7501055310241');
  await expect.poll(enElTicket).toBe(1);

  // Con el cursor en el buscador, lo escaneado entra al ticket y lo escrito se queda.
  await pagina.keyboard.press('Control+K');
  await pagina.keyboard.type('ticket en espera', { delay: 60 });
  await programa.escanear('7501055363001');
  await expect.poll(enElTicket).toBe(2);
  // None of the scanned digits may stay in the field.
  expect(await pagina.getByLabel('Buscar en todo el sistema').inputValue()).toBe('ticket en espera');

  // Holds the guide for a minute at the moment of pointing, so the keys and the scan that follow
  // arrive while it is still walking.
  await pagina.evaluate(() => Object.assign(tiemposDeGuia, { alSenalar: 60_000 }));
  await pagina.keyboard.press('Control+K');
  await pagina.keyboard.press('Enter');
  await pagina.getByText('para detener').waitFor();
  // The delay is how long each Enter is held down, not the pause between them.
  for (let vez = 0; vez < 4; vez++) await pagina.keyboard.press('Enter', { delay: 80 });
  await programa.escanear('7501055310555');
  expect(await revisarAccesibilidad(pagina)).toEqual([]);
  // An Enter that had got through to the ticket could have opened a window, and there must be
  // none.
  expect(await pagina.locator('.scrim').count()).toBe(0);

  await pagina.keyboard.press('Escape');
  await pagina.locator('.guia').waitFor({ state: 'detached' });
  // The third code was scanned during the walk and enters the ticket only now that the guide has
  // gone; before Escape there were two.
  await expect.poll(enElTicket).toBe(3);
  expect(await ventas()).toBe(antes);
});

prueba('se busca sin tocar el ratón, y Escape regresa paso por paso', async ({ abrir }) => {
  const { pagina } = await abrir({ banco: 'abierta' });
  await irASeccion(pagina, 'fiado');
  const campo = pagina.getByRole('combobox', { name: 'Buscar en todo el sistema' });
  const marcada = pagina.getByRole('option', { selected: true });
  await pagina.keyboard.press('Control+K');
  await pagina.getByText('Lo más usado').waitFor();
  await pagina.keyboard.press('ArrowUp');
  // This text and the next depend on the order of the most used entries; adding or moving one
  // there changes where the arrows land.
  expect(await marcada.textContent()).toContain('Producto nuevo');
  for (let vez = 0; vez < 9; vez++) await pagina.keyboard.press('ArrowDown');
  expect(await marcada.textContent()).toContain('Comparar periodos');
  await pagina.keyboard.type('merm', { delay: 60 });
  // Polled because the marked option changes as the letters come in.
  await expect.poll(() => marcada.textContent()).toContain('Registrar merma');
  expect(await revisarAccesibilidad(pagina)).toEqual([]);

  // The first Escape only empties the field and brings back the most used; the second closes the
  // list and takes the cursor out of the field.
  await pagina.keyboard.press('Escape');
  await pagina.getByText('Lo más usado').waitFor();
  expect(await campo.inputValue()).toBe('');
  await pagina.keyboard.press('Escape');
  await pagina.getByRole('listbox').waitFor({ state: 'detached' });
  expect(await campo.evaluate((suyo) => suyo === document.activeElement)).toBe(false);
});
