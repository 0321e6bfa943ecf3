import type { Producto } from './catalogo.ts';
import type { Cantidad, IdDe, Milisegundos, Pesos } from './comunes.ts';

export type TipoMovimiento =
  | 'alta'
  | 'edicion'
  | 'unidad'
  | 'promo'
  | 'precio'
  | 'reabasto'
  | 'pago'
  | 'ajuste'
  | 'merma'
  | 'devolucion'
  | 'devolucion_proveedor'
  | 'intercambio'
  | 'retorno'
  | 'correccion_abono'
  | 'perdon'
  | 'configuracion'
  | 'restauracion';

/** Un renglón de la bitácora: lo que alguien hizo. */
export interface Movimiento {
  id: string;
  fecha: Date;
  tipo: TipoMovimiento;
  productoId?: IdDe<'producto'> | null;
  nombre: string;
  cantidad?: Cantidad | null;
  unidad?: string;
  monto?: Pesos;
  detalle: string;
  empleado: string;
  empleadoId?: IdDe<'acceso'> | null;
  /** La computadora donde se hizo. */
  dispositivoId?: IdDe<'dispositivo'> | null;
  /** Corrige lo que decía el sistema: nada entró al estante ni salió de él. */
  conteoId?: IdDe<'conteo'>;
}

export type ListaReversible = 'bajas' | 'promociones' | 'intercambios' | 'devolucionesProveedor' | 'conteos';

/** Cómo se revierte un cambio; se aplica lo que venga, en este orden. */
export interface Deshacer {
  /** Los campos del producto como estaban; null es que no lo tenía. */
  parche?: { [Campo in keyof Producto]?: Producto[Campo] | null };
  /** Como los dejó el cambio. Si ya no están así, algo más los cambió después. */
  dejo?: { [Campo in keyof Producto]?: Producto[Campo] | null };
  categoria?: { id: string; antes: string };
  sub?: { categoria: string; nuevo: string; antes: string };
  listas?: { lista: ListaReversible; id: string; antes: unknown }[];
  devolucion?: { id: string; productoId: IdDe<'producto'> };
  regreso?: { productoId: IdDe<'producto'>; cantidad: Cantidad };
  exige?: { lista: ListaReversible; id: string; estado: string };
}

/** Un dato que cambió, como se le muestra a la persona. */
export interface CambioCampo {
  campo: string;
  antes: string;
  despues: string;
}

export interface RenglonCambio extends CambioCampo {
  id: string;
  /** De lo que cambió: también una promoción o una categoría. */
  productoId: string | null;
  nombre: string;
  /** Une los cambios sucesivos de un mismo campo de una misma cosa. */
  clave: string;
  deshacer: Deshacer | null;
  motivoNo: string | null;
  /** Muestra un costo: se tapa a quien no puede verlos. */
  sensible: boolean;
  revertido: { quien: string; fecha: Milisegundos } | null;
}

export interface EntradaHistorial {
  id: string;
  ventana: string;
  accion: string;
  quien: string;
  /** Las más viejas solo tienen el nombre. */
  empleadoId?: IdDe<'acceso'> | null;
  fecha: Milisegundos;
  renglones: RenglonCambio[];
}
