/*
 * Exercises the list pieces through the DOM: a small product screen wires the list state into the
 * search bar and the table, and a menu is tried by itself. Most cases draw, act through a click, a
 * key or typed text, then compare the ids of the rows on the page in order. Where no control
 * exists for an action, the test calls the list object captured at the latest render. The
 * long-list case replaces the browser's intersection observer and plays its notifications by hand.
 */
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { boton, dibujar, escribir, teclear, tocar, uno } from '../pruebas/dibujar.tsx';
import { BarraDeLista } from './BarraDeLista.tsx';
import { Menu } from './Menu.tsx';
import { Tabla } from './Tabla.tsx';
import { type Lista, useLista } from './useLista.ts';

interface Producto {
  id: string;
  nombre: string;
  codigo?: string;
  stock: number;
}

/**
 * Each row carries an edge: a double space and an accent in the first, no code in the last, which
 * also has zero stock and so fails the second filter.
 */
const PRODUCTOS: Producto[] = [
  { id: 'cafe', nombre: 'Café  soluble', codigo: '750001', stock: 3 },
  { id: 'leche', nombre: 'Leche', codigo: '750002', stock: 12 },
  { id: 'anis', nombre: 'Anís', stock: 0 },
];
/**
 * Declared outside the component so its identity survives renders; `useLista` sorts again when it
 * changes. The type `valor` returns also picks the first direction: text ascending, numbers
 * descending.
 */
const ORDENES = [
  { id: 'nombre', label: 'Nombre', valor: (p: Producto) => p.nombre },
  { id: 'stock', label: 'Existencia', valor: (p: Producto) => p.stock },
];
/**
 * The first entry is the starting filter and the one the list falls back to when it must reveal a
 * hidden row.
 */
const FILTROS = [
  { id: 'todos', label: 'Todos', pasa: () => true },
  { id: 'hay', label: 'Con existencia', pasa: (p: Producto) => p.stock > 0 },
];

/**
 * Reassigned on every render, so read it after the last update; an object kept from before would
 * hold old rows and closures.
 */
let lista: Lista<Producto>;
function Inventario({ productos = PRODUCTOS }) {
  lista = useLista(productos, {
    clave: ({ id }) => id,
    texto: ({ nombre, codigo }) => [nombre, codigo],
    ordenes: ORDENES,
    filtros: FILTROS,
  });
  return (
    <>
      <BarraDeLista lista={lista} buscar="Buscar producto" />
      <Tabla
        {...lista.tabla}
        nombre="Productos"
        ancla={({ id }) => `producto:${id}`}
        columnas={[
          { titulo: 'Producto', orden: 'nombre', celda: ({ nombre }) => nombre },
          { titulo: 'Existencia', orden: 'stock', celda: ({ stock }) => stock },
        ]}
        vacio={<p>No encontré ese producto</p>}
      />
    </>
  );
}

/**
 * Only drawn rows carry the attribute, so gaps standing in for undrawn batches contribute nothing.
 * From `producto:cafe` it keeps `cafe`.
 */
const anclas = () =>
  [...document.querySelectorAll<HTMLElement>('[data-ancla]')].map(
    (fila) => fila.dataset.ancla?.split(':')[1],
  );

// "soluble 75" finds nothing because name and code are joined by a line break, so a match cannot
// run from one into the other.
it.each([
  ['CAFE SOLUBLE', ['cafe']],
  ['75000', ['cafe', 'leche']],
  ['soluble 75', []],
  ['  ', ['cafe', 'leche', 'anis']],
])('buscar "%s"', (texto, esperadas) => {
  dibujar(<Inventario />);
  escribir(uno<HTMLInputElement>('[aria-label="Buscar producto"]'), texto);
  expect(anclas()).toEqual(esperadas);
  expect(document.body.textContent?.includes('No encontré')).toBe(esperadas.length === 0);
});

