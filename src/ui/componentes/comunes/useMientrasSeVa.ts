import { useRef } from 'react';

export interface LoQueSeMuestra<T> {
  valor: T;
  /** Otra por cada vez que se abre: sirve de `key` para empezar de cero. */
  vez: number;
}

/** Lo que muestra una ventana, también mientras se cierra y ya no hay qué mostrar. Null si nunca se abrió. */
export function useMientrasSeVa<T>(valor: T | null, clave: string | null): LoQueSeMuestra<T> | null {
  const previo = useRef<{ valor: T | null; clave: string | null; vez: number }>({
    valor: null,
    clave: null,
    vez: 0,
  });
  const actual = previo.current;
  if (clave !== actual.clave) {
    actual.clave = clave;
    if (clave !== null) actual.vez++;
  }
  if (valor !== null) actual.valor = valor;
  return actual.valor === null ? null : { valor: actual.valor, vez: actual.vez };
}
