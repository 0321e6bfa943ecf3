/*
 * Checks how a delivery changes average cost and how credit is shared out, then how a whole order
 * is accepted or refused. The first two tables call the arithmetic directly. The rest goes through
 * recibir, which surrounds an order with a default shop and hands it to revisarPedido. Tests that
 * expect a plan use recibido to unwrap it, while the refusal table compares the raw result so the
 * reason is checked too.
 */
import { describe, expect, it } from 'vitest';
import type { Revision } from '../../base/revision.ts';
import { intercambio, producto, proveedor } from './ejemplos.prueba.ts';
import { ponderado, repartirCredito } from './ponderado.ts';
import { type LoQueHayAlRecibir, type Pedido, type PlanPedido, revisarPedido } from './recepcion.ts';

// Old stock weighs in at its old cost: (5 × 10 + 80) / 15 gives 8.67. Zero or negative stock
// carries no weight, so the new unit cost of 8 stands. The last row is a rounding tie: (1499 × 1 +
// 1 × 1000) / 2 is 1249.5 cents, which becomes 12.50.
it.each([
  [{ stock: 5, costo: 10 }, 10, 80, 8.67],
  [{ stock: 0, costo: 10 }, 10, 80, 8],
  [{ stock: -3, costo: 10 }, 10, 80, 8],
  [{ stock: 4, costo: 12 }, 6, 60, 10.8],
  [{ stock: 0.001, costo: 14.99 }, 0.001, 0.01, 12.5],
])('el costo promedio de %o con %s más', (antes, unidades, total, promedio) => {
  expect(ponderado(antes, unidades, total).promedio).toBe(promedio);
});

// With 4 cents over ten one-cent lines, each share of 0.4 rounds to 0 and the last line can take
// only its own cent. The other three are placed walking backwards, hence the ones at the end. In
// the second row the final line cost nothing, so the leftover cent moves to the one before it.
// Credit of 500 stops at the 300 the goods cost.
it.each([
  [20000, [30000, 10000], [15000, 5000]],
  [1000, [1001, 1001, 1001, 0], [333, 333, 334, 0]],
  [4, [1, 1, 1, 1, 1, 1, 1, 1, 1, 1], [0, 0, 0, 0, 0, 0, 1, 1, 1, 1]],
  [500, [100, 200], [100, 200]],
])('el crédito de %s se reparte sin que un renglón deba más de lo que costó', (credito, totales, partes) => {
  expect(repartirCredito(credito, totales)).toEqual(partes);
});

const ahora = new Date(2026, 2, 5, 11);

/**
 * The overrides are spread last, so a test states only what differs from an open drawer with 300
 * in it, a supplier balance of 50 and 4 units in open tickets.
 */
const recibir = (pedido: Pedido, tienda: Partial<LoQueHayAlRecibir> = {}): Revision<PlanPedido> =>
  revisarPedido(pedido, {
    producto: (id) => (id === 'refresco' ? producto({ stock: 5 }) : undefined),
    proveedor: proveedor(),
    saldoDelProveedor: 50,
    loQueHabia: () => new Map(),
    enTickets: () => 4,
    cajaAbierta: true,
    esperado: 300,
    ahora,
    ...tienda,
  });

/**
 * Throwing with the reason makes an unexpected refusal show its message instead of failing later
 * on a missing plan.
 */
function recibido(...datos: Parameters<typeof recibir>): PlanPedido {
  const revision = recibir(...datos);
  if (!revision.ok) throw new Error(revision.motivo ?? 'rechazado');
  return revision.plan;
}

const refrescos = { productoId: 'refresco', unidades: 10, total: '500' };

