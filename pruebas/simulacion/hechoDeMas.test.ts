/*
 * Two simulated tills, Ana and Luis, work on the same shop without internet, repeat each other's
 * action and reconnect; the tests check what each till then says and what stays in the records.
 * Both connections are cut before either till acts, because a till that already saw the other's
 * step would not produce the conflict. After reconnecting, the tests wait for the tills to catch
 * up and push the simulated clocks forward before reading the outcome. fake-indexeddb/auto is
 * imported first since it installs a global IndexedDB, which Node lacks.
 */
import 'fake-indexeddb/auto';
import { expect, test } from 'vitest';
import { mapearMovimientosCaja } from '../../src/asistente/retrato/mostrador.ts';
import { bitacoraDePersona } from '../../src/reglas/accesos/bitacoraDePersona.ts';
import { lineaDeHoy } from '../../src/reglas/accesos/lineaDeHoy.ts';
import { planDevolucion } from '../../src/reglas/clientes/devoluciones.ts';
import type { DatosDevolucion } from '../../src/reglas/clientes/montosDevolucion.ts';
import { fiadoDeVenta, renglonesDevolvibles } from '../../src/reglas/clientes/revisarDevolucion.ts';
import { calcularLineaTiempo } from '../../src/reglas/piezas/lineaTiempo.ts';
import { armarTicketCorte } from '../../src/state/aparatos/ticketCorte.ts';
import { type Equipo, esperarA } from './equipo.ts';
import { apagar, prender } from './tiendaDePrueba.ts';

/** Devuelve una pieza del ticket más viejo y regresa su dinero. */
function devolver({ t }: Equipo) {
  // New sales go to the front, so at(-1) is the first one rung up: in the test below, the cash
  // sale of a single Arroz. One return uses that ticket up, which makes the second till's return
  // one piece too many.
  const venta = t().ventas.at(-1)!;
  const renglon = renglonesDevolvibles(venta, t().devoluciones)[0]!;
  const datos: DatosDevolucion = {
    ...{ prod: t().getProducto(renglon.linea.productoId)!, cantidad: 1, destino: 'estante', caja: 'cajon' },
    ...{ origen: { venta, ...renglon, fiado: fiadoDeVenta(venta) }, solucion: 'dinero', monto: null },
    ...{ motivoId: 'arrepentido', motivoTexto: 'Ya no lo quiso', otro: '', proveedor: null, cliente: '' },
    ...{ nuevo: null, cantidadNueva: null },
  };
  return t().devolverDeTicket(datos, planDevolucion(datos));
}

