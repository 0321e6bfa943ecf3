/*
 * Plays one working day of a shop through the keyboard and scanner: restocking, a new product, a
 * price rise, a promotion, a full count broken by a power cut, waste, supplier returns and a
 * reversal. The helpers drive the windows, while the test keeps its own expected stock in the map
 * `hay` and must update it in step with them, because the count types figures taken from it. At
 * the end `loQueVe` reads the store state from two programs on the same cloud, one of which was
 * never operated, and both must equal the same totals, with debt and cash compared in whole cents.
 */
import { expect } from 'vitest';
import type { Producto } from '../../src/base/tipos/catalogo.ts';
import { intercambio, producto, proveedor } from '../../src/reglas/proveedores/ejemplos.prueba.ts';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import { carpetaPasajera } from '../ayudas/carpeta.ts';
import type { Programa } from '../ayudas/programa.ts';
import { prueba } from '../ayudas/prueba.ts';
import {
  apretar,
  conCursor,
  conSusDatos,
  contestar,
  corregir,
  darEnter,
  elegirDeLista,
  escanearEnVentana,
  irASeccion,
  llenar,
  sinVentanas,
} from '../ayudas/teclado.ts';
import { CONFIG } from '../jornada/tienda.ts';

declare const tiendaDelBanco: () => ValorTienda;

const NORTE = proveedor();
/**
 * Fifty products, p00 to p49, each starting with 10 pieces. Each fifth one is 'limpieza', so that
 * category holds exactly 10 products, the number `subirLimpieza` waits to see saved.
 */
const CATALOGO = Array.from({ length: 50 }, (_, i) => {
  const numero = String(i).padStart(2, '0');
  return producto({
    id: `p${numero}`,
    nombre: `Producto ${numero}`,
    codigo: `75010000000${numero}`,
    categoria: i % 5 === 0 ? 'limpieza' : 'abarrotes',
    proveedorId: NORTE.id,
    precio: 60 + i,
    stock: 10,
  });
});
/**
 * These are p40 to p44, outside the forty that come on the truck, so each one's stock moves only
 * through its own step and the count.
 */
const [SUELTO, APARTADO, CADUCADO, DEVUELTO, ARREPENTIDO] = CATALOGO.slice(40) as [
  Producto,
  Producto,
  Producto,
  Producto,
  Producto,
];
/**
 * The set-aside pieces belong to p41, but the replacements come in as p40: `recibirConIntercambio`
 * adds them to SUELTO and the expected stock of APARTADO stays at 10.
 */
const APARTADAS = intercambio({ productoId: APARTADO.id, nombre: APARTADO.nombre, compraId: null });
const NUEVO = { nombre: 'Mermelada de fresa', codigo: '7500000712208' };

/** Lo que trajo el camión: de cada uno, cuántas piezas y cuánto costaron, en centavos. */
const PEDIDO = CATALOGO.slice(0, 40).map((p, i) => ({ p, llegan: 6 + (i % 5), centavos: 8035 + 317 * i }));
/** Lo que se le paga ahí mismo, del cajón; lo demás queda fiado. */
const DEL_CAJON = 150_050;
/** De dos no hay lo que dice el sistema. */
const DIFERENCIAS: Readonly<Record<string, number>> = { p03: -1, p30: 2 };

/**
 * Turns whole cents into the text a person would type, with two decimals: 8035 becomes "80.35".
 */
const enPesos = (centavos: number) => (centavos / 100).toFixed(2);

/** Lo que una computadora sabe del día; el dinero, en centavos. */
const loQueVe = ({ pagina }: Programa) =>
  pagina.evaluate(() => {
    // This callback runs inside the browser page, so it cannot use the test's own variables; that
    // is why the conversion to cents is defined in here.
    const t = tiendaDelBanco();
    // Amounts are rounded to cents before they are added or subtracted, so floating-point
    // remainders cannot build up over the sum and spoil an exact comparison.
    const centavos = (pesos: number) => Math.round(pesos * 100);
    return {
      existencias: Object.fromEntries(t.productos.map((p) => [p.nombre, p.stock])),
      precios: Object.fromEntries(t.productos.map((p) => [p.nombre, p.precio])),
      debe: t.recepciones.reduce((suma, r) => suma + centavos(r.total) - centavos(r.montoAbonado), 0),
      cajon: centavos(t.resumenCaja.esperado),
      promociones: t.promociones.length,
      // De lo más nuevo a lo más viejo.
      historial: t.historialCambios.map(({ ventana, renglones }) => [
        ventana,
        renglones.length,
        renglones.filter(({ revertido }) => revertido).length,
      ]),
    };
  });

