/*
 * Plays several registers against one test cloud, cutting their connection, shutting them down or
 * having the cloud refuse writes, and checks that they end up with the same books. Tests act
 * through equipo.t() and then wait, with entregar for a register's own deliveries and with
 * esperarA for what must show up elsewhere, because changes do not reach the other machines at
 * once. Calling prender again under the same name brings back a machine that was shut down. The
 * expected amounts come from the fixed price in alta.
 */
import 'fake-indexeddb/auto';
import { waitForPendingWrites } from '@firebase/firestore';
import { expect, test } from 'vitest';
import { COLECCIONES_RESPALDO, partesDeRespaldo } from '../../src/reglas/respaldo/respaldo.ts';
import { type Equipo, esperarA, pausa } from './equipo.ts';
import { AHORA, apagar, estrenarNube, nube, prender, tiendaId } from './tiendaDePrueba.ts';

/**
 * The totals in these tests rest on this price: 4 pieces are 74.20.
 */
const alta = ({ t }: Equipo, nombre: string, stock: number) =>
  t().altaProducto({ nombre, stock, categoria: 'abarrotes', unidad: 'pieza', precio: 18.55, costo: 12.1 })!;

/**
 * Pays the whole subtotal in one payment, on credit if there is a customer. It returns what cobrar
 * answers and leaves ticketCobrado to the caller.
 */
function vender({ t }: Equipo, productoId: string, cuantos: number, clienteId?: string) {
  t().agregar(t().getProducto(productoId)!, cuantos);
  const metodo = clienteId ? ('fiado' as const) : ('efectivo' as const);
  return t().cobrar({ pagos: [{ metodo, monto: t().totales.subtotal }], clienteId });
}

test('dos computadoras sin internet venden, cobran y dan de alta; al volver, una de ellas apagada de por medio, cuadran', async () => {
  const ana = await prender('ana');
  const arroz = alta(ana, 'Arroz', 50);
  const cliente = ana.t().altaCliente({ nombre: 'Doña Mari' })!;
  ana.t().abrirCaja(500);
  vender(ana, arroz.id, 4, cliente.id); // debe 74.20
  let luis = await prender('luis');
  // The credit sale has to be on both machines before the cut, so that both payments below go to
  // the same ticket.
  await esperarA(() => luis.t().ventas.length === 1, 'la venta de Ana');

  await ana.ponerEnLinea(false);
  await luis.ponerEnLinea(false);
  vender(ana, arroz.id, 3);
  vender(luis, arroz.id, 2);
  ana.t().abonar(cliente.id, 50.1);
  luis.t().abonar(cliente.id, 20.05);
  alta(ana, 'Frijol', 10);
  alta(luis, 'Azúcar', 20);
  await luis.entregar();
  await apagar(luis);
  luis = await prender('luis', { vez: 2, enLinea: false });
  // Rice and its own sugar, both read from disk; the beans Ana added offline cannot be known yet.
  expect(luis.t().productos).toHaveLength(2);

  await Promise.all([ana.ponerEnLinea(true), luis.ponerEnLinea(true)]);
  const cuadran = (e: Equipo) => e.t().productos.length === 3 && e.t().ventas.length === 3;
  // The counts can match before the stock does, so the wait also asks for 50 - 4 - 3 - 2 = 41.
  await esperarA(
    () => cuadran(ana) && cuadran(luis) && luis.t().getProducto(arroz.id)?.stock === 41,
    'las dos',
  );
  for (const { t } of [ana, luis]) {
    expect(t().getProducto(arroz.id)?.stock).toBe(41);
    // 74.20 less the payments of 50.10 and 20.05 made on separate machines.
    expect(t().clientes[0]?.deuda).toBe(4.05);
    // Un solo ticket fiado recibió los dos abonos.
    expect(t().ventas.find((v) => v.clienteId)).toMatchObject({ cobrado: 70.15, fiado: 4.05 });
    expect(t().resumenes['2026-12-21']).toMatchObject({ tickets: 3, vendido: 166.95, fiadoGenerado: 74.2 });
    // 500 to open, 5 pieces sold for cash at 92.75 and 70.15 in payments make 662.90; the credit
    // sale brings in no cash.
    expect(t().resumenCaja).toMatchObject({ esperado: 662.9, abonos: 70.15, tickets: 3 });
  }
  luis.t().cerrarCaja(662.9);
  await esperarA(() => ana.t().cortes.length === 1, 'el corte');
  expect(ana.t().cortes).toEqual(luis.t().cortes);
  expect(ana.t().cortes[0]).toMatchObject({ diferencia: 0, vendido: 166.95 });
});

