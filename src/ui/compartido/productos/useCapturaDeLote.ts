import { useState } from 'react';
import type { IdDe } from '../../../base/tipos/comunes.ts';

export interface CapturaDeLote<T> {
  /** Lo escrito de ese producto, o la captura vacía. */
  de: (productoId: IdDe<'producto'>) => T;
  poner: (productoId: IdDe<'producto'>, cambios: Partial<T>) => void;
  /** Lo que alguien escribió, por producto: para aplicarle algo a todos o guardar una copia. */
  escritas: ReadonlyMap<string, T>;
  reemplazar: (escritas: ReadonlyMap<string, T>) => void;
}

/** Lo que se va escribiendo en cada renglón de una `ListaDeVarios`. */
export function useCapturaDeLote<T extends object>(vacia: T): CapturaDeLote<T> {
  const [escritas, reemplazar] = useState<ReadonlyMap<string, T>>(() => new Map());
  return {
    escritas,
    reemplazar,
    de: (id) => escritas.get(id) ?? vacia,
    poner: (id, cambios) =>
      reemplazar((antes) => new Map(antes).set(id, { ...(antes.get(id) ?? vacia), ...cambios })),
  };
}