test('lo que dos cajas sin internet cobran, pagan o devuelven dos veces se dice en las dos y queda en la bitácora', async () => {
  const ana = await prender('ana');
  const { t } = ana;
  const { id } = t().altaProducto({
    ...{ nombre: 'Arroz', stock: 50, categoria: 'abarrotes', unidad: 'pieza', precio: 10, costo: 6 },
  })!;
  const [mari, beto] = ['Doña Mari', 'Beto'].map((nombre) => t().altaCliente({ nombre })!);
  const [norte, sur] = ['Norte', 'Sur'].map((nombre) => t().altaProveedor({ nombre, diasCredito: 7 })!);
  t().abrirCaja(1000);
  // The null customer goes first because devolver needs that cash ticket to be the oldest. Mari
  // and Beto then take 8 pieces at $10 each on credit, so each owes $80.
  for (const clienteId of [null, mari!.id, beto!.id]) {
    t().agregar(t().getProducto(id)!, clienteId ? 8 : 1);
    const monto = t().totales.subtotal;
    t().cobrar({ pagos: [{ metodo: clienteId ? 'fiado' : 'efectivo', monto }], clienteId });
    t().ticketCobrado();
  }
  // Left unpaid, this puts the $60 debt with Norte that both tills will settle later.
  t().reabastecer(id, { unidades: 10, totalPagado: 60, proveedorId: norte!.id, pagado: false });
  // Luis has to start from these same sales and debts, so they must reach the cloud before he is
  // switched on.
  await ana.repo.entregado();
  const luis = await prender('luis');

  for (const equipo of [ana, luis]) await equipo.ponerEnLinea(false);
  // Each till still sees the whole debt, so both calls succeed. Mari's $80 is paid twice, 160
  // against 80, leaving $80 in her favour; Norte gets 120 against 60.
  for (const equipo of [ana, luis]) {
    expect(devolver(equipo)).toBeTruthy();
    expect(equipo.t().abonar(mari!.id, 80)).toBe(true);
    expect(equipo.t().abonarProveedor(norte!.id, 60)).toMatchObject({ ok: true });
  }
  expect(ana.t().eliminarProveedor(sur!.id)).toMatchObject({ ok: true });
  luis.t().apartarParaIntercambio({ prod: luis.t().getProducto(id)!, cantidad: 2, proveedor: sur! });
  for (const equipo of [ana, luis]) await equipo.ponerEnLinea(true);

  // Kept in alphabetical order, because dosCajas sorts the texts before they are compared.
  const sePaso = [
    'Dos cajas devolvieron lo mismo de un ticket: de Arroz va 1 de más.',
    'Dos cajas le bajaron la misma deuda a Doña Mari: tiene $80.00 a su favor.',
    'Dos cajas le pagaron lo mismo a Norte: van $60.00 de más.',
  ];
  const dosCajas = (textos: string[]) => textos.filter((texto) => texto.startsWith('Dos cajas')).sort();
  for (const equipo of [ana, luis]) await equipo.entregar();
  const alCorriente = () => esperarA(() => [ana, luis].every(({ repo }) => repo.alCorriente()), 'las dos');
  await alCorriente();
  for (const { computadora } of [ana, luis]) computadora.pasar(3000);
  for (const equipo of [ana, luis]) {
    const { t: suya } = equipo;
    expect(dosCajas(suya().toasts.map(({ texto }) => texto))).toEqual(sePaso);
    // Whatever a till wrote on noticing the conflict has to arrive before the log is read. The
    // exact match with three texts also fails if each till logs its own copy.
    await equipo.entregar();
    await alCorriente();
    expect(dosCajas(suya().movimientos.map(({ detalle }) => detalle))).toEqual(sePaso);
    // Lo que Mari tiene a su favor no le baja la deuda a Beto.
    expect(suya().dineroEnEspera).toBe(80);
    // Ya no se le compra, pero falta arreglar con él lo apartado.
    expect(
      suya()
        .proveedores.map(({ nombre }) => nombre)
        .sort(),
    ).toEqual(['Norte', 'Sur']);
  }
});

test('si dos cajas sin internet abren el turno, en sus movimientos queda el fondo que no cuenta', async () => {
  const ana = await prender('ana');
  const luis = await prender('luis');
  for (const equipo of [ana, luis]) await equipo.ponerEnLinea(false);
  ana.t().abrirCaja(100);
  // Puts Luis's opening a minute after Ana's by their clocks; her 100 is the opening float that
  // stands.
  luis.computadora.pasar(60_000);
  luis.t().abrirCaja(300);
  for (const equipo of [ana, luis]) await equipo.ponerEnLinea(true);
  // Not a pure check: every poll moves the clock one second. Since every stops at the first false,
  // Luis's clock moves only in rounds where Ana already passes.
  const seApunto = ({ t, computadora }: Equipo) => {
    computadora.pasar(1000);
    return t().caja.fondo === 100 && t().movsDelTurno.length === 1;
  };
  await esperarA(() => [ana, luis].every(seApunto), 'el fondo de Luis');
  for (const { t } of [ana, luis]) {
    expect(t().movsDelTurno).toMatchObject([
      { monto: 0, motivo: expect.stringMatching(/^Otra caja abrió con \$300\.00/) },
    ]);
    expect(t().resumenCaja.esperado).toBe(100);
  }
  // Quien la abrió no abrió el cajón a escondidas: nadie lo dice.
  const ahora = luis.computadora.ahora();
  const aviso = luis.t().movsDelTurno[0]!;
  const persona = { id: aviso.empleadoId ?? '', nombre: aviso.empleado };
  // Entries are evaluated in order, and the last one closes Ana's shift with the expected 100.
  // Luis's movements are read before that, and the reopening below depends on it.
  const loQueSeDice = [
    lineaDeHoy(luis.repo.leer().datos, ahora),
    bitacoraDePersona(persona, luis.repo.leer().datos),
    [...mapearMovimientosCaja(luis.t() as never)],
    calcularLineaTiempo({ tipo: 'linea_tiempo', fuente: 'caja' }, luis.t() as never, ahora),
    armarTicketCorte(ana.t().cerrarCaja(100)!),
  ];
  for (const dicho of loQueSeDice) expect(JSON.stringify(dicho)).not.toMatch(/sin venta|"delicado":true/i);
  // Un turno que sí tuvo su corte no es de otra caja.
  ana.computadora.pasar(60_000);
  ana.t().abrirCaja(50);
  await ana.entregar();
  await esperarA(() => luis.t().caja.fondo === 50, 'el turno nuevo');
  for (const equipo of [ana, luis]) {
    await esperarA(() => equipo.repo.alCorriente(), equipo.nombre);
    // Gives a late notice time to appear; the single movement must still be the one from the first
    // conflict.
    equipo.computadora.pasar(10_000);
    expect(equipo.t().movsCaja).toHaveLength(1);
  }
});

