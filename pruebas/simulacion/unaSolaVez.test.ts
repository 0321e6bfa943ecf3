/*
 * Runs two simulated tills, ana and luis, against one simulated cloud and checks that work done on
 * both sides of a disconnection counts once. The first half has both tills do the same operation
 * while offline, lets them reconnect and compares the state and the toasts on each. The second
 * half restores a backup while the cloud refuses or stalls chosen writes, or while another till
 * interferes. The order of waits matters throughout: a till is started after the other's work was
 * delivered, so both share the same starting data, and rules set on the shared cloud stay in force
 * until they are lifted.
 */
import 'fake-indexeddb/auto';
import { disableNetwork } from '@firebase/firestore';
import { expect, test } from 'vitest';
import type { Producto } from '../../src/base/tipos/catalogo.ts';
import { despuesDelCorte } from '../../src/reglas/caja/despuesDelCorte.ts';
import { cierreDevolucionProveedor } from '../../src/reglas/existencias/devolucionesProveedor.ts';
import { planDeIntercambio, revisarIntercambio } from '../../src/reglas/proveedores/intercambios.ts';
import { partesDeRespaldo } from '../../src/reglas/respaldo/respaldo.ts';
import { type Equipo, esperarA, pausa } from './equipo.ts';
import { AHORA, apagar, nube, prender, tiendaId } from './tiendaDePrueba.ts';

/**
 * Every product costs 6 and sells at 10, and the sums expected further down rest on that: 8 pieces
 * sold make 80, and 5 pieces returned to a supplier are worth 30.
 */
const alta = ({ t }: Equipo, nombre: string, stock: number) =>
  t().altaProducto({ nombre, stock, categoria: 'abarrotes', unidad: 'pieza', precio: 10, costo: 6 })!;

/**
 * Takes an id and looks the product up at the moment of sale, so the cart gets this till's current
 * record and price, not one captured before an edit or a reconnection.
 */
function vender({ t }: Equipo, productoId: string, cuantos: number): void {
  t().agregar(t().getProducto(productoId)!, cuantos);
  // The subtotal is read after the item went into the cart, so the cash matches the amount due
  // exactly and no change is involved.
  t().cobrar({ pagos: [{ metodo: 'efectivo', monto: t().totales.subtotal }] });
}

/** Las dos sin internet hacen eso; después vuelven, primero Ana, y las dos ven lo mismo. */
async function sinVerse(ana: Equipo, luis: Equipo, ...pasos: ((equipo: Equipo) => void)[]): Promise<void> {
  // Both tills must be offline before the first step runs. If one were still connected, its write
  // could reach the other, which would then act on data it is meant not to have seen.
  for (const equipo of [ana, luis]) await equipo.ponerEnLinea(false);
  // Steps are interleaved: ana and luis both finish step one before either begins step two. A step
  // is called synchronously and its result is ignored, so an expect inside it throws straight into
  // the test, but a returned promise would not be awaited.
  for (const hacer of pasos) {
    for (const equipo of [ana, luis]) hacer(equipo);
    await pausa(0); // cada uno en su turno
  }
  // One at a time on purpose. Ana's queue is delivered before luis reconnects, which makes ana the
  // first to arrive and luis the late one. Tests that expect the notice on luis alone depend on
  // this order.
  for (const equipo of [ana, luis]) {
    await equipo.ponerEnLinea(true);
    await equipo.repo.entregado();
  }
  // Being up to date is awaited in a separate pass, because ana can't have luis's changes until
  // the loop above has delivered them.
  for (const equipo of [ana, luis]) await esperarA(() => equipo.repo.alCorriente(), equipo.nombre);
}

const dijo = ({ t }: Equipo) => t().toasts.map(({ texto }) => texto);

