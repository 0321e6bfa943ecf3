import type { Producto } from './catalogo.ts';
import type { Cantidad, ClaveDia, Firma, IdDe, Milisegundos, Pesos, UnidadBase } from './comunes.ts';

export interface Merma extends Firma {
  id: IdDe<'merma'>;
  hora: Date;
  producto: string;
  productoId: IdDe<'producto'> | null;
  cantidad: Cantidad;
  unidad: string;
  motivo: string;
  perdida: Pesos;
  aprox?: boolean;
  /** Lo que alguien puso en el cajón por ella. */
  puso?: Pesos;
  /** Salió de un conteo. */
  ajuste?: boolean;
  /** Pérdida sin mover la existencia. */
  sinExistencia?: boolean;
  /** Deuda perdonada a un cliente. */
  deuda?: boolean;
  deDevolucion?: boolean;
}

/** Lo que el sistema decía de un producto en un momento. */
export interface ExistenciaVista {
  cuanto: Cantidad;
  /** Lo que de eso pusieron o quitaron los conteos; lo demás es lo que entró menos lo que salió. */
  ajustado?: Cantidad;
  /** De qué hora de la nube era: le falta lo que llegó allá después. 0 si allá todavía no estaba. */
  hora: number;
  cuando: Milisegundos;
}

/** Algo que otra caja ya había hecho cuando se contó, y no se veía. */
export interface Faltante {
  /** De la venta, o del renglón de la bitácora. */
  id: string;
  /** Con signo: lo que entró al estante o salió de él. */
  cantidad: Cantidad;
}

/** Contra qué se contó. Los conteos de versiones anteriores no lo dicen, y se quedan como están. */
export interface ConteoComparado {
  /** La computadora donde se contó. */
  dispositivoId: IdDe<'dispositivo'>;
  /** Lo que había entrado menos lo que había salido, como se veía. */
  entro: Cantidad;
  /** Lo que suman los conteos anteriores. */
  ajustado: Cantidad;
  hora: number;
  /** Cuándo se contó, que no es cuando se guardó. */
  cuando: Milisegundos;
  /** A cómo costaba. */
  costo: Pesos;
}

export interface Conteo extends Partial<ConteoComparado> {
  id: IdDe<'conteo'>;
  productoId: IdDe<'producto'>;
  nombre: string;
  base: UnidadBase;
  sistema: Cantidad;
  real: Cantidad;
  dif: Cantidad;
  final: Cantidad;
  motivo: string;
  perdida: Pesos;
  quien: string;
  fecha: Milisegundos;
  /** Lo que se supo después. Crece, para que nada cuente dos veces. */
  faltaba?: readonly Faltante[];
  /** Se deshizo desde el historial de cambios, cuando todavía se podía. */
  revertido?: { quien: string; fecha: Milisegundos } | null;
}

export interface SalidaBaja {
  /** Distingue dos salidas iguales del mismo día. */
  id?: string;
  tipo: 'desecho' | 'devolucion';
  cantidad: Cantidad;
  fecha: ClaveDia;
  responsable: string;
  valor: Pesos;
  perdida: Pesos;
  motivo: string;
  proveedorId?: IdDe<'proveedor'>;
  proveedorNombre?: string;
  devolucionId?: IdDe<'devolucionProveedor'>;
  /** De una baja anterior del mismo producto: ya no cuenta contra la reserva. */
  anterior?: boolean;
}

/** Producto que se dejó de vender. Hay a lo más una por producto y lleva su id. */
export interface Baja {
  id: string;
  productoId: IdDe<'producto'>;
  nombre: string;
  activa: boolean;
  desde: Milisegundos;
  quien: string;
  foto: Producto;
  hastaAgotar?: boolean;
  reserva?: Cantidad;
  avisoVisto?: Milisegundos;
  salidas: SalidaBaja[];
  reactivada?: Milisegundos;
}
