/*
 * Checks the order and summary text of the supplier list, and the payments due by today grouped by
 * supplier.
 */
import { expect, it } from 'vitest';
import type { Proveedor, Recepcion } from '../../base/tipos/proveedores.ts';
import { recepcionesVencidas } from './deudas.ts';
import { pagosQueTocan, proveedoresConCuenta, textoDeSuCuenta } from './listaDeProveedores.ts';

const JUEVES = new Date(2026, 11, 24, 9);

const proveedor = (nombre: string, diasVisita: number[] = []) =>
  ({ id: nombre, nombre, diasVisita }) as Partial<Proveedor> as Proveedor;
/**
 * The limit falls at 23:00 on the given December day, so a debt due on the 24th is still open at
 * nine that morning.
 */
const debe = (proveedorId: string, total: number, diaLimite: number, pagado = false) =>
  ({
    proveedorId,
    total,
    montoAbonado: 0,
    pagado,
    fechaLimitePago: new Date(2026, 11, diaLimite, 23),
  }) as Recepcion;

it('primero lo más atrasado, luego a quien más se le debe; lo que vence hoy toca hoy y no está atrasado', () => {
  const recepciones = [
    debe('Poco atrasado', 90, 23),
    debe('Muy atrasado', 10, 20),
    debe('Vence hoy', 30, 24),
    debe('Vence hoy', 20.5, 24),
    debe('En plazo', 500, 30),
    debe('Al corriente', 900, 1, true),
  ];
  const proveedores = ['Al corriente', 'En plazo', 'Vence hoy', 'Muy atrasado', 'Poco atrasado'].map((n) =>
    proveedor(n),
  );
  const lista = proveedoresConCuenta(
    {
      proveedores: [...proveedores, proveedor('Pasa', [5])],
      recepciones,
      intercambios: [],
      devolucionesProveedor: [],
    },
    JUEVES,
  );
  // Days overdue outrank the amount: 10 owed for four days comes before 500 still within its term.
  // A debt due today counts as zero days late but already needs attention, once per delivery. The
  // paid 900 adds nothing.
  expect(lista.map((p) => [p.proveedor.nombre, textoDeSuCuenta(p, JUEVES), p.atender])).toEqual([
    ['Muy atrasado', '4 días de atraso', 1],
    ['Poco atrasado', '1 día de atraso', 1],
    ['En plazo', 'Le debes $500.00', 0],
    ['Vence hoy', 'Le debes $50.50', 2],
    ['Al corriente', 'Al corriente', 0],
    ['Pasa', 'Pasa mañana', 0],
  ]);
  // Here the amount decides the order, not the delay. The two deliveries due today add up to 30 +
  // 20.5 = 50.5.
  expect(pagosQueTocan(recepcionesVencidas(recepciones, JUEVES))).toEqual([
    { proveedorId: 'Poco atrasado', entregas: 1, debe: 90 },
    { proveedorId: 'Vence hoy', entregas: 2, debe: 50.5 },
    { proveedorId: 'Muy atrasado', entregas: 1, debe: 10 },
  ]);
});
