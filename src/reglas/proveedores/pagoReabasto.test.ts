/*
 * Covers how a purchase payment is split, checked and turned into data to send, plus the supplier
 * balance that lowers it. Small builders make payments with some forms marked, and the tables
 * state the exact text or cents expected. Default data lives in revisar, so a row names just what
 * it changes.
 */
import { expect, it } from 'vitest';
import type { FuentePagoId } from '../../base/tipos/proveedores.ts';
import {
  aplicarSaldoAFavor,
  datosDePago,
  type PagoReabasto,
  pagoVacio,
  repartirPagoReabasto,
  revisarPagoReabasto,
} from './pagoReabasto.ts';

/** Un pago con esas formas marcadas; null es una sin teclear. */
function pago(montos: Partial<Record<FuentePagoId, string | null>>, mas: Partial<PagoReabasto> = {}) {
  // pagoVacio gives new objects on each call, so Object.assign can write into them without leaking
  // marks between cases. What comes in mas replaces a whole form, not single fields.
  const lleno = pagoVacio();
  for (const [id, monto] of Object.entries(montos))
    Object.assign(lleno[id as FuentePagoId], { on: true, monto });
  return { ...lleno, ...mas };
}

const prestamo = (datos: Partial<PagoReabasto['prestamo']>) => ({
  prestamo: { on: true, monto: null, quien: '', fecha: '', ...datos },
});

// Amounts typed are text and faltaC is in cents. A lone form ignores its typed '5' and takes the
// total. With two left blank, credito gets the 700 because it comes later in FUENTES_PAGO; caja
// stays empty. Typing 600 twice against 1000 leaves -20000.
it.each([
  ['una sola se lleva todo', pago({ externo: '5' }), '1000.5', { externo: '1000.50' }, 0],
  [
    'la que falta toma el resto',
    pago({ generado: '300', caja: null }),
    '1000',
    { generado: '300', caja: '700.00' },
    0,
  ],
  [
    'de dos sin teclear, la última',
    pago({ generado: '300', caja: null, credito: null }),
    '1000',
    { generado: '300', caja: '', credito: '700.00' },
    0,
  ],
  [
    'todo tecleado y sobra',
    pago({ generado: '600', caja: '600' }),
    '1000',
    { generado: '600', caja: '600' },
    -20000,
  ],
])('%s', (_, forma, total, textos, faltaC) => {
  expect(repartirPagoReabasto(forma, total)).toMatchObject({ textos, faltaC });
});

/**
 * The drawer holds 500 against a total of 1000, so paying it all from caja fails by default. The
 * credit date equals today, which is still valid.
 */
const revisar = (forma: PagoReabasto, datos: Partial<Parameters<typeof revisarPagoReabasto>[0]> = {}) =>
  revisarPagoReabasto({
    pago: forma,
    total: '1000',
    enCaja: 500,
    cajaAbierta: true,
    proveedor: { nombre: 'Refrescos del Norte' },
    fechaCredito: '2026-03-05',
    hoy: '2026-03-05',
    ...datos,
  });

// Several rows have more than one problem, so they also fix which message wins. With no total and
// a closed drawer, the missing total is reported first.
it.each<[PagoReabasto, Parameters<typeof revisar>[1], string | null]>([
  [pagoVacio(), {}, 'Di cómo se pagó.'],
  [pago({ caja: null }), { total: '', cajaAbierta: false }, 'Escribe cuánto costó todo.'],
  [pago({ generado: '300', caja: null, externo: null }), {}, 'Escribe cuánto va por «Dinero de caja».'],
  [
    pago({ caja: null }),
    {},
    'En el cajón solo hay $500.00: baja el monto o marca otra forma para completar.',
  ],
  [
    pago({ caja: null }),
    { total: '5', cajaAbierta: false },
    'La caja está cerrada: elige otra forma de pago o ábrela primero.',
  ],
  [pago({}, prestamo({})), {}, 'Escribe quién prestó el dinero.'],
  [pago({}, prestamo({ quien: 'Luis' })), {}, 'Préstamo: elige la fecha límite.'],
  [pago({}, prestamo({ quien: 'Luis', fecha: '2026-03-04' })), {}, 'Préstamo: la fecha límite ya pasó.'],
  [pago({ credito: null }), { proveedor: null }, 'Elige a qué proveedor se le queda debiendo.'],
  [pago({ credito: null }), { fechaCredito: '2026-02-30' }, 'Crédito: elige la fecha límite.'],
  [pago({ generado: '600', externo: '600' }), {}, 'Te pasas por $200.00 del total.'],
  [pago({ generado: '600', externo: '300' }), {}, 'Faltan $100.00 por repartir.'],
  [pago({ generado: '600', credito: null }), {}, null],
])('revisa el pago %#', (forma, datos, problema) => {
  expect(revisar(forma, datos).problema).toBe(problema);
});

// The loan has no typed amount and takes the 600 left after 400 from the drawer. The lender's name
// arrives with spaces and must come out trimmed.
it('dice qué hará cada forma', () => {
  const formas = pago({ caja: '400' }, prestamo({ quien: ' Luis ', fecha: '2026-04-01' }));
  const revision = revisar(formas);
  expect(revision.efectos).toEqual([
    '$400.00 salen del cajón y quedan en el corte.',
    'La tienda le deberá $600.00 a Luis, a más tardar el 1 de abril de 2026.',
  ]);
  expect(datosDePago({ revision, pago: formas, fechaCredito: null })).toEqual({
    montos: { caja: 400, prestamo: 600 },
    quien: 'Luis',
    fechaPrestamo: '2026-04-01',
    fechaCredito: null,
  });
});

it('el saldo a favor baja lo que se paga', () => {
  expect(aplicarSaldoAFavor({ total: '100', suma: 20, saldo: 50 })).toEqual({
    bruta: 120,
    descuento: 50,
    aPagar: '70',
    sinPago: false,
  });
  // The discount stops at the 100 owed, even with a balance of 500. Text that isn't a number comes
  // back as typed, with no discount.
  expect(aplicarSaldoAFavor({ total: '100', saldo: 500 })).toMatchObject({ descuento: 100, sinPago: true });
  expect(aplicarSaldoAFavor({ total: 'x', saldo: 500 })).toMatchObject({ aPagar: 'x', sinPago: false });
});