async function recibirElCamion(caja: Programa): Promise<void> {
  const { pagina } = caja;
  await pagina.keyboard.press('F3');
  // The codes are read twice: first all forty to fill the order, then each one again just before
  // typing its own pieces and cost.
  await escanearEnVentana(caja, ...PEDIDO.map(({ p }) => p.codigo!));
  for (const { p, llegan, centavos } of PEDIDO) {
    await caja.escanear(p.codigo!);
    await llenar(caja, `Cuántas llegaron de ${p.nombre}`, String(llegan), enPesos(centavos));
  }
  await pagina.getByLabel('Dinero de caja').press('Space');
  await pagina.getByLabel('Crédito de proveedor').press('Space');
  // Two forms of payment are marked, so the cash part has to be set by hand: 1500.50 leaves the
  // drawer and the rest of the order is owed.
  await corregir(caja, 'Cuánto por Dinero de caja', enPesos(DEL_CAJON));
  await apretar(pagina, 'Reabastecer');
  await sinVentanas(pagina);
}

/** El proveedor trae 24, cambia 6 de las apartadas por otras tantas y lo deja fiado. */
async function recibirConIntercambio(caja: Programa): Promise<void> {
  const { pagina } = caja;
  await pagina.keyboard.press('F3');
  await escanearEnVentana(caja, SUELTO.codigo!);
  await llenar(caja, '¿Cuántas piezas llegaron?', '24', '300');
  await apretar(pagina, 'Atenderlo');
  await corregir(caja, '¿Cuánto recibes?', '6', '12.50');
  await apretar(pagina, 'Sumar al pedido');
  await pagina.getByText('Intercambio incluido:').waitFor();
  await pagina.getByLabel('Crédito de proveedor').press('Space');
  await pagina.keyboard.press('Enter');
  await conCursor(pagina.getByLabel('Fecha límite'));
  await apretar(pagina, 'Reabastecer');
  await sinVentanas(pagina);
}

/**
 * The new product is not part of CATALOGO, so it stays out of `hay` and of the count; its 12
 * pieces and price of 39 are added by hand to the expected result.
 */
async function darDeAlta(caja: Programa): Promise<void> {
  const { pagina } = caja;
  await pagina.keyboard.press('F2');
  await llenar(caja, 'Nombre del producto', NUEVO.nombre);
  // Nadie pasa el lector en menos.
  await pagina.waitForTimeout(300);
  await caja.escanear(NUEVO.codigo);
  await caja.teclear('12', '28.50', '39');
  await contestar(pagina);
  await pagina.getByText(`${NUEVO.nombre} dado de alta`).waitFor();
  await sinVentanas(pagina);
}

/**
 * Raises ten prices by 1.50. `revertirLoQueSePueda` later undoes all ten, which is why the
 * expected prices are those of the catalogue.
 */
async function subirLimpieza(caja: Programa): Promise<void> {
  const { pagina } = caja;
  await apretar(pagina, /^Editar productos/);
  await elegirDeLista(pagina, 'Categoría', 'Limpieza');
  await pagina.getByRole('switch').press('Space');
  await apretar(pagina, /^Seleccionar/);
  await apretar(pagina, /^Continuar/);
  await elegirDeLista(pagina, 'Cómo cambia', 'Subir pesos');
  await corregir(caja, 'Valor para todos', '1.50');
  await apretar(pagina, 'Cambiar');
  await pagina.getByText('10 productos guardados').waitFor();
  await sinVentanas(pagina);
}

async function ponerPromocion(caja: Programa): Promise<void> {
  const { pagina } = caja;
  await pagina.getByRole('tab', { name: 'Promociones' }).press('Enter');
  await apretar(pagina, 'Nueva promoción');
  await escanearEnVentana(caja, SUELTO.codigo!);
  await apretar(pagina, 'Hasta que la quite');
  await apretar(pagina, 'Guardar promoción');
  await sinVentanas(pagina);
  // Goes back to the products tab, because the next step of the day looks for its button from
  // there.
  await pagina.getByRole('tab', { name: 'Productos' }).press('Enter');
}

/**
 * Types what a person would find on the shelf: the expected stock plus the planned difference. For
 * p03 that is 10 + 9 received - 1 = 18, and for p30 it is 10 + 6 + 2 = 18. `hay` must already
 * include the deliveries and must not yet include the differences, or they would be applied twice.
 */
async function contar(caja: Programa, hay: ReadonlyMap<string, number>, productos: readonly Producto[]) {
  for (const { id, nombre, codigo } of productos) {
    await caja.escanear(codigo!);
    await llenar(caja, `Lo que hay de ${nombre}`, String(hay.get(id)! + (DIFERENCIAS[id] ?? 0)));
  }
}

