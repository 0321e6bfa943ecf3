/*
 * Random actions with suppliers: orders, restocking, exchanges, returns, payments and balances.
 * The book keeps two separate totals per supplier, what the shop owes and what the supplier owes,
 * plus the goods set aside per product. An exchange is agreed by acordar and then either carried
 * out alone or attached to an order, in which case its entries are handed over through
 * libro.sigue. Arriving goods pass through apuntarLlegada, which recomputes the average cost and
 * throws if the store's differs, so it has to run after the store has taken them in.
 */
import { aCentavos, aMilesimas, aPesos } from '../../../src/base/dinero.ts';
import type { Producto } from '../../../src/base/tipos/catalogo.ts';
import type {
  FavorDeIntercambio,
  Intercambio,
  PlanIntercambio,
} from '../../../src/base/tipos/proveedores.ts';
import { cierreDevolucionProveedor } from '../../../src/reglas/existencias/devolucionesProveedor.ts';
import { planDeIntercambio, revisarIntercambio } from '../../../src/reglas/proveedores/intercambios.ts';
import type { ValorTienda } from '../../../src/state/tienda/tienda.ts';
import { importe, parte } from '../libro/apunte.ts';
import { type Acciones, alguno, type Mostrador, pesos } from './accion.ts';

/**
 * An agreed exchange, kept together so that it can be booked after the store has carried it out.
 */
interface Trato {
  pendiente: Intercambio;
  plan: PlanIntercambio;
  recibe: Producto;
  /** Lo que la tienda pone de más; negativo es lo que le toca a favor. */
  diferenciaC: number;
  /**
   * Decides the booking only when diferenciaC is negative, that is, when the supplier comes out
   * owing.
   */
  favor: FavorDeIntercambio;
  /**
   * Says who pays the extra when diferenciaC is positive in a standalone exchange; within an
   * order, the order's own payments cover it.
   */
  fuente: 'credito' | 'externo';
}

/** Lo que se acuerda con el proveedor por algo apartado; nada si no se puede. */
function acordar({ t, azar }: Mostrador, pendiente?: Intercambio, enPedido = false): Trato | null {
  // All draws happen before the guard, so having no pending exchange doesn't skip the ones below.
  const recibe = alguno(t.productos, azar);
  const favor =
    alguno<FavorDeIntercambio>(['dio', 'cuenta', 'aparte', 'siguiente', 'perdida'], azar) ?? 'perdida';
  const [entrega, llega] = [pesos(azar, 80), pesos(azar, 80)];
  const [entregan, reciben] = [azar.entero(1, 3), azar.entero(1, 3)];
  const fuente = azar.numero() < 0.5 ? 'credito' : 'externo';
  if (!pendiente || !recibe) return null;
  const cierre = { favor, destino: 'cajon' as const };
  // The quantity handed over is capped at what was set aside, and any problem found by this check
  // makes the agreement null.
  const revision = revisarIntercambio({
    pendiente,
    entrega: {
      cantidad: Math.min(pendiente.cantidad, entregan),
      valor: { porPieza: null, total: entrega },
    },
    recibe: { cantidad: reciben, valor: { porPieza: null, total: llega } },
    cierre,
    pagoProblema: null,
    enPedido,
    cajaAbierta: t.caja.abierta,
    prodRecibe: recibe,
  });
  if (revision.problema) return null;
  // Receiving 80 pesos' worth for 50 gives 3000, paid by the shop; the reverse gives -3000 in its
  // favour.
  const diferenciaC = aCentavos(llega) - aCentavos(entrega);
  // Payment amounts stay empty inside an order, because recibirPedido adds the difference to the
  // order's total and pays it there.
  const plan = planDeIntercambio({
    pendiente,
    compra: t.recepciones.find((r) => r.id === pendiente.compraId) ?? null,
    revision,
    prodRecibe: recibe,
    cierre,
    montosPago: diferenciaC > 0 && !enPedido ? { [fuente]: diferenciaC } : {},
    enPedido,
  });
  return { pendiente, plan, recibe, diferenciaC, favor, fuente };
}

/**
 * Quantity and cost come from the finished plan rather than from the raw draws, so the arrival
 * matches what the store is told.
 */
const loQueTrajo = ({ recibe, plan }: Trato): Llegada => ({
  antes: recibe,
  unidades: plan.entrada.cantidad,
  total: plan.entrada.costoTotal,
});