const GANSITO = { nombre: 'Gansito', codigo: '7501000111206' };
const SIN_CODIGO = { nombre: 'Queso de rancho', codigo: null };

test.each([
  ['uno', [GANSITO], '«Gansito» está dos veces en tu inventario.'],
  [
    'varios, en un solo aviso',
    [GANSITO, SIN_CODIGO],
    '«Gansito» y «Queso de rancho» están más de una vez en tu inventario.',
  ],
])('el producto que dos cajas sin internet dan de alta se dice una vez: %s', async (_, productos, seDice) => {
  const ana = await prender('ana');
  const luis = await prender('luis');
  const cajas = [ana, luis];
  for (const equipo of cajas) await equipo.ponerEnLinea(false);
  // The index ends the barcode, so the two Chicles share a name but carry different codes and must
  // not be reported.
  for (const [i, { t }] of cajas.entries()) {
    const comun = { categoria: 'abarrotes', unidad: 'pieza', stock: 5, precio: 10, costo: 6 } as const;
    for (const producto of productos) expect(t().altaProducto({ ...comun, ...producto })).toBeTruthy();
    // Se llaman igual, pero son otros.
    expect(t().altaProducto({ ...comun, nombre: 'Chicles', codigo: `75010001112${i}` })).toBeTruthy();
  }
  for (const equipo of cajas) await equipo.ponerEnLinea(true);
  const seRevisa = async (equipos: readonly Equipo[]) => {
    for (const equipo of equipos) await equipo.entregar();
    // Nothing is merged: both tills' copies stay, plus one Chicles each. With one product that
    // makes 4, with two it makes 6.
    const todo = ({ repo }: Equipo) =>
      repo.alCorriente() && repo.leer().datos.productos.length === 2 * (productos.length + 1);
    await esperarA(() => equipos.every(todo), 'los productos de las dos');
    for (const { computadora } of equipos) computadora.pasar(3000);
  };
  const avisos = ({ t }: Equipo) =>
    t()
      .toasts.map(({ texto }) => texto)
      .filter((texto) => texto.includes('en tu inventario'));
  await seRevisa(cajas);
  for (const equipo of cajas) expect(avisos(equipo)).toEqual([seDice]);
  // A second round delivers what the tills logged after the clocks moved, before Luis is switched
  // off.
  await seRevisa(cajas);
  await apagar(luis);
  const otraVez = await prender('luis', { vez: 2 });
  await seRevisa([otraVez]);
  expect(avisos(otraVez)).toEqual([]);
  // The log has one entry per product, even when the on-screen notice joined two of them, and none
  // is added by the second till or the restart.
  expect(otraVez.t().movimientos.filter(({ detalle }) => detalle.includes('dos veces'))).toHaveLength(
    productos.length,
  );
});
