/*
 * Compares the owner's opening figures and the split of sold income with amounts worked out by
 * hand. The store, its sales and the current time come from shared examples, so a change there
 * moves the numbers expected here. deCorrido takes the stepwise estadoDelNegocio through to its
 * returned object.
 */
import { expect, it } from 'vitest';
import { deCorrido } from '../../base/deCorrido.ts';
import type { ClienteConAtraso } from '../../base/tipos/clientes.ts';
import { cliente } from '../clientes/ejemplos.prueba.ts';
import { CONFIG_INICIAL } from '../configuracion/ajustes.datos.ts';
import { AHORA, DEVOLUCION, tienda, VENTAS } from '../piezas/ejemplos.prueba.ts';
import { resumirVendido } from '../ventas/resumenVendido.ts';
import {
  cajonTapado,
  cifrasDeHoy,
  estadoDelNegocio,
  primerNombre,
  saludoDelDia,
  variacionPct,
} from './resumen.ts';
import { partesDelIngreso, porcentajeDe } from './vendido.ts';

/**
 * The debt is part of the name, so "Debe 5" reveals that the largest one was listed first.
 */
const debe = (deuda: number) =>
  ({ ...cliente({ id: `c${deuda}`, nombre: `Debe ${deuda}`, deuda }), diasSinPagar: 0 }) as ClienteConAtraso;

it('el día y el estado del negocio, como salen a mano', () => {
  const clientes = [1, 2, 3, 4, 5].map(debe);
  const datos = tienda({ clientes });
  const estado = deCorrido(estadoDelNegocio(datos, AHORA));
  // The debts add up to 1 + 2 + 3 + 4 + 5 = 15 although only one row is requested. Sales of 60
  // with a return of -10 leave 50, and a profit of 18 over 50 is the margin of 36.
  expect({ ...cifrasDeHoy(datos, AHORA), ...estado }).toMatchObject({
    ventas: 60,
    tickets: 2,
    ganancia: 18,
    margen: 36,
    cambio: null,
    devoluciones: { venta: -10, veces: 1 },
    ventasTrasDevoluciones: 50,
    deudores: { cuantas: 5, total: 15, primero: 'Debe 5' },
    porPagar: { cuantas: 0, total: 0, primero: null },
    // 8 cocas a $6 y 5 jabones a $8; el arroz está en negativo y el aceite no tiene costo.
    inventario: 88,
    agotados: 1,
    // Con un solo renglón la lista no lleva totales. Lo devuelto por un cliente sí se enlista.
    mermasDelMes: { cuantas: 2, total: 12 },
    gastosDelMes: { cuantas: 2, total: 25 },
  });
  // A single debtor exercises the other branch of totalDePieza, where the only row serves as the
  // total.
  const conUno = estadoDelNegocio(tienda({ clientes: [debe(7)] }), AHORA);
  expect(deCorrido(conUno).deudores.total).toBe(7);
});

it.each([
  [4, 59, 'Buenas noches'],
  [5, 0, 'Buenos días'],
  [12, 0, 'Buenas tardes'],
  [19, 0, 'Buenas noches'],
])('a las %i:%i se dice %s', (hora, minuto, saludo) => {
  expect(saludoDelDia(new Date(2026, 2, 31, hora, minuto))).toBe(saludo);
});

it('el cambio contra ayer necesita un ayer', () => {
  expect(variacionPct(90, 100)).toEqual({ pct: -10, sube: false });
  // No change counts as going up, because sube is pct >= 0.
  expect(variacionPct(5, 5)).toEqual({ pct: 0, sube: true });
  expect(variacionPct(90, 0)).toBeNull();
});

it('se saluda por el primer nombre', () => {
  expect(['  Rosa   María ', '  ', null].map(primerNombre)).toEqual(['Rosa', '', '']);
});

it('con corte a ciegas solo el dueño ve cuánto debe haber en el cajón', () => {
  const config = (corteCiego: boolean) => ({ caja: { ...CONFIG_INICIAL.caja, corteCiego } });
  expect([cajonTapado(config(true), false), cajonTapado(config(true), true)]).toEqual([true, false]);
  expect(cajonTapado(config(false), false)).toBe(false);
});

it('lo que entró por lo vendido se reparte sin que falte ni sobre', () => {
  const vendido = resumirVendido(VENTAS, [DEVOLUCION]);
  const partes = partesDelIngreso(vendido);
  // 48 + 27 + 50 = 125, the whole income. The forgiven part is zero and therefore absent.
  expect(partes.map((p) => [p.id, p.monto])).toEqual([
    ['costo', 48],
    ['ganancia', 27],
    ['fiado', 50],
  ]);
  expect(partes.reduce((suma, p) => suma + p.monto, 0)).toBe(vendido.ingreso);
  // 27 / 125 is 21.6 %, rounded to 22; a total of zero gives 0 and avoids the division.
  expect([porcentajeDe(27, 125), porcentajeDe(27, 0)]).toEqual([22, 0]);
});