test('dos cajas que cierran el mismo turno hacen un corte, y lo que una no vio se dice en él', async () => {
  const ana = await prender('ana');
  const { id } = alta(ana, 'Arroz', 50);
  ana.t().abrirCaja(100);
  await ana.repo.entregado();
  // Luis's clock runs seven minutes ahead, so the two closings of the same shift carry clearly
  // different times.
  const luis = await prender('luis', { ahora: new Date(AHORA.getTime() + 7 * 60_000) });
  // Ana sells 8 and counts 100 + 80 = 180; luis sells 5 without seeing that and counts 230, which
  // is the opening 100 plus both sales. The third step does something on ana alone: she opens a
  // new shift before luis's closing has reached her.
  await sinVerse(
    ana,
    luis,
    (equipo) => vender(equipo, id, equipo === ana ? 8 : 5),
    (equipo) => void equipo.t().cerrarCaja(equipo === ana ? 180 : 230),
    (equipo) => equipo === ana && void ana.t().abrirCaja(0),
  );
  // The single cut keeps what ana's closing knew, sold 80 and expected 180, while the counted
  // amount is the later one, 230. The difference of 50 is luis's sale, which despuesDelCorte
  // reports apart as 50 in cash. The new shift must stay at zero tickets, or that sale would be
  // counted in it as well.
  for (const { t } of [ana, luis]) {
    await esperarA(() => t().cortes[0]?.conteos.length === 2, 'los dos conteos');
    expect(t().cortes).toMatchObject([
      { vendido: 80, esperado: 180, contado: 230, conteos: [{ monto: 180 }, { monto: 230 }] },
    ]);
    expect(despuesDelCorte(t().cortes[0]!, t())).toEqual({ total: 50, efectivo: 50 });
    expect(t().resumenCaja).toMatchObject({ esperado: 0, tickets: 0 });
  }
});

test('lo que contó la caja que llegó tarde no se pierde si se apaga antes de ver el corte que quedó', async () => {
  const ana = await prender('ana');
  ana.t().abrirCaja(100);
  await ana.repo.entregado();
  const luis = await prender('luis', { ahora: new Date(AHORA.getTime() + 7 * 60_000) });
  await luis.ponerEnLinea(false);
  luis.t().cerrarCaja(90);
  // Saves luis's offline closing locally before ana closes, so his count of 90 is already on his
  // machine when hers of 100 gets to the cloud first.
  await luis.guardar();
  ana.t().cerrarCaja(100);
  await ana.repo.entregado();

  // La nube le contesta por lo suyo y todavía no le manda lo de Ana.
  const conectado = luis.ponerEnLinea(true);
  // The network is cut after the reconnection began but before it is awaited, which holds luis in
  // a narrow state: his own write can be answered while ana's cut has not arrived. The empty list
  // of cuts below confirms that state.
  await disableNetwork(luis.db);
  await conectado;
  await luis.entregar();
  expect(luis.t().cortes).toEqual([]);
  // A minute passes on luis's clock, so his second count of 95 is later than his first of 90. He
  // can close again because he still sees no cut.
  luis.computadora.pasar(60_000);
  luis.t().cerrarCaja(95);
  await luis.entregar();
  await luis.guardar();
  await apagar(luis);

  // Starting luis again with vez 2 reads back what the earlier run saved. Both counts must have
  // survived the shutdown, and the three end up as 100, 90, 95, with the last one standing as the
  // counted amount.
  const otraVez = await prender('luis', { vez: 2 });
  for (const { t } of [ana, otraVez]) {
    await esperarA(() => t().cortes[0]?.conteos.length === 3, 'los tres conteos');
    expect(t().cortes).toMatchObject([
      { contado: 95, conteos: [{ monto: 100 }, { monto: 90 }, { monto: 95 }] },
    ]);
  }
});

test('lo apartado lo atiende una sola caja, y a la otra se le dice', async () => {
  const ana = await prender('ana');
  const prod = alta(ana, 'Arroz', 20);
  ana
    .t()
    .apartarParaIntercambio({ prod, cantidad: 6, proveedor: ana.t().altaProveedor({ nombre: 'Norte' }) });
  await ana.repo.entregado();
  const luis = await prender('luis');
  // Both tills return the same 6 pieces. Stock went from 20 to 14 when they were set aside, so one
  // return gives 20 and a second would give 26. The two movements expected are the setting aside
  // and one return.
  await sinVerse(ana, luis, ({ t }) => void t().regresarIntercambio(t().intercambios[0]!));
  for (const { t } of [ana, luis]) {
    expect(t().getProducto(prod.id)?.stock).toBe(20);
    expect(t().movimientos.filter((m) => m.tipo === 'intercambio')).toHaveLength(2);
  }
  expect([dijo(ana), dijo(luis)].map((dichos) => dichos.includes('Otra caja ya lo atendió.'))).toEqual([
    false,
    true,
  ]);
});

