/*
 * Walks one shop through a chain of chores using the scanner, Enter and a few keys, then compares
 * everything stored with exact figures. A table lists the chores as data: how to open each one,
 * and which field must hold the cursor before each entry. One runner plays them in order on a
 * single program, so stock, costs and debts carry over from one chore to the next. The final
 * comparison reads the store inside the page, so a figure typed into the wrong field shows up
 * there.
 */
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import type { Programa } from '../ayudas/programa.ts';
import { prueba } from '../ayudas/prueba.ts';
import { enCaminoAlBoton, enfocado, irASeccion, sinVentanas } from '../ayudas/teclado.ts';

/**
 * Exists only as a global in the browser page, so it can be called only from functions handed to
 * evaluate.
 */
declare const tiendaDelBanco: () => ValorTienda;

/**
 * The runner compares each entry with these two codes to decide whether to scan it, so a new code
 * must be added to that check or it would be typed as text.
 */
const CODIGO = '7501055310241';
const OTRO_CODIGO = '7501020513189';
/**
 * Sent as a bare key press with no Enter after it, which is why the steps that use it are followed
 * by the same field again, this time to move on.
 */
const MARCAR = ' ';

/** Dónde tiene que estar el cursor y qué se escribe ahí; sin nada, solo se da Enter. Un código se escanea. */
type Paso = string | [donde: string, escrito: string];

interface Tarea {
  abrir: (pagina: Page) => Promise<unknown>;
  /**
   * The order is part of what is tested: each name is where the previous entry must have left the
   * cursor.
   */
  pasos: readonly Paso[];
  /** Al guardar sigue abierta, por si hay otro. */
  sigue?: true;
}

const tecla = (cual: string) => (pagina: Page) => pagina.keyboard.press(cual);
/**
 * Activates the button with Space, so no mouse is involved. With first(), a name that matches
 * several buttons takes the first one in the page.
 */
const boton = (seccion: string, nombre: string | RegExp) => async (pagina: Page) => {
  await irASeccion(pagina, seccion);
  await enCaminoAlBoton(pagina);
  await pagina.getByRole('button', { name: nombre }).first().press('Space');
};

/**
 * Order matters, because later chores use what earlier ones stored. Chayo has to exist before
 * buying on credit, and the debt has to exist before it is paid or reduced by the return.
 */