/**
 * The 2 that do not match are the two entries of DIFERENCIAS; adding another entry there changes
 * this message and the count's row total in the expected history.
 */
async function terminarConteo({ pagina }: Programa): Promise<void> {
  await elegirDeLista(pagina, 'Motivo para los que no cuadren', 'Error de captura');
  await apretar(pagina, 'Guardar conteo');
  await pagina.getByText('50 productos contados: 48 cuadran y 2 con diferencia.').waitFor();
  await contestar(pagina);
  await sinVentanas(pagina);
}

async function mermar(caja: Programa, { codigo }: Producto, piezas: string): Promise<void> {
  const { pagina } = caja;
  await pagina.keyboard.press('F4');
  await escanearEnVentana(caja, codigo!);
  await llenar(caja, 'Cantidad, en piezas', piezas);
  await apretar(pagina, 'Caducado');
  await apretar(pagina, /^Registrar merma ·/);
  await sinVentanas(pagina);
}

async function devolver(caja: Programa, { codigo }: Producto, piezas: string): Promise<void> {
  const { pagina } = caja;
  await irASeccion(pagina, 'inventario');
  await apretar(pagina, 'Ver herramientas');
  await apretar(pagina, /^Dar de baja/);
  await escanearEnVentana(caja, codigo!);
  await apretar(pagina, /^Lo devuelvo al proveedor/);
  await corregir(caja, '¿Cuántas piezas salen?', piezas);
  await apretar(pagina, 'Dar de baja');
  await pagina.getByText('Devoluciones esperando respuesta').waitFor();
  await sinVentanas(pagina);
}

/**
 * Settles the pending return in cash, so the amount goes into the drawer and that return can no
 * longer be reversed. The second return is made after this step, so it is still unsettled when the
 * reversal comes.
 */
async function cobrarLoDevuelto(caja: Programa, pesos: string): Promise<void> {
  const { pagina } = caja;
  await apretar(pagina, 'Registrar lo que devolvió');
  await apretar(pagina, 'Me dio el dinero');
  await corregir(caja, 'Por todo', pesos);
  await apretar(pagina, 'Al cajón');
  await apretar(pagina, 'Registrar');
  await sinVentanas(pagina);
}

async function revertirLoQueSePueda({ pagina }: Programa): Promise<void> {
  await irASeccion(pagina, 'inventario');
  await apretar(pagina, 'Ver herramientas');
  await apretar(pagina, /^Historial de cambios/);
  const cerrada = pagina.locator('.hc-cabeza[aria-expanded="false"]').first();
  // The locator is evaluated again on each turn: an opened group stops matching, so `first()`
  // moves on to the next closed one until none is left. The groups must be open before their rows
  // can be picked below.
  while (await cerrada.count()) await darEnter(cerrada);
  const reversible = pagina.locator('.hc-fila[aria-disabled="false"][aria-checked="false"]').first();
  // Same pattern with the rows: a checked one no longer matches the selector, and the loop ends
  // when no enabled row remains unchecked.
  while (await reversible.count()) await reversible.press('Space');
  // Por una ya dio su dinero el proveedor.
  await pagina.getByText(`${DEVUELTO.nombre}: ya se atendió con el proveedor.`).waitFor();
  // The settled return has to stay out of the reversal. What remains is 10 prices, 1 promotion and
  // the return of ARREPENTIDO, the 12 changes announced at the end.
  await pagina.getByRole('checkbox', { name: DEVUELTO.nombre }).press('Space');
  await apretar(pagina, /^Revertir, /);
  await apretar(pagina, 'Revertir');
  await pagina.getByText('12 cambios revertidos.').waitFor();
}

