/*
 * Exercises planearCobro with one small ticket and checks both the plan it returns and the reasons
 * it refuses. The fixtures at the top feed a helper that supplies a chargeable setup, so each case
 * overrides just the data it is about. Accepted charges pass through a second helper that unwraps
 * the plan, while refusals are compared against the raw answer. The expected figures all derive
 * from four pieces at 12.15, which come to 48.60.
 */
import { describe, expect, it } from 'vitest';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cliente } from '../../base/tipos/clientes.ts';
import type { LineaTicket, MetodoPago } from '../../base/tipos/ventas.ts';
import { type DatosDeCobro, type PlanDeCobro, planearCobro } from './cobro.ts';

/**
 * Stock equals the 4 pieces the ticket takes, so the default charge empties the shelf exactly,
 * without a shortage.
 */
const productos: Record<string, Producto> = {
  Pan: {
    id: 'Pan',
    nombre: 'Pan',
    unidad: 'pieza',
    categoria: 'x',
    precio: 12.15,
    costo: 8,
    stock: 4,
  } as Producto,
};
/**
 * The debt sits 30 below the limit, so putting 40 on credit ends 10 above it.
 */
const ana = {
  id: 'ana',
  nombre: 'Ana',
  deuda: 450,
  limite: 480,
  pagaEl: '2026-06-30',
  movimientos: [],
} as unknown as Cliente;
const lineas: LineaTicket[] = [
  { uid: 'a', productoId: 'Pan', cantidad: 3, precioManual: null, montoFijo: null },
  { uid: 'b', productoId: 'Pan', cantidad: 1, precioManual: null, montoFijo: null },
];
/**
 * Months count from zero, so this is 10 June 2026 at noon, local time.
 */
const ahora = new Date(2026, 5, 10, 12);
const ticket = {
  renglones: lineas.map((linea) => ({ linea, producto: productos.Pan as Producto })),
  ahora: ahora.getTime(),
};

const pagar = (...pagos: [MetodoPago, number][]) => ({
  pagos: pagos.map(([metodo, monto]) => ({ metodo, monto })),
});
/**
 * The overrides are spread last, so a case can replace any default, including the ticket or the
 * lookups.
 */
const cobrar = (cobro: DatosDeCobro['cobro'], datos: Partial<DatosDeCobro> = {}) =>
  planearCobro({
    cobro,
    ticket,
    buscar: (id) => productos[id],
    buscarCliente: (id) => (id === 'ana' ? ana : undefined),
    caja: { abierta: true, desde: ahora },
    umbralRedondeo: 50,
    puedeFiar: true,
    cobroEnCurso: false,
    quien: { empleado: 'Luz', empleadoId: 'e1' },
    dispositivo: null,
    ahora,
    nuevoId: (prefijo) => `${prefijo}_1`,
    ...datos,
  });
const planDe = (...argumentos: Parameters<typeof cobrar>): PlanDeCobro => {
  const respuesta = cobrar(...argumentos);
  // An unexpected refusal fails the test with its own reason instead of a vague error about a
  // missing plan.
  if (!respuesta.ok) throw new Error(respuesta.motivo);
  return respuesta.plan;
};

