/*
 * Checks how a payment is split between the drawer and other money, including the mode that
 * finally applies.
 */
import { expect, it } from 'vitest';
import { ORIGEN_DINERO_INICIAL, type OrigenDinero, repartoDelPago } from './repartoDelPago.ts';

// Asking for '1000' still stops at the 300 the drawer holds, and unreadable text such as 'abc'
// takes 0 from it, leaving 500 external.
it.each([
  [{}, 500, 300, { modo: 'mixto', desdeCaja: 300, externo: 200, tope: 300 }],
  [{}, 200.1, 300, { modo: 'caja', desdeCaja: 200.1, externo: 0, fuente: null }],
  [{ modo: 'mixto', delCaja: '1000' }, 500, 300, { desdeCaja: 300 }],
  [{ modo: 'mixto', delCaja: 'abc' }, 500, 300, { desdeCaja: 0, externo: 500 }],
  [
    { modo: 'caja' },
    500,
    0,
    { modo: 'externo', externo: 500, fuente: 'Ventas guardadas de días anteriores' },
  ],
  [{ modo: 'externo' }, -5, null, { externo: 0, tope: 0 }],
] as const)('con %j, pagar %s habiendo %s', (origen, total, enCaja, reparto) => {
  expect(
    repartoDelPago({ ...ORIGEN_DINERO_INICIAL, ...(origen as Partial<OrigenDinero>) }, total, enCaja),
  ).toMatchObject(reparto);
});