test('dos computadoras sin internet dan de alta a la misma clienta: queda una, con lo que debe en las dos', async () => {
  const ana = await prender('ana');
  const { id } = alta(ana, 'Arroz', 50);
  ana.t().abrirCaja(0);
  await ana.repo.entregado();
  const luis = await prender('luis');
  for (const equipo of [ana, luis]) await equipo.ponerEnLinea(false);
  // The names differ in capitals and spaces but must count as the same customer, and each card has
  // a detail the other lacks.
  const fichas = [
    { nombre: 'Doña Mari', telefono: '5512345678' },
    { nombre: ' doña  mari', correo: 'mari@correo.mx' },
  ];
  // One piece on the first machine and two on the second: 18.55 + 37.10 = 55.65, the debt the
  // merged customer must show.
  for (const [i, equipo] of [ana, luis].entries())
    vender(equipo, id, i + 1, equipo.t().altaCliente(fichas[i]!)!.id);
  ana.t().editarCliente(ana.t().clientes[0]!.id, { referencia: 'Calle 5' });
  for (const equipo of [ana, luis]) {
    await equipo.ponerEnLinea(true);
    await equipo.entregar();
  }
  for (const { t } of [ana, luis]) {
    await esperarA(() => t().clientes[0]?.deuda === 55.65, 'lo que debe en las dos');
    expect(t().clientes).toMatchObject([
      {
        ...{ referencia: 'Calle 5', telefono: '5512345678', correo: 'mari@correo.mx', pagaEl: null },
        movimientos: [{}, {}],
      },
    ]);
  }
});

test('una clienta que se fue al restaurar una copia se da de alta otra vez, sin nada de antes', async () => {
  const ana = await prender('ana');
  const { id } = alta(ana, 'Arroz', 50);
  const datos = ana.t().datosParaRespaldar();
  // The copy is taken before the customer exists, so restoring it removes her along with her debt.
  const copia = [...partesDeRespaldo({ tiendaId, datos, ahora: AHORA })].join('');
  const luis = await prender('luis');
  ana.t().abrirCaja(0);
  vender(ana, id, 1, ana.t().altaCliente({ nombre: 'Doña Mari' })!.id);
  ana.t().cerrarCaja(0);
  await ana.entregar();
  // Alguien sin internet le recibe un abono de esa deuda.
  await esperarA(() => luis.t().clientes.length === 1, 'la clienta');
  await luis.ponerEnLinea(false);
  // This payment is for a debt that will be gone by the time it reaches the cloud.
  luis.t().abonar(luis.t().clientes[0]!.id, 10, { metodo: 'tarjeta' });
  await luis.entregar();
  expect(await ana.t().restaurarRespaldo(copia, { confirmacion: 'RESTAURAR' })).toMatchObject({ ok: true });
  await luis.ponerEnLinea(true);
  await luis.entregar();
  await esperarA(() => luis.t().clientes.length === 0, 'la copia');
  // The name is the same as before, but neither the old sale of 18.55 nor the late payment of 10
  // may attach to the new customer.
  luis.t().altaCliente({ nombre: 'Doña Mari' });
  await luis.entregar();
  for (const { t } of [ana, luis]) {
    await esperarA(() => t().clientes.length === 1, 'la de ahora');
    expect(t().clientes).toMatchObject([{ deuda: 0, movimientos: [] }]);
  }
});

