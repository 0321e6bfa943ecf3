/*
 * Drives the product picker through the DOM: text, keys, clicks and scanned codes go in, and
 * callbacks, notices and visible names are checked. `abrir` sets up a shop with the given products
 * and draws the picker inside it, and the small readers below look at the result. Most of the
 * cases turn on the search text: when it stays, when it is replaced and what it does to the marked
 * row.
 */
import { expect, test, vi } from 'vitest';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import {
  alObedecer,
  dibujar,
  escanear,
  escribir,
  teclear,
  textos,
  tocar,
  uno,
} from '../../componentes/pruebas/dibujar.tsx';
import { abrirTienda } from '../pruebas/tiendaDePrueba.tsx';
import { type PropiedadesDeSelectorDeProductos, SelectorDeProductos } from './SelectorDeProductos.tsx';

const producto = (id: string, nombre: string, codigo: string): Producto =>
  ({ id, nombre, codigo, categoria: 'abarrotes', unidad: 'pieza', precio: 20, stock: 5 }) as Producto;

/**
 * 'azu' matches two of them, and the code of p3 belongs to neither the first product nor the first
 * match.
 */
const PRODUCTOS = [
  producto('p1', 'Arroz', '0750000000017'),
  producto('p2', 'Azúcar', '0750000000024'),
  producto('p3', 'Azúcar morena', '0750000000031'),
];

function abrir(propiedades: PropiedadesDeSelectorDeProductos, productos = PRODUCTOS) {
  const tienda = abrirTienda({ productos });
  dibujar(tienda.con(<SelectorDeProductos {...propiedades} />));
  return tienda;
}
const buscador = () => uno<HTMLInputElement>('.buscador-input');
const nombres = () => textos('.prow-name');

test('Enter toma el producto del código completo aunque no sea el primero, y las flechas eligen otro', () => {
  const onSelect = vi.fn();
  abrir({ onSelect });
  escribir(buscador(), '0750000000031');
  teclear('Enter');
  escribir(buscador(), 'azu');
  expect(nombres()).toEqual(['Azúcar', 'Azúcar morena']);
  // Moves the mark from Azúcar to Azúcar morena. Typing 'arro' afterwards puts it back on the
  // first row; left on the second, Enter would find no row there.
  teclear('ArrowDown');
  teclear('Enter');
  escribir(buscador(), 'arro');
  teclear('Enter');
  expect(onSelect.mock.calls.map(([p]) => p.id)).toEqual(['p3', 'p3', 'p1']);
});

test('al marcar varios con Enter, el siguiente nombre reemplaza al anterior', () => {
  abrir({ onVarios: vi.fn(), agregando: true });
  escribir(buscador(), 'azu');
  teclear('Enter');
  const { value, selectionStart, selectionEnd } = buscador();
  // The three letters stay but are selected, so the next key replaces them.
  expect([value, selectionStart, selectionEnd]).toEqual(['azu', 0, 3]);
  // With one product chosen and text in the box, Escape clears the text and the choice survives.
  teclear('Escape');
  expect(buscador().value).toBe('');
  expect(uno('.bp-pie').textContent).toBe('Continuar, 1 seleccionado');
});

test('después de tocar lo elegido con el ratón, lo que se teclea busca otro', async () => {
  abrir({ onVarios: vi.fn(), agregando: true });
  // The first round picks one row, the second picks all the matches of 'arroz', which is one: two
  // in total.
  for (const [busca, toca] of [
    ['azu', '.prow'],
    ['arroz', '.bp-cuenta button'],
  ] as const) {
    escribir(buscador(), busca);
    uno(toca).focus();
    tocar(uno(toca));
    teclear('x');
    // Mientras pudiera ser del lector, la letra espera.
    await vi.waitFor(() => expect([buscador().value, document.activeElement]).toEqual(['x', buscador()]));
  }
  expect(uno('.bp-pie').textContent).toBe('Continuar, 2 seleccionados');
});

test('lo que se busca se encuentra aunque esté en otra categoría que la elegida', () => {
  const jabon = { ...producto('p4', 'Jabón', '0750000000048'), categoria: 'limpieza' };
  abrir({ onSelect: vi.fn(), conAlta: true }, [...PRODUCTOS, jabon]);
  tocar(uno('[aria-label="Categoría"]'));
  tocar(
    [...document.querySelectorAll<HTMLElement>('.sel-op')].find((op) => op.textContent.includes('Limpieza'))!,
  );
  expect(nombres()).toEqual(['Jabón']);
  // Nothing in Limpieza matches, so the picker drops the category and keeps the text.
  escribir(buscador(), 'arroz');
  expect(nombres()).toEqual(['Arroz']);
});

test('el lector junta varios sin repetir, y dice por qué no entra uno', async () => {
  const onVarios = vi.fn();
  const { avisos } = abrir({
    onVarios,
    agregando: true,
    yaEnLista: ['p1'],
    noEnVarios: (p) => (p.id === 'p3' ? 'Se vende a granel' : null),
  });
  // In order: a new product, the same one again, one refused by `noEnVarios`, one already in the
  // caller's list and an unknown code. Only p2 remains to be confirmed.
  for (const codigo of ['0750000000024', '0750000000024', '0750000000031', '0750000000017', '0990000000000'])
    escanear(codigo);
  await alObedecer();
  expect(avisos()).toEqual([
    'Azúcar agregado',
    'Azúcar ya está en la lista.',
    'Azúcar morena: se vende a granel.',
    'Arroz ya está en la lista.',
    'Ese código no está dado de alta: 0990000000000',
  ]);
  // Marcado: lo que se teclee lo reemplaza.
  const { value, selectionStart, selectionEnd } = buscador();
  expect([value, selectionStart, selectionEnd]).toEqual(['0990000000000', 0, 13]);
  // Ctrl+Enter confirms what was gathered instead of looking up the text in the box.
  teclear('Enter', { ctrlKey: true });
  expect(onVarios).toHaveBeenCalledWith(['p2']);
});

test('caben doscientos: "seleccionar todos" dice cuántos se quedaron fuera', () => {
  const muchos = Array.from({ length: 250 }, (_, i) => producto(`m${i}`, `Dulce ${i}`, `${i}`));
  const { avisos } = abrir({ onVarios: vi.fn() }, muchos);
  // Without `agregando` the picker opens in single mode, so the switch has to come first.
  tocar(uno('[role=switch]'));
  tocar(uno('.bp-cuenta button'));
  tocar(uno('.bp-lista [aria-checked=true]'));
  // 250 products leave 200 chosen and 50 out; unticking one row gives 199. Only 40 rows are drawn
  // all the while.
  expect(uno('.bp-pie').textContent).toBe('Continuar, 199 seleccionados');
  expect(avisos()).toEqual(['Caben 200 productos a la vez: 50 se quedaron fuera.']);
  expect(nombres()).toHaveLength(40);
});