test('un abono que dos cajas corrigen a la vez se corrige una vez', async () => {
  const ana = await prender('ana');
  const { id } = alta(ana, 'Arroz', 50);
  const cliente = ana.t().altaCliente({ nombre: 'Doña Mari' })!;
  ana.t().abrirCaja(0);
  ana.t().agregar(ana.t().getProducto(id)!, 20);
  ana.t().cobrar({ pagos: [{ metodo: 'fiado', monto: 200 }], clienteId: cliente.id });
  ana.t().abonar(cliente.id, 150);
  await ana.repo.entregado();
  const luis = await prender('luis');
  // The debt is 200 - 150 = 50 before the correction. Lowering the payment to 50 raises it to 150
  // and leaves 50 in the drawer. Applied twice, the difference of 100 would be added again and the
  // debt would reach 250. The payment is the first movement because the newest comes first.
  await sinVerse(ana, luis, ({ t }) => {
    const [abono] = t().clientes[0]!.movimientos;
    t().corregirAbono(cliente.id, abono!.id, { monto: 50, motivo: 'Eran 50' });
  });
  for (const { t } of [ana, luis]) {
    expect(t().clientes[0]).toMatchObject({ deuda: 150, movimientos: [{}, {}, {}] });
    expect(t().resumenCaja.esperado).toBe(50);
  }
});

/** El proveedor debe $30.00 de lo que se le devolvió. */
function quedarDebiendo(ana: Equipo, prod: Producto): void {
  // Five pieces at a cost of 6 leave as a supplier return worth 30, with no loss recorded yet.
  // Closing that return as credited turns the 30 into a balance, which the callers then find at
  // intercambios[0].
  const proveedor = ana.t().altaProveedor({ nombre: 'Norte' });
  ana.t().registrarBaja({
    ...{ ventana: 'Dar de baja', destino: 'devolucion', proveedor, reserva: null },
    items: [{ prod, salida: { tipo: 'devolucion', cantidad: 5, motivo: 'Caducó', valor: 30, perdida: 0 } }],
  });
  const [devolucion] = ana.t().devolucionesProveedor;
  const respuesta = { favor: 'acredita', entra: 'cajon', cobro: 'aparte', devuelve: 30, deuda: 0 } as const;
  ana
    .t()
    .cerrarDevolucionProveedor(
      devolucion!,
      cierreDevolucionProveedor({ ...respuesta, devolucion: devolucion! }).cierre,
    );
}

test('lo que dos cajas dan por perdido a la vez se pierde una vez', async () => {
  const ana = await prender('ana');
  const prod = alta(ana, 'Arroz', 50);
  const cliente = ana.t().altaCliente({ nombre: 'Doña Mari' })!;
  ana.t().abrirCaja(0);
  ana.t().agregar(prod, 20);
  ana.t().cobrar({ pagos: [{ metodo: 'fiado', monto: 200 }], clienteId: cliente.id });
  quedarDebiendo(ana, prod);
  await ana.repo.entregado();
  const luis = await prender('luis');
  // Each till forgives the 200 of credit and writes off the supplier's 30. The expects inside the
  // steps matter: both calls must succeed offline on both tills, otherwise there would be no clash
  // to settle afterwards.
  await sinVerse(
    ana,
    luis,
    ({ t }) => expect(t().perdonarDeuda(cliente.id, { modo: 'absorber' })).toBe(true),
    ({ t }) => expect(t().perderSaldoProveedor(t().intercambios[0]!)).toBe(true),
  );
  // One loss per event must remain, newest first: 30 for the supplier and 200 for the customer. A
  // repeated write-off would show up as a third or fourth entry.
  for (const { t } of [ana, luis]) {
    expect(t().clientes[0]).toMatchObject({ deuda: 0, movimientos: [{}, {}] });
    expect(t().ventas).toMatchObject([{ perdonado: 200, cobrado: 0 }]);
    expect(t().mermas.map(({ perdida }) => perdida)).toEqual([30, 200]);
  }
  expect(dijo(luis)).toEqual(
    expect.arrayContaining([expect.stringMatching(/vale una sola vez/), 'Otra caja ya lo atendió.']),
  );
});