test('una computadora que se apaga a media venta vuelve con ella entera o con el ticket abierto', async () => {
  const ana = await prender('ana');
  const { id } = alta(ana, 'Arroz', 10);
  ana.t().abrirCaja(0);
  await ana.entregar();

  // Con disco, lo cobrado sin internet ya estaba guardado. Sin disco, nunca salió de la memoria.
  for (const disco of [true, false]) {
    const nombre = disco ? 'con-disco' : 'sin-disco';
    const antes = await prender(nombre, { disco });
    await antes.ponerEnLinea(false);
    expect(vender(antes, id, 2)).toMatchObject({ total: 37.1 });
    antes.t().ticketCobrado();
    await pausa(50);
    await apagar(antes);

    // The new machine receives what the old one had stored, which is where the open ticket comes
    // from when there is no disk.
    const despues = await prender(nombre, { disco, vez: 2, guardado: antes.computadora.guardado });
    await despues.entregar();
    // Both rounds expect one sale and a stock of 8. The first delivers its sale from disk; in the
    // second the sale is lost, so those figures are still the first round's and the 2 pieces are
    // back on the ticket.
    expect(despues.t().ventas).toHaveLength(1);
    expect(despues.t().getProducto(id)?.stock).toBe(8);
    expect(despues.t().carrito).toMatchObject(disco ? [] : [{ productoId: id, cantidad: 2 }]);
    await apagar(despues);
  }
});

test('lo que la nube rechaza después de un apagón se manda otra vez, y no pisa lo que otra ya cambió', async () => {
  const ana = await prender('ana');
  const [arroz, frijol] = [alta(ana, 'Arroz', 50), alta(ana, 'Frijol', 50)];
  ana.t().abrirCaja(500);
  ana.t().guardarConfig('caja', { fondoBase: 300 });
  const luz = ana.t().registrarGasto({ categoria: 'Luz', monto: 80, enEfectivoHoy: true })!;
  let luis = await prender('luis');
  await luis.ponerEnLinea(false);
  for (const { id } of [arroz, frijol]) luis.t().actualizarProducto(id, { precio: 21 });
  await pausa(0);
  luis.t().eliminarGasto(luz.id);
  luis.t().guardarConfig('equipo', { avisarCierre: false });
  await luis.entregar();
  await apagar(luis);
  // While Luis is off, Ana changes one of the same prices and a different setting of the same
  // group.
  ana.t().actualizarProducto(frijol.id, { precio: 19 });
  ana.t().guardarConfig('equipo', { avisarApertura: false });
  await ana.entregar();

  luis = await prender('luis', { vez: 2, enLinea: false });
  nube.permitir(({ escribe }) => !escribe);
  await luis.ponerEnLinea(true);
  // Firestore resolves this once the queued writes have been accepted or refused. Allowing writes
  // before that could let the originals through, and nothing would have to be sent again.
  await waitForPendingWrites(luis.db);
  nube.permitir();
  await luis.entregar();
  await esperarA(() => !ana.t().config.equipo.avisarCierre, 'lo último que cambió Luis');
  for (const { t } of [ana, luis]) {
    // Luis's 21 arrives last and replaces Ana's 19, while in the settings each one's change
    // survives, because they touched different fields.
    expect([arroz, frijol].map(({ id }) => t().getProducto(id)?.precio)).toEqual([21, 21]);
    expect(t().config.equipo).toMatchObject({ avisarCierre: false, avisarApertura: false });
    expect(t().gastos).toEqual([]);
    // With the expense of 80 gone, its cash is back in the till.
    expect(t().resumenCaja.esperado).toBe(500);
  }
});