/** Lo que un trato movió, sin lo que llegó. `debiaC` es de la compra de donde salió lo que se entrega. */
function apuntarTrato({ libro }: Mostrador, trato: Trato, debiaC: number): void {
  const { pendiente, plan, diferenciaC, favor } = trato;
  // Adds the change, not the new level: with 3 set aside and 1 left, 1000 - 3000 takes off 2000
  // thousandths.
  libro.suma(`apartado de ${pendiente.productoId}`, aMilesimas(plan.resto) - aMilesimas(pendiente.cantidad));
  // A difference paid by the shop is booked by the caller, which knows the means of payment.
  if (diferenciaC >= 0) return;
  if (favor === 'dio') libro.dinero('entrada', -diferenciaC);
  else if (favor === 'perdida') libro.pierde(-diferenciaC);
  else {
    // Primero baja lo que se le debe de esa compra; lo demás lo queda debiendo él. Lo que dos cajas le pagaron de más ya
    // se dijo, y la compra queda a mano.
    const bajaC = Math.min(-diferenciaC, debiaC);
    // With 3000 in favour and 2000 owed on the purchase, the debt drops by 2000 and the supplier
    // owes 1000. If the purchase was overpaid by 500, debiaC is -500: the shop's debt rises by
    // 500, back to zero for that purchase, and the supplier owes the full 3000.
    libro.suma(`se le debe a ${pendiente.proveedorId}`, -bajaC);
    libro.suma(`debe ${pendiente.proveedorId}`, -diferenciaC - Math.max(0, bajaC));
  }
}

/**
 * Can be negative when the purchase was paid twice, and apuntarTrato depends on that sign, so it
 * must not be floored at zero. A purchase that isn't found counts as zero.
 */
const debeDeLaCompra = (t: ValorTienda, { compraId }: Intercambio): number => {
  const compra = t.recepciones.find((r) => r.id === compraId);
  return compra ? aCentavos(compra.total) - aCentavos(compra.montoAbonado) : 0;
};

function hacerIntercambio(mostrador: Mostrador): void {
  const { t, azar, libro } = mostrador;
  const pendiente = alguno(
    t.intercambios.filter((i) => i.estado === 'pendiente'),
    azar,
  );
  const trato = acordar(mostrador, pendiente);
  if (!pendiente || !trato) return;
  const { plan, diferenciaC, fuente } = trato;
  // Measured before the exchange, because carrying it out may lower the debt of this very
  // purchase.
  const debiaC = debeDeLaCompra(t, pendiente);
  const pagos = diferenciaC > 0 ? { montos: { [fuente]: aPesos(diferenciaC) } } : null;
  if (!t.hacerIntercambio(pendiente, plan, { pagos })) return;
  apuntarLlegada(mostrador, [loQueTrajo(trato)]);
  apuntarTrato(mostrador, trato, debiaC);
  // With a zero or negative difference the shop pays nothing, and apuntarTrato has already booked
  // the rest.
  if (diferenciaC <= 0) return;
  if (fuente === 'credito') libro.suma(`se le debe a ${pendiente.proveedorId}`, diferenciaC);
  else if (t.caja.abierta) libro.dinero('salida', 0, diferenciaC);
}

/** Nada, si de algo de lo que debe todavía no se sabe si valió. */
function debeElProveedor({ t, yaSeSabe }: Mostrador, id: string): number {
  // All or nothing: a single unsettled balance makes the result zero, even if others are certain,
  // so no discount is taken from a doubtful sum.
  const saldos = t.intercambios.filter((i) => i.proveedorId === id && saldoC(i) > 0);
  return saldos.every(yaSeSabe) ? saldos.reduce((suma, i) => suma + saldoC(i), 0) : 0;
}

/**
 * What is left of a credit after uses and write-offs: 50 pesos less 20 used and 5 lost leave 2500
 * centavos. A missing plan, or one without aFavor, gives zero.
 */
const saldoC = ({ plan, usado, perdidaSaldo }: Intercambio): number =>
  plan && 'aFavor' in plan
    ? Math.max(0, aCentavos(plan.aFavor) - aCentavos(usado) - aCentavos(perdidaSaldo))
    : 0;

/**
 * Each purchase is floored at zero, so one paid in excess doesn't reduce what is owed on the
 * others. That differs from debeDeLaCompra, which keeps the sign.
 */
