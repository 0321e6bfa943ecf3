/*
 * Turns the raw text and choices of an expense or income form into what would happen if it were
 * saved. borradorNuevo gives the starting draft; leerBorrador reads it together with its
 * surroundings for display and validation, and datosDelBorrador builds the record. Both rely on
 * the same small predicates, esRecurrente and mueveElCajon, and on repartir, so the preview and
 * the saved data agree about the drawer. Everything is computed afresh from the arguments, with no
 * state kept between calls.
 */
import { pesosPositivos } from '../../base/dinero.ts';
import { claveDia, fechaDeClaveDia } from '../../base/fechas.ts';
import { formatearPesos } from '../../base/formatos.ts';
import type { Frecuencia } from '../../base/tipos/caja.ts';
import type { ClaveDia, Pesos } from '../../base/tipos/comunes.ts';
import type { DatosDeRegistro, GastoOIngreso } from './gastos.ts';
import type { METODOS_GASTO } from './recurrentes.datos.ts';
import { ORIGEN_DINERO_INICIAL, type OrigenDinero, repartoDelPago } from './repartoDelPago.ts';
import { NOTA_SIN_CAJA, NOTA_SIN_EFECTIVO, TEXTOS_GASTO_INGRESO } from './textosDelRegistro.datos.ts';

/**
 * Derived from the list of options, so adding a method there widens this type without editing it.
 */
export type MetodoDeGasto = (typeof METODOS_GASTO)[number]['value'];

/** Lo que se va escribiendo de un gasto o un ingreso. */
export interface Borrador {
  monto: string;
  categoria: string;
  descripcion: string;
  tipo: 'unico' | 'recurrente';
  frecuencia: Frecuencia;
  metodoPago: MetodoDeGasto;
  /** Lo que se contestó a si el dinero se movió hoy del cajón; null si falta contestar. */
  enEfectivoHoy: boolean | null;
  fechaRegistro: ClaveDia;
  fechaInicio: ClaveDia;
  origen: OrigenDinero;
}

/**
 * Starts with enEfectivoHoy at null rather than false, because leerBorrador tells "not answered"
 * from "no" and blocks saving on the former.
 */
export const borradorNuevo = (clase: GastoOIngreso, hoy: Date): Borrador => ({
  monto: '',
  categoria: TEXTOS_GASTO_INGRESO[clase].categorias[0] ?? '',
  descripcion: '',
  tipo: 'unico',
  frecuencia: 'mensual',
  metodoPago: 'efectivo',
  enEfectivoHoy: null,
  fechaRegistro: claveDia(hoy),
  fechaInicio: claveDia(hoy),
  origen: ORIGEN_DINERO_INICIAL,
});

export interface DondeSeEscribe {
  clase: GastoOIngreso;
  /** El dinero sale del cajón, o entra, ahora mismo. */
  desdeCaja: boolean;
  abierta: boolean;
  esperado: Pesos;
}

export interface LecturaDelBorrador {
  monto: Pesos;
  recurrente: boolean;
  /** Lo que falta para guardar, o "". */
  falta: string;
  enCaja: Pesos;
  preguntaPorElCajon: boolean;
  /** Cómo queda el cajón de hoy. */
  cajon: string;
  /** Qué pasa con el corte; el final va resaltado. */
  nota: { texto: string; fuerte?: string } | null;
}

/** Lo que ese borrador haría si se guardara ahora. */
export function leerBorrador(borrador: Borrador, donde: DondeSeEscribe): LecturaDelBorrador {
  const { desdeCaja, abierta } = donde;
  // Text that can't be read as a positive amount becomes 0, which falta then reports as a missing
  // amount.
  const monto = pesosPositivos(borrador.monto) ?? 0;
  const recurrente = esRecurrente(borrador, donde);
  const faltaInicio = recurrente && !borrador.fechaInicio;
  // The question makes sense just for a one-off cash record written outside the till screen while
  // the till is open; in the other cases the answer is already settled.
  const preguntaPorElCajon = !desdeCaja && !recurrente && borrador.metodoPago === 'efectivo' && abierta;
  // While the answer is pending, cajon shows a dash instead of "No cambia", since the effect isn't
  // known yet. The amount is still asked for first in falta.
  const sinContestar = preguntaPorElCajon && borrador.enEfectivoHoy === null;
  const faltaRespuesta = sinContestar ? TEXTOS_GASTO_INGRESO[donde.clase].faltaElCajon : '';
  return {
    monto,
    recurrente,
    falta: monto <= 0 ? 'Escribe cuánto' : faltaInicio ? 'Di desde cuándo se repite' : faltaRespuesta,
    enCaja: abierta ? donde.esperado : 0,
    preguntaPorElCajon,
    cajon: sinContestar ? '—' : efectoEnElCajon(borrador, donde, monto),
    nota: notaDelCorte(borrador, donde, monto),
  };
}