// The average is (5 × 10 + 500) / 15 = 36.67, while costoProveedor keeps the 50 per unit of this
// delivery. Credit of 300 leaves 200 as a payment made on receipt and the line unpaid.
it('parte del cajón y parte a crédito', () => {
  const plan = recibido({ items: [refrescos], pagos: { montos: { caja: 200, credito: 300 } } });
  expect(plan.renglones[0]).toMatchObject({
    conteo: null,
    cambios: { costo: 36.67, costoProveedor: 50, proveedorId: 'norte' },
    recepcion: {
      total: 500,
      montoAbonado: 200,
      pagado: false,
      abonos: [{ monto: 200, alRecibir: true }],
      fechaLimitePago: new Date(2026, 2, 12, 23, 59, 59, 999),
    },
    detalle: 'costó de $10.00 a $36.67 según el promedio ponderado · Refrescos del Norte · queda a deber',
  });
  expect(plan.pago).toMatchObject({
    total: 200,
    fuente: null,
    detalle: 'Pagado a Refrescos del Norte: $200.00 del cajón de hoy',
  });
});

// The count of 3 replaces the system's 5 only once, on the first line: (3 × 10 + 70) / 13 = 7.69.
// The second starts from 13 units at 7.69 and ignores its own base, giving (13 × 7.69 + 130) / 23,
// which rounds to 10.
it('el mismo producto en dos renglones parte de lo que dejó el primero', () => {
  const items = [
    { ...refrescos, base: 3, total: 70 },
    { ...refrescos, base: 3, total: 130, nuevoPrecio: '20' },
  ];
  const { renglones } = recibido({ items, pagos: { montos: { generado: 200 } } });
  expect(renglones.map((r) => [r.conteo?.real, r.ponderado.stockFinal, r.cambios.costo])).toEqual([
    [3, 13, 7.69],
    [undefined, 23, 10],
  ]);
  expect(renglones.map((r) => r.detallePrecio)).toEqual([null, 'precio al público $15.00 → $20.00']);
});

// The goods absorb 500 of the 560 credit. The remaining 60 goes down the list, each exchange
// taking at most what it added: 0, then 50, then the last 10.
it('el crédito que no es de la mercancía va a los intercambios, en orden', () => {
  const atender = (sumaAlPedido: number) => ({ pendiente: intercambio(), plan: {} as never, sumaAlPedido });
  const plan = recibido({
    items: [refrescos],
    pagos: { montos: { credito: 560, generado: 20 } },
    suma: 80,
    atendidos: [atender(0), atender(50), atender(30)],
  });
  expect(plan.creditoDeAtendidos).toEqual([0, 50, 10]);
});

describe('no recibe', () => {
  // A null reason marks lines that could not be read. The ticket check runs only for counted
  // products: 3 counted plus 10 arriving is 13, short of 14. The last row adds up to 500 yet is
  // refused, because no part may be negative.
  it.each<[string | null, Partial<Pedido>, Partial<LoQueHayAlRecibir>]>([
    [null, { items: [{ ...refrescos, productoId: 'otro' }] }, {}],
    [null, { items: [{ ...refrescos, total: '' }] }, {}],
    [
      'Refresco: en tickets abiertos ya van 14 pz.',
      { items: [{ ...refrescos, base: 3 }] },
      { enTickets: () => 14 },
    ],
    [
      'La caja está cerrada: ábrela para pagar con el cajón, o di que se pagó con otro dinero.',
      { pagos: { montos: { caja: 500 } } },
      { cajaAbierta: false },
    ],
    [
      'En el cajón solo hay $300.00: baja el monto o marca otra forma para completar.',
      { pagos: { montos: { caja: 500 } } },
      {},
    ],
    ['Eso es más de lo que te debe ese proveedor.', { descuento: 50.01 }, {}],
    [
      'Di a qué proveedor se le queda debiendo.',
      { pagos: { montos: { credito: 500 } } },
      { proveedor: null },
    ],
    ['Lo repartido no da lo que se paga: revísalo.', { pagos: { montos: { generado: 499.99 } } }, {}],
    [
      'Lo repartido no da lo que se paga: revísalo.',
      { pagos: { montos: { generado: 600, externo: -100 } } },
      {},
    ],
  ])('%s', (motivo, pedido, tienda) => {
    expect(recibir({ items: [refrescos], ...pedido }, tienda)).toEqual({ ok: false, motivo });
  });
});
