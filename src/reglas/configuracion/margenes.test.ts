/*
 * Pins the pricing and stock arithmetic of the shop to exact figures, next to the cash count and
 * the factory categories. The functions get plain values and the tests share no state, so they can
 * run in any order. Several figures sit on a rounding edge, where a change from whole centavos to
 * decimals would show.
 */
import { expect, it } from 'vitest';
import { CATEGORIAS_DE_FABRICA, completarCategorias } from './categorias.ts';
import { DENOMINACIONES, etiquetaDenominacion, totalArqueo } from './denominaciones.ts';
import {
  bajoObjetivo,
  margenEntero,
  objetivoDeStock,
  precioParaMargen,
  valorALaVenta,
  valorInventario,
} from './margenes.ts';

it.each([
  [12, 30, 17.5],
  [10, 30, 14.5],
  [12.34, 35, 19],
  [21, 30, 30],
  [12.345, 0, 12.35],
  [0, 30, 0],
  [12, 100, 0],
  [12, 99.999, 0],
])('un costo de $%s con margen de %s %% se vende a $%s', (costo, margen, precio) => {
  // For $12 at 30 %, 1200 × 10000 / (7000 × 50) is 34.28, which goes up to 35 steps of 50
  // centavos: $17.50. A margin of 99.999 rounds to 100 %, leaves no divisor and gives 0.
  expect(precioParaMargen(costo, margen)).toBe(precio);
});

it('el margen se compara con un decimal', () => {
  const producto = { precio: 17, costo: 12 };
  // 5 / 17 is 29.41 %, compared as 29.4: equal to the goal is not below it.
  expect([bajoObjetivo(producto, 29.4), bajoObjetivo(producto, 29.5)]).toEqual([false, true]);
  expect(bajoObjetivo({ precio: 0, costo: 12 }, 30)).toBe(false);
});

it('el que no llega al objetivo no se lee como si llegara', () => {
  const producto = { precio: 28.5, costo: 20 };
  // The margin is 29.82 %. It rounds to 30 unless that would reach a goal of 30 it misses, and
  // then it drops to 29.
  expect([30, 29, 40].map((objetivo) => margenEntero(producto, objetivo))).toEqual([29, 30, 30]);
});

it('valúa lo que hay sin contar existencias negativas', () => {
  const productos = [
    { stock: 0.755, costo: 18.5, precio: 25 },
    { stock: -3, costo: 10, precio: 12 },
    { stock: 2, precio: 4.5 },
  ];
  // 0.755 × 25 is 18.875, rounded to 18.88 before the 9.00 of the third product is added.
  expect([valorInventario(productos), valorALaVenta(productos), valorInventario(undefined)]).toEqual([
    13.97, 27.88, 0,
  ]);
  expect(objetivoDeStock({ ventaDiaria: 3, minimo: 5 }, 7)).toBe(21);
  expect(objetivoDeStock({ ventaDiaria: 0, minimo: 5 }, 7)).toBe(10);
});

it('cuenta billetes y monedas como los escribe quien cierra', () => {
  // The 1000 is left out because it is not in the list of denominations, and 'x' counts as zero: 2
  // × 500 + 3 × 0.50.
  expect(totalArqueo({ 500: '2', 0.5: '3', 20: 'x', 1000: '9' }, [500, 20, 0.5])).toBe(1001.5);
  expect(totalArqueo(null, [500])).toBe(0);
  expect(DENOMINACIONES.map((d) => etiquetaDenominacion(d.valor)).join(' ')).toBe(
    '$1000 $500 $200 $100 $50 $20 $10 $5 $2 $1 50¢',
  );
});

it('completa las categorías de fábrica sin revivir las archivadas', () => {
  expect(completarCategorias([])).toEqual(CATEGORIAS_DE_FABRICA);
  const completa = [...CATEGORIAS_DE_FABRICA];
  // With nothing to add, the very same array comes back, not a copy.
  expect(completarCategorias(completa)).toBe(completa);
  const archivada = { id: 'frutas', nombre: 'Fruta', subs: null, oculta: true };
  const lista = completarCategorias([archivada]);
  expect(lista[0]).toBe(archivada);
  expect(lista).toHaveLength(8);
});
