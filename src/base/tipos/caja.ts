/*
 * Types the cash drawer's life: its open state, the money that moves through it, and the record
 * left when a shift closes. A Corte extends the shift figures and carries its own list of
 * movements, so one record holds both totals and detail. Expenses and incomes share one shape,
 * which can point to a drawer movement by movCajaId, while a movement can point back through
 * origen.
 */
import type { Firma, IdDe, Pesos } from './comunes.ts';
import type { MetodoPago } from './ventas.ts';

export interface EstadoCaja {
  abierta: boolean;
  fondo: Pesos;
  empleado: string | null;
  empleadoId?: IdDe<'acceso'> | null;
  desde: Date | null;
}

export interface OrigenDeMovimiento {
  /**
   * The string & {} part accepts any other string while editors still suggest the two literals, so
   * a switch over them is not exhaustive.
   */
  coleccion: 'gasto' | 'ingreso' | (string & {});
  id: string;
}

export interface MovimientoCaja extends Firma {
  id: IdDe<'movCaja'>;
  hora: Date;
  tipo: 'entrada' | 'salida' | 'abono' | 'apertura';
  /** Lo que pasa por el cajón. */
  monto: Pesos;
  /** Lo que se pagó con dinero de fuera del cajón. */
  externo?: Pesos;
  total?: Pesos;
  fuente?: string | null;
  motivo: string;
  clase?: string | null;
  origen?: OrigenDeMovimiento | null;
  /** Cuándo se abrió la caja en que se hizo. */
  sesion?: Date | null;
}

export interface CifrasTurno {
  /**
   * Record requires a key for each MetodoPago, so a new method stops literals lacking it from
   * compiling.
   */
  porMetodo: Record<MetodoPago, Pesos>;
  vendido: Pesos;
  devuelto: Pesos;
  gananciaGenerada: Pesos;
  gananciaCobrada: Pesos;
  gananciaEnEspera: Pesos;
  costoRecuperado: Pesos;
  porCobrar: Pesos;
  tickets: number;
  salidas: Pesos;
  salidasExternas: Pesos;
  entradas: Pesos;
  abonos: Pesos;
  /** El efectivo que debería haber en el cajón. */
  esperado: Pesos;
}

export interface ArqueoDeCorte {
  monto: Pesos;
  hora: Date;
  empleado: string;
  empleadoId?: IdDe<'acceso'> | null;
  motivo: string;
}

export interface Corte extends CifrasTurno {
  id: IdDe<'corte'>;
  /** Quién abrió el turno. */
  empleado: string | null;
  empleadoId: IdDe<'acceso'> | null;
  cerroNombre: string;
  cerroId: IdDe<'acceso'> | null;
  desde: Date | null;
  hasta: Date;
  fondo: Pesos;
  movimientos: MovimientoCaja[];
  contado: Pesos;
  diferencia: Pesos;
  desglose: Record<string, number | string> | null;
  ciego: boolean;
  bloqueado: boolean;
  queda: Pesos | null;
  retirado: Pesos;
  conteos: ArqueoDeCorte[];
}

export type Frecuencia = 'semanal' | 'quincenal' | 'mensual';

export interface Pausa {
  desde: Date;
  hasta: Date | null;
}

interface RegistroDeDinero {
  id: IdDe<'gasto'>;
  categoria: string;
  descripcion: string;
  monto: Pesos;
  tipo: 'unico' | 'recurrente';
  frecuencia: Frecuencia | null;
  metodoPago: 'efectivo' | 'transferencia' | 'otro' | (string & {});
  fechaRegistro: Date;
  fechaInicio: Date | null;
  activo: boolean;
  pausas: Pausa[];
  movCajaId: IdDe<'movCaja'> | null;
}

/**
 * Both names alias one interface, so the compiler won't catch one passed as the other; even an
 * Ingreso's id is IdDe<'gasto'>.
 */
export type Gasto = RegistroDeDinero;
export type Ingreso = RegistroDeDinero;
