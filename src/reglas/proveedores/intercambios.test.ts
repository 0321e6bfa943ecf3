/*
 * Exercises swaps with a supplier from setting goods aside to storing the result. `revisar` turns
 * a short `Trato` into a review, and `planear` feeds that review to the plan builder; later cases
 * bring plans up to date and apply them to purchases or to the swap list. Unless a case says
 * otherwise, six pieces worth 60 go out and six worth 60 come in.
 */
import { describe, expect, it } from 'vitest';
import type { Cantidad, Escrito } from '../../base/tipos/comunes.ts';
import type { FavorDeIntercambio, PlanIntercambio, Recepcion } from '../../base/tipos/proveedores.ts';
import { armarIntercambio, diasApartado, intercambiosPendientesDe, ultimaCompraDe } from './apartados.ts';
import { compraTrasIntercambio, planesUnoTrasOtro, ponerPlanAlDia } from './compraDeIntercambio.ts';
import { intercambio, producto, proveedor, recepcion } from './ejemplos.prueba.ts';
import { aplicarPlanIntercambio, planDeIntercambio, revisarIntercambio } from './intercambios.ts';

/**
 * `cantidad` stays as typed text, while `total` is in pesos and null stands for a value not yet
 * entered.
 */
const lado = (cantidad: Escrito<Cantidad>, total: number | null) => ({
  cantidad,
  valor: { porPieza: null, total },
});

interface Trato {
  entrega?: ReturnType<typeof lado>;
  recibe?: ReturnType<typeof lado>;
  favor?: FavorDeIntercambio | null;
  destino?: 'cajon' | 'fuera' | null;
  compra?: Recepcion | null;
  /**
   * Cents, unlike the totals of each side: 1500 means $15.00.
   */
  credito?: number;
  enPedido?: boolean;
}

/**
 * The cash register is closed in every review, which is what makes the 'cajon' destination fail
 * below.
 */
const revisar = ({ entrega, recibe, favor = null, destino = null, enPedido = false }: Trato) =>
  revisarIntercambio({
    pendiente: intercambio(),
    entrega: entrega ?? lado('6', 60),
    recibe: recibe ?? lado('6', 60),
    cierre: { favor, destino },
    pagoProblema: 'Di cómo se pagó.',
    enPedido,
    cajaAbierta: false,
    prodRecibe: producto(),
  });

/**
 * An omitted `compra` gets the default delivery, but an explicit null means there is no purchase;
 * `??` would merge those two cases.
 */
const planear = (trato: Trato): PlanIntercambio =>
  planDeIntercambio({
    pendiente: intercambio(),
    compra: trato.compra === undefined ? recepcion() : trato.compra,
    revision: revisar(trato),
    prodRecibe: producto(),
    cierre: { favor: trato.favor ?? null, destino: trato.destino ?? null },
    montosPago: { credito: trato.credito ?? 0 },
    enPedido: trato.enPedido ?? false,
  });

it('aparta con el costo de la compra en que llegó', () => {
  // The two deliveries dated in June are newer but must not be picked: one is from another
  // supplier and the other brought no units.
  const compras = [
    recepcion({ id: 'vieja', fecha: new Date(2026, 0, 1) }),
    recepcion({ id: 'nueva', total: 100, unidades: 3 }),
    recepcion({ id: 'de otro', proveedorId: 'sur', fecha: new Date(2026, 5, 1) }),
    recepcion({ id: 'de puro dinero', unidades: 0, fecha: new Date(2026, 5, 1) }),
  ];
  const compra = ultimaCompraDe(compras, 'refresco', 'norte');
  const datos = { id: 'ic', prod: producto({ costo: 9 }), cantidad: 6, proveedor: proveedor(), ahora: 0 };
  // The cost comes from 100 / 3 = 33.33, not from the delivery's `costoUnitario` of 10 or the
  // product's cost of 9.
  expect(armarIntercambio({ ...datos, compra })).toMatchObject({ compraId: 'nueva', costo: 33.33 });
  expect(armarIntercambio({ ...datos, compra: null })).toMatchObject({ compraId: null, costo: 9 });
});

