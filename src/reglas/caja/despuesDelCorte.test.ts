/*
 * Closes a shift with armarCorte, then feeds despuesDelCorte sales that came before and after that
 * close. It expects only the excess over the stored figures.
 */
import { expect, it } from 'vitest';
import type { EstadoCaja } from '../../base/tipos/caja.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import { armarCorte } from './corte.ts';
import { despuesDelCorte } from './despuesDelCorte.ts';
import { CAJA_CERRADA, cifrasDelTurno } from './turno.ts';

const desde = new Date(2026, 5, 10, 8);
const caja: EstadoCaja = { abierta: true, fondo: 100, empleado: 'Ana', desde };
/**
 * Each sale carries the shift's opening as sesion and an hour between opening and close.
 */
const venta = (total: number, metodo: 'efectivo' | 'tarjeta') =>
  ({ hora: new Date(2026, 5, 10, 12), sesion: desde, total, pagos: [{ metodo, monto: total }] }) as Venta;

it('lo que llega de un turno ya cerrado se dice en su corte, sin cambiar lo que se contó', () => {
  const contadas = [venta(80, 'efectivo')];
  const cifras = cifrasDelTurno(100, { ventas: contadas, movimientos: [], devoluciones: [] });
  const quienYCuando = { ahora: new Date(2026, 5, 10, 20), quien: { empleado: 'Ana' } };
  const hecho = armarCorte(caja, { cifras, movimientos: [] }, { contado: 230 }, quienYCuando);
  if (!hecho.ok) throw new Error();
  const { corte } = hecho;
  const tienda = { movsCaja: [], devoluciones: [], cortes: [corte], caja: CAJA_CERRADA };
  const llego = (...ventas: Venta[]) => despuesDelCorte(corte, { ...tienda, ventas });
  expect(llego(...contadas)).toBeNull();
  // Both late sales raise the total, 50 + 30 = 80, but only the 50 in cash belonged in the drawer.
  expect(llego(venta(50, 'efectivo'), venta(30, 'tarjeta'), ...contadas)).toEqual({
    total: 80,
    efectivo: 50,
  });
  // Without sales the subtraction would give -80; the id that doesn't match idDeCorte makes it
  // stop earlier with null.
  expect(despuesDelCorte({ ...corte, id: 'k_de-antes' }, { ...tienda, ventas: [] })).toBeNull();
});