const seLeDebe = (t: ValorTienda, id: string): number =>
  t.recepciones.reduce(
    (suma, r) =>
      suma + (r.proveedorId === id ? Math.max(0, aCentavos(r.total) - aCentavos(r.montoAbonado)) : 0),
    0,
  );

/** A veces junto con lo que estaba apartado, y a veces pagando con lo que el proveedor debe. */
function recibirPedido(mostrador: Mostrador): void {
  const { t, azar, libro, enElEstante } = mostrador;
  const proveedor = alguno(t.proveedores, azar);
  const items = Array.from({ length: azar.entero(1, 3) }, () => ({
    producto: alguno(t.productos, azar),
    unidades: azar.entero(1, 20),
    total: pesos(azar, 300),
    cuenta: azar.numero() < 0.2,
  })).flatMap(({ producto, cuenta, ...resto }) => {
    // A line without a product is dropped. About one line in five carries a shelf count as base;
    // the others carry null, meaning not counted.
    if (!producto) return [];
    const { id } = producto;
    return [{ productoId: id, antes: producto, ...resto, base: cuenta ? enElEstante(id) : null }];
  });
  const suyo = t.intercambios.find((i) => i.estado === 'pendiente' && i.proveedorId === proveedor?.id);
  const trato = acordar(mostrador, suyo, true);
  // Only a difference against the shop raises the order; one in its favour is booked later by
  // apuntarTrato.
  const sumaC = Math.max(0, trato?.diferenciaC ?? 0);
  const atendidos = trato
    ? [{ pendiente: trato.pendiente, plan: trato.plan, sumaAlPedido: aPesos(sumaC) }]
    : [];
  const debeC = proveedor ? debeElProveedor(mostrador, proveedor.id) : 0;

  const mercanciaC = items.reduce((suma, i) => suma + aCentavos(i.total), 0);
  // The supplier's debt can pay for goods but not for the exchange surcharge, and the part beyond
  // the goods stays owed.
  const descuentoC = Math.min(debeC, mercanciaC);
  // Goods of 10000, a surcharge of 2000 and a discount of 3000 leave 9000 to pay.
  const porPagarC = mercanciaC + sumaC - descuentoC;
  const creditoC = Math.floor(porPagarC * azar.numero());
  // Two of the three choices take nothing from the drawer. Of 9000 with 4500 on credit, the 0.3
  // choice takes 1350 and the remaining 3150 is paid externally, so the three parts add up
  // exactly.
  const delCajonC = Math.floor((porPagarC - creditoC) * alguno([0, 0, 0.3], azar)!);
  // Assigned by the microtask below, once the current synchronous code yields. The callback left
  // in libro.sigue reads the variable itself, so it has to run after that.
  let debiaC = 0;
  // Cuando ya llegó el pedido y falta el cambio: lo pagado dos veces de esa compra pudo cubrir lo que se acaba de fiar.
  queueMicrotask(() => {
    debiaC = trato ? debeDeLaCompra(t, trato.pendiente) : 0;
  });
  const hecho = t.recibirPedido({
    items,
    proveedorId: proveedor?.id,
    descuento: aPesos(descuentoC),
    suma: aPesos(sumaC),
    atendidos,
    pagos: {
      montos: {
        credito: aPesos(creditoC),
        caja: aPesos(delCajonC),
        externo: aPesos(porPagarC - creditoC - delCajonC),
      },
    },
  });
  if (!hecho) return;
  apuntarLlegada(mostrador, items);
  // Lo que no cabe en la mercancía se debe por lo que se cambió.
  const porLaMercanciaC = Math.min(creditoC, mercanciaC);
  if (proveedor) {
    libro.suma(`se le debe a ${proveedor.id}`, porLaMercanciaC);
    libro.suma(`debe ${proveedor.id}`, -descuentoC);
  }
  if (t.caja.abierta) libro.dinero('salida', delCajonC, porPagarC - creditoC - delCajonC);
  if (!trato) return;
  // Read again after the order went through, because the exchanged goods must be averaged over the
  // stock and cost that the order left.
  const recibe = t.getProducto(trato.recibe.id) as Producto;
  // Leaves the exchange entries to whoever runs this callback with another book; mostrador is
  // copied with that book so the same helpers write there.
  libro.sigue = (aparte) => {
    const despues = { ...mostrador, libro: aparte };
    apuntarTrato(despues, trato, debiaC);
    apuntarLlegada(despues, [{ ...loQueTrajo(trato), antes: recibe }]);
    aparte.suma(`se le debe a ${trato.pendiente.proveedorId}`, creditoC - porLaMercanciaC);
  };
}

