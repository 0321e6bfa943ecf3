/*
 * Fixes the behaviour of product search over a small catalogue: which names each typed text finds
 * and in what order, when similar sounds come in, and which index entries are reused. It also
 * covers the bounded distance behind the sound search, the filling of the product grid and the
 * generic sorting helper.
 */
import { describe, expect, it } from 'vitest';
import { ordenarSegun } from '../../base/orden.ts';
import { distanciaAcotada, toleranciaPorLargo } from '../palabras/distancia.ts';
import { buscarProductos, completarHasta, indiceDeBusqueda } from './busqueda.ts';

const producto = (nombre: string, codigo: string | null = null, sub: string | null = null) => ({
  id: nombre,
  nombre,
  codigo,
  sub,
});

const catalogo = [
  producto('Leche con cocoa'),
  producto('Refresco Coca-Cola 600ml', '7501055300075'),
  producto('Coca-Cola 2L', '0123'),
  producto('Cebolla blanca'),
  producto('Jabón Zote', null, 'Detergente y jabón'),
  producto('Chocolate'),
];
const indice = indiceDeBusqueda(catalogo);
const encontrar = (texto: string, limite?: number) =>
  buscarProductos(indice, texto, limite).map((p) => p.nombre);

describe('buscar productos', () => {
  // Order matters in these lists. "coca" puts first the name that starts with it, then the one
  // containing it, then the one that only sounds alike. "cocacola" matches both drinks only with
  // spaces removed, so neither counts as starting with it and they keep catalogue order.
  it.each([
    ['coca', ['Coca-Cola 2L', 'Refresco Coca-Cola 600ml', 'Leche con cocoa']],
    ['cocacola', ['Refresco Coca-Cola 600ml', 'Coca-Cola 2L']],
    ['600 coca', ['Refresco Coca-Cola 600ml']],
    ['0123', ['Coca-Cola 2L']],
    ['750 105', ['Refresco Coca-Cola 600ml']],
    ['750 999', []],
    ['*7501055300075*', ['Refresco Coca-Cola 600ml']],
    ['hh', []],
    ['sevoya', ['Cebolla blanca']],
    ['detergente', ['Jabón Zote']],
    ['javon sote', ['Jabón Zote']],
    ['¡!', []],
  ])('«%s» encuentra %j', (texto, nombres) => {
    expect(encontrar(texto)).toEqual(nombres);
  });

  it('lo que suena parecido solo entra cuando lo demás es poco, y después', () => {
    const cinco = [1, 2, 3, 4, 5].map((n) => producto(`Koka ${n}`));
    const con = (lista: typeof cinco) =>
      buscarProductos(indiceDeBusqueda([producto('Coca'), ...lista]), 'koka').map((p) => p.nombre);
    // Five literal matches reach the threshold and sound is not searched; with four, "Coca" is
    // added at the end.
    expect(con(cinco)).toEqual(cinco.map((p) => p.nombre));
    expect(con(cinco.slice(0, 4))).toEqual(['Koka 1', 'Koka 2', 'Koka 3', 'Koka 4', 'Coca']);
  });

  it('el índice conserva las entradas de lo que no cambió', () => {
    const cambiado = { ...catalogo[0]!, nombre: 'Leche entera' };
    const nuevo = indiceDeBusqueda([cambiado, ...catalogo.slice(1)]);
    // Entries are remembered per product object, so only the replaced one gets a new entry; the
    // rest must be the very same objects.
    expect(nuevo.map((e, i) => e === indice[i])).toEqual([false, true, true, true, true, true]);
    expect(nuevo[0]?.nombre).toBe('leche entera');
  });

  it('la distancia cuenta letras volteadas y se rinde pasado el límite', () => {
    // Swapping two neighbouring letters costs 1. Past the limit the answer is the limit plus one,
    // here 3, whatever the real distance.
    expect([distanciaAcotada('abcd', 'abdc', 2), distanciaAcotada('abc', 'abcdef', 2)]).toEqual([1, 3]);
    expect([distanciaAcotada('kasa', 'maleta', 2), distanciaAcotada('', 'ab', 2)]).toEqual([3, 2]);
    expect(['abc', 'abcd', 'abcdefg'].map(toleranciaPorLargo)).toEqual([0, 1, 2]);
  });
});

it('la rejilla se completa sin repetir ni mostrar lo oculto', () => {
  const [a, b, c, d] = catalogo as [
    (typeof catalogo)[0],
    (typeof catalogo)[0],
    (typeof catalogo)[0],
    (typeof catalogo)[0],
  ];
  // b is already placed and c is hidden, so d takes the third slot.
  expect(completarHasta([a, b], [b, c, d], { tope: 3, oculto: (p) => p === c })).toEqual([a, b, d]);
  expect(completarHasta([a, b, c], null, { tope: 2 })).toEqual([a, b]);
});

it('ordena por texto o por número sin revolver los iguales', () => {
  const filas = [
    { n: 'Ñame', v: 2 },
    { n: 'nuez', v: 1 },
    { n: 'árbol', v: 2 },
  ];
  const opciones = [
    { id: 'nombre', valor: (f: (typeof filas)[0]) => f.n },
    { id: 'venta', valor: (f: (typeof filas)[0]) => f.v },
  ];
  const nombres = (id: string, desc?: boolean) => ordenarSegun(filas, opciones, id, desc).map((f) => f.n);
  expect(nombres('nombre')).toEqual(['árbol', 'nuez', 'Ñame']);
  // Both rows worth 2 keep their original order even when descending.
  expect(nombres('venta', true)).toEqual(['Ñame', 'árbol', 'nuez']);
  // An unknown option returns the same array, not a copy.
  expect(ordenarSegun(filas, opciones, 'otra')).toBe(filas);
});