test('si la nube no acepta la primera venta del día y sí lo que de ella se devolvió, la otra computadora suma bien las suyas', async () => {
  const ana = await prender('ana');
  const luis = await prender('luis');
  const { id } = alta(ana, 'Arroz', 10);
  ana.t().abrirCaja(0);
  await ana.entregar();
  // Refuses the sale but not the return that depends on it, so the other register learns of the
  // return first.
  nube.permitir(({ escribe, ruta }) => !(escribe && ruta.includes('/ventas/')));
  vender(ana, id, 3);
  await ana.guardar();
  const devuelto = { devolvioDinero: true, montoDevuelto: 18.55 };
  ana.t().registrarDevolucion({ productoId: id, cantidad: 1, destino: 'stock', ...devuelto });
  const delDia = ({ t }: Equipo) => t().agregadoRango(AHORA, AHORA);
  // One returned piece with no sale behind it: the day stands at minus 18.55 and no tickets.
  await esperarA(() => delDia(luis).vendido === -18.55, 'lo devuelto');
  expect(delDia(luis).tickets).toBe(0);

  nube.permitir();
  vender(luis, id, 2);
  // Its own 2 pieces are 37.10, and 37.10 - 18.55 = 18.55.
  expect(delDia(luis)).toMatchObject({ tickets: 1, vendido: 18.55 });
  await apagar(ana);
  const alVolver = await prender('ana', { vez: 2 });
  for (const equipo of [luis, alVolver]) {
    // Ana's sale is sent again after the restart: 10 - 3 + 1 - 2 = 6 in stock, and 18.55 + 55.65 =
    // 74.20 sold.
    const lasDos = () => delDia(equipo).tickets === 2 && equipo.t().getProducto(id)?.stock === 6;
    await esperarA(lasDos, 'las dos ventas');
    expect(delDia(equipo).vendido).toBe(74.2);
  }
});

test('lo atendido sin internet sigue atendido aunque la nube rechace lo que iba antes', async () => {
  const ana = await prender('ana');
  const prod = alta(ana, 'Arroz', 10);
  const proveedor = ana.t().altaProveedor({ nombre: 'Norte' });
  await ana.entregar();
  await ana.ponerEnLinea(false);
  ana.t().apartarParaIntercambio({ prod, cantidad: 6, proveedor });
  await pausa(0);
  // Setting 6 aside and taking them back are both done offline, so the cloud will receive them one
  // after the other.
  ana.t().regresarIntercambio(ana.t().intercambios[0]!);
  await ana.entregar();
  await apagar(ana);

  // Refusing the change history makes one delivery fail; the closed exchange and the stock of 10
  // must come through regardless.
  nube.permitir(({ ruta, escribe }) => !(escribe && ruta.includes('/historialCambios/')));
  const despues = await prender('ana', { vez: 2, enLinea: false });
  await despues.ponerEnLinea(true);
  await despues.entregar();
  expect(despues.rechazadas).toHaveLength(1);
  expect(nube.leerTodos(`tiendas/${tiendaId}/intercambios`)).toMatchObject([
    { estado: 'cerrado', cantidad: 6 },
  ]);
  expect(nube.leer(`tiendas/${tiendaId}/productos/${prod.id}`)).toMatchObject({ stock: 10 });
});

test('un gasto apuntado sin internet y eliminado después de un apagón no vuelve', async () => {
  const antes = await prender('ana');
  antes.t().abrirCaja(500);
  await antes.ponerEnLinea(false);
  const luz = antes.t().registrarGasto({ categoria: 'Luz', monto: 80, enEfectivoHoy: true })!;
  await antes.entregar();
  await apagar(antes);

  const ana = await prender('ana', { vez: 2, enLinea: false });
  // The expense is known here just from the disk, and it is deleted before the cloud has ever seen
  // it.
  ana.t().eliminarGasto(luz.id);
  await ana.ponerEnLinea(true);
  await ana.entregar();
  await waitForPendingWrites(ana.db);
  // An expense paid in cash today also makes a till movement, so both lists have to be empty.
  for (const lista of ['gastos', 'movsCaja']) {
    expect(nube.leerTodos(`tiendas/${tiendaId}/${lista}`)).toEqual([]);
  }
});