it('el encabezado ordena: los nombres desde la A, las cifras desde la mayor, y otra vez al revés', () => {
  const encabezado = (n: number) => uno(`th:nth-child(${n}) button`);
  dibujar(<Inventario />);
  tocar(encabezado(1));
  expect(anclas()).toEqual(['anis', 'cafe', 'leche']);
  tocar(encabezado(2));
  expect(anclas()).toEqual(['leche', 'cafe', 'anis']);
  expect(uno('th[aria-sort]').textContent).toBe('Existencia');
  tocar(encabezado(2));
  expect(anclas()).toEqual(['anis', 'cafe', 'leche']);
  expect(uno('th[aria-sort]').getAttribute('aria-sort')).toBe('ascending');
});

it('una fila que cambió se ve como quedó, se mueve si su orden cambió y sigue a la vista hasta que se busque otra cosa', () => {
  const cambiar = dibujar(<Inventario />);
  tocar(uno('th:nth-child(2) button'));
  escribir(uno<HTMLInputElement>('[aria-label="Buscar producto"]'), 'e');
  let productos = PRODUCTOS;
  // Edits accumulate in `productos`, and only the edited product becomes a new object. It returns
  // names, not ids, so a row left showing old data would be noticed.
  const con = (id: string, datos: Partial<Producto>) => {
    productos = productos.map((p) => (p.id === id ? { ...p, ...datos } : p));
    cambiar(<Inventario productos={productos} />);
    return [...document.querySelectorAll('tbody td:first-child')].map((celda) => celda.textContent);
  };
  expect(con('leche', { nombre: 'Leche entera' })).toEqual(['Leche entera', 'Café  soluble']);
  expect(con('leche', { stock: 1 })).toEqual(['Café  soluble', 'Leche entera']);
  expect(con('anis', { nombre: 'Té de anís' })).toEqual(['Café  soluble', 'Leche entera', 'Té de anís']);
  // "Maíz" no longer contains "e", yet stays because it was already found by this same search. The
  // next search, "te", drops it and keeps "Leche entera" for its "ente".
  expect(con('cafe', { nombre: 'Maíz' })).toEqual(['Maíz', 'Leche entera', 'Té de anís']);
  expect(con('cafe', { stock: 0 })).toEqual(['Leche entera', 'Maíz', 'Té de anís']);
  escribir(uno<HTMLInputElement>('[aria-label="Buscar producto"]'), 'te');
  expect(anclas()).toEqual(['leche', 'anis']);
});

it('buscar algo que el filtro esconde lo encuentra', () => {
  dibujar(<Inventario />);
  tocar(boton('Con existencia'));
  escribir(uno<HTMLInputElement>('[aria-label="Buscar producto"]'), 'xyz');
  // Nothing matches "xyz" even outside the filter, so the filter stays. "anis" matches a row with
  // no stock, so the filter gives way.
  expect([anclas(), lista.filtro]).toEqual([[], 'hay']);
  escribir(uno<HTMLInputElement>('[aria-label="Buscar producto"]'), 'anis');
  expect([anclas(), lista.filtro]).toEqual([['anis'], 'todos']);
});

it('llegar a una fila escondida quita la búsqueda y el filtro; a una que se ve, no los toca', () => {
  dibujar(<Inventario />);
  tocar(boton('Con existencia'));
  act(() => lista.llegar('leche'));
  expect(anclas()).toEqual(['cafe', 'leche']);
  act(() => lista.llegar('anis'));
  expect(anclas()).toEqual(['cafe', 'leche', 'anis']);
});