// The counterpart of the tests above: the rule that drops a repeated operation must not drop a
// legitimate second one. A single till forgives two debts, corrects one payment twice and returns
// goods in parts, and no step may be taken for another till's work.
test('lo que se hace otra vez porque volvió a hacer falta sí vale', async () => {
  const ana = await prender('ana');
  const { t } = ana;
  const prod = alta(ana, 'Arroz', 50);
  const proveedor = t().altaProveedor({ nombre: 'Norte' })!;
  const cliente = t().altaCliente({ nombre: 'Doña Mari' })!;
  const fiar = (monto: number) => {
    t().agregar(t().getProducto(prod.id)!, monto / 10);
    expect(t().cobrar({ pagos: [{ metodo: 'fiado', monto }], clienteId: cliente.id })).toBeTruthy();
  };
  // Checks that the operation was accepted and waits for the cloud to have it before going on, so
  // every repetition starts from a delivered state.
  const entregado = async (hecho: unknown) => {
    expect(hecho).toBeTruthy();
    await ana.repo.entregado();
  };
  t().abrirCaja(0);
  for (const monto of [50, 30]) {
    fiar(monto);
    await entregado(t().perdonarDeuda(cliente.id, { modo: 'absorber' }));
  }
  fiar(100);
  await entregado(t().abonar(cliente.id, 80));
  const abono = t().clientes[0]!.movimientos.find((m) => m.monto === 80)!;
  // The payment of 80 becomes 70 and then 60, so the debt goes from 20 to 30 to 40, the figure
  // checked at the end.
  for (const monto of [70, 60])
    await entregado(t().corregirAbono(cliente.id, abono.id, { monto, motivo: 'Mal' }));

  await entregado(t().apartarParaIntercambio({ prod, cantidad: 6, proveedor }));
  // Looks the pending entry up on each call, since a partial trade changes it. Of the 6 pieces set
  // aside, 4 are traded for 4 of the same product and the remaining 2 are returned afterwards.
  const apartado = () => t().intercambios.find(({ estado }) => estado === 'pendiente')!;
  const valor = { porPieza: null, total: 24 };
  const cierre = { favor: null, destino: null };
  const trato = { pendiente: apartado(), cierre, prodRecibe: prod, enPedido: false };
  const dosLados = { entrega: { cantidad: 4, valor }, recibe: { cantidad: 4, valor } };
  const revision = revisarIntercambio({ ...trato, ...dosLados, pagoProblema: null, cajaAbierta: true });
  await entregado(
    t().hacerIntercambio(apartado(), planDeIntercambio({ ...trato, revision, compra: null, montosPago: {} })),
  );
  await entregado(t().regresarIntercambio(apartado()));

  const salida = { tipo: 'devolucion', cantidad: 2, motivo: 'Caducó', valor: 12, perdida: 0 } as const;
  const items = [prod, alta(ana, 'Frijol', 10)].map((uno) => ({ prod: uno, salida }));
  await entregado(
    t().registrarBaja({ ventana: 'Dar de baja', destino: 'devolucion', proveedor, reserva: null, items }),
  );
  // Two pieces of each product were sent back to the supplier. Reverting one line restores one
  // product, and rejecting the return restores what is left of it, so no line may come back twice.
  await entregado(t().revertirCambios([t().historialCambios[0]!.renglones[0]!.id]));
  await entregado(t().rechazarDevolucion(t().devolucionesProveedor[0]!));

  expect(dijo(ana).filter((texto) => /[Oo]tra caja/.test(texto))).toEqual([]);
  expect(t().clientes).toMatchObject([{ deuda: 40 }]);
  // Newest product first. Frijol is back at 10. Arroz started at 50, lost 5 + 3 + 10 = 18 to
  // credit sales and recovered everything else, which leaves 32.
  expect(t().productos.map(({ stock }) => stock)).toEqual([10, 32]);
});

const enLaBitacora = ({ t }: Equipo) =>
  t().movimientos.flatMap(({ detalle }) => (detalle.includes('saldo de Norte') ? [detalle] : []));

const cobrarDiez = ({ t }: Equipo) =>
  expect(t().cobrarSaldoProveedor(t().intercambios[0]!, { monto: 10, destino: 'fuera' })).toBe(true);

/**
 * Returns the notices about this balance that the till has shown since it was started. It first
 * waits for the other till's data, then moves the clock five seconds and waits for delivery, so
 * that anything the till writes on noticing the clash has gone out too.
 */
async function dichoDelSaldo(equipo: Equipo): Promise<string[]> {
  await esperarA(() => equipo.repo.alCorriente(), equipo.nombre);
  equipo.computadora.pasar(5000);
  await equipo.repo.entregado();
  return dijo(equipo).filter((texto) => texto.includes('saldo de Norte'));
}

