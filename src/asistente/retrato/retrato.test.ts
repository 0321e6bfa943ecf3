/*
 * Checks the text and the catalog a model receives against a test store that is really operated:
 * it sells, takes returns and opens the drawer. Most cases go through retrato, which prepares the
 * store, lets the case act on it and then asks for the summary. Expected lines are compared as
 * exact fragments, often with their line breaks, so the order of neighboring lines counts too. The
 * last cases watch over time: sales made during the reading, and figures that have not arrived
 * yet.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { deCorrido } from '../../base/deCorrido.ts';
import { formatearPesos } from '../../base/formatos.ts';
import type { Coleccion } from '../../base/tipos/tienda.ts';
import { cifrasDeHoy } from '../../reglas/cifras/resumen.ts';
import { cliente } from '../../reglas/clientes/ejemplos.prueba.ts';
import { gasto, merma } from '../../reglas/piezas/ejemplos.prueba.ts';
import { producto, proveedor, recepcion } from '../../reglas/proveedores/ejemplos.prueba.ts';
import type { Semillas } from '../../state/nucleo/fuente.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { abrirTienda } from '../../ui/compartido/pruebas/tiendaDePrueba.tsx';
import { esperarLasCifras } from './momento.ts';
import { resumenParaIA } from './resumenParaIA.ts';
import { textoDeTienda } from './secciones.ts';
import { comparacionCon } from './ventas.ts';

/**
 * Nine in the morning, that many days before December 21, 2026; month 11 is December. Days below 1
 * roll back into earlier months: hace(40) is November 11.
 */
const hace = (dias: number) => new Date(2026, 11, 21 - dias, 9);

/** El texto de la tienda, después de lo que pasó en ella. */
async function retrato(semillas: Partial<Semillas> = {}, antes: (t: ValorTienda) => void = () => {}) {
  const { t, computadora } = abrirTienda(semillas);
  // It acts before the summary is asked for, so what it does is already in the text.
  antes(t());
  return { t, ahora: computadora.ahora(), ...(await resumenParaIA(t, '', computadora.ahora())) };
}

/**
 * The order matters: the payment is the subtotal, which exists only once the product is on the
 * ticket. Afterwards the ticket is left empty for whatever the case adds next.
 */
function vender(t: ValorTienda, id: string, cantidad = 1) {
  t.agregar(t.getProducto(id), cantidad);
  t.cobrar({ pagos: [{ metodo: 'efectivo', monto: t.totales.subtotal }] });
  t.ticketCobrado();
}

it('una tienda vacía dice en qué está en cero y se salta lo que no tiene', async () => {
  const { texto, catalogo } = await retrato();
  const titulos = texto.split('\n').filter((renglon) => renglon.startsWith('## '));
  // A section that starts or stops being skipped in an empty store changes this number.
  expect(titulos).toHaveLength(13);
  expect(titulos.join()).not.toMatch(/movimientos de efectivo|por categoría|CADA producto/);
  expect(texto).toContain('La caja está CERRADA');
  // A value missing from a template would show up as one of these words.
  expect(texto).not.toMatch(/NaN|undefined|null|Infinity/);
  expect(catalogo).toEqual([]);
});

it('con una devolución de por medio, lo vendido y la ganancia son los de la pantalla', async () => {
  const { t, texto, ahora } = await retrato({ productos: [producto()] }, (tienda) => {
    tienda.abrirCaja(500);
    vender(tienda, 'refresco', 4);
    // One of the four pieces comes back and its 15 pesos leave the drawer: 500 + 60 - 15 = 545.
    // What was sold stays at 4 x 15 = 60.
    tienda.registrarDevolucion({
      productoId: 'refresco',
      cantidad: 1,
      destino: 'stock',
      motivo: '',
      devolvioDinero: true,
      montoDevuelto: 15,
      tipoCambio: null,
    });
  });
  const { ventas, ganancia } = cifrasDeHoy(t(), ahora);
  // Fixes the number itself, so the comparison below can't pass with both sides wrong in the same
  // way.
  expect(ventas).toBe(60);
  expect(texto).toContain(`Vendido hoy: ${formatearPesos(ventas)} — ayer no hubo nada`);
  expect(texto).toContain(`Ganancia generada hoy: ${formatearPesos(ganancia)} — `);
  expect(texto).toContain('Efectivo que debería haber en el cajón ahora: $545.00.');
});

it('por resurtir cuenta lo mismo que la lista de compra: sin lo que acaba de llegar', async () => {
  // Bread has less stock than salt, so what keeps it off the list is this purchase from the day
  // before.
  const ultimaCompra = { fecha: hace(1), unidades: 1, costoUnitario: 1, total: 1 };
  const productos = [
    producto({ id: 'pan', nombre: 'Pan', stock: 1, ultimaCompra }),
    producto({ id: 'sal', nombre: 'Sal', stock: 2 }),
  ];
  const { texto } = await retrato({ productos });
  expect(texto).toMatch(/por resurtir pronto .*: 1\n {2}- Sal/);
});