it('de una lista larga se dibuja lo que está cerca de la vista y la fila a la que se llega', () => {
  let avisar: IntersectionObserverCallback = () => {};
  // With no observer defined the table draws every row, so this stub is what turns batching on.
  // Its methods do nothing, leaving `avisar` as the sole source of notifications.
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(alCambiar: IntersectionObserverCallback) {
        avisar = alCambiar;
      }
      observe() {}
      unobserve() {}
    },
  );
  const productos = Array.from({ length: 20_000 }, (_, i) => ({ id: String(i), nombre: `P${i}`, stock: i }));
  dibujar(<Inventario productos={productos} />);
  expect(anclas()).toHaveLength(5);

  act(() => lista.llegar('15000'));
  expect(anclas()).toContain('15000');
  // Five rows from batch 0 plus the five of batch 3000, which holds row 15000.
  expect(anclas()).toHaveLength(10);

  const cambio = (tanda: string, isIntersecting: boolean, cerca = { top: 0, bottom: 0 }) =>
    ({
      target: uno(`[data-tanda="${tanda}"]`),
      isIntersecting,
      boundingClientRect: { top: 1700, height: 1700 },
      intersectionRect: cerca,
    }) as unknown as IntersectionObserverEntry;
  // Lo que no se ve es un solo hueco: de él se dibuja la parte que está cerca.
  const novena = { top: 1700 + 8 * 5 * 54 + 1, bottom: 1700 + 9 * 5 * 54 - 1 };
  // Unmeasured batches count as 5 × 54 = 270 px, so batch 9 spans 3860 to 4130. The one-pixel
  // inset keeps its neighbours from touching the range, and its first row is 9 × 5 = 45.
  act(() => avisar([cambio('0', false), cambio('1-2999', true, novena)], {} as IntersectionObserver));
  expect(anclas()[0]).toBe('45');
  // La que se fue guarda el lugar que ocupaba.
  expect(uno('[data-tanda="0-8"] td').style.height).toBe(`${1700 + 8 * 5 * 54}px`);
  vi.unstubAllGlobals();
});

it.each(['Enter', ' '])('un renglón que se toca también se abre con la tecla "%s"', (tecla) => {
  const alTocar = vi.fn();
  const columnas = [{ titulo: 'Producto', celda: ({ nombre }: Producto) => nombre }];
  dibujar(
    <Tabla
      nombre="Productos"
      filas={PRODUCTOS}
      clave={({ id }) => id}
      columnas={columnas}
      alTocar={alTocar}
    />,
  );
  // The row itself needs the focus: its key handler ignores events coming from anything inside it.
  uno('tbody tr:nth-child(2)').focus();
  expect(teclear(tecla).defaultPrevented).toBe(true);
  expect(alTocar).toHaveBeenCalledExactlyOnceWith(PRODUCTOS[1]);
});

it('el menú se maneja con el teclado y devuelve el foco antes de hacer lo elegido', () => {
  const hecho: string[] = [];
  const anotar = (texto: string) => ({
    texto,
    // Reads the focus at the moment the action runs, so the recorded text proves whether it had
    // already returned to the button.
    hacer: () => hecho.push(`${texto} desde ${document.activeElement?.textContent}`),
  });
  dibujar(
    <Menu
      opciones={[
        anotar('Editar'),
        { ...anotar('Mover'), disabled: true },
        { titulo: 'Aparte', opciones: [anotar('Quitar')] },
      ]}
    >
      Opciones
    </Menu>,
  );
  const enfocado = () => document.activeElement?.textContent;
  boton('Opciones').focus();
  teclear('ArrowDown');
  expect(enfocado()).toBe('Editar');
  // Skips the disabled option and enters the group; one more press wraps round to the start.
  teclear('ArrowDown');
  expect(enfocado()).toBe('Quitar');
  teclear('ArrowDown');
  expect(enfocado()).toBe('Editar');
  teclear('q');
  tocar(document.activeElement as HTMLElement);
  expect(hecho).toEqual(['Quitar desde Opciones']);
  expect(document.querySelector('[role="menu"]')).toBeNull();

  tocar(boton('Opciones'));
  teclear('Escape');
  expect(document.querySelector('[role="menu"]')).toBeNull();
  expect(enfocado()).toBe('Opciones');
});