test('si una caja da por perdido el saldo que otra cobra se les dice', async () => {
  const ana = await prender('ana');
  quedarDebiendo(ana, alta(ana, 'Arroz', 50));
  await ana.repo.entregado();
  const luis = await prender('luis');
  // Ana collects 10 of the 30 while luis writes off all 30, so 10 is both income and loss. Both
  // operations stand, and the clash is reported on each till and logged once.
  await sinVerse(ana, luis, (equipo) => {
    if (equipo === ana) cobrarDiez(ana);
    else expect(luis.t().perderSaldoProveedor(luis.t().intercambios[0]!)).toBe(true);
  });
  const dosVeces = [
    'Una caja dio por perdido el saldo de Norte y otra lo usó: $10.00 están contados dos veces.',
  ];
  expect([await dichoDelSaldo(ana), await dichoDelSaldo(luis)]).toEqual([dosVeces, dosVeces]);
  expect([enLaBitacora(ana), enLaBitacora(luis)]).toEqual([dosVeces, dosVeces]);
});

test('si dos cajas gastan el mismo saldo de un proveedor se les dice, también a la que se apagó', async () => {
  const ana = await prender('ana');
  quedarDebiendo(ana, alta(ana, 'Arroz', 50));
  await ana.repo.entregado();
  let luis = await prender('luis');
  // Reassigns luis, so later lines must read the variable again: the earlier object belongs to a
  // till that was shut down.
  const reabrir = async (vez: number) => {
    await apagar(luis);
    luis = await prender('luis', { vez });
  };
  // First round: 10 + 10 = 20 fits in the balance of 30, so nobody is told anything.
  await sinVerse(ana, luis, cobrarDiez);
  expect([await dichoDelSaldo(ana), await dichoDelSaldo(luis)]).toEqual([[], []]);

  // Second round: four collections add up to 40 against 30, hence 10 too much. Luis is restarted
  // right away and must still get the notice; after another restart it must not be repeated, and
  // the log keeps a single entry.
  await sinVerse(ana, luis, cobrarDiez);
  await reabrir(2);
  const deMas = ['Dos cajas usaron el mismo saldo de Norte: van $10.00 de más.'];
  expect([await dichoDelSaldo(luis), await dichoDelSaldo(ana)]).toEqual([deMas, deMas]);
  await reabrir(3);
  expect(await dichoDelSaldo(luis)).toEqual([]);
  expect([enLaBitacora(ana), enLaBitacora(luis)]).toEqual([deMas, deMas]);
});

/** No caben en una sola parte de la restauración: así puede quedarse a medias. */
const MUCHOS = 160;

/**
 * Sets every price to 99, a value the backup doesn't hold, so a product at 10 can be recognised as
 * restored.
 */
function subirPrecios({ t }: Equipo): void {
  const ediciones = t().productos.map((prod) => ({ prod, parche: { precio: 99 }, cambios: [] }));
  t().editarProductos(ediciones, { ventana: 'Precios', accion: 'Subir' });
}

/** Una tienda con copia, y lo que cambió después de hacerla. */
async function conCopia(ana: Equipo, { subir = true, cuantos = MUCHOS } = {}): Promise<string> {
  for (let i = 0; i < cuantos; i++) alta(ana, `Producto ${i}`, 5);
  // The data is taken before the edits below. Restoring must therefore bring prices back from 99
  // to 10 and also remove the extra product that was added later.
  const datos = ana.t().datosParaRespaldar();
  // Con ventas más viejas que las que se cargan al abrir: para compararlas hay que traerlas.
  const ventasDesde = new Date(2025, 11, 1);
  const copia = [...partesDeRespaldo({ tiendaId, datos, ventasDesde, ahora: AHORA })].join('');
  if (subir) subirPrecios(ana);
  if (subir) alta(ana, 'De más', 1);
  await ana.repo.entregado();
  return copia;
}
/**
 * Checks the count as well as the price, because the extra product also sells at 10 and would pass
 * a check on prices alone. It fits backups made with the default number of products.
 */
const comoEnLaCopia = ({ t }: Equipo) =>
  t().productos.length === MUCHOS && t().productos.every(({ precio }) => precio === 10);
