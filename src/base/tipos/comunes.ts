/** Pesos con dos decimales. Para sumar se pasan a centavos (`dinero.ts`). */
export type Pesos = number;
/** Entero de centavos. Los nombres que lo guardan terminan en `C`. */
export type Centavos = number;
/** Cantidad en la unidad base del producto, con tres decimales a lo más. */
export type Cantidad = number;
/** Instante en milisegundos. */
export type Milisegundos = number;
export type Porcentaje = number;

export type { ClaveDia } from '../fechas.ts';

export type UnidadBase = 'pieza' | 'kilo' | 'litro' | 'metro';

/** Quién hizo algo: los dos campos con que las acciones firman lo que escriben. */
export interface Firma {
  empleado: string;
  empleadoId?: string | null;
}
