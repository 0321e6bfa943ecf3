/*
 * Builds trees of many sizes with armarArbol and checks the order of their values and the colour
 * and height rules of a left-leaning red-black tree.
 */
import { expect, test } from 'vitest';
import { armarArbol } from './arbol.ts';

interface Nodo {
  lugar: number;
  rojo: boolean;
  izquierdo: Nodo | null;
  derecho: Nodo | null;
}

/** Los nodos negros de cada rama; NaN si no se cumple alguna regla del árbol. */
function alturaDe(nodo: Nodo | null): number {
  if (!nodo) return 0;
  const { rojo, izquierdo, derecho } = nodo;
  const altura = alturaDe(izquierdo);
  // NaN differs even from itself, so a broken branch on either side makes the last comparison true
  // and carries NaN up to the root.
  if (derecho?.rojo || (rojo && izquierdo?.rojo) || alturaDe(derecho) !== altura) return Number.NaN;
  return altura + (rojo ? 0 : 1);
}

const enOrden = (nodo: Nodo | null): number[] =>
  nodo ? [...enOrden(nodo.izquierdo), nodo.lugar, ...enOrden(nodo.derecho)] : [];

test('el árbol queda en orden y parejo con cualquier cantidad', () => {
  // Sizes 0 to 129 cross the points where the black height grows: 1, 3, 7, 15, 31, 63 and 127.
  for (const cuantos of [...Array(130).keys(), 1000, 20_000]) {
    const raiz = armarArbol<Nodo>(cuantos, (lugar, rojo, izquierdo, derecho) => ({
      lugar,
      rojo,
      izquierdo,
      derecho,
    }));
    expect(enOrden(raiz)).toEqual([...Array(cuantos).keys()]);
    expect(alturaDe(raiz)).not.toBeNaN();
    expect(raiz?.rojo ?? false).toBe(false);
  }
});
