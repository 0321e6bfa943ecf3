import type { Cantidad, Centavos, ClaveDia, Firma, IdDe, Milisegundos, Pesos } from './comunes.ts';

/** La forma de venta elegida para un renglón. */
export interface FormaElegida {
  id: string;
  nombre: string;
  cantidadBase: Cantidad;
  precio: Pesos;
}

export interface AhorroDePromo {
  ahorroC: Centavos;
  etiqueta: string;
  detalle: string | null;
}

export interface LineaTicket {
  uid: string;
  productoId: IdDe<'producto'>;
  cantidad: Cantidad;
  precioManual: Pesos | null;
  montoFijo: Pesos | null;
  /** `montoFijo` es un precio acordado, no "deme veinte pesos de…". */
  pactado?: boolean;
  forma?: FormaElegida | null;
  /** Solo en los regalos: la promoción que lo da. */
  regaloDe?: string;
  /** Solo en los renglones que se muestran. */
  promoTicket?: AhorroDePromo | null;
}

export type ReglaDePrecio = 'lista' | 'promo' | 'forma' | 'manual' | 'monto' | 'mayoreo';

export interface CalculoLinea {
  total: Pesos;
  unitario: Pesos;
  lista: Pesos;
  listaUnitario: Pesos;
  ahorro: Pesos;
  totalC: Centavos;
  listaC: Centavos;
  ahorroC: Centavos;
  regla: ReglaDePrecio;
  etiqueta: string | null;
  detalle: string | null;
  /** Recordatorio: cuántas más completan una promoción. */
  aviso: string | null;
  veces?: number;
}

export interface TotalesVenta {
  lista: Pesos;
  subtotal: Pesos;
  ahorro: Pesos;
  costo: Pesos;
  ganancia: Pesos;
  listaC: Centavos;
  subtotalC: Centavos;
  ahorroC: Centavos;
  costoC: Centavos;
  /** Lo de cada renglón, por su uid. */
  precios: ReadonlyMap<string, CalculoLinea>;
}

export interface PasoPago {
  pagadoC: Centavos;
  restanteC: Centavos;
  nC: Centavos;
  aplicadoC: Centavos;
  aDeberC: Centavos;
  cambioC: Centavos;
  cubre: boolean;
  parcial: boolean;
}

export type MetodoPago = 'efectivo' | 'tarjeta' | 'transferencia' | 'fiado';

export interface Pago {
  metodo: MetodoPago;
  monto: Pesos;
}

/** Lo que el panel de pago entrega para cobrar. */
export interface Cobro {
  pagos: Pago[];
  clienteId?: IdDe<'cliente'> | null;
  recibido?: Pesos;
  redondear?: boolean;
  cambio?: Pesos | null;
  pagaEl?: ClaveDia | null;
}

export interface LineaVenta {
  productoId: IdDe<'producto'>;
  nombre: string;
  categoria: string | null;
  cantidad: Cantidad;
  unidad: string;
  unitario: Pesos;
  total: Pesos;
  lista: Pesos;
  ahorro: Pesos;
  costo: Pesos;
  etiqueta: string | null;
  detalle: string | null;
  forma: string | null;
  veces: number | null;
}

/** Dinero que entró después a una venta fiada. */
export interface CobroDeVenta {
  fecha: Date;
  monto: Pesos;
  perdon?: Pesos;
  devolucion?: boolean;
  /** No es dinero que entrara: acomoda entre los tickets lo que dos computadoras recibieron sin verse. */
  acomodo?: boolean;
}

export interface Venta extends Firma {
  id: IdDe<'venta'>;
  hora: Date;
  dispositivoId: IdDe<'dispositivo'> | null;
  dispositivo: string | null;
  lineas: LineaVenta[];
  total: Pesos;
  costo: Pesos;
  ganancia: Pesos;
  /** Lo que sigue a deber; baja con cada abono. */
  fiado: Pesos;
  fiadoOriginal: Pesos;
  cobrado: Pesos;
  gananciaRealizada: Pesos;
  pagos: Pago[];
  recibido: Pesos;
  cambio: Pesos;
  lista: Pesos;
  ahorro: Pesos;
  redondeo: Pesos;
  clienteId: IdDe<'cliente'> | null;
  /** Cuándo se abrió la caja en que se cobró. */
  sesion: Date | null;
  cobros?: CobroDeVenta[];
  perdonado?: Pesos;
  /** Se lee en ventas antiguas, que no guardaban lo que costó cada renglón; nunca se escribe. */
  sinCosto?: boolean;
  simulado?: boolean;
}

export interface RenglonResumen {
  productoId: IdDe<'producto'>;
  nombre: string;
  categoria: string | null;
  unidad: string;
  cantidad: Cantidad;
  ingreso: Pesos;
  ganancia: Pesos;
}

export interface ResumenDia {
  fecha: ClaveDia;
  vendido: Pesos;
  costo: Pesos;
  gananciaGenerada: Pesos;
  gananciaCobrada: Pesos;
  tickets: number;
  fiadoGenerado: Pesos;
  redondeo: Pesos;
  ahorro: Pesos;
  productos: Record<string, RenglonResumen>;
}

export type Resumenes = Record<ClaveDia, ResumenDia>;

/** Qué parte de una venta ya se cobró y cuánta ganancia dejó. */
export interface Prorrateo {
  total: Pesos;
  cobrado: Pesos;
  pendiente: Pesos;
  proporcion: number;
  gananciaTotal: Pesos;
  gananciaRealizada: Pesos;
  gananciaPendiente: Pesos;
  costoRecuperado: Pesos;
  aCredito: boolean;
  parcial: boolean;
}

export interface TotalesPorMetodo {
  efectivo: Pesos;
  tarjeta: Pesos;
  transferencia: Pesos;
  fiado: Pesos;
  otro: Pesos;
  total: Pesos;
}

/** Renglón quitado de un ticket antes de cobrarlo. */
export interface Cancelacion extends Firma {
  id: string;
  hora: Date;
  producto: string;
  cantidad: Cantidad;
  unidad: string;
  monto: Pesos;
  motivo: string;
}

export interface TicketActual {
  id: IdDe<'ticket'>;
  n: number;
}

export interface TicketEnEspera extends TicketActual {
  desde: Milisegundos;
  lineas: LineaTicket[];
}

export interface EstadoTickets {
  ticket: TicketActual;
  lineas: LineaTicket[];
  /** En el orden en que se apartaron; también guarda el segundo ticket en pantalla. */
  espera: readonly TicketEnEspera[];
  pantalla: readonly string[];
}
