import { useRef } from 'react';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import type { ConProducto } from './lote.ts';

/**
 * El `filaDe` de una `ListaDeVarios` que depende del producto, de lo que se escribió de él y de `comunes`, lo que es de
 * todos los renglones. Mientras sean los mismos, el renglón también, y no se vuelve a dibujar cuando se teclea en otro.
 */
export function useFilasRecordadas<T, F extends object>(
  hacer: (producto: Producto, escrito: T) => F,
  comunes: readonly unknown[] = [],
): (producto: Producto, escrito: T) => ConProducto<F> {
  const recordadas = useRef({ comunes, filas: new Map<string, { escrito: T; fila: ConProducto<F> }>() });
  if (comunes.some((valor, i) => valor !== recordadas.current.comunes[i])) {
    recordadas.current = { comunes, filas: new Map() };
  }
  const { filas } = recordadas.current;
  return (p, escrito) => {
    const previa = filas.get(p.id);
    if (previa?.escrito === escrito && previa.fila.p === p) return previa.fila;
    const fila = { ...hacer(p, escrito), p };
    filas.set(p.id, { escrito, fila });
    return fila;
  };
}