const TAREAS: readonly Tarea[] = [
  {
    abrir: tecla('F2'),
    pasos: [
      ['Nombre del producto', 'Mermelada de fresa'],
      ['Código de barras', CODIGO],
      ['¿Cuántas piezas tienes?', '12'],
      ['Por pieza', '28.50'],
      ['Precio al público', '39'],
      'Guardar producto',
    ],
  },
  {
    abrir: tecla('F2'),
    pasos: [
      // Lo suelto no lleva código.
      ['Nombre del producto', 'Jitomate'],
      ['¿Cuántos kilos tienes?', '5'],
      ['Por kilo', '18'],
      ['Precio de kilo', '30'],
      'Guardar producto',
    ],
  },
  {
    abrir: tecla('F2'),
    pasos: [
      // Primero el código: su nombre ya dice cómo se vende, y lo que sigue es cuánto hay.
      ['Nombre del producto', OTRO_CODIGO],
      ['Nombre del producto', 'Atún en agua'],
      ['¿Cuántas piezas tienes?', '10'],
      ['Por pieza', '14'],
      ['Precio al público', '21'],
      'Guardar producto',
    ],
  },
  {
    abrir: tecla('F3'),
    pasos: [
      ['Buscar producto', CODIGO],
      ['¿Cuántas piezas llegaron?', '24'],
      ['¿Cuánto costó todo?', '600'],
      ['Precio de venta', '41'],
      // Pasar de largo no dice con qué se pagó.
      'Dinero generado por la tienda',
      ['Dinero generado por la tienda', MARCAR],
      'Dinero generado por la tienda',
      'Reabastecer',
    ],
  },
  {
    abrir: tecla('F3'),
    pasos: [
      ['Buscar producto', 'jitomate'],
      ['¿Cuántos kilos llegaron?', '10'],
      'Sí',
      ['Kilos que sobraron', '4.5'],
      ['¿Cuánto costó todo?', '250'],
      'Precio de venta',
      ['Dinero generado por la tienda', MARCAR],
      'Dinero generado por la tienda',
      'Reabastecer',
    ],
  },
  {
    abrir: tecla('F4'),
    pasos: [['Buscar producto', CODIGO], ['Cantidad, en piezas', '2'], 'Se rompió', 'Registrar merma'],
  },
  {
    abrir: boton('inventario', /^Pesar o contar/),
    pasos: [
      ['Buscar producto', CODIGO],
      ['Cuánto hay de verdad', '33'],
      'Error de peso al recibir',
      'Guardar conteo',
      'Corregir existencia',
    ],
    sigue: true,
  },
  {
    abrir: tecla('F9'),
    pasos: [
      ['Cuánto', '85.50'],
      ['Descripción', 'Recibo de diciembre'],
      'Cuándo se pagó',
      'Salió del cajón hoy',
      'Guardar gasto',
    ],
  },
  { abrir: boton('fiado', 'Cliente nuevo'), pasos: [['Nombre o apodo', 'Chayo']] },
  {
    // Scanning the same code twice puts two pieces in the sale. At the price of 41 set while
    // restocking, that makes the 82 Chayo owes.
    abrir: (pagina) => irASeccion(pagina, 'pos'),
    pasos: [
      ['Buscar producto', CODIGO],
      ['Buscar producto', CODIGO],
      'Buscar producto',
      ['Monto recibido', 'f'],
      ['Buscar cliente de la libreta', 'chayo'],
      'Abono de ahora',
    ],
  },
  {
    // The cursor is placed by hand here because the first step already expects it in the client
    // search.
    abrir: async (pagina) => {
      await irASeccion(pagina, 'fiado');
      await pagina.getByLabel('Buscar cliente por nombre').focus();
    },
    pasos: [
      ['Buscar cliente por nombre', 'chayo'],
      ['Monto recibido', '50'],
    ],
  },
  {
    abrir: boton('pos', /^Devolución/),
    pasos: [
      ['Productos que recuerdes', CODIGO],
      'Productos que recuerdes',
      'Mermelada de fresa',
      ['¿Cuántas piezas trajo?', '1'],
      'Estaba caducado',
      'Es merma',
      'Le bajo lo que debe y le devuelvo el resto',
      'Del cajón de hoy',
      'Registrar devolución',
    ],
    sigue: true,
  },
  {
    // Con la mercancía en la mano se corrige su precio: el lector no mueve el cursor, y Enter es de lo leído.
    abrir: async (pagina) => {
      await irASeccion(pagina, 'inventario');
      // The first step names no field, so it would match any cursor and scan at once; this wait is
      // what keeps the scan from arriving before the table.
      await pagina.locator('.inv-tabla').waitFor();
    },
    pasos: [
      ['', CODIGO],
      '',
      'Nombre del producto',
      ['Precio al público', '42.50'],
      'Costo proveedor',
      'Avísame cuando queden',
      'Lo compras en',
      'Trae',
      'Guardar cambios',
    ],
  },
  {
    abrir: tecla('F7'),
    pasos: [
      '$1000',
      '$500',
      ['$200', '1'],
      '$100',
      '$50',
      '$20',
      '$10',
      '$5',
      '$2',
      '$1',
      '50¢',
      'Retirar todo',
      'Cerrar',
      'Entendido',
    ],
  },
];

/**
 * Playwright sends this function's source to the page, so it can't use constants or imports from
 * this module. It returns plain lists, which survive the trip back.
 */