/**
 * One delivered line. antes must hold the stock and cost from before the arrival, since the
 * average starts from them.
 */
interface Llegada {
  antes: Producto;
  unidades: number;
  /**
   * Cost of the whole line in pesos, not per unit.
   */
  total: number;
  /**
   * Units counted on the shelf at arrival; null or absent means the recorded stock is used.
   */
  base?: number | null;
}

/** Lo que llegó entra al estante y su costo se promedia con lo que había. */
function apuntarLlegada({ t, libro }: Pick<Mostrador, 't' | 'libro'>, items: readonly Llegada[]): void {
  // Running stock and cost per product, so a product that appears twice in a delivery is averaged
  // over its own first line.
  const van = new Map<string, { hay: number; costoC: number }>();
  for (const { antes, unidades, total } of items) {
    const { id } = antes;
    // Searches all lines of the product, so a count given on a later line still applies from the
    // first. The test is against null, which keeps a count of zero.
    const contado = items.find((i) => i.antes.id === id && i.base != null)?.base;
    let previo = van.get(id);
    if (!previo) {
      // Runs on the product's first line only, so a repeated product is not adjusted twice.
      if (contado != null) libro.cuenta(antes, contado, t.conteos);
      previo = { hay: aMilesimas(contado ?? antes.stock), costoC: aCentavos(antes.costo) };
    }
    libro.estante(id, unidades);
    const llegan = aMilesimas(unidades);
    // Negative stock weighs nothing in the average, yet the raw figure is carried on: -2 plus 3
    // leaves 1 for the next line.
    const habia = Math.max(0, previo.hay);
    // Cost in centavos times thousandths, hence the 1000 on the new total. Two units at 10.00 plus
    // three costing 45.00 give 2000000 + 4500000, and dividing by 5000 gives 1300 centavos each.
    const valen = previo.costoC * habia + aCentavos(total) * 1000;
    van.set(id, { hay: previo.hay + llegan, costoC: parte(valen, 1, habia + llegan) });
  }
  for (const [id, { costoC }] of van) {
    // The product is fetched fresh, as the antes objects still describe the old cost.
    const cuesta = aCentavos(t.getProducto(id)?.costo);
    if (cuesta !== costoC) throw new Error(`El costo de ${id} debería ser ${costoC} y es ${cuesta}`);
  }
}

/** Lo que sobraba de algo cuando llegó más, y lo que decía la pantalla al pesarlo. */
export function pesarLoQueSobra({ t, azar, enElEstante }: Pick<Mostrador, 't' | 'azar' | 'enElEstante'>) {
  // Weighing is separate from receiving, so stock can change between the two calls; the result
  // keeps both the count and the stock shown at that moment.
  const p = azar.elemento(t.productos);
  const [unidades, total] = [azar.entero(1, 9), pesos(azar, 90)];
  return { productoId: p.id, base: enElEstante(p.id), vista: t.verExistencia(p), unidades, total };
}

export function recibirLoPesado(
  mostrador: Pick<Mostrador, 't' | 'libro'>,
  pesado: ReturnType<typeof pesarLoQueSobra>,
): void {
  const { t, libro } = mostrador;
  const { productoId, unidades, total } = pesado;
  // Taken just before the order, because sales may have gone through since the weighing.
  const antes = t.getProducto(productoId) as Producto;
  if (!t.recibirPedido({ items: [pesado], pagos: { montos: { externo: total } } })) return;
  // Cuánto faltaba lo dice la caja, que sabe unas ventas y otras no: que quede bien se revisa en el estante.
  const base = antes.stock + (t.conteos[0]?.dif ?? 0);
  apuntarLlegada(mostrador, [{ antes, unidades, total, base }]);
  if (t.caja.abierta) libro.dinero('salida', 0, aCentavos(total));
}

