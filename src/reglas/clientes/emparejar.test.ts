/*
 * Checks that a customer's credit tickets are brought into line with what the customer owes. The
 * cases run the matching on an old ticket of 100 and a newer one of 80, put the changed sales back
 * in the list and read what each ticket still owes, oldest first.
 */
import { expect, it } from 'vitest';
import type { MovimientoCliente } from '../../base/tipos/clientes.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import { cliente, correccion, fiada, HOY } from './ejemplos.prueba.ts';
import { emparejarTickets } from './emparejar.ts';
import { ponerVentas } from './ventasFiadas.ts';

const pagada = (venta: Venta, cobrado: number): Venta => ({
  ...venta,
  cobrado,
  fiado: venta.total - cobrado,
  gananciaRealizada: cobrado / 2,
});
const acomodar = (ventas: Venta[], deuda: number, movimientos: MovimientoCliente[] = []) =>
  ponerVentas(ventas, emparejarTickets([cliente({ deuda, movimientos })], ventas, HOY));
const deben = (ventas: Venta[]) => ventas.map((v) => v.fiado);

const vieja = fiada('vieja', 100, 9);
const nueva = fiada('nueva', 80, 2);

it.each([
  ['lo pagado de más en uno pasa al siguiente', [pagada(vieja, 150), nueva], 30, [0, 30]],
  ['quien pagó de más no debe ningún ticket', [pagada(vieja, 100), pagada(nueva, 90)], -10, [0, 0]],
  ['su saldo a favor paga lo que se lleve después', [pagada(vieja, 100), nueva], 50, [0, 50]],
  ['una deuda de antes de los tickets se deja en paz', [pagada(vieja, 100), nueva], 500, [0, 80]],
])('%s', (_, ventas, deuda, esperado) => {
  expect(deben(acomodar(ventas, deuda))).toEqual(esperado);
});

it('lo que se acomodó sin saber de una computadora sin internet se regresa cuando ella vuelve', () => {
  // Owing 60 out of 180 leaves 120 to spread: 100 settles the old ticket and 20 goes to the new
  // one.
  const antes = acomodar([vieja, nueva], 60);
  expect(deben(antes)).toEqual([0, 60]);
  // With the debt back at 180, the new ticket returns its 20 first, then the old one its 100.
  expect(deben(acomodar(antes, 180))).toEqual([100, 80]);
  expect(emparejarTickets([cliente({ deuda: 60 })], antes, HOY).ventas.size).toBe(0);
});

it('lo que se le bajó a un abono sin tener a la mano su ticket se le quita después', () => {
  const abonada = { ...pagada(vieja, 100), cobros: [{ fecha: HOY, monto: 100 }] };
  const movimientos = [correccion({ antes: 100, despues: 30, delta: -70 })];
  expect(deben(acomodar([abonada, nueva], 150, movimientos))).toEqual([70, 80]);
  // Here 420 is left unexplained by the tickets, but only the 70 taken off the payment may be
  // charged back to them.
  expect(deben(acomodar([abonada, nueva], 500, movimientos))).toEqual([70, 80]);
});
