/*
 * Checks the sales summary rules with small hand-computed figures. Two builders make lines and
 * sales whose totals follow from their lines, and the cases pass these through proration, daily
 * accumulation, returns and the split by payment method. Amounts such as 0.1 and 0.2 are chosen so
 * that plain floating-point addition would show up as a wrong sum.
 */
import { describe, expect, it } from 'vitest';
import type { LineaVenta, Pago, Venta } from '../../base/tipos/ventas.ts';
import {
  aplicarEfecto,
  construirResumenes,
  prorrateoVenta,
  sumarVenta,
  totalesPorMetodo,
} from './resumen.ts';

const linea = (productoId: string, cantidad: number, total: number, costo: number) =>
  ({ productoId, nombre: productoId, categoria: 'x', unidad: 'pieza', cantidad, total, costo }) as LineaVenta;

/**
 * Totals are added without rounding, so 0.1 + 0.2 reaches the code under test as
 * 0.30000000000000004. Since `datos` is spread last, it can override a derived field, but nothing
 * is recomputed from it.
 */
const venta = (hora: Date, lineas: LineaVenta[], datos: Partial<Venta> = {}): Venta => {
  const total = lineas.reduce((s, l) => s + l.total, 0);
  const costo = lineas.reduce((s, l) => s + l.costo, 0);
  return {
    hora,
    lineas,
    total,
    costo,
    ganancia: total - costo,
    fiado: 0,
    fiadoOriginal: 0,
    ...datos,
  } as Venta;
};

describe('lo cobrado de una venta', () => {
  const base = { total: 100, costo: 70, ganancia: 30 };
  // Half of 100 collected realizes half of the gain, 15 of 30. Forgiving 60 leaves nothing
  // pending, yet the gain follows the 40 collected: 30 × 40 / 100 = 12. A zero total counts as
  // fully collected, so the whole loss of 70 is realized.
  it.each([
    [
      'pagada',
      {},
      { cobrado: 100, proporcion: 1, gananciaRealizada: 30, costoRecuperado: 70, aCredito: false },
    ],
    ['a medias', { fiado: 50 }, { pendiente: 50, gananciaRealizada: 15, costoRecuperado: 35, parcial: true }],
    ['fiada', { fiado: 100 }, { pendiente: 100, gananciaRealizada: 0, costoRecuperado: 0, parcial: false }],
    ['perdonada', { cobrado: 40, perdonado: 60 }, { pendiente: 0, gananciaRealizada: 12, aCredito: false }],
    ['regalada', { total: 0, ganancia: -70 }, { proporcion: 1, gananciaRealizada: -70, costoRecuperado: 70 }],
  ])('%s', (_, datos, cuentas) => {
    expect(prorrateoVenta({ ...base, ...datos })).toMatchObject(cuentas);
  });

  it('la ganancia cobrada y la que falta suman la total, al centavo', () => {
    // In cents, 333 × 335 / 1000 = 111.555, which rounds to 112. The other two figures come from
    // subtraction: 333 − 112 = 221 and 335 − 112 = 223.
    const p = prorrateoVenta({ total: 10, costo: 6.67, ganancia: 3.33, cobrado: 3.35 });
    expect([p.gananciaRealizada, p.gananciaPendiente, p.costoRecuperado]).toEqual([1.12, 2.21, 2.23]);
  });
});

describe('el resumen de un día', () => {
  // Months count from zero, so 5 is June. The two times are one minute apart on either side of
  // local midnight.
  const hoy = new Date(2026, 5, 10, 23, 59);
  const manana = new Date(2026, 5, 11);

  it('suma cada venta en el día en que se cobró', () => {
    const ventas = [
      venta(manana, [linea('a', 1, 0.1, 0)]),
      venta(hoy, [linea('a', 0.1, 0.1, 0.05), linea('a', 0.2, 0.2, 0.1)], { fiado: 0, fiadoOriginal: 0.3 }),
      venta(hoy, [linea('b', 1, 10, 4)], { fiado: 5, fiadoOriginal: 10, redondeo: 0.4 }),
    ];
    const resumenes = construirResumenes(ventas);
    // Keys keep the order in which days first appear, and the later day comes first in the input.
    expect(Object.keys(resumenes)).toEqual(['2026-06-11', '2026-06-10']);
    // Gain collected is 0.15 from the paid sale plus half of 6 from the other. Credit generated
    // uses the original debts, 0.3 + 10, although 0.3 was already settled.
    expect(resumenes['2026-06-10']).toMatchObject({
      vendido: 10.3,
      tickets: 2,
      gananciaGenerada: 6.15,
      gananciaCobrada: 3.15,
      fiadoGenerado: 10.3,
      redondeo: 0.4,
      productos: { a: { cantidad: 0.3, ingreso: 0.3, ganancia: 0.15 }, b: { ganancia: 6 } },
    });
  });

  it('sumar no cambia el resumen anterior; una devolución no cuenta como ticket', () => {
    const antes = sumarVenta(null, venta(hoy, [linea('a', 2, 20, 12)]));
    // A deep copy is needed here, because a shallow one would share the product rows and hide a
    // change made to them.
    const foto = structuredClone(antes);
    const fila = {
      productoId: 'a',
      nombre: 'a',
      categoria: 'x',
      unidad: 'pieza',
      cantidad: -1,
      ingreso: -10,
      ganancia: -4,
    };
    const despues = aplicarEfecto(antes, '2026-06-10', {
      ventaExtra: -10,
      gananciaExtra: -4,
      efecto: [fila],
    });
    expect(antes).toEqual(foto);
    // Cost falls by −10 − (−4) = −6, from 12 to 6.
    expect(despues).toMatchObject({ vendido: 10, costo: 6, gananciaCobrada: 4, tickets: 1 });
    expect(despues.productos.a).toMatchObject({ cantidad: 1, ingreso: 10, ganancia: 4 });
  });
});

it('separa lo cobrado por método y pone aparte lo que no conoce', () => {
  // `toString` exists on every plain object by inheritance, so it proves that only own keys count
  // as known methods. The negative and NaN card payments must leave that total at 0.
  const pagos = [
    { metodo: 'efectivo', monto: 0.1 },
    { metodo: 'efectivo', monto: 0.2 },
    { metodo: 'vales', monto: 5 },
    { metodo: 'toString', monto: 1 },
    { metodo: 'tarjeta', monto: -3 },
    { metodo: 'tarjeta', monto: Number.NaN },
  ] as Pago[];
  expect(totalesPorMetodo([{ pagos }])).toEqual({
    efectivo: 0.3,
    tarjeta: 0,
    transferencia: 0,
    fiado: 0,
    otro: 6,
    total: 6.3,
  });
});