it('los pendientes de un producto traen también los del proveedor que viene', () => {
  const lista = [
    intercambio({ id: 'a' }),
    intercambio({ id: 'b', productoId: 'pan' }),
    intercambio({ id: 'c', productoId: 'pan', proveedorId: 'sur' }),
    intercambio({ id: 'd', estado: 'hecho' }),
  ];
  expect(intercambiosPendientesDe(lista, 'refresco').map((i) => i.id)).toEqual(['a']);
  // Adding the supplier brings in 'b', a different product from 'norte'. 'c' belongs to another
  // supplier and 'd' is already done, so both stay out.
  expect(intercambiosPendientesDe(lista, 'refresco', 'norte').map((i) => i.id)).toEqual(['a', 'b']);
  // One hour short of seven days still counts as six, because only full days are counted.
  const unaHoraMenos = 7 * 86_400_000 - 3_600_000;
  expect([diasApartado({ creado: 0 }, unaHoraMenos), diasApartado({ creado: 0 }, 7 * 86_400_000)]).toEqual([
    6, 7,
  ]);
});

// Each row departs from the valid even swap of the last row, and the expected text is the first
// problem found. Receiving 80 for 60 needs a payment unless it goes with an order; receiving 50
// for 60 needs a decision about the 10 in favor.
it.each<[Trato, string | null]>([
  [{ entrega: lado('', 60) }, 'Escribe cuánto le entregas.'],
  [{ entrega: lado('7', 60) }, 'Solo tienes 6 pz apartadas.'],
  [{ entrega: lado('1.5', 60) }, 'Lo que se entrega por pieza va en enteros.'],
  [{ entrega: lado('6', null) }, 'Escribe en cuánto te toma lo que le entregas.'],
  [{ recibe: lado('0', 60) }, 'Escribe cuánto recibes.'],
  [{ recibe: lado('6', null) }, 'Escribe cuánto cuesta lo que recibes.'],
  [{ recibe: lado('6', 80) }, 'Di cómo se pagó.'],
  [{ recibe: lado('6', 80), enPedido: true }, null],
  [{ recibe: lado('6', 50) }, 'Di qué pasa con lo que te toca a favor.'],
  [{ recibe: lado('6', 50), favor: 'dio' }, 'Di a dónde entró ese dinero.'],
  [
    { recibe: lado('6', 50), favor: 'dio', destino: 'cajon' },
    'La caja está cerrada: elige «Fuera del cajón» o ábrela primero.',
  ],
  [{ recibe: lado('6', 50), favor: 'aparte' }, null],
  [{}, null],
])('revisa el cambio %#', (trato, problema) => {
  expect(revisar(trato).problema).toBe(problema);
});