describe('cobrar', () => {
  it('arma la venta completa y baja la existencia', () => {
    const {
      venta,
      productos: cambiados,
      cliente,
      ajustes,
      aviso,
    } = planDe({ ...pagar(['efectivo', 49]), redondear: true, recibido: 60 });
    // The lines add up to 48.60 and rounding brings them to 49, adding 0.40. The profit includes
    // that rounding, 49 − 32 = 17, while lista stays at 48.60. The change is 60 received minus 49
    // in cash.
    expect(venta).toMatchObject({
      total: 49,
      redondeo: 0.4,
      lista: 48.6,
      costo: 32,
      ganancia: 17,
      gananciaRealizada: 17,
      cobrado: 49,
      cambio: 11,
      sesion: ahora,
      empleado: 'Luz',
    });
    expect(venta.lineas.map((l) => [l.total, l.costo, l.forma, l.veces])).toEqual([
      [36.45, 24, null, null],
      [12.15, 8, null, null],
    ]);
    expect(cambiados).toEqual([{ ...productos.Pan, stock: 0 }]);
    expect([cliente, ajustes, aviso]).toEqual([null, [], 'Venta cobrada · 2 artículos']);
  });

  it('lo fiado se apunta al cliente, también sobre su límite', () => {
    // 30 February does not exist, so the date the customer already had must survive.
    const cobro = { ...pagar(['efectivo', 8.6], ['fiado', 40]), clienteId: 'ana', pagaEl: '2026-02-30' };
    const { venta, cliente } = planDe(cobro);
    // Just 8.60 of 48.60 was collected, so the realized part of the 16.60 profit is 16.60 × 8.60 /
    // 48.60, about 2.94.
    expect(venta).toMatchObject({ fiado: 40, fiadoOriginal: 40, cobrado: 8.6, gananciaRealizada: 2.94 });
    expect(cliente).toMatchObject({ deuda: 490, pagaEl: '2026-06-30' });
    expect(cliente?.movimientos[0]).toMatchObject({
      tipo: 'cargo',
      monto: 40,
      saldo: 490,
      sobreLimite: 10,
      ventaId: 'v_a',
      detalle: 'Se llevó 2 productos',
    });
    // The plan must carry a changed copy; the customer passed in keeps its empty ledger.
    expect(ana.movimientos).toEqual([]);
  });

  it('quien ya no debía nada no estrena su deuda con la fecha de la anterior', () => {
    // A zero debt with an old date still stored: without a new date in the charge, the result must
    // be null rather than that old date.
    const buscarCliente = () => ({ ...ana, deuda: 0 });
    const { cliente } = planDe({ ...pagar(['fiado', 48.6]), clienteId: 'ana' }, { buscarCliente });
    expect(cliente?.pagaEl).toBeNull();
  });

  it('en la libreta, medio litro de crema no se lee como medio kilo', () => {
    const crema = { ...productos.Pan, unidad: 'kg', unidadMedida: 'litro' } as Producto;
    const deCrema = { ...ticket, renglones: [{ linea: lineas[1]!, producto: crema }] };
    const cobro = { ...pagar(['fiado', 12.15]), clienteId: 'ana' };
    const { cliente, venta } = planDe(cobro, { ticket: deCrema });
    // The ledger and the sale deliberately differ: the customer reads litres, while the sale keeps
    // the product's own unit.
    expect(cliente?.movimientos[0]?.lineas).toMatchObject([{ unidad: 'litro' }]);
    expect(venta.lineas).toMatchObject([{ unidad: 'kg' }]);
  });

  it('si otra caja vendió lo último, un cobro a medias sigue y lo anota', () => {
    // One piece on record against four on the ticket leaves 3 missing. The same data is refused at
    // first and accepted once part of the payment is in.
    const buscar = () => ({ ...productos.Pan, stock: 1 }) as Producto;
    const cobro = pagar(['tarjeta', 48.6]);
    expect(cobrar(cobro, { buscar })).toMatchObject({
      ok: false,
      motivo: expect.stringMatching(/^Ya no alcanza Pan: en el sistema quedan 1 y el ticket lleva 4\./),
    });
    const plan = planDe(cobro, { buscar, cobroEnCurso: true });
    expect(plan.productos[0]?.stock).toBe(0);
    expect(plan.ajustes[0]).toMatchObject({ tipo: 'ajuste', cantidad: 3, monto: 0, empleadoId: 'e1' });
  });

  // Each row breaks one condition. The payment of 58.60 and −10 adds up to the right total yet is
  // refused, so matching the sum is not enough. The last row names a customer the lookup does not
  // find, which ends like naming none.
  it.each([
    [pagar(['efectivo', 48.6]), { caja: { abierta: false, desde: null } }, /^Abre la caja/],
    [pagar(), { ticket: { ...ticket, renglones: [] } }, /^El ticket está vacío/],
    [pagar(['fiado', 48.6]), { puedeFiar: false }, /^No tienes permiso para fiar/],
    [pagar(['efectivo', 48.61]), {}, /^El cobro no cuadra/],
    [pagar(['efectivo', 58.6], ['tarjeta', -10]), {}, /^El cobro no cuadra/],
    [pagar(['fiado', 48.6]), {}, /^Para fiar hay que elegir/],
    [{ ...pagar(['fiado', 48.6]), clienteId: 'borrado' }, {}, /^Para fiar hay que elegir/],
  ])('no registra nada con %j', (cobro, datos, motivo) => {
    expect(cobrar(cobro, datos)).toEqual({ ok: false, motivo: expect.stringMatching(motivo) });
  });
});