it('cuenta el ticket abierto, el estante y lo que no se vende', async () => {
  const productos = [
    producto({ costo: 12 }),
    producto({ id: 'queso', nombre: 'Queso', unidad: 'kg', costo: 50, precio: 100, stock: 1.256 }),
    producto({ id: 'sal', nombre: 'Sal', stock: 0 }),
  ];
  const { texto } = await retrato({ productos }, (t) => {
    t.abrirCaja(0);
    // Selling the soda takes it out of what hasn't sold in 30 days. The cheese stays there: it is
    // only returned as a loss and left on the open ticket.
    vender(t, 'refresco');
    t.registrarDevolucion({ productoId: 'queso', cantidad: 0.1, destino: 'merma' });
    t.agregar(t.getProducto('queso'), 0.5);
  });
  // The open ticket is 0.5 x 100 = 50, and the idle money is 1.256 x 50 = 62.80. The soda's margin
  // is (15 - 12) / 15, or 20%. The stock line rounds the cheese to 1.26, while the idle list keeps
  // 1.256.
  for (const renglon of [
    'Hay un ticket ABIERTO sin cobrar: 1 línea, $50.00.\n  - Queso x0.5',
    '  - Queso | existencia: 1.26 kg\n  - Sal | existencia: 0 (AGOTADO)',
    'El que MÁS margen te deja: Queso (50.0%). El que MENOS: Refresco (20.0%).',
    'estos 1:\n  - Refresco: margen 20.0% (se vende a $15.00 y cuesta $12.00)',
    '30 DÍAS: 1 producto con existencia. Los que más dinero tienen parado:\n  - Queso — quedan 1.256 kg, $62.80',
    'Productos AGOTADOS (stock en cero): 1\n  Los agotados son: Sal',
  ])
    expect(texto).toContain(renglon);
});

it('no confunde lo que le deben con lo que debe, y olvida lo que ya se descartó o está en pausa', async () => {
  const pedido = { clave: '', descartado: false, resuelto: false, menciones: [hace(1)] };
  // Each group has one record that counts and another that tests the limit. The loss from 40 days
  // ago enters the running total, 6 + 4 = 10, but not the last 30 days. The discarded request is
  // not counted, and the paused expense of 900 adds nothing to the 100 per month.
  const { texto } = await retrato({
    clientes: [
      cliente({ deuda: 80, pagaEl: '2026-12-20' }),
      cliente({ id: 'ana', nombre: 'Ana', deuda: 120, limite: 500 }),
    ],
    proveedores: [proveedor()],
    recepciones: [recepcion({ fecha: hace(10), fechaLimitePago: hace(3), montoAbonado: 40 })],
    mermas: [merma({ hora: hace(2) }), merma({ id: 'otra', hora: hace(40), perdida: 4 })],
    solicitudes: [
      { ...pedido, id: 's', texto: 'Pilas' },
      { ...pedido, id: 'd', texto: 'Focos', descartado: true },
    ] as never,
    gastos: [
      gasto({ tipo: 'recurrente', frecuencia: 'mensual', monto: 100, fechaInicio: hace(5) }),
      gasto({ id: 'p', tipo: 'recurrente', frecuencia: 'mensual', monto: 900, activo: false }),
    ],
  });
  // The customers' debts, 80 + 120 = 200, stay apart from the 60 still owed to the supplier. Ana
  // goes first because she owes more.
  for (const renglon of [
    'YA SUMADO — no lo sumes tú): $200.00\nClientes con deuda: 2 de 2 registrados',
    '  - Ana: debe $120.00 de $500.00 de límite · 0 días sin pagar\n',
    '  - Luis Mora: debe $80.00 · 0 días sin pagar (VENCIDO) · quedó de pagar el 2026-12-20',
    '  - Refrescos del Norte: $60.00 · ATRASADO 3 días (te da 7 días de crédito)',
    'acumulado de siempre: $10.00 en 2 registros.\nMermas de hoy: 0 · $0.00\nMermas de los últimos 30 días: 1 · $6.00',
    'no había: 1\n  - Buscado por clientes: "Pilas" (1 vez) — la última el 20/12',
    'Gastos fijos dados de alta: 1. Lo que pesan al mes en total: $100.00',
  ])
    expect(texto).toContain(renglon);
});

// The change is measured against the size of yesterday's figure, without its sign: from -50 to 100
// is 150 / 50, or +300%. With yesterday at zero there is no percentage to give. A small change, -4
// / 1004, reads as almost the same.
it.each([
  [0, 0, 'igual que ayer (los dos en cero)'],
  [50, 0, 'ayer no hubo nada'],
  [1000, 1004, '$1,004.00 ayer · casi igual que ayer (-0.4%)'],
  [150, 100, '$100.00 ayer · MÁS que ayer (+50.0%)'],
  [100, -50, '$-50.00 ayer · MÁS que ayer (+300.0%)'],
])('%d contra %d: %s', (hoy, ayer, texto) => {
  expect(comparacionCon(hoy, ayer, 'ayer')).toBe(texto);
});

