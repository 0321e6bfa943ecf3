import type { Cantidad, Firma, IdDe, Milisegundos, Pesos, UnidadBase } from './comunes.ts';
import type { RenglonResumen } from './ventas.ts';

interface EfectoDeDevolucion {
  /** Dinero que salió del cajón. */
  dineroFuera: Pesos;
  dineroDentro: Pesos;
  perdida: Pesos;
  /** Cambio de lo vendido y de la ganancia del día en que se devuelve. */
  ventaExtra: Pesos;
  gananciaExtra: Pesos;
  costoExtra: Pesos;
  efecto: RenglonResumen[];
  afectaStock: boolean;
  /** Cuándo se abrió la caja en que se hizo; null con la caja cerrada. */
  sesion?: Date | null;
  /** Lo que dos cajas devolvieron de más, cuando ya se dijo. */
  deMasDicho?: Cantidad;
}

/** Devolución hecha sin ticket, a precio de lista. */
export interface DevolucionSencilla extends EfectoDeDevolucion, Firma {
  id: IdDe<'devolucion'>;
  hora: Date;
  productoId: IdDe<'producto'>;
  producto: string;
  cantidad: Cantidad;
  unidad: string;
  destino: 'stock' | 'merma' | 'cambio';
  tipoCambio: string | null;
  motivo: string;
  valorDevuelto: Pesos;
  costoDevuelto: Pesos;
  devolvioDinero: boolean;
  stockPrevio: Cantidad;
  stockFinal: Cantidad;
  cambio:
    | { igual: true }
    | {
        productoId: IdDe<'producto'>;
        nombre: string;
        cantidad: Cantidad;
        unidad: string;
        valorNuevo: Pesos;
        costoNuevo: Pesos;
        diferencia: Pesos;
        stockFinalNuevo: Cantidad;
      }
    | null;
  estado?: undefined;
}

export interface PiezasDeProducto {
  productoId: IdDe<'producto'>;
  cantidad: Cantidad;
}

export interface PlanDevolucion<Texto = { t: string; tapado: string | null }> {
  entra: PiezasDeProducto | null;
  apartado: 'revision' | 'proveedor' | null;
  merma: (PiezasDeProducto & { perdida: Pesos; motivo: string; deDevolucion: true }) | null;
  sale: PiezasDeProducto | null;
  caja: { tipo: 'entrada' | 'salida'; monto: Pesos } | null;
  /** Pagado al cliente sin tocar el cajón. */
  fuera: Pesos;
  deuda: { clienteId: IdDe<'cliente'>; ventaId: IdDe<'venta'>; monto: Pesos } | null;
  ventaExtra: Pesos;
  gananciaExtra: Pesos;
  perdida: Pesos;
  textos: Texto[];
}

export type DestinoDevuelto = 'estante' | 'revision' | 'proveedor' | 'merma';
export type SolucionDevolucion = 'dinero' | 'cambio' | 'nada';

/** Devolución con su plan; casi siempre nace de un ticket. */
export interface DevolucionDeTicket extends EfectoDeDevolucion, Firma {
  id: IdDe<'devolucion'>;
  hora: Date;
  producto: string;
  nombre: string;
  unidad: string;
  quien: string;
  estado: 'hecha' | 'revision' | 'resuelta';
  ventaId: IdDe<'venta'> | null;
  linea: number | null;
  productoId: IdDe<'producto'>;
  base: UnidadBase;
  cantidad: Cantidad;
  motivo: string;
  destino: DestinoDevuelto;
  solucion: SolucionDevolucion;
  costo: Pesos;
  plan: PlanDevolucion<string>;
  creado: Milisegundos;
  resuelta?: {
    como: 'estante' | 'merma' | 'proveedor';
    fecha: Milisegundos;
    regreso?: PiezasDeProducto;
    merma?: PiezasDeProducto & { perdida: Pesos; motivo: string };
  };
}

export type Devolucion = DevolucionSencilla | DevolucionDeTicket;
