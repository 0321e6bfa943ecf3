/*
 * Exercises rankings and breakdowns over the sample shop and over sales built for one case. The
 * cases cover which rows appear and in what order, which unit goes with a quantity, how shares add
 * up, and when small entries are folded into one. The last case covers payment methods, including
 * data that brings no sales reader.
 */
import { expect, it } from 'vitest';
import type { Baja } from '../../base/tipos/existencias.ts';
import { linea } from '../clientes/ejemplos.prueba.ts';
import { ACEITE, calcular, marzo, tienda, vender } from './ejemplos.prueba.ts';

const MES = { periodo: 'este_mes' } as const;

it('lo más vendido no enseña lo que no se vendió; lo menos vendido empieza por eso', () => {
  const ranking = { tipo: 'ranking', entidad: 'producto', metrica: 'ventas', ...MES } as const;
  expect(calcular({ ...ranking, limite: 10 }).filas).toEqual([
    { nombre: 'Arroz', valor: 75, unidad: null },
    { nombre: 'Coca 600', valor: 50, unidad: null },
  ]);
  // Jabón sold nothing either, but its active entry here keeps it off the list; otherwise it would
  // sit at 0 beside Aceite.
  const bajas = [{ productoId: 'jabon', activa: true } as Baja];
  const menos = calcular({ ...ranking, orden: 'menos', limite: 2 }, tienda({ bajas }));
  expect(menos.filas.map((f) => [f.nombre, f.valor])).toEqual([
    ['Aceite', 0],
    ['Coca 600', 50],
  ]);
});

it('cada cantidad lleva la unidad del producto, también los litros; si ya no existe, la del renglón', () => {
  // The sold line says kg while the catalogue product reads as L, so the result reveals which
  // source was used.
  const aceite = linea({ productoId: 'aceite', nombre: 'Aceite', unidad: 'kg', cantidad: 4 });
  const ventas = [vender('v', marzo(31), [aceite])];
  const filas = (datos: ReturnType<typeof tienda>) =>
    calcular({ tipo: 'ranking', metrica: 'unidades', periodo: 'hoy' }, datos).filas;
  expect(filas(tienda({ ventas, devoluciones: [] }))).toEqual([{ nombre: 'Aceite', valor: 4, unidad: 'L' }]);
  expect(filas(tienda({ ventas, devoluciones: [], productos: [] }))[0]!.unidad).toBe('kg');
  // Guards the premise: the product's own unit field is also kg, so the L above cannot be a plain
  // copy of it.
  expect(ACEITE.unidad).toBe('kg');
});

it('el reparto por categoría suma sus productos y dice qué parte es cada uno', () => {
  const { total, tramos, jerarquia } = calcular({ tipo: 'reparto', metrica: 'ventas', ...MES });
  expect(total).toBe(125);
  expect(tramos).toEqual([
    { nombre: 'abarrotes', valor: 75, parte: 0.6 },
    { nombre: 'Bebidas', valor: 50, parte: 0.4 },
  ]);
  // A child's share is measured against the grand total, 50 / 125 = 0.4, not against its category,
  // where it would be 1.
  expect(jerarquia[1]!.hijos).toEqual([{ nombre: 'Coca 600', valor: 50, parte: 0.4 }]);
});

// Entry i is worth i, so the smallest ones are folded. Of nine categories 9 to 4 stay visible and
// 1 + 2 + 3 = 6 goes to "Otras"; with exactly six nothing is folded and p1 closes the list.
it.each([
  ['producto', 7, 'Otros', 1],
  ['categoria', 9, 'Otras', 1 + 2 + 3],
  ['producto', 6, 'p1', 1],
] as const)('por %s, de %i se ven seis y el resto va junto', (entidad, cuantos, ultimo, valor) => {
  const lineas = Array.from({ length: cuantos }, (_, i) =>
    linea({ productoId: `p${i + 1}`, nombre: `p${i + 1}`, categoria: `c${i + 1}`, total: i + 1, costo: 0 }),
  );
  const datos = tienda({ ventas: [vender('v', marzo(31), lineas)], devoluciones: [] });
  const { tramos } = calcular({ tipo: 'reparto', entidad, metrica: 'ventas', periodo: 'hoy' }, datos);
  expect(tramos.at(-1)).toMatchObject({ nombre: ultimo, valor });
  // Shares are floating-point quotients, so their sum is compared approximately.
  expect(tramos.reduce((suma, t) => suma + t.parte, 0)).toBeCloseTo(1);
});

it('cómo pagaron: de mayor a menor, solo lo que se usó', () => {
  const pago = { tipo: 'reparto', entidad: 'pago', ...MES } as const;
  expect(calcular(pago).tramos.map((t) => [t.nombre, t.valor])).toEqual([
    ['Fiado', 50],
    ['Tarjeta', 45],
    ['Efectivo', 40],
  ]);
  // Takes the sales reader out of the data; the breakdown must then come out empty instead of
  // failing.
  const { ventasEnRango: _, ...sinVentas } = tienda();
  expect(calcular(pago, sinVentas as ReturnType<typeof tienda>)).toMatchObject({ total: 0, tramos: [] });
});
