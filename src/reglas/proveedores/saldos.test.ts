/*
 * Exercises collecting, discounting and writing off what a supplier owes, using small integers as
 * timestamps so that age order is easy to read. The shared example record supplies the remaining
 * fields, and each case passes the output of one function on to the next or to a total.
 */
import { expect, it } from 'vitest';
import { intercambio } from './ejemplos.prueba.ts';
import {
  cobrarSaldo,
  descontarSaldos,
  perderSaldo,
  revisarCobroDeSaldo,
  saldoPendiente,
  totalSaldosDeProveedor,
} from './saldos.ts';

const saldo = (id: string, aFavor: number, hechoEn: number) =>
  intercambio({ id, estado: 'hecho', hechoEn, plan: { aFavor, cobro: 'aparte', textos: [] } });

it('paga una compra con los saldos más viejos primero', () => {
  // The newer balance comes first on purpose, and the plain example record owes nothing, so
  // neither list position nor an empty balance can decide who pays.
  const lista = [saldo('nuevo', 50, 2), saldo('viejo', 30.1, 1), intercambio()];
  const despues = descontarSaldos(lista, 'norte', 40, 9);
  // Of the 40, the older balance gives its whole 30.10 and the newer one the other 9.90, leaving
  // 40.10. Results keep the order of the input list.
  expect(despues.map(saldoPendiente)).toEqual([40.1, 0, 0]);
  expect(despues[1]).toMatchObject({
    saldado: true,
    cobros: [{ tipo: 'descuento', monto: 30.1, fecha: 9 }],
  });
  expect(totalSaldosDeProveedor(descontarSaldos(lista, 'norte', 500, 9))).toBe(0);
  expect(totalSaldosDeProveedor(descontarSaldos(lista, 'sur', 500, 9))).toBe(80.1);
});

it('un saldo se cobra en partes o se da por perdido', () => {
  const parte = cobrarSaldo(saldo('a', 100, 1), { monto: 60, destino: 'cajon', ahora: 5 });
  expect(parte).toMatchObject({ saldado: false, cobros: [{ tipo: 'pago', monto: 60, dentro: true }] });
  const perdido = perderSaldo(parte, 6);
  // 100 minus the 60 already paid leaves 40 to write off.
  expect(perdido).toMatchObject({ saldado: true, perdidaSaldo: 40 });
  // Otra caja, que no lo sabía, cobró después una parte y lo creyó todavía abierto.
  expect(saldoPendiente({ ...perdido, usado: 70, saldado: false })).toBe(0);
});

it.each([
  ['', 'fuera', 'Escribe cuánto te pagó.'],
  ['100.01', 'fuera', 'Solo te debe $100.00.'],
  ['100', null, 'Di a dónde entró ese dinero.'],
  ['100', 'cajon', 'La caja está cerrada: elige «Fuera del cajón» o ábrela primero.'],
  ['100', 'fuera', null],
] as const)('cobrar %s (%s)', (monto, destino, problema) => {
  // The drawer is closed in each row, so 'fuera' passes where 'cajon' is refused.
  expect(revisarCobroDeSaldo({ item: saldo('a', 100, 1), monto, destino, cajaAbierta: false })).toBe(
    problema,
  );
});