/** Empieza a restaurar y la nube deja de contestarle después de la primera parte. */
async function restaurarAMedias(ana: Equipo, luis: Equipo, copia: string): Promise<void> {
  // Counts the requests that write products: the first goes through and later ones get
  // UNAVAILABLE, an error the Firestore client treats as temporary and retries.
  let partes = 0;
  nube.estorbar(({ rutas }) => {
    const esParte = rutas.some((ruta) => ruta.includes('/productos/'));
    return esParte && partes++ > 0 ? { rechazar: 'UNAVAILABLE' } : {};
  });
  // Not awaited, since the restoration can't finish while the cloud is stalled. Ana must be shut
  // down before the stall is lifted, or she would simply complete it.
  void ana.t().restaurarRespaldo(copia, { confirmacion: 'RESTAURAR' });
  await esperarA(() => aMedias(luis), 'que Luis la vea a medias');
  await ana.repo.guardado();
  await apagar(ana);
  nube.estorbar();
}
/**
 * More than one, not more than zero: before the restoration starts, the extra product added after
 * the backup already costs 10.
 */
const aMedias = ({ t }: Equipo) => {
  const puestos = t().productos.filter(({ precio }) => precio === 10).length;
  return puestos > 1 && puestos < MUCHOS;
};

test('una restauración interrumpida sigue al volver a abrir, y mientras nadie abre la caja', async () => {
  const ana = await prender('ana');
  const copia = await conCopia(ana);
  const luis = await prender('luis');
  await restaurarAMedias(ana, luis, copia);
  expect(luis.t().abrirCaja(0)).toBeNull();
  expect(dijo(luis).at(-1)).toMatch(/está restaurando una copia en Computadora ana\. La caja se abre/);

  const otraVez = await prender('ana', { vez: 2 });
  for (const equipo of [luis, otraVez]) {
    await esperarA(() => {
      otraVez.computadora.pasar(61_000); // el historial siempre tarda más de lo que se le espera
      return !equipo.t().restauracion && comoEnLaCopia(equipo);
    }, 'la copia completa');
    // Order is restored along with content: the newest product comes first, so the first one
    // created must be last.
    expect(equipo.t().productos.at(-1)?.nombre).toBe('Producto 0');
  }
  expect(luis.t().abrirCaja(0)).toBeInstanceOf(Date);
});

test('la que se quedó a medias se cancela desde otra caja, y al volver la primera ya no entra lo que faltaba', async () => {
  const ana = await prender('ana');
  const copia = await conCopia(ana);
  const luis = await prender('luis');
  await restaurarAMedias(ana, luis, copia);
  // Cancelling is refused while the restoration is recent. Once luis's clock has moved ten minutes
  // on without progress from ana, the same call is accepted.
  expect(await luis.t().cancelarRestauracion()).toBe(false);
  luis.computadora.pasar(10 * 60_000);
  expect(await luis.t().cancelarRestauracion()).toBe(true);
  expect(await luis.t().restaurarRespaldo(copia, { confirmacion: 'RESTAURAR' })).toMatchObject({ ok: true });
  // A third price, 7, tells the outcomes apart: if ana resumed the cancelled restoration on her
  // return, products at 10 would reappear.
  luis.t().editarProductos(
    luis.t().productos.map((prod) => ({ prod, parche: { precio: 7 }, cambios: [] })),
    { ventana: 'Precios', accion: 'Bajar' },
  );
  await luis.repo.entregado();

  const otraVez = await prender('ana', { vez: 2 });
  await otraVez.repo.entregado();
  // There is no event to wait for when nothing should happen, so ana gets some simulated and real
  // time in which a leftover write could go out.
  for (let i = 0; i < 5; i++) {
    otraVez.computadora.pasar(1000);
    await pausa(20);
  }
  await esperarA(() => otraVez.repo.alCorriente(), 'Ana');
  for (const { t } of [luis, otraVez]) {
    expect(t().productos.filter(({ precio }) => precio !== 7)).toEqual([]);
    expect(t().productos).toHaveLength(MUCHOS);
  }
});

test('quien acaba de volver a tener internet restaura encima de lo que las demás cambiaron mientras', async () => {
  const ana = await prender('ana');
  const copia = await conCopia(ana, { subir: false });
  const luis = await prender('luis');
  // Luis is left holding prices of 10, the same as in the backup. If he compared the backup with
  // that stale data on reconnecting, he would find nothing to write and ana's 99 would remain.
  await luis.ponerEnLinea(false);
  subirPrecios(ana);
  await ana.repo.entregado();
  await luis.ponerEnLinea(true);
  expect(await luis.t().restaurarRespaldo(copia, { confirmacion: 'RESTAURAR' })).toMatchObject({ ok: true });
  for (const equipo of [ana, luis])
    await esperarA(() => comoEnLaCopia(equipo), `la copia en ${equipo.nombre}`);
});