/**
 * Paying from the till wins over the chosen tipo: money that moves right now can't be a repeating
 * record.
 */
const esRecurrente = ({ tipo }: Borrador, { desdeCaja }: DondeSeEscribe) =>
  !desdeCaja && tipo === 'recurrente';

/** Con la caja cerrada ningún registro la mueve. */
const mueveElCajon = (borrador: Borrador, donde: DondeSeEscribe): boolean =>
  donde.abierta &&
  (donde.desdeCaja ||
    (!esRecurrente(borrador, donde) && borrador.metodoPago === 'efectivo' && !!borrador.enEfectivoHoy));

/** Solo un gasto que se paga desde el cajón se puede completar con otro dinero. */
function repartir(
  { origen }: Borrador,
  { clase, desdeCaja, abierta, esperado }: DondeSeEscribe,
  monto: Pesos,
) {
  // The remaining cases go through whole. An expense of 800 from a till holding 500 reaches
  // repartoDelPago and comes back as 500 from the drawer and 300 externo, while an income of 1000
  // stays at 1000.
  if (clase !== 'gasto' || !desdeCaja) return { desdeCaja: monto, externo: 0, fuente: null };
  return repartoDelPago(origen, monto, abierta ? esperado : 0);
}

function efectoEnElCajon(borrador: Borrador, donde: DondeSeEscribe, monto: Pesos): string {
  const { desdeCaja } = repartir(borrador, donde, monto);
  // repartir returns the full amount even for transfers and recurrent records, so the split alone
  // can't tell whether the drawer moves; mueveElCajon has to agree.
  if (!mueveElCajon(borrador, donde) || desdeCaja === 0) return 'No cambia';
  return `${TEXTOS_GASTO_INGRESO[donde.clase].mueve} ${formatearPesos(desdeCaja)}`;
}

/**
 * The order of the exits sets which explanation wins: a transfer gets the no-cash note even with
 * the till closed. Past the mueveElCajon check, a record not paid from the till must be cash that
 * was answered with yes.
 */
function notaDelCorte(borrador: Borrador, donde: DondeSeEscribe, monto: Pesos): LecturaDelBorrador['nota'] {
  const { efectivoNota, ligado } = TEXTOS_GASTO_INGRESO[donde.clase];
  if (esRecurrente(borrador, donde)) return null;
  if (!donde.desdeCaja && borrador.metodoPago !== 'efectivo') return { texto: NOTA_SIN_EFECTIVO };
  if (!donde.abierta) return { texto: NOTA_SIN_CAJA };
  if (!mueveElCajon(borrador, donde)) return null;
  if (!donde.desdeCaja) return { texto: efectivoNota };
  const { externo, desdeCaja } = repartir(borrador, donde, monto);
  if (externo === 0) return { texto: efectivoNota, fuerte: ligado };
  // Reached when other money covers part or all of the expense. For 800 with 500 available the
  // text names both 800 and 500; if the drawer contributes 0 it says the corte doesn't change.
  const texto =
    desdeCaja > 0
      ? `Se anota un gasto de ${formatearPesos(monto)}, pero del cajón solo salen ${formatearPesos(desdeCaja)}: el resto salió de otro dinero y no cambia el corte.`
      : `Se anota un gasto de ${formatearPesos(monto)} pagado sin tocar el cajón de hoy: el corte no cambia.`;
  return { texto, fuerte: ligado };
}

/** El borrador como lo pide la tienda. */
export function datosDelBorrador(borrador: Borrador, donde: DondeSeEscribe, ahora: Date): DatosDeRegistro {
  // Does not consult falta, so a draft that is not ready still yields data: an unreadable amount
  // is passed as 0 and an unanswered question as enEfectivoHoy false.
  const { monto, recurrente } = leerBorrador(borrador, donde);
  const { externo, fuente } = repartir(borrador, donde, monto);
  return {
    categoria: borrador.categoria,
    descripcion: borrador.descripcion,
    monto,
    tipo: recurrente ? 'recurrente' : 'unico',
    frecuencia: recurrente ? borrador.frecuencia : null,
    metodoPago: donde.desdeCaja ? 'efectivo' : borrador.metodoPago,
    enEfectivoHoy: mueveElCajon(borrador, donde),
    externo,
    fuente,
    fechaRegistro: donde.desdeCaja ? ahora : (fechaDeClaveDia(borrador.fechaRegistro) ?? ahora),
    fechaInicio: recurrente ? fechaDeClaveDia(borrador.fechaInicio) : null,
  };
}
