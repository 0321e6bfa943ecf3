/*
 * Exercises the category tree, its filter, the capped add and the select-all check, mostly over
 * four shared products. The tree is built once at load and feeds two tests, so changing a product
 * moves the expected results of both.
 */
import { expect, test } from 'vitest';
import type { Categoria } from '../../base/tipos/catalogo.ts';
import {
  agregarConTope,
  arbolDeCategorias,
  filtrarPorCategoria,
  SIN_CATEGORIA,
  todosSeleccionados,
} from './seleccion.ts';

const categoria = (id: string): Categoria => ({ id, nombre: id.toUpperCase(), subs: null, oculta: false });
const productos = [
  { id: 'p1', categoria: 'bebidas', sub: 'Jugos' },
  { id: 'p2', categoria: 'bebidas', sub: 'Aguas' },
  { id: 'p3', categoria: 'archivada', sub: null },
  { id: 'p4', categoria: null, sub: null },
];
/**
 * lacteos has no products, so it gets no node. The products use three category values against one
 * node, so the leftover node is added for p3 and p4.
 */
const nodos = arbolDeCategorias([categoria('lacteos'), categoria('bebidas')], productos);

test('las categorías que se ofrecen son las que tienen algo, y lo demás queda junto', () => {
  expect(nodos).toEqual([
    { id: 'bebidas', nombre: 'BEBIDAS', subs: ['Aguas', 'Jugos'] },
    { id: SIN_CATEGORIA, nombre: 'Sin categoría', subs: [] },
  ]);
});

test.each<[string, string, string[]]>([
  ['', '', ['p1', 'p2', 'p3', 'p4']],
  ['bebidas', '', ['p1', 'p2']],
  ['bebidas', 'júgos', ['p1']],
  [SIN_CATEGORIA, '', ['p3', 'p4']],
])('la categoría «%s» con la subcategoría «%s» deja %j', (id, sub, esperados) => {
  expect(filtrarPorCategoria(productos, nodos, id, sub).map((p) => p.id)).toEqual(esperados);
});

test('lo que no cabe se cuenta, sin contar lo que ya estaba', () => {
  // b is already chosen; of the three new ids, one fits under 3.
  expect(agregarConTope(['a', 'b'], ['b', 'c', 'd', 'e'], 3)).toEqual({ ids: ['a', 'b', 'c'], fuera: 2 });
});

test('están todos cuando están los que se pueden elegir', () => {
  const noSePuede = (p: { id: string }) => p.id === 'p4';
  expect(todosSeleccionados(['p1', 'p2', 'p3'], productos, noSePuede)).toBe(true);
  expect(todosSeleccionados(['p1'], productos, noSePuede)).toBe(false);
  // With nothing selectable the answer is false, though `every` on an empty list is true.
  expect(todosSeleccionados([], productos, () => true)).toBe(false);
});
