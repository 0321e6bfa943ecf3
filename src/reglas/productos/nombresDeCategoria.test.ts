/*
 * Checks the product counts per category and the messages that reject a taken name. Both name
 * checks must let an entry keep its own name, told apart by id for categories and by exact text
 * for subcategories.
 */
import { expect, it } from 'vitest';
import type { Categoria } from '../../base/tipos/catalogo.ts';
import {
  contarPorCategoria,
  problemaDeNombreDeCategoria,
  problemaDeNombreDeSubcategoria,
} from './nombresDeCategoria.ts';

const categoria = (id: string, nombre: string, subs: string[] | null = null, oculta = false): Categoria => ({
  id,
  nombre,
  subs,
  oculta,
});
/**
 * The id "constructor" is also a property every plain object inherits, so counts kept in one could
 * go wrong there. Café is archived and has no list of subcategories.
 */
const CATEGORIAS = [
  categoria('beb', 'Bebidas', ['Refrescos', 'Aguas']),
  categoria('cafe', 'Café', null, true),
  categoria('constructor', 'Otras'),
];

it('cuenta los productos de cada categoría, con las subcategorías que solo ellos usan', () => {
  // Products with a deleted category or none are not counted anywhere. "Águas frescas" is missing
  // from the list of Bebidas yet appears, and Refrescos stays with 0.
  const productos = [
    { categoria: 'beb', sub: 'Aguas' },
    { categoria: 'beb', sub: 'Águas frescas' },
    { categoria: 'beb', sub: 'Aguas' },
    { categoria: 'constructor', sub: null },
    { categoria: 'borrada', sub: 'x' },
    { categoria: null, sub: null },
  ];
  const contadas = contarPorCategoria(CATEGORIAS, productos);
  expect(contadas.map((c) => [c.productos, ...c.subs.map((s) => `${s.nombre} ${s.productos}`)])).toEqual([
    [3, 'Aguas 2', 'Águas frescas 1', 'Refrescos 0'],
    [0],
    [1],
  ]);
});

it.each([
  ['  ', 'Escribe el nombre.'],
  [' bebidas ', null],
  ['OTRAS', 'Ya tienes una categoría que se llama «Otras».'],
  ['cafe', 'Ya tienes una categoría que se llama «Café», archivada.'],
  ['Vinos', null],
])('la categoría Bebidas como «%s»: %s', (escrito, problema) => {
  expect(problemaDeNombreDeCategoria(escrito, CATEGORIAS, 'beb')).toBe(problema);
});

it.each([
  ['', 'Escribe el nombre.'],
  ['refrescos', null],
  ['AGUAS', 'Ya hay una subcategoría «Aguas» aquí.'],
])('la subcategoría Refrescos como «%s»: %s', (escrito, problema) => {
  expect(problemaDeNombreDeSubcategoria(escrito, ['Refrescos', 'Aguas'], 'Refrescos')).toBe(problema);
});