test('dos computadoras que dan de baja lo mismo sin verse conservan lo que salió en cada una', async () => {
  const ana = await prender('ana');
  const { id } = alta(ana, 'Arroz', 50);
  const luis = await prender('luis');
  await Promise.all([ana.ponerEnLinea(false), luis.ponerEnLinea(false)]);
  // Luis appears twice on purpose: three one-piece exits from two machines must end up in a single
  // withdrawal, with 50 - 3 = 47 left.
  for (const { t } of [ana, luis, luis]) {
    const salida = { tipo: 'desecho', cantidad: 1, motivo: 'Ya no se vende' } as const;
    t().registrarBaja({
      items: [{ prod: t().getProducto(id)!, salida }],
      destino: 'desecho',
      ventana: 'Baja',
    });
    await pausa(0);
  }
  await Promise.all([ana.ponerEnLinea(true), luis.ponerEnLinea(true)]);
  for (const { t } of [ana, luis]) {
    await esperarA(() => t().bajas[0]?.salidas.length === 3, 'las tres piezas');
    expect(t().bajas).toMatchObject([{ activa: true }]);
    expect(t().getProducto(id)?.stock).toBe(47);
  }
});

test('el corte que una hizo sin internet no cierra el turno que la otra abrió después', async () => {
  const ana = await prender('ana');
  ana.t().abrirCaja(500);
  const luis = await prender('luis');
  const pasarMediaJornada = () =>
    [ana, luis].forEach(({ computadora }) => void computadora.pasar(12 * 3_600_000));
  await luis.ponerEnLinea(false);
  pasarMediaJornada();
  // Both close the same shift, but this closing stays on Luis's machine until long after Ana has
  // opened the next one.
  luis.t().cerrarCaja(500);
  ana.t().cerrarCaja(500);
  pasarMediaJornada();
  ana.t().abrirCaja(300);
  ana.t().movimientoCaja({ tipo: 'entrada', monto: 1000, motivo: 'Cambio' });
  await ana.entregar();

  await luis.ponerEnLinea(true);
  await luis.entregar();
  ana.computadora.pasar(5000);
  for (const { t } of [ana, luis]) {
    // The new shift holds 300 + 1000. If the late closing were applied to it, the till would no
    // longer show 1300.
    await esperarA(() => t().resumenCaja.esperado === 1300, 'el turno abierto con su entrada');
    // Los dos cerraron el mismo turno.
    expect(t().cortes).toHaveLength(1);
  }
});

test('una copia restaurada en una tienda vacía da la misma tienda', async () => {
  const deOtraVersion = { id: 'p1', nombre: 'Frijol', stock: 3, __orden: 0, __deOtraVersion: 1 };
  nube.escribir(`tiendas/${tiendaId}/productos/p1`, deOtraVersion);
  const ana = await prender('ana', { disco: false });
  const arroz = alta(ana, 'Arroz', 50);
  const { id } = ana.t().altaCliente({ nombre: 'Doña Mari' })!;
  ana.t().abrirCaja(100);
  vender(ana, arroz.id, 4, id);
  ana.t().abonar(id, 20);
  ana.t().registrarMerma(arroz.id, 1, 'Se rompió');
  ana.t().cerrarCaja(120);
  const datos = ana.t().datosParaRespaldar();
  const copia = [...partesDeRespaldo({ tiendaId, datos, ahora: AHORA })].join('');
  await apagar(ana);
  await nube.cerrar();

  // A new, empty cloud, and registers without a disk, so what appears next can come from nowhere
  // but the copy.
  await estrenarNube();
  const nueva = await prender('nueva', { disco: false });
  expect(await nueva.t().restaurarRespaldo(copia, { confirmacion: 'RESTAURAR' })).toMatchObject({ ok: true });
  const otra = await prender('otra', { disco: false });
  for (const { t } of [nueva, otra]) {
    // Movements are compared apart because restoring adds one of its own at the front; the rest
    // must match exactly.
    const { movimientos, ...restaurados } = t().datosParaRespaldar();
    const { movimientos: deAntes, ...esperados } = datos;
    expect(restaurados).toEqual(esperados);
    expect(movimientos?.slice(1)).toEqual(deAntes);
  }
  // The copied data must have as many collections as the backup list names.
  expect(Object.keys(datos)).toHaveLength(COLECCIONES_RESPALDO.length);
});