const loGuardado = () => {
  const { productos, mermas, conteos, recepciones, gastos, clientes, devoluciones, cortes } =
    tiendaDelBanco();
  return {
    productos: productos.map((p) => [p.nombre, p.codigo, p.unidad, p.stock, p.costo, p.precio]),
    recepciones: recepciones.map((r) => [r.nombre, r.unidades, r.total]),
    mermas: mermas.map((m) => [m.producto, m.cantidad, m.motivo]),
    conteos: conteos.map((c) => [c.nombre, c.sistema, c.real]),
    gastos: gastos.map((g) => [g.descripcion, g.monto]),
    clientes: clientes.map((c) => [c.nombre, c.deuda]),
    devoluciones: devoluciones.map((d) => [d.producto, d.cantidad, d.dineroFuera]),
    cortes: cortes.map((c) => [c.contado, c.queda]),
  };
};

/** Nadie da el siguiente Enter sin ver qué hizo el anterior. */
const ENTRE_PASOS_MS = 170;

async function hacer(caja: Programa, { abrir, pasos, sigue }: Tarea): Promise<void> {
  await abrir(caja.pagina);
  for (const paso of pasos) {
    const [donde, escrito] = typeof paso === 'string' ? [paso, ''] : paso;
    // Compares only the beginning of the focused name, so a step may give just the start of a long
    // label, and an empty one matches whatever has the cursor. Polling allows for focus that
    // arrives late.
    await expect.poll(async () => (await enfocado(caja.pagina)).slice(0, donde.length)).toBe(donde);
    await caja.pagina.waitForTimeout(ENTRE_PASOS_MS);
    if (escrito === CODIGO || escrito === OTRO_CODIGO) await caja.escanear(escrito);
    else if (escrito === MARCAR || escrito === 'f') await caja.pagina.keyboard.press(escrito);
    else await caja.teclear(escrito);
  }
  // A chore that stays open after saving would leave its window over the next one.
  if (sigue) await caja.pagina.keyboard.press('Escape');
  await sinVentanas(caja.pagina);
}

prueba('con el lector y Enter, cada cifra queda donde se quiso', async ({ abrir }) => {
  const caja = await abrir({ banco: 'vacia&abierta' });
  await caja.pagina.locator('html:not([data-arranque]) .page').waitFor();
  for (const tarea of TAREAS) await hacer(caja, tarea);
  // Jam: 12 + 24 - 2 broken - 1 in the count - 2 sold = 31, and the returned piece is written off,
  // so it adds nothing. Its cost is (12 × 28.50 + 600) / 36 = 26.17. Tomato: 4.5 kg left at 18
  // plus 10 kg for 250 gives 331 / 14.5 = 22.83.
  expect(await caja.pagina.evaluate(loGuardado)).toEqual({
    productos: [
      ['Atún en agua', OTRO_CODIGO, 'pieza', 10, 14, 21],
      ['Jitomate', null, 'kg', 14.5, 22.83, 30],
      ['Mermelada de fresa', CODIGO, 'pieza', 31, 26.17, 42.5],
    ],
    recepciones: [
      ['Jitomate', 10, 250],
      ['Mermelada de fresa', 24, 600],
    ],
    mermas: [
      ['Mermelada de fresa', 1, 'Devolución del cliente: Estaba caducado'],
      ['Mermelada de fresa', 1, 'Error de peso al recibir'],
      ['Mermelada de fresa', 2, 'Se rompió / se cayó'],
      ['Jitomate', 0.5, 'Diferencia al reabastecer'],
    ],
    conteos: [
      ['Mermelada de fresa', 34, 33],
      ['Jitomate', 5, 4.5],
    ],
    gastos: [['Recibo de diciembre', 85.5]],
    // Debía 82, abonó 50 y devolvió 41: los 9 que sobran salen del cajón.
    clientes: [['Chayo', 0]],
    devoluciones: [['Mermelada de fresa', 1, 9]],
    cortes: [[200, 0]],
  });
});