describe('lo que el proveedor queda a deber', () => {
  // The supplier takes the goods at 160 and delivers 60, leaving 100 in the store's favor.
  const aFavorCien = { entrega: lado('6', 160), recibe: lado('6', 60) };
  // 200 - 140 leaves 60 owed, less than the 100 in favor, so the credit has to be split: 60 clears
  // the debt and 40 remains.
  const debe60 = recepcion({ total: 200, montoAbonado: 140 });

  it.each<[string, Trato, Partial<PlanIntercambio>, [number, number] | null]>([
    [
      'primero baja la deuda',
      { favor: 'cuenta', compra: debe60 },
      { aFavor: 40, cobro: 'aparte' },
      [100, 100],
    ],
    [
      'se descuenta después',
      { favor: 'siguiente', compra: debe60 },
      { aFavor: 40, cobro: 'siguiente' },
      [100, 100],
    ],
    ['sin compra es saldo entero', { favor: 'aparte', compra: null }, { aFavor: 100, compra: null }, null],
    ['se pierde', { favor: 'perdida', compra: debe60 }, { aFavor: 0, perdida: 100 }, [200, 140]],
    [
      'lo dio y la compra estaba pagada',
      { favor: 'dio', destino: 'fuera', compra: recepcion({ total: 200, montoAbonado: 200 }) },
      { caja: { dentro: false, monto: 100 } },
      [100, 100],
    ],
    [
      'lo dio y no se le había pagado nada: se le debe lo mismo',
      { favor: 'dio', destino: 'cajon', compra: recepcion({ total: 200 }) },
      { caja: { dentro: true, monto: 100 } },
      [200, 0],
    ],
  ])('%s', (_, trato, esperado, cuentas) => {
    const plan = planear({ ...aFavorCien, ...trato });
    expect(plan).toMatchObject(esperado);
    // The pair is total and amount paid after the swap. In the split case the total falls by 100
    // and the paid amount by the 40 left over, giving [100, 100]. Without a purchase the
    // expression is null, matching the null in the table.
    expect(plan.compra && [plan.compra.totalDespues, plan.compra.abonadoDespues]).toEqual(cuentas);
  });

  it('lo explica en frases', () => {
    // 'cuenta' has no collection text of its own: the 40 beyond the debt is planned as 'aparte',
    // so it reads as paid separately.
    expect(planear({ ...aFavorCien, favor: 'cuenta', compra: debe60 }).textos).toEqual([
      'Entran 6 pz de Refresco a tu existencia.',
      'Te baja $60.00 de lo que le debes.',
      'Refrescos del Norte te queda debiendo $40.00: te lo paga aparte.',
      'La compra del 5 de marzo pasa de $200.00 a $100.00.',
    ]);
  });
});

it('la diferencia que paga la tienda se suma a la compra, y su crédito queda debiéndose', () => {
  // The difference is 90 - 50 = 40, of which 15 is on credit. The purchase rises from 100 to 140,
  // but only 40 - 15 = 25 counts as paid, and one of the six pieces stays set aside.
  const plan = planear({ recibe: lado('1', 90), entrega: lado('5', 50), credito: 1500 });
  expect(plan.compra).toMatchObject({ totalDespues: 140, abonadoDespues: 25, pagado: false });
  expect(plan.pago).toEqual({ montos: { credito: 15 } });
  expect(plan.textos).toEqual([
    'Entra 1 pz de Refresco a tu existencia.',
    'Le das $40.00 de diferencia.',
    'La compra del 5 de marzo pasa de $100.00 a $140.00.',
    'Sigue pendiente 1 pz de Refresco.',
  ]);
});

it('dos cambios de una misma compra en un pedido suman los dos', () => {
  const compra = recepcion({ total: 200 });
  const visto = intercambio();
  // Both plans start from the same 200 purchase: the first adds 110 - 60 = 50 and the second takes
  // off 80 - 60 = 20.
  const planes = [
    planear({ compra, recibe: lado('6', 110), enPedido: true }),
    planear({ compra, recibe: lado('6', 60), entrega: lado('6', 80), favor: 'cuenta' }),
  ];
  // The last sentence is the one about the purchase because nothing remains set aside. The second
  // must start at the 250 left by the first, not at the 200 it was planned against.
  const seLee = planesUnoTrasOtro(
    planes.map((plan) => ({ pendiente: visto, plan })),
    [compra],
  ).map(({ plan }) => plan.textos.at(-1));
  expect(seLee).toEqual([
    'La compra del 5 de marzo pasa de $200.00 a $250.00.',
    'La compra del 5 de marzo pasa de $250.00 a $230.00.',
  ]);
  // Each step receives the purchase returned by the previous one, so the second plan is brought up
  // to date before it is applied.
  const final = planes.reduce((guardada, plan) => {
    const alDia = ponerPlanAlDia(plan, { visto, guardado: visto, compra: guardada });
    // Only the first plan carries a payment. Its 50 went on the order's credit, so the paid amount
    // ends at 0 although the total grew.
    return compraTrasIntercambio(guardada, alDia!.compra!, {
      nombre: 'Refresco',
      creditoAlPedido: plan.pago ? 50 : 0,
      ahora: new Date(),
      empleado: 'Ana',
    });
  }, compra);
  expect(final).toMatchObject({ total: 230, montoAbonado: 0, pagado: false });
  // Each adjustment keeps the total that stood before it.
  expect(final.ajustes?.map((a) => a.total)).toEqual([200, 250]);
});