/** Un solo producto, pagado del cajón o a crédito. */
function reabastecer(mostrador: Mostrador): void {
  const { t, azar, libro } = mostrador;
  const antes = alguno(t.productos, azar);
  const proveedor = alguno(t.proveedores, azar);
  const [unidades, total, pagado] = [azar.entero(1, 9), pesos(azar, 90), azar.numero() < 0.5];
  // The drawer pays everything or nothing; this matters to the book only when the purchase is
  // marked as paid.
  const delCajon = azar.numero() < 0.5 ? total : 0;
  if (!antes || !proveedor) return;
  const hecho = t.reabastecer(antes.id, {
    ...{ unidades, totalPagado: total, proveedorId: proveedor.id, pagado },
    pago: { montoDesdeCaja: delCajon },
  });
  if (!hecho) return;
  apuntarLlegada(mostrador, [{ antes, unidades, total }]);
  // An unpaid purchase becomes debt and moves no cash. A paid one is split between drawer and
  // external money, and booked only while the drawer is open.
  if (!pagado) libro.suma(`se le debe a ${proveedor.id}`, aCentavos(total));
  else if (t.caja.abierta)
    libro.dinero('salida', aCentavos(delCajon), aCentavos(total) - aCentavos(delCajon));
}

function cerrarDevolucion({ t, azar, libro }: Mostrador): void {
  const devolucion = t.devolucionesProveedor.find((d) => d.estado === 'pendiente');
  const rechaza = azar.numero() < 0.3;
  const favor = alguno(['dio', 'acredita', 'nada'] as const, azar) ?? 'nada';
  const devuelve = pesos(azar, 60);
  if (!devolucion) return;
  const { proveedorId, valor, renglones } = devolucion;
  const cuenta = (estado: string) => `devuelto a ${proveedorId}: ${estado}`;
  // Moves the value from 'pendiente' to the new state, so the sum over a supplier's states stays
  // the same.
  const cambiaA = (estado: string) => {
    libro.suma(cuenta('pendiente'), -aCentavos(valor));
    libro.suma(cuenta(estado), aCentavos(valor));
  };
  if (rechaza) {
    if (!t.rechazarDevolucion(devolucion)) return;
    // Rejected goods go back to the shelf, and no money, loss or debt is booked.
    for (const r of renglones) libro.estante(r.productoId, r.cantidad);
    cambiaA('regresada');
    return;
  }
  // Measured before closing, since a credit can lower this debt; the same figure goes into the
  // closing calculation and the book.
  const debiaC = seLeDebe(t, proveedorId);
  const respuesta = { favor, entra: 'cajon', cobro: 'aparte', devuelve, deuda: aPesos(debiaC) } as const;
  if (
    !t.cerrarDevolucionProveedor(devolucion, cierreDevolucionProveedor({ ...respuesta, devolucion }).cierre)
  )
    return;
  cambiaA('cerrada');
  const dioC = favor === 'nada' ? 0 : aCentavos(devuelve);
  // A credit pays off the shop's debt first: 6000 against 2000 owed cancels 2000, and the supplier
  // owes the other 4000.
  const bajaC = favor === 'acredita' ? Math.min(dioC, debiaC) : 0;
  if (favor === 'dio') libro.dinero('entrada', dioC);
  if (favor === 'acredita') {
    libro.suma(`se le debe a ${proveedorId}`, -bajaC);
    libro.suma(`debe ${proveedorId}`, dioC - bajaC);
  }
  // What came back is compared with the value of the goods. For goods worth 5000, getting 3000 is
  // a loss of 2000 and getting 6000 an income of 1000; one of the two is zero every time.
  libro.pierde(Math.max(0, aCentavos(valor) - dioC));
  libro.suma('ingresado', Math.max(0, dioC - aCentavos(valor)));
}

function cobrarSaldo({ t, azar, libro, yaSeSabe }: Mostrador): void {
  // Leaves out balances that are not yet certain, since collecting one could book money that later
  // turns out not to be owed.
  const saldo = alguno(
    t.intercambios.filter((i) => saldoC(i) > 0 && yaSeSabe(i)),
    azar,
  );
  const destino = azar.numero() < 0.5 ? ('cajon' as const) : ('fuera' as const);
  // One draw decides the outcome: below 0.2 the way of collecting changes and nothing is booked,
  // from there to 0.4 the balance is lost, and otherwise it is collected.
  const que = azar.numero();
  const paga = azar.elemento([1, 1, 0.5, 0.2]);
  if (!saldo) return;
  if (que < 0.2) {
    t.cambiarCobroSaldo(saldo, 'siguiente');
    return;
  }
  const loPierde = que < 0.4;
  // Computed before the store call, while the balance is intact. Rounding up makes half of 333
  // into 167, so a positive balance yields at least one centavo and no more than itself.
  const debeC = loPierde ? saldoC(saldo) : Math.ceil(saldoC(saldo) * paga);
  const hecho = loPierde
    ? t.perderSaldoProveedor(saldo)
    : t.cobrarSaldoProveedor(saldo, { monto: aPesos(debeC), destino });
  if (!hecho) return;
  libro.suma(`debe ${saldo.proveedorId}`, -debeC);
  // Collecting outside the drawer lowers the supplier's debt without a cash entry.
  if (loPierde) libro.pierde(debeC);
  else if (destino === 'cajon') libro.dinero('entrada', debeC);
}

