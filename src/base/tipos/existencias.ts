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
  /** De qué hora de la nube era: le falta lo vendido que llegó allá después. 0 si allá todavía no estaba. */
  hora: number;
  cuando: Milisegundos;
}

/** Contra qué se contó: si después llega lo que otra caja ya había vendido, el conteo se corrige. */
export interface ExistenciaAlContar extends ExistenciaVista {
  /** La computadora donde se contó. */
  dispositivoId: IdDe<'dispositivo'>;
  /** A cómo costaba. */
  costo: Pesos;
}

export interface Conteo {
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
  seVeia?: ExistenciaAlContar;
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
