/*
 * Exercises the tree operations on a small tree and compares the result as one line of text, where
 * parentheses hold what a folder contains. The cases share a single tree, so besides the outcome
 * they check that the operation left its input as it was. A separate test covers duplication,
 * where ids and element counts matter more than order.
 */
import { expect, it } from 'vitest';
import {
  agruparEnCarpeta,
  aplanarArbol,
  contarElementos,
  deshacerCarpeta,
  desplazarNodo,
  duplicarNodo,
  insertarNodo,
  moverNodo,
  sacarDeCarpeta,
} from './arbol.ts';
import { nuevoElemento, nuevoPeriodoTaller } from './crear.ts';
import type { NodoTaller } from './tipos.ts';

/**
 * The title repeats the id so that dicho prints something the cases can recognise. The elements
 * come from nuevoElemento, which gives them distinct ids, as the duplication test needs.
 */
const hoja = (id: string, elementos = 0): NodoTaller => ({
  tipo: 'pieza',
  id,
  titulo: id,
  lienzo: { elementos: Array.from({ length: elementos }, (_, i) => nuevoElemento('texto', i)) },
});
const carpeta = (id: string, ...hijos: NodoTaller[]): NodoTaller => ({
  tipo: 'carpeta',
  id,
  titulo: id,
  hijos,
});
const comun: NodoTaller = {
  tipo: 'comun',
  id: 'ventas',
  titulo: 'Ventas',
  contenido: 'ventas',
  periodo: nuevoPeriodoTaller(),
};

/** "a C(b D()) e" */
const dicho = (nodos: readonly NodoTaller[]): string =>
  nodos.map((n) => (n.tipo === 'carpeta' ? `${n.titulo}(${dicho(n.hijos)})` : n.titulo)).join(' ');

/**
 * Written by dicho, this is "a C(b D(d)) e": two levels of folders, with leaves before and after
 * them.
 */
const ARBOL = [hoja('a'), carpeta('C', hoja('b'), carpeta('D', hoja('d'))), hoja('e')];

// In the grouping case the ids arrive as e, d, D but are gathered in reading order. D is met first
// and brings d along, so d isn't taken separately; then comes e. N takes D's place inside C, and e
// leaves the first level.
it.each<[string, (arbol: NodoTaller[]) => NodoTaller[], string]>([
  ['una carpeta no se mete en lo que lleva', (a) => moverNodo(a, 'C', 'D', 'dentro'), 'a C(b D(d)) e'],
  ['mover adentro lo pone al final', (a) => moverNodo(a, 'a', 'C', 'dentro'), 'C(b D(d) a) e'],
  [
    'dentro de una hoja es después de ella',
    (a) => insertarNodo(a, hoja('x'), 'b', 'dentro'),
    'a C(b x D(d)) e',
  ],
  ['sin destino va al final', (a) => insertarNodo(a, hoja('x'), 'nadie'), 'a C(b D(d)) e x'],
  ['el primero no sube más', (a) => desplazarNodo(a, 'a', -1), 'a C(b D(d)) e'],
  ['baja junto a sus hermanos', (a) => desplazarNodo(a, 'b', 1), 'a C(D(d) b) e'],
  ['sale de su carpeta', (a) => sacarDeCarpeta(a, 'd'), 'a C(b D() d) e'],
  ['deshacer deja lo que llevaba', (a) => deshacerCarpeta(a, 'C'), 'a b D(d) e'],
  ['la copia va junto', (a) => duplicarNodo(a, 'D'), 'a C(b D(d) D (copia)(d)) e'],
  [
    'agrupa en el lugar del primero',
    (a) => agruparEnCarpeta(a, ['e', 'd', 'D'], 'N').arbol,
    'a C(b N(D(d) e))',
  ],
  ['no agrupa lo que no hay', (a) => agruparEnCarpeta(a, ['nadie']).arbol, 'a C(b D(d)) e'],
])('%s', (_, cambio, queda) => {
  // A deep copy, because comparing ARBOL with itself would not reveal a change made in place. Such
  // a change would also leak into the cases that follow.
  const antes = structuredClone(ARBOL);
  expect(dicho(cambio(ARBOL))).toBe(queda);
  expect(ARBOL).toEqual(antes);
});

it('una copia no comparte ninguna clave con la original y cuenta lo mismo', () => {
  const arbol = duplicarNodo([carpeta('C', hoja('a', 3), comun)], 'C');
  // Three elements in the sheet plus one for the common section make 4, in the original and in its
  // copy.
  expect(arbol.map(contarElementos)).toEqual([4, 4]);
  // Flattening reaches the nodes inside both folders; element ids are added by hand because
  // elements are not nodes. That makes six keys per folder: three nodes and three elements, twelve
  // in all.
  const claves = aplanarArbol(arbol).flatMap(({ nodo }) => [
    nodo.id,
    ...(nodo.tipo === 'pieza' ? nodo.lienzo.elementos.map(({ id }) => id) : []),
  ]);
  expect(new Set(claves).size).toBe(claves.length);
});
