/*
 * Runs the pricing of a ticket line, the conversion of an agreed total and the sums of one payment
 * step against tables of worked cases. Each pricing row goes through `calcular`, which supplies a
 * list price of 10 and a fixed clock, so a row states only what differs. Line amounts are in
 * pesos, while the payment cases at the end are in centavos. The comparisons with `toMatchObject`
 * look only at the fields a case names.
 */
import { describe, expect, it } from 'vitest';
import type { PromoProducto } from '../../base/tipos/catalogo.ts';
import type { LineaTicket } from '../../base/tipos/ventas.ts';
import { calcularLinea, pactadoAManual, precioUnitario } from './linea.ts';
import { pasoDePago } from './pago.ts';

/**
 * Noon on 10 June in local time, as months count from zero. Being fixed, it lets the expired row
 * set `hasta` one millisecond earlier without depending on the real clock.
 */
const AHORA = new Date(2026, 5, 10, 12).getTime();
/**
 * Active and worth 0 unless `datos` says otherwise; the spread comes last so that a row's values
 * win.
 */
const promo = (tipo: string, datos: Partial<PromoProducto> = {}): PromoProducto => ({
  tipo,
  valor: 0,
  activa: true,
  ...datos,
});
/**
 * The product is spread after the default, so a row with its own `precio` replaces the 10.
 */
const calcular = (
  linea: Parameters<typeof calcularLinea>[0],
  producto: Parameters<typeof calcularLinea>[1],
) => calcularLinea(linea, { precio: 10, ...producto }, AHORA);

/**
 * Twelve pieces are two of these: 2 × 50 = 100, where loose pieces would list at 120.
 */
const forma = { id: 'f', nombre: 'Six', cantidadBase: 6, precio: 50 };
/**
 * Six pieces cost 48 instead of 60, which gives the saving of 12 in the rows below.
 */
const mayoreo = { desde: 6, precio: 8 };

describe('precio de un renglón', () => {
  it.each([
    ['lista', { cantidad: 0.755 }, { precio: 18.5 }, 13.97, 0, null, null, null],
    [
      '3x2',
      { cantidad: 7 },
      { promo: promo('3x2') },
      50,
      20,
      '3x2',
      '2 de regalo · 1 a precio normal',
      'Con 2 más, otro 3x2',
    ],
    ['3x2 incompleto', { cantidad: 2 }, { promo: promo('3x2') }, 20, 0, null, null, 'Con 1 más, 3x2'],
    ['3x2 a granel', { cantidad: 3 }, { promo: promo('3x2'), granel: true }, 30, 0, null, null, null],
    [
      'paquete',
      { cantidad: 7 },
      { promo: promo('paquete', { piezas: 3, valor: 25 }) },
      60,
      10,
      '3 por $25.00',
      '2 paquetes · 1 a precio normal',
      'Con 2 más, otro paquete',
    ],
    [
      'precio especial',
      { cantidad: 1.5 },
      { promo: promo('precio', { valor: 9 }) },
      13.5,
      1.5,
      'Precio especial',
      'A $9.00 c/u',
      null,
    ],
    [
      'descuento',
      { cantidad: 1 },
      { precio: 9.99, promo: promo('descuento', { valor: 12.5 }) },
      8.74,
      1.25,
      '−12.5%',
      '12.5% menos',
      null,
    ],
    [
      'descuento imposible',
      { cantidad: 1 },
      { promo: promo('descuento', { valor: 100 }) },
      10,
      0,
      null,
      null,
      null,
    ],
    [
      'promoción vencida',
      { cantidad: 3 },
      { promo: promo('3x2', { hasta: AHORA - 1 }) },
      30,
      0,
      null,
      null,
      null,
    ],
    ['mayoreo', { cantidad: 6 }, { mayoreo }, 48, 12, 'Mayoreo', 'Desde 6: $8.00 c/u', null],
    ['mayoreo más caro', { cantidad: 6 }, { mayoreo: { desde: 6, precio: 10 } }, 60, 0, null, null, null],
    [
      'empate de mayoreo y promoción',
      { cantidad: 6 },
      { mayoreo, promo: promo('precio', { valor: 8 }) },
      48,
      12,
      'Precio especial',
      'A $8.00 c/u',
      null,
    ],
    ['forma de venta', { cantidad: 12, forma }, { mayoreo }, 100, 0, 'Six', '2 × $50.00', null],
    [
      'pedido por monto',
      { cantidad: 0.8, montoFijo: 20 },
      { precio: 25.55 },
      20,
      0,
      'Pedido por monto',
      null,
      null,
    ],
    [
      'total pactado',
      { cantidad: 2, montoFijo: 15, pactado: true },
      {},
      15,
      5,
      'Descuento',
      '$15.00 por todo',
      null,
    ],
    [
      'pactado de más',
      { cantidad: 2, montoFijo: 25, pactado: true },
      {},
      25,
      0,
      'Precio a mano',
      '$25.00 por todo',
      null,
    ],
    ['precio a mano', { cantidad: 0.5, precioManual: 9.99 }, {}, 5, 0, 'Precio a mano', 'A $9.99 c/u', null],
    [
      'promoción del ticket',
      { cantidad: 2, precioManual: 1, promoTicket: { ahorroC: 550, etiqueta: 'Dúo', detalle: '1 vez' } },
      {},
      14.5,
      5.5,
      'Dúo',
      '1 vez',
      null,
    ],
  ] as const)('%s', (_, linea, producto, total, ahorro, etiqueta, detalle, aviso) => {
    // Only these five fields are compared; `lista`, `unitario`, `veces` and `regla` are covered by
    // the next test.
    expect(calcular(linea, producto)).toMatchObject({ total, ahorro, etiqueta, detalle, aviso });
  });

  it('la lista de una forma o de un pedido por monto es lo que se cobra; la de un pactado, su valor', () => {
    // 100 over 12 pieces rounds to 8.33 each, while `listaUnitario` is the price of one whole
    // form.
    expect(calcular({ cantidad: 12, forma }, {})).toMatchObject({
      lista: 100,
      listaUnitario: 50,
      unitario: 8.33,
      veces: 2,
    });
    expect(calcular({ cantidad: 0.8, montoFijo: 20 }, { precio: 25 })).toMatchObject({
      lista: 20,
      unitario: 25,
    });
    expect(calcular({ cantidad: 2, montoFijo: 15, pactado: true }, {})).toMatchObject({
      lista: 20,
      regla: 'manual',
    });
    // A negative quantity counts as zero, and the unit price falls back to the list price.
    expect(calcular({ cantidad: -1 }, {})).toMatchObject({ total: 0, unitario: 10, regla: 'lista' });
  });

  it('el precio por unidad es el de mayoreo solo cuando conviene', () => {
    const producto = { precio: 10, mayoreo };
    // The threshold is inclusive: 5 pieces still pay 10 and 6 already pay 8.
    expect([5, 6].map((n) => precioUnitario(producto, n))).toEqual([10, 8]);
    // A threshold of 0 means no wholesale, so its price of 0 must not be charged.
    expect(precioUnitario({ precio: 10, mayoreo: { desde: 0, precio: 0 } }, 3)).toBe(10);
  });
});

