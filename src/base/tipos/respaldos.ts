import type { Firma } from './comunes.ts';

/** La tienda está volviendo a una copia. Se escribe antes de tocar nada, para que la vean las demás computadoras. */
export interface Restauracion extends Firma {
  id: string;
  /** Cuándo se hizo la copia. */
  copia: Date;
  /** La computadora que la está poniendo. */
  dispositivo: string | null;
  empezo: Date;
  /** La última vez que se supo que seguía. */
  avance: Date;
  /** Las partes que ya están en la nube, y de cuántas. */
  hechas: number;
  total: number;
  /** Mientras es null, nadie abre un turno. */
  termino: Date | null;
  cancelada?: boolean;
}