test('de dos restauraciones que empiezan a la vez queda una, y a la otra se le dice quién está restaurando', async () => {
  const ana = await prender('ana');
  const copia = await conCopia(ana);
  const luis = await prender('luis');
  const respuestas = await Promise.all(
    [ana, luis].map(({ t }) => t().restaurarRespaldo(copia, { confirmacion: 'RESTAURAR' })),
  );
  expect(respuestas.filter((respuesta) => respuesta?.ok)).toHaveLength(1);
  expect(respuestas.find((respuesta) => !respuesta?.ok)).toMatchObject({
    mensaje: expect.stringMatching(
      /está restaurando una copia en Computadora (ana|luis)\. Espera a que termine\./,
    ),
  });
  for (const equipo of [ana, luis]) {
    await esperarA(() => !equipo.t().restauracion && comoEnLaCopia(equipo), 'la copia completa');
    expect(equipo.repo.leer().datos.restauraciones).toHaveLength(1);
  }
});

test('quien se preparaba para restaurar cuando otra empezó ya no restaura', async () => {
  const ana = await prender('ana');
  const copia = await conCopia(ana);
  const luis = await prender('luis');
  // Stalls every product write, so luis's new product stays undelivered and he is still preparing
  // when ana's restoration becomes visible to him.
  nube.estorbar(({ rutas }) =>
    rutas.some((ruta) => ruta.includes('/productos/')) ? { rechazar: 'UNAVAILABLE' } : {},
  );
  alta(luis, 'Sin salir todavía', 1);
  const deLuis = luis.t().restaurarRespaldo(copia, { confirmacion: 'RESTAURAR' });
  const deAna = ana.t().restaurarRespaldo(copia, { confirmacion: 'RESTAURAR' });
  await esperarA(() => luis.t().restauracion !== null, 'que Luis vea la de Ana');
  // Lo de Luis ya sale; las partes de la copia, todavía no.
  nube.estorbar(({ rutas }) =>
    rutas.filter((ruta) => ruta.includes('/productos/')).length > 1 ? { rechazar: 'UNAVAILABLE' } : {},
  );
  // Requests with a single product path now pass, which lets luis's pending product out, while the
  // larger parts of the backup stay blocked. Luis can then finish preparing, and must give way to
  // ana instead of starting.
  expect(await deLuis).toMatchObject({ mensaje: expect.stringMatching(/Computadora ana\. Espera/) });
  nube.estorbar();
  expect(await deAna).toMatchObject({ ok: true });
  await esperarA(() => comoEnLaCopia(luis), 'la copia completa');
});

test('lo que la nube no acepta de una copia no deja lo demás a medias, y se dice', async () => {
  const ana = await prender('ana');
  const copia = await conCopia(ana, { subir: false });
  subirPrecios(ana);
  await ana.repo.entregado();
  const malo = ana.t().productos[3]!.id;
  // Unlike a stall, this is a refusal of one document. The other products must still be restored,
  // leaving this one at 99 and the message and log one record short.
  nube.permitir(({ ruta, escribe }) => !escribe || !ruta.endsWith(`/productos/${malo}`));
  expect(await ana.t().restaurarRespaldo(copia, { confirmacion: 'RESTAURAR' })).toMatchObject({
    ok: false,
    mensaje: expect.stringMatching(/^Copia restaurada, menos 1 registro:/),
  });
  nube.permitir();
  expect(ana.t().restauracion).toBeNull();
  expect(ana.t().productos.filter(({ precio }) => precio !== 10)).toMatchObject([{ id: malo }]);
  expect(ana.t().movimientos[0]?.detalle).toMatch(/, menos 1 registro$/);
});

