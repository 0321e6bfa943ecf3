import { useRef } from 'react';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import type { ConProducto } from './lote.ts';

/**
 * El `filaDe` de una `ListaDeVarios` que solo depende del producto y de lo que se escribió de él: mientras sean los
 * mismos, el renglón también, y no se vuelve a dibujar cuando se teclea en otro.
 */
export function useFilasRecordadas<T, F extends object>(
  hacer: (producto: Producto, escrito: T) => F,
): (producto: Producto, escrito: T) => ConProducto<F> {
  const recordadas = useRef(new Map<string, { escrito: T; fila: ConProducto<F> }>());
  return (p, escrito) => {
    const previa = recordadas.current.get(p.id);
    if (previa?.escrito === escrito && previa.fila.p === p) return previa.fila;
    const fila = { ...hacer(p, escrito), p };
    recordadas.current.set(p.id, { escrito, fila });
    return fila;
  };
}
