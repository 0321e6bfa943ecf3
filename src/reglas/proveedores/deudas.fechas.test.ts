/*
 * Checks the provider debt rules together with the figures derived from them: sharing out
 * payments, evening out overpayments, validating a payment, due dates, cost changes and pending
 * counts. The dates under test are fixed in March 2026, so results do not depend on the day the
 * tests run. The examples come from `recepcion` and `intercambio`, and each case overrides the
 * fields it cares about.
 */
import { expect, it } from 'vitest';
import {
  cambiosDeCosto,
  compradoAProveedor,
  pagosAProveedor,
  pendientesDeProveedor,
} from './cuentaDeProveedor.ts';
import {
  deudaProveedor,
  diasVencido,
  emparejarCompras,
  fechaLimitePago,
  recepcionesVencidas,
  repartirPagoAProveedor,
  revisarPagoAProveedor,
} from './deudas.ts';
import { intercambio, recepcion } from './ejemplos.prueba.ts';

/**
 * Months count from zero, so 2 is March.
 */
const enMarzo = (dia: number, hora = 0) => new Date(2026, 2, dia, hora);
const ahora = enMarzo(12, 10);

it('un pago cubre primero la compra más vieja', () => {
  const compras = [
    recepcion({ id: 'nueva', fecha: enMarzo(8), total: 700 }),
    recepcion({ id: 'ajena', fecha: enMarzo(1), proveedorId: 'sur' }),
    recepcion({ id: 'vieja', fecha: enMarzo(2), total: 600.3, montoAbonado: 0.3 }),
  ];
  // The oldest takes 600.30 - 0.30 = 600 and the remaining 400 goes to the newer one, while the
  // result keeps the input order. The 0.30 paid earlier has no entry in `abonos`, so it is missing
  // from the payments listed below.
  const pagadas = repartirPagoAProveedor(compras, 'norte', 1000, ahora);
  expect(pagadas.map((r) => [r.id, r.pagado, r.montoAbonado, r.abonos.length])).toEqual([
    ['nueva', false, 400, 1],
    ['ajena', false, 0, 0],
    ['vieja', true, 600.3, 1],
  ]);
  expect([deudaProveedor(pagadas, 'norte'), deudaProveedor(pagadas)]).toEqual([300, 400]);
  expect(pagosAProveedor(pagadas, 'norte').map((p) => [p.id, p.monto])).toEqual([
    ['nueva-0', 400],
    ['vieja-0', 600],
  ]);
});

it('lo que dos computadoras pagaron de más en una compra cuenta para las otras', () => {
  const compras = [
    recepcion({ id: 'nueva', fecha: enMarzo(8), total: 700 }),
    recepcion({ id: 'vieja', fecha: enMarzo(2), total: 600, montoAbonado: 900.5, pagado: true }),
    recepcion({ id: 'ajena', proveedorId: 'sur', total: 50 }),
  ];
  // The 300.50 left over from the old purchase moves to the new one, leaving 700 - 300.50 = 399.50
  // owed. A second pass finds nothing overpaid and must return the very same array, hence `toBe`.
  const parejas = emparejarCompras(compras);
  expect(parejas.map((r) => [r.montoAbonado, r.pagado])).toEqual([
    [300.5, false],
    [600, true],
    [0, false],
  ]);
  expect(deudaProveedor(parejas, 'norte')).toBe(399.5);
  expect(emparejarCompras(parejas)).toBe(parejas);
});

it.each([
  [{ monto: 0 }, { ok: false, motivo: null }],
  [
    { monto: 900 },
    {
      ok: false,
      motivo:
        'Este abono ($900.00) es mayor a lo que le debes a este proveedor ($500.00). Verifica el monto.',
    },
  ],
  [
    { monto: 300, externo: 100 },
    {
      ok: false,
      motivo:
        'La caja está cerrada: no se pueden sacar $200.00 del cajón. Ábrela primero, o indica que pagaste con otro dinero.',
    },
  ],
  [
    { monto: 300, externo: 900 },
    { ok: true, plan: { aplicado: 300, desdeCaja: 0, externo: 300 } },
  ],
  [
    { monto: 300, sinDinero: true },
    { ok: true, plan: { aplicado: 300, desdeCaja: 0, externo: 300 } },
  ],
])('revisa un pago %#', (datos, esperado) => {
  // The drawer is closed in each case, yet 900 is refused for exceeding the debt, since that is
  // checked first. An outside part of 900 is cut to the 300 being paid.
  expect(revisarPagoAProveedor({ deuda: 500, cajaAbierta: false, esperado: 100, ...datos })).toEqual(
    esperado,
  );
});

it('lo que vence hoy hay que pagarlo, pero todavía no está vencido', () => {
  const venceEl = (dia: number) => recepcion({ fechaLimitePago: fechaLimitePago(enMarzo(dia), 0) });
  const dias = [11, 12, 13].map((dia) => [
    recepcionesVencidas([venceEl(dia)], ahora).length,
    diasVencido([venceEl(dia)], 'norte', ahora),
  ]);
  expect(dias).toEqual([
    [1, 1],
    [1, 0],
    [0, 0],
  ]);
  // The term ends at the last millisecond of its day, whatever the starting hour; month 3 is
  // April.
  expect(fechaLimitePago(enMarzo(30, 9), 3)).toEqual(new Date(2026, 3, 2, 23, 59, 59, 999));
  // Un código leído en la casilla de los días de crédito.
  expect(fechaLimitePago(enMarzo(30), 7_501_055_310_241).getFullYear()).toBe(2126);
});

it('compara el costo de las dos últimas compras de cada producto', () => {
  const compras = [
    recepcion({ fecha: enMarzo(1), costoUnitario: 8 }),
    recepcion({ fecha: enMarzo(9), costoUnitario: 10.1 }),
    recepcion({ fecha: enMarzo(5), costoUnitario: 10 }),
    recepcion({ fecha: enMarzo(10), costoUnitario: 0 }),
    recepcion({ productoId: 'pan', costoUnitario: 3 }),
  ];
  // The zero cost of March 10 is skipped, the 8 of March 1 is too old to compare, and a single
  // purchase of `pan` gives no change.
  expect([...cambiosDeCosto(compras, 'norte')]).toEqual([['refresco', { dif: 0.1, antes: 10, ahora: 10.1 }]]);
  expect(compradoAProveedor(compras, 'norte', 5, ahora)).toBe(200);
});

it('cuenta lo que falta resolver con cada proveedor', () => {
  const listas = {
    intercambios: [
      intercambio(),
      intercambio({ proveedorId: 'sur' }),
      intercambio({ estado: 'hecho', plan: { aFavor: 5, textos: [] } }),
    ],
    recepciones: [recepcion()],
  };
  expect(pendientesDeProveedor(listas, 'norte', ahora)).toEqual({
    cambios: 1,
    devoluciones: 0,
    saldos: 1,
    vencidas: 1,
    total: 3,
  });
  // Counting everyone adds the pending exchange with `sur`.
  expect(pendientesDeProveedor(listas, null, ahora).total).toBe(4);
});