// Dos cajas sin internet apuntan cada una que el proveedor regresó lo mismo.
it.each<[string, Trato, [number, number], [number, number]]>([
  ['se le debe', { recibe: lado('6', 110), credito: 5000 }, [-60, -60], [-10, -60]],
  ['la dio', { recibe: lado('6', 10), favor: 'dio', destino: 'fuera' }, [100, -50], [100, -50]],
  ['baja la deuda', { recibe: lado('6', 10), favor: 'cuenta' }, [20, -50], [0, -20]],
])('con lo abonado abajo de cero, la diferencia que %s no borra lo demás', (_, trato, habia, queda) => {
  // The paid amount may start below zero, and the balance, total minus paid, must still move by
  // the right amount. In the last row it goes from 20 + 50 = 70 to 0 + 20 = 20: the total stops at
  // 0 and the paid amount absorbs the rest of the 50.
  const compra = recepcion({ total: habia[0], montoAbonado: habia[1] });
  const ajuste = { nombre: 'Refresco', creditoAlPedido: 0, ahora: new Date(), empleado: 'Ana' };
  const final = compraTrasIntercambio(compra, planear({ ...trato, compra }).compra!, ajuste);
  expect([final.total, final.montoAbonado]).toEqual(queda);
});

it('una compra ya pagada que vuelve a deber toma el plazo del crédito', () => {
  const pagada = recepcion({ pagado: true, montoAbonado: 100 });
  // Receiving 90 for 60 adds 30, all on credit, so the total reaches 130 with 100 paid. The old
  // due date gives way to the credit's date.
  const plan = planear({ compra: pagada, recibe: lado('6', 90), credito: 3000 });
  const fechaCredito = new Date(2026, 5, 1);
  const ajuste = { nombre: 'Refresco', creditoAlPedido: 0, fechaCredito, ahora: new Date(), empleado: 'Ana' };
  expect(compraTrasIntercambio(pagada, plan.compra!, ajuste)).toMatchObject({
    total: 130,
    montoAbonado: 100,
    pagado: false,
    fechaLimitePago: fechaCredito,
  });
});

it('si otra computadora ya cambió parte, no se entrega lo que ya no está', () => {
  const plan = planear({ entrega: lado('4', 40), recibe: lado('4', 40) });
  const quedan = (cantidad: number) =>
    ponerPlanAlDia(plan, { visto: intercambio(), guardado: intercambio({ cantidad }), compra: null });
  // The plan hands over four pieces. Six stored leave 2 and four leave 0, but three cannot cover
  // it, so no plan comes back.
  expect([quedan(6)?.resto, quedan(4)?.resto, quedan(3)]).toEqual([2, 0, null]);
});

it('lo que no se entregó sigue apartado con su mismo id', () => {
  const otro = intercambio({ id: 'otro' });
  const pendiente = intercambio();
  const plan = planear({ entrega: lado('4', 40), recibe: lado('4', 40) });
  // The unfinished two pieces keep 'apartado', so references to that id still find the pending
  // goods; the four handed over take 'nuevo'.
  const lista = aplicarPlanIntercambio([otro, pendiente], pendiente, plan, { id: 'nuevo', ahora: 9 });
  expect(lista.map((i) => [i.id, i.estado, i.cantidad])).toEqual([
    ['apartado', 'pendiente', 2],
    ['nuevo', 'hecho', 4],
    ['otro', 'pendiente', 6],
  ]);
});