export const PROVEEDORES: Acciones = {
  surtir: { peso: 8, hacer: recibirPedido },
  'surtir un producto': { peso: 3, hacer: reabastecer },
  'pagar a un proveedor': {
    peso: 4,
    hacer({ t, azar, libro, yaSeSabe }) {
      const proveedor = alguno(t.proveedores, azar);
      const cuanta = azar.numero();
      const deFuera = azar.numero() < 0.5;
      // Every purchase from this supplier must be certain, because the amount is worked out from
      // the sum of them all.
      if (!proveedor || !t.recepciones.every((r) => r.proveedorId !== proveedor.id || yaSeSabe(r))) return;
      // A random fraction of the total debt, rounded up to a whole centavo.
      const pagaC = Math.ceil(seLeDebe(t, proveedor.id) * cuanta);
      const monto = aPesos(pagaC);
      if (!t.abonarProveedor(proveedor.id, monto, { externo: deFuera ? monto : 0 })?.ok) return;
      libro.suma(`se le debe a ${proveedor.id}`, -pagaC);
      if (t.caja.abierta) libro.dinero('salida', deFuera ? 0 : pagaC, deFuera ? pagaC : 0);
    },
  },
  'apartar para intercambio': {
    peso: 3,
    hacer({ t, azar, libro }) {
      const prod = alguno(t.productos, azar);
      const proveedor = alguno(t.proveedores, azar);
      const cantidad = azar.entero(1, 4);
      // The purchase is optional: without a match the goods are still set aside, with no purchase
      // linked.
      const compra = t.recepciones.find((r) => r.productoId === prod?.id && r.proveedorId === proveedor?.id);
      if (!prod || !proveedor || !t.apartarParaIntercambio({ prod, cantidad, proveedor, compra })) return;
      // The goods move from the shelf to the set-aside total, the first in units and the second in
      // thousandths.
      libro.estante(prod.id, -cantidad);
      libro.suma(`apartado de ${prod.id}`, aMilesimas(cantidad));
    },
  },
  intercambiar: { peso: 3, hacer: hacerIntercambio },
  'regresar lo apartado': {
    peso: 1,
    hacer({ t, azar, libro }) {
      const apartado = alguno(t.intercambios, azar);
      const vuelve = azar.numero() < 0.5;
      if (!apartado) return;
      if (!(vuelve ? t.regresarIntercambio(apartado) : t.intercambioSinCambio(apartado))) return;
      const { productoId, cantidad, costo } = apartado;
      // Both outcomes clear the set-aside goods; they then return to the shelf or are lost at cost
      // times quantity.
      libro.suma(`apartado de ${productoId}`, -aMilesimas(cantidad));
      if (vuelve) libro.estante(productoId, cantidad);
      else libro.pierde(importe(costo, cantidad));
    },
  },
  'cobrar un saldo': { peso: 2, hacer: cobrarSaldo },
  'cerrar una devolución al proveedor': { peso: 2, hacer: cerrarDevolucion },
  'alta de proveedor': {
    peso: 1,
    hacer: ({ t, azar }) =>
      void t.altaProveedor({ nombre: `Proveedor ${azar.entero(1, 99)}`, diasCredito: 7 }),
  },
  'cambiar un proveedor': {
    peso: 1,
    hacer({ t, azar }) {
      const proveedor = alguno(t.proveedores, azar);
      const nombre = `Proveedor ${azar.entero(1, 99)}`;
      if (proveedor) t.actualizarProveedor(proveedor.id, { nombre, diasCredito: azar.entero(1, 30) });
    },
  },
  'eliminar un proveedor': {
    peso: 1,
    hacer({ t, azar }) {
      const proveedor = alguno(t.proveedores, azar);
      // Deletes only while more than two suppliers exist, so this action leaves at least two for
      // the others to use.
      if (proveedor && t.proveedores.length > 2) t.eliminarProveedor(proveedor.id);
    },
  },
};