// Each pattern selects the writes to refuse: the restoration's mark, its seal, or, with one that
// matches any path, all of them. In the three cases the prices must stay at 99.
test.each([
  ['la marca de una restauración', /\/restauraciones\//],
  ['su sello', /\/sellos\/restauracion:/],
  ['nada de esa caja', /./],
])('si la nube no acepta %s, restaurar termina sin haber tocado nada', async (_, noAcepta) => {
  const ana = await prender('ana');
  const luis = await prender('luis');
  const copia = await conCopia(ana, { subir: false, cuantos: 10 });
  subirPrecios(ana);
  await ana.repo.entregado();
  nube.permitir(({ ruta, escribe }) => !escribe || !noAcepta.test(ruta));
  // Moves ana's clock ten seconds for every 200 ms of real time, so waits measured on that clock
  // run out quickly instead of holding up the test.
  const sinPaciencia = setInterval(() => ana.computadora.pasar(10_000), 200);
  const respuesta = await ana.t().restaurarRespaldo(copia, { confirmacion: 'RESTAURAR' });
  clearInterval(sinPaciencia);
  expect(respuesta).toMatchObject({ ok: false, mensaje: expect.stringMatching(/no se restauró nada/) });

  // La tienda sigue trabajando, y lo que se haga llega a las demás.
  expect([ana.t().restauracion, ana.repo.leer().error]).toEqual([null, null]);
  ana.t().abrirCaja(100);
  vender(ana, ana.t().productos[0]!.id, 2);
  nube.permitir();
  await esperarA(() => luis.t().ventas.length === 1, 'la venta de Ana');
  for (const { t } of [ana, luis]) {
    expect(t().restauracion).toBeNull();
    expect(t().productos.filter(({ precio }) => precio !== 99)).toEqual([]);
  }
  // The opening 100 plus two pieces at 99 make 298. The till has to be closed before the
  // restoration is tried again, now with nothing refused.
  ana.t().cerrarCaja(298);
  expect(await ana.t().restaurarRespaldo(copia, { confirmacion: 'RESTAURAR' })).toMatchObject({ ok: true });
  expect(ana.t().productos.map(({ precio }) => precio)).toEqual(Array(10).fill(10));
});

test('lo que va al final, la caja y los ajustes, también se revisa', async () => {
  const ana = await prender('ana');
  ana.t().abrirCaja(100);
  const copia = await conCopia(ana, { subir: false, cuantos: 10 });
  subirPrecios(ana);
  ana.t().guardarConfig('caja', { fondoBase: 350 });
  ana.t().cerrarCaja(100);
  await ana.repo.entregado();
  // Refuses just the till and settings documents, one record each, which accounts for the two
  // missing. A second attempt with the refusal lifted must complete them: the till is open again
  // with its 100, and the base fund is no longer 350.
  nube.permitir(({ ruta, escribe }) => !escribe || !/\/(caja|config)\//.test(ruta));
  const restaurar = () => ana.t().restaurarRespaldo(copia, { confirmacion: 'RESTAURAR' });
  expect(await restaurar()).toMatchObject({
    ok: false,
    mensaje: expect.stringMatching(/^Copia restaurada, menos 2 registros:/),
  });
  nube.permitir();
  expect(await restaurar()).toMatchObject({ ok: true });
  expect(ana.t().config.caja.fondoBase).not.toBe(350);
  expect(ana.t().caja).toMatchObject({ abierta: true, fondo: 100 });
});

test('si la nube no acepta nada de una copia, no se da por restaurada', async () => {
  const ana = await prender('ana');
  const copia = await conCopia(ana, { subir: false, cuantos: 10 });
  subirPrecios(ana);
  ana.t().guardarConfig('caja', { fondoBase: 350 });
  await ana.repo.entregado();
  // The reverse of the earlier refusals: the mark and the seal are accepted and everything else is
  // refused. The restoration does begin, but as no record gets in, it must not be logged as one or
  // change the settings.
  nube.permitir(({ ruta, escribe }) => !escribe || /\/(restauraciones|sellos)\//.test(ruta));
  expect(await ana.t().restaurarRespaldo(copia, { confirmacion: 'RESTAURAR' })).toMatchObject({
    ok: false,
    mensaje: expect.stringMatching(/^No se restauró nada\. Faltó poner \d+ registros:/),
  });
  nube.permitir();
  expect(ana.t().restauracion).toBeNull();
  expect(ana.t().config.caja.fondoBase).toBe(350);
  expect(ana.t().movimientos[0]?.tipo).not.toBe('restauracion');

  expect(await ana.t().restaurarRespaldo(copia, { confirmacion: 'RESTAURAR' })).toMatchObject({ ok: true });
  expect(ana.t().productos.map(({ precio }) => precio)).toEqual(Array(10).fill(10));
});