it('si una parte falla, las demás se leen', async () => {
  // Silences the warning and also counts it: one broken section should give exactly one.
  const avisar = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const rota = () => {
    throw new Error('rota');
  };
  const { t, ahora } = await retrato();
  // Replaces the usual sections with these two and runs them through without pauses. The second
  // gives a plain array, which is enough because a section only has to be iterable.
  const texto = deCorrido(
    textoDeTienda(t(), ahora, [
      ['UNA', rota],
      ['DOS', () => ['sigue']],
    ]),
  );
  expect(texto).toBe('## UNA\n(esta sección no se pudo leer en este momento)\n\n## DOS\nsigue');
  expect(avisar).toHaveBeenCalledOnce();
  avisar.mockRestore();
});

it('aunque se venda sin parar mientras se escribe, todo es del mismo momento', async () => {
  const { t, computadora } = abrirTienda({ productos: [producto({ stock: 1000 })] });
  // With an opening fund of zero, the cash in the drawer equals what was sold.
  t().abrirCaja(0);
  // Así descansa a cada paso.
  let reloj = 0;
  const now = vi.spyOn(performance, 'now').mockImplementation(() => (reloj += 10));
  // Sells at every pause the summary takes, so the store keeps changing under it.
  const vendiendo = setInterval(() => vender(t(), 'refresco'), 0);
  const { texto, catalogo } = await resumenParaIA(t, '', computadora.ahora());
  clearInterval(vendiendo);
  now.mockRestore();
  // How many sales fit before the reading isn't known beforehand, so it is worked out from the
  // catalog's stock and the rest is checked against it. With 3 sold, that means 45 pesos and 997
  // pieces left.
  const vendidas = 1000 - catalogo[0]!.stock;
  // Proves that sales went on after the moment that was read; without that, the case would show
  // nothing.
  expect(vendidas).toBeLessThan(1000 - t().productos[0]!.stock);
  const vendido = { cantidad: vendidas, ingreso: vendidas * 15 };
  expect(catalogo[0]?.vendido).toEqual({ hoy: vendido, semana: vendido, mes: vendido });
  expect(texto).toContain(`existencia: ${1000 - vendidas} pz`);
  expect(texto).toContain(`Vendido hoy: ${formatearPesos(vendidas * 15)} — `);
  expect(texto).toContain(`Efectivo que debería haber en el cajón ahora: ${formatearPesos(vendidas * 15)}.`);
});

it('de una tienda que apenas va llegando no se cuenta nada hasta que estén sus cifras', async () => {
  vi.useFakeTimers();
  // Registered right away so the real clock comes back even if an expectation fails.
  onTestFinished(() => void vi.useRealTimers());
  let faltan = new Set<Coleccion>(['resumenes', 'movimientos']);
  const { t, llega } = abrirTienda({}, { faltan: () => faltan });
  // Not awaited yet: with fake timers the wait only moves when the test advances the clock. The 60
  // seconds go well past its 15 of patience, so it gives up with false.
  const nuncaLlega = esperarLasCifras(t);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(await nuncaLlega).toBe(false);

  const llegara = esperarLasCifras(t);
  await vi.advanceTimersByTimeAsync(1000);
  // The store reads this variable through the function, so changing it is enough. The movements
  // are still missing and the wait ends with true all the same. The copied list has the same
  // contents but is a new array.
  faltan = new Set(['movimientos']);
  llega('movsCaja', (lista) => [...lista]);
  await vi.advanceTimersByTimeAsync(1000);
  expect(await llegara).toBe(true);
});

it('con la pregunta van lo que viene al caso y cada producto con lo vendido, se llame como se llame', async () => {
  // Names that every plain object already carries: used as keys in one, they would find something
  // inherited instead of the product's own data.
  const raro = producto({ id: 'raro', nombre: '__proto__', categoria: 'constructor', costo: 12 });
  const { t, computadora } = abrirTienda({ productos: [raro, producto()] });
  t().abrirCaja(0);
  vender(t(), 'raro', 2);
  // The question has to bring in the ability to close the drawer, which the next check looks for.
  const resumen = await resumenParaIA(t, 'llévame al corte', computadora.ahora());
  const vendido = { cantidad: 2, ingreso: 30 };
  expect(resumen).toMatchObject({ capacidades: expect.stringContaining('cerrar_caja'), margenObjetivo: 30 });
  expect(resumen.catalogo).toMatchObject([
    { nombre: '__proto__', categoria: 'constructor', unidad: 'pz', stock: 8, margen: 20, codigo: '' },
    { nombre: 'Refresco', categoria: 'Bebidas', vendido: {} },
  ]);
  // Two pieces at 15 are 30. The sale is from today, so it counts the same in the day, the week
  // and the month.
  expect(resumen.catalogo[0]?.vendido).toEqual({ hoy: vendido, semana: vendido, mes: vendido });
});
