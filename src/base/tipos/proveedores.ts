import type { Cantidad, ClaveDia, Firma, IdDe, Milisegundos, Pesos, UnidadBase } from './comunes.ts';

export interface Proveedor {
  id: IdDe<'proveedor'>;
  nombre: string;
  telefono: string;
  correo?: string;
  diasCredito: number;
  /** De 0 (domingo) a 6, guardados de lunes a domingo. */
  diasVisita: number[];
  notas: string;
  /** No se borra: otra caja sin internet pudo acabar de comprarle. */
  eliminado?: boolean;
  simulado?: boolean;
}

export interface AbonoDeRecepcion {
  fecha: Date;
  monto: Pesos;
  alRecibir?: boolean;
}

export interface AjusteDeRecepcion {
  fecha: Date;
  total: Pesos;
  montoAbonado: Pesos;
  pagado: boolean;
  motivo: string;
  empleado: string;
}

/** Mercancía que llegó, con lo pagado y lo que se queda a deber. */
export interface Recepcion extends Firma {
  id: IdDe<'compra'>;
  productoId: IdDe<'producto'> | null;
  nombre: string;
  proveedorId: IdDe<'proveedor'> | null;
  fecha: Date;
  unidades: Cantidad;
  unidad: string;
  costoUnitario: Pesos;
  total: Pesos;
  pagado: boolean;
  montoAbonado: Pesos;
  fechaLimitePago: Date;
  abonos: AbonoDeRecepcion[];
  declarado?: Cantidad;
  pesado?: Cantidad;
  ajustes?: AjusteDeRecepcion[];
  /** Lo que dos cajas pagaron de más, cuando ya se dijo. */
  deMasDicho?: Pesos;
}

export interface Ponderado {
  stockPrevio: Cantidad;
  costoPrevio: Pesos;
  valorPrevio: Pesos;
  stockFinal: Cantidad;
  costoNuevoUnitario: Pesos;
  promedio: Pesos;
  sube: boolean;
  baja: boolean;
  igual: boolean;
}

export type FuentePagoId = 'generado' | 'caja' | 'externo' | 'prestamo' | 'credito';

/** Con qué se pagó una compra, en pesos por fuente. */
export interface DatosPago {
  montos?: Partial<Record<FuentePagoId, Pesos>>;
  quien?: string;
  fechaPrestamo?: ClaveDia | null;
  fechaCredito?: ClaveDia | null;
}

export type FormaDeCobroSaldo = 'aparte' | 'siguiente';

/** Qué pasa con lo que el proveedor queda debiendo en un cambio. */
export type FavorDeIntercambio = 'dio' | 'cuenta' | 'aparte' | 'siguiente' | 'perdida';

export interface CobroSaldo {
  tipo: 'descuento' | 'pago' | 'perdida';
  monto: Pesos;
  fecha: Milisegundos;
  dentro?: boolean;
}

export interface PlanIntercambio {
  entrada: { productoId: IdDe<'producto'>; nombre: string; cantidad: Cantidad; costoTotal: Pesos };
  compra: {
    id: string;
    totalAntes: Pesos;
    totalDespues: Pesos;
    abonadoDespues: Pesos;
    pagado: boolean;
  } | null;
  caja: { dentro: boolean; monto: Pesos } | null;
  pago: { conElPedido: true; monto: Pesos } | { montos: Partial<Record<FuentePagoId, Pesos>> } | null;
  aFavor: Pesos;
  cobro?: FormaDeCobroSaldo;
  perdida: Pesos;
  resto: Cantidad;
  textos: string[];
  /** Lo recibido menos lo entregado, con signo: deja rehacer las cuentas de la compra ya guardada. */
  diferencia?: Pesos;
  /** null cuando la diferencia no es a favor de la tienda. */
  favor?: FavorDeIntercambio | null;
}

/** Lo que el proveedor quedó debiendo por una devolución: solo el saldo, sin cambio de mercancía. */
export interface SaldoDeDevolucion {
  aFavor: Pesos;
  cobro?: FormaDeCobroSaldo;
  textos: string[];
}

/** Lo que pasó con algo apartado que no se cambió. */
export interface EfectoDeApartado {
  regreso?: { productoId: IdDe<'producto'>; cantidad: Cantidad };
  merma?: { productoId: IdDe<'producto'>; cantidad: Cantidad; perdida: Pesos; motivo: string };
}

/** Mercancía apartada para un proveedor, o el saldo que quedó a favor de la tienda. */
export interface Intercambio {
  id: IdDe<'intercambio'>;
  estado: 'pendiente' | 'hecho' | 'cerrado';
  productoId: IdDe<'producto'>;
  nombre: string;
  base: UnidadBase;
  cantidad: Cantidad;
  proveedorId: IdDe<'proveedor'>;
  proveedorNombre: string;
  compraId: IdDe<'compra'> | null;
  costo: Pesos;
  creado: Milisegundos;
  hechoEn?: Milisegundos;
  plan?: PlanIntercambio | SaldoDeDevolucion | EfectoDeApartado;
  usado?: Pesos;
  cobros?: CobroSaldo[];
  saldado?: boolean;
  perdidaSaldo?: Pesos;
  /** Lo que dos cajas gastaron de más, cuando ya se dijo. */
  deMasDicho?: Pesos;
  /** Viene de la devolución de un cliente o de una hecha al proveedor. */
  devolucion?: boolean;
}

export interface RenglonDevolucionProveedor {
  productoId: IdDe<'producto'>;
  nombre: string;
  base: UnidadBase;
  cantidad: Cantidad;
  costo: Pesos;
  valor: Pesos;
}

export interface CierreDevolucionProveedor {
  favor: 'dio' | 'acredita' | 'nada';
  reembolso: Pesos;
  perdida: Pesos;
  ganancia: Pesos;
  dentro?: boolean;
  bajaDeuda?: Pesos;
  aFavor?: Pesos;
  cobro?: FormaDeCobroSaldo;
}

export interface DevolucionProveedor {
  id: IdDe<'devolucionProveedor'>;
  estado: 'pendiente' | 'cerrada' | 'regresada';
  proveedorId: IdDe<'proveedor'>;
  proveedorNombre: string;
  creado: Milisegundos;
  quien: string;
  renglones: RenglonDevolucionProveedor[];
  valor: Pesos;
  cerrada?: Milisegundos;
  cierre?: CierreDevolucionProveedor;
}