prueba(
  'un día de entregas cuadra al centavo en las dos computadoras, aunque se vaya la luz a medio conteo',
  async ({ abrir, abrirTienda }) => {
    const { nube, ruta, abrirCaja } = await abrirTienda();
    // Writes directly to the cloud under this shop's path. All the starting data is in place
    // before any program opens.
    const poner = (lugar: string, datos: object) => nube.escribir(`${ruta}/${lugar}`, datos);
    poner('config/actual', CONFIG);
    for (const p of CATALOGO) poner(`productos/${p.id}`, p);
    poner(`proveedores/${NORTE.id}`, NORTE);
    poner(`intercambios/${APARTADAS.id}`, { ...APARTADAS, creado: Date.now() });
    const datos = carpetaPasajera();
    // Lo que se guarda al vincularla llega al disco al cerrar: un apagón seguido se lo llevaría.
    const [otra, primera] = await Promise.all([abrirCaja({ banco: '' }), abrirCaja({ datos, banco: '' })]);
    // Only the first program is closed and reopened on its folder; `otra` stays open all day
    // without being touched and learns of the changes through the cloud.
    await primera.cerrar();
    const antes = await abrir({ datos, nube, banco: '' });
    // The expected stock by product id, kept apart from the program's own figures so that the
    // final comparison means something.
    const hay = new Map(CATALOGO.map(({ id }) => [id, 10]));
    const entran = ({ id }: Producto, piezas: number) => hay.set(id, hay.get(id)! + piezas);

    await Promise.all([otra, antes].map(conSusDatos));

    await irASeccion(antes.pagina, 'pos');
    await apretar(antes.pagina, 'Abrir caja');
    await corregir(antes, 'Fondo inicial', '5000');
    await antes.pagina.getByLabel('Buscar producto').waitFor();
    // Mientras la ventana del fondo se va, F3 todavía no abre otra.
    await sinVentanas(antes.pagina);

    await recibirElCamion(antes);
    for (const { p, llegan } of PEDIDO) entran(p, llegan);
    await recibirConIntercambio(antes);
    // Both the 24 bought and the 6 received in exchange enter as pieces of SUELTO.
    entran(SUELTO, 24 + 6);
    await darDeAlta(antes);
    await subirLimpieza(antes);
    await ponerPromocion(antes);

    await apretar(antes.pagina, 'Pesar o contar');
    await escanearEnVentana(antes, ...CATALOGO.map(({ codigo }) => codigo!));
    // The cut falls halfway, with one difference on each side of it: p03 is typed before and p30
    // after, so losing the saved half would show in the result.
    await contar(antes, hay, CATALOGO.slice(0, 25));
    // La copia se escribe un momento después de la última tecla.
    await antes.pagina.waitForTimeout(600);
    await antes.cortarLaLuz();

    // Same folder and same cloud as before the cut, so the count can resume from what was on disk.
    // It reads 24 of 50 although 25 quantities were typed, and the count still closes with 50
    // without typing the 25th again.
    const caja = await abrir({ datos, nube, banco: '' });
    await caja.pagina.getByText('24 de 50').waitFor();
    await contar(caja, hay, CATALOGO.slice(25));
    await conSusDatos(caja);
    await terminarConteo(caja);
    // From here on the stock is what was counted, so the differences enter the expected figures
    // once the count has been saved.
    for (const p of CATALOGO) entran(p, DIFERENCIAS[p.id] ?? 0);

    await mermar(caja, CADUCADO, '3');
    entran(CADUCADO, -3);
    await devolver(caja, DEVUELTO, '4');
    entran(DEVUELTO, -4);
    await cobrarLoDevuelto(caja, '35.50');
    // No adjustment to `hay` here: the 5 pieces go out and come back with the reversal.
    await devolver(caja, ARREPENTIDO, '5');
    await revertirLoQueSePueda(caja);

    // In cents, the debt is 568660 for the truck - 150050 paid in cash + 30000 for the second
    // delivery + 1500 that its exchange adds = 450110. The drawer holds 500000 - 150050 + 3550 =
    // 353500. History rows give window, number of changes and how many were reverted; the last
    // column adds up to 12.
    const esperado = {
      existencias: Object.fromEntries([
        ...CATALOGO.map(({ id, nombre }) => [nombre, hay.get(id)]),
        [NUEVO.nombre, 12],
      ]),
      precios: Object.fromEntries([
        ...CATALOGO.map(({ nombre, precio }) => [nombre, precio]),
        [NUEVO.nombre, 39],
      ]),
      debe: PEDIDO.reduce((suma, { centavos }) => suma + centavos, 0) - DEL_CAJON + 30_000 + 1500,
      cajon: 500_000 - DEL_CAJON + 3550,
      promociones: 0,
      historial: [
        ['Dar de baja', 1, 1],
        ['Devolución al proveedor', 1, 0],
        ['Dar de baja', 1, 0],
        ['Registrar merma', 1, 0],
        ['Pesar o contar', 2, 0],
        ['Promociones', 1, 1],
        ['Editar varios', 10, 10],
        ['Producto nuevo', 1, 0],
        ['Reabastecer', 1, 0],
        ['Reabastecer', 40, 0],
      ],
    };
    // Polls because changes reach each program at their own pace; `otra` must arrive at the same
    // figures as the one that did the work.
    for (const una of [caja, otra]) await expect.poll(() => loQueVe(una)).toEqual(esperado);
  },
  // Son cientos de campos, al paso de una persona.
  600_000,
);