it('al cambiar la cantidad, un total pactado conserva su precio por unidad', () => {
  const linea: LineaTicket = { uid: 'l', productoId: 'p', cantidad: 3, precioManual: null, montoFijo: 20 };
  // 20 over 3 is 6.67 after rounding, so three pieces would now come to 20.01 rather than 20.
  expect(pactadoAManual({ ...linea, pactado: true })).toMatchObject({
    precioManual: 6.67,
    montoFijo: null,
    pactado: false,
  });
  // Without `pactado` only the fixed amount goes; no manual price is derived from it.
  expect(pactadoAManual(linea)).toEqual({ ...linea, montoFijo: null });
});

// The charge is 10000 centavos. In the second payment, 60.10 already paid leaves 3990, and "12,5"
// reads as 1250, which is partial. Text that is no number counts as 0, which neither covers nor is
// partial.
it.each([
  [
    'fiado con algo a cuenta',
    { tecleado: '30', metodo: 'fiado' },
    { aplicadoC: 3000, aDeberC: 7000, cambioC: 0, parcial: false },
  ],
  ['tarjeta de más', { tecleado: '150', metodo: 'tarjeta' }, { aplicadoC: 10000, cambioC: 0, cubre: true }],
  ['efectivo con cambio', { tecleado: '200', metodo: 'efectivo' }, { cambioC: 10000, cubre: true }],
  [
    'segundo pago',
    { pagos: [{ monto: 60.1 }], tecleado: '12,5' },
    { restanteC: 3990, nC: 1250, parcial: true },
  ],
  ['nada escrito', { tecleado: 'x' }, { nC: 0, cubre: false, parcial: false }],
] as const)('cobro de $100: %s', (_, paso, cuentas) => {
  // Keys a row leaves out take the defaults of `pasoDePago`: no earlier payments, nothing typed,
  // cash.
  expect(pasoDePago({ totalC: 10000, ...paso })).toMatchObject(cuentas);
});
