import type { Cantidad, ClaveDia, Firma, IdDe, Pesos } from './comunes.ts';

export type MetodoAbono = 'efectivo' | 'tarjeta' | 'transferencia';

export interface LineaDeCargo {
  nombre: string;
  cantidad: Cantidad;
  unidad: string;
  unitario: Pesos;
  total: Pesos;
}

interface MovimientoBase extends Partial<Firma> {
  id: IdDe<'movimiento'>;
  fecha: Date;
  monto: Pesos;
  /** La deuda después de este movimiento. */
  saldo: Pesos;
  detalle: string;
}

export interface CargoCliente extends MovimientoBase {
  tipo: 'cargo';
  ventaId: IdDe<'venta'>;
  sobreLimite?: Pesos;
  lineas: LineaDeCargo[] | null;
}

export interface AbonoCliente extends MovimientoBase {
  tipo: 'abono';
  lineas: null;
  metodo?: MetodoAbono;
  /** Cuándo se abrió la caja en que se recibió. */
  sesion?: Date | null;
  deDevolucion?: boolean;
  /** "dueno": la pagó el dueño; "absorbida": la perdió la tienda. */
  perdon?: 'dueno' | 'absorbida';
}

export interface CorreccionCliente extends MovimientoBase {
  tipo: 'correccion';
  lineas: null;
  corrige: string;
  delta: Pesos;
  antes: Pesos;
  despues: Pesos;
  metodoAntes: MetodoAbono;
  metodo: MetodoAbono;
  motivo: string;
  corteCerrado: boolean;
}

export type MovimientoCliente = CargoCliente | AbonoCliente | CorreccionCliente;

export interface Cliente {
  id: IdDe<'cliente'>;
  nombre: string;
  referencia: string;
  telefono: string;
  correo: string;
  /** Contador: a la nube viaja como incremento. */
  deuda: Pesos;
  limite: Pesos;
  pagaEl: ClaveDia | null;
  desde: string;
  /** Del más nuevo al más viejo; a la nube viajan como unión. */
  movimientos: MovimientoCliente[];
  /** Lo que dos cajas le bajaron de más, cuando ya se dijo. */
  deMasDicho?: Pesos;
  simulado?: boolean;
}

/** El cliente como lo publica la tienda, con lo que se deriva de sus movimientos. */
export interface ClienteConAtraso extends Cliente {
  diasSinPagar: number;
  ultimoAbono: string;
}
