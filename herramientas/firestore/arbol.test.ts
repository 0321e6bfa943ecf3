import { expect, test } from 'vitest';
import { armarArbol } from './arbol.ts';

interface Nodo {
  lugar: number;
  rojo: boolean;
  izquierdo: Nodo | null;
  derecho: Nodo | null;
}

/** Los nodos negros de cada rama; falla si alguna regla del árbol no se cumple. */
function alturaDe(nodo: Nodo | null): number {
  if (!nodo) return 0;
  expect(nodo.derecho?.rojo ?? false).toBe(false);
  if (nodo.rojo) expect(nodo.izquierdo?.rojo ?? false).toBe(false);
  const altura = alturaDe(nodo.izquierdo);
  expect(alturaDe(nodo.derecho)).toBe(altura);
  return altura + (nodo.rojo ? 0 : 1);
}

const enOrden = (nodo: Nodo | null): number[] =>
  nodo ? [...enOrden(nodo.izquierdo), nodo.lugar, ...enOrden(nodo.derecho)] : [];

test('el árbol queda en orden y parejo con cualquier cantidad', () => {
  for (const cuantos of [...Array(130).keys(), 1000, 20_000]) {
    const raiz = armarArbol<Nodo>(cuantos, (lugar, rojo, izquierdo, derecho) => ({
      lugar,
      rojo,
      izquierdo,
      derecho,
    }));
    expect(enOrden(raiz)).toEqual([...Array(cuantos).keys()]);
    alturaDe(raiz);
    expect(raiz?.rojo ?? false).toBe(false);
  }
});
