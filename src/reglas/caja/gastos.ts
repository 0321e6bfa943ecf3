/*
 * Builds the record of an expense or income and, when cash moved today, the drawer movement that
 * goes with it. armarRegistro returns both as a plan with its notices and saves nothing itself.
 * The two point at each other: the movement's origen holds the record's id, and the record's
 * movCajaId holds the movement's. That link later decides whether the record can be deleted and
 * how the deletion is worded. Pausing and reactivating return copies with their pausas updated.
 */
import { formatearPesos } from '../../base/formatos.ts';
import type { Rechazo } from '../../base/revision.ts';
import type { EstadoCaja, Gasto, MovimientoCaja } from '../../base/tipos/caja.ts';
import type { Escrito, Pesos } from '../../base/tipos/comunes.ts';
import { armarMovimiento, armarSalida, partesDelDinero, type QuienYCuando } from './movimientos.ts';

/** Gastos e ingresos son el mismo registro; cambia hacia dónde mueven el cajón. */
export type GastoOIngreso = 'gasto' | 'ingreso';
export type RegistroDeDinero = Gasto;

const NOMBRE: Record<GastoOIngreso, string> = { gasto: 'Gasto', ingreso: 'Ingreso' };

export interface DatosDeRegistro
  extends Partial<Pick<Gasto, 'tipo' | 'frecuencia' | 'metodoPago' | 'fechaRegistro' | 'fechaInicio'>> {
  categoria: string;
  descripcion?: string;
  monto: Escrito<Pesos>;
  /** El dinero se movió hoy del cajón. */
  enEfectivoHoy?: boolean;
  /**
   * Passed on as written; partesDelDinero reads and limits it when the movement is built.
   */
  externo?: unknown;
  fuente?: string | null;
}

export interface PlanDeRegistro {
  ok: true;
  registro: RegistroDeDinero;
  movimiento: MovimientoCaja | null;
  avisos: { texto: string; tipo: 'ok' | 'bad' }[];
}

/** Anota un gasto o un ingreso. Con la caja cerrada se guarda sin mover el cajón, y se dice. */
export function armarRegistro(
  clase: GastoOIngreso,
  datos: DatosDeRegistro,
  cajon: { caja: Pick<EstadoCaja, 'abierta'>; esperado: Pesos },
  { id, idMovimiento, ahora, quien }: QuienYCuando & { idMovimiento: string },
): PlanDeRegistro | Rechazo {
  // Only the total is wanted here: the record keeps the full amount, whatever part of it came from
  // outside the drawer.
  const { total: monto } = partesDelDinero(datos.monto, 0);
  if (monto <= 0) return { ok: false, motivo: null };
  const recurrente = datos.tipo === 'recurrente';
  // A one-off record gets null frecuencia and fechaInicio even if datos brings them. movCajaId
  // stays null until the movement is known.
  const registro: RegistroDeDinero = {
    id,
    categoria: datos.categoria,
    descripcion: datos.descripcion?.trim() ?? '',
    monto,
    tipo: recurrente ? 'recurrente' : 'unico',
    frecuencia: recurrente ? (datos.frecuencia ?? null) : null,
    metodoPago: datos.metodoPago || 'efectivo',
    fechaRegistro: datos.fechaRegistro ?? ahora,
    fechaInicio: recurrente ? (datos.fechaInicio ?? ahora) : null,
    activo: true,
    pausas: [],
    movCajaId: null,
  };
  const avisos: PlanDeRegistro['avisos'] = [];
  let movimiento: MovimientoCaja | null = null;

  // A recurring record never moves the drawer from here, even when it is paid in cash.
  if (!recurrente && registro.metodoPago === 'efectivo' && datos.enEfectivoHoy) {
    const mueve = {
      monto,
      externo: datos.externo,
      fuente: datos.fuente,
      motivo: registro.descripcion || registro.categoria,
      origen: { coleccion: clase, id },
    };
    // From here on id is the movement's own; the record's id travels in origen.
    const quienYCuando = { id: idMovimiento, ahora, quien };
    // Only an expense has to be covered by the drawer. With 300 expected, an expense of 500 with
    // 200 external passes: the movement takes 300 from the drawer while the record says 500.
    const paso =
      clase === 'gasto'
        ? armarSalida(cajon.caja, cajon.esperado, mueve, quienYCuando)
        : armarMovimiento(cajon.caja, 'entrada', mueve, quienYCuando);
    // An open drawer that can't cover the expense rejects the whole plan, so no record is left
    // without its movement. A closed one falls through: its refusal becomes a 'bad' notice and the
    // record is still returned.
    const noAlcanza = !paso.ok && cajon.caja.abierta && paso.motivo;
    if (noAlcanza) return paso;
    if (paso.ok) movimiento = paso.movimiento;
    const texto = paso.ok ? paso.aviso : paso.motivo;
    if (texto) avisos.push({ texto, tipo: paso.ok ? 'ok' : 'bad' });
  }

  avisos.push({
    texto: `${NOMBRE[clase]} registrado: ${registro.categoria} ${formatearPesos(monto)}`,
    tipo: 'ok',
  });
  return { ok: true, registro: { ...registro, movCajaId: movimiento?.id ?? null }, movimiento, avisos };
}

/** Qué fue un gasto. Los más viejos lo guardan como `concepto`; sin nada escrito, lo dice su categoría. */
export const conceptoDeRegistro = (registro: RegistroDeDinero & { concepto?: string }): string =>
  registro.descripcion || registro.concepto || registro.categoria;

/** Lo que movió un turno ya cerrado no se borra: su corte ya se contó. Null si se puede eliminar. */
export const problemaAlEliminar = (
  clase: GastoOIngreso,
  registro: Pick<RegistroDeDinero, 'movCajaId'>,
  movsDelTurno: readonly Pick<MovimientoCaja, 'id'>[],
): string | null =>
  !registro.movCajaId || movsDelTurno.some((m) => m.id === registro.movCajaId)
    ? null
    : `Este ${clase} movió el cajón en una caja que ya se cerró. Ese corte ya se contó y no se reescribe: si fue un error, corrígelo con un movimiento de hoy.`;

/**
 * Only words the message. The mention of the cash movement depends on movCajaId alone.
 */
export const avisoDeEliminado = (
  clase: GastoOIngreso,
  { movCajaId }: Pick<RegistroDeDinero, 'movCajaId'>,
): string => `${NOMBRE[clase]} eliminado${movCajaId ? ' junto con su movimiento de efectivo' : ''}`;

/**
 * Adds a pause with no end, which reactivarRegistro later closes. Earlier pauses stay as they
 * were.
 */
export const pausarRegistro = (registro: RegistroDeDinero, ahora: Date): RegistroDeDinero => ({
  ...registro,
  activo: false,
  pausas: [...registro.pausas, { desde: ahora, hasta: null }],
});

/**
 * Closes each pause still open with ahora; those that already have an end keep it.
 */
export const reactivarRegistro = (registro: RegistroDeDinero, ahora: Date): RegistroDeDinero => ({
  ...registro,
  activo: true,
  pausas: registro.pausas.map((p) => (p.hasta ? p : { ...p, hasta: ahora })),
});

export const avisoDePausa = (clase: GastoOIngreso, pausado: boolean): string =>
  pausado
    ? `${NOMBRE[clase]} pausado: deja de proyectarse de hoy en adelante`
    : `${NOMBRE[clase]} reactivado`;
