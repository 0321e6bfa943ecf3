import type { QuienPagaMerma } from './mermas.ts';

/** Lo que se va escribiendo al registrar una merma. */
export interface MermaTecleada {
  /** Cómo se cuenta; null es la primera manera de la lista. */
  unidadId: string | null;
  /** Cuánto, en esa unidad; un peso va siempre en kilos o litros. */
  texto: string;
  /** Lo que pesa cada pieza; null es lo que suele pesar. */
  gramos: string | null;
  motivoId: string | null;
  /** Qué pasó, si el motivo es otro. */
  otro: string;
  /** Sube cada vez que la cantidad no se teclea en su campo. */
  clave: number;
  quien: QuienPagaMerma;
  /** Cuánto pone quien lo paga; null es a precio de lista. */
  puesto: string | null;
}

export const mermaVacia = (): MermaTecleada => ({
  unidadId: null,
  texto: '',
  gramos: null,
  motivoId: null,
  otro: '',
  clave: 0,
  quien: 'tienda',
  puesto: null,
});
