/*
 * Builds a single list of what happened today from sessions, cortes, the open caja, cash movements
 * and access events. Each source is filtered by date and turned into the same kind of entry, and
 * the sort comes last, once all are in. Since some facts are recorded in two sources, one of the
 * two is skipped so that nothing is told twice.
 */
import { aMedianoche, sumarDias } from '../../base/fechas.ts';
import type { TipoEventoAcceso } from '../../base/tipos/accesos.ts';
import type { Corte, EstadoCaja, MovimientoCaja } from '../../base/tipos/caja.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import type { DatosTienda } from '../../base/tipos/tienda.ts';
import { TEXTOS_DE_EVENTO_DE_ACCESO } from './accesos.datos.ts';

export interface SucesoDeHoy {
  hora: Date;
  /**
   * 'entrada' and 'salida' serve both sessions and cash movements, so they can't be told apart by
   * tipo alone. The "seg-" prefix keeps access events separate from both.
   */
  tipo: 'abrio' | 'corte' | MovimientoCaja['tipo'] | `seg-${TipoEventoAcceso}`;
  quien: string;
  texto: string;
  monto?: Pesos;
  detalle?: string;
  corte?: Corte;
}

export type DatosDeHoy = Pick<DatosTienda, 'sesiones' | 'cortes' | 'movsCaja' | 'eventosAcceso' | 'caja'>;

/** La caja sigue abierta y su apertura no está contada en ningún corte. */
export const aperturaSinCorte = (caja: EstadoCaja, cortes: readonly Corte[]): Date | null =>
  caja.abierta && caja.desde && !cortes.some((c) => c.desde?.getTime() === caja.desde?.getTime())
    ? caja.desde
    : null;

/** Lo que el equipo ha hecho hoy, lo más nuevo primero. */
export function lineaDeHoy(datos: DatosDeHoy, ahora: Date): SucesoDeHoy[] {
  const hoy = aMedianoche(ahora);
  const manana = sumarDias(hoy, 1);
  // Midnight today is included and midnight tomorrow is not, so a moment belongs to one day only.
  const esHoy = (fecha: Date | null | undefined): fecha is Date => !!fecha && fecha >= hoy && fecha < manana;
  const sucesos: SucesoDeHoy[] = [];
  // Shared by cortes and the open caja, as both carry empleado and fondo.
  const apertura = (hora: Date, { empleado, fondo }: Pick<EstadoCaja, 'empleado' | 'fondo'>) =>
    sucesos.push({
      hora,
      tipo: 'abrio',
      quien: empleado ?? '',
      texto: 'abrió la caja',
      monto: fondo,
      detalle: 'de fondo',
    });

  // Entry and exit are checked separately: a session begun yesterday and closed today adds only
  // its exit.
  for (const { entrada, salida, nombre, modo, motivoSalida } of datos.sesiones) {
    if (esHoy(entrada)) {
      const texto = `entró al sistema${modo === 'sin conexión' ? ' (sin internet)' : ''}`;
      sucesos.push({ hora: entrada, tipo: 'entrada', quien: nombre, texto });
    }
    if (esHoy(salida)) {
      const texto = motivoSalida?.toLowerCase() || 'cerró sesión';
      sucesos.push({ hora: salida, tipo: 'salida', quien: nombre, texto });
    }
  }
  for (const corte of datos.cortes) {
    if (esHoy(corte.desde)) apertura(corte.desde, corte);
    if (esHoy(corte.hasta)) {
      // The closer signs the corte; if no name was saved, whoever opened it does. The opening
      // above always goes to the opener.
      const quien = corte.cerroNombre || corte.empleado || '';
      const monto = corte.diferencia ?? 0;
      sucesos.push({ hora: corte.hasta, tipo: 'corte', quien, texto: 'hizo el corte', monto, corte });
    }
  }
  // Adds the current shift only if no corte has the same start. Otherwise the loop above has
  // already shown that opening.
  const abierta = aperturaSinCorte(datos.caja, datos.cortes);
  if (esHoy(abierta)) apertura(abierta, datos.caja);

  for (const mov of datos.movsCaja) {
    // Abonos are dropped before `textoDeMovimiento`, which would describe them as money put in.
    if (mov.tipo === 'abono' || !esHoy(mov.hora)) continue;
    const { hora, tipo, monto, motivo } = mov;
    const quien = mov.empleado ?? '';
    const texto = textoDeMovimiento(mov);
    sucesos.push(
      tipo === 'apertura'
        ? { hora, tipo, quien, texto }
        : { hora, tipo, quien, texto, monto, detalle: motivo },
    );
  }
  for (const { tipo, hora, nombre, detalle } of datos.eventosAcceso) {
    // Entries already came from the sessions. An event with no text of its own shows its tipo.
    if (tipo === 'entrada' || !esHoy(hora)) continue;
    const texto = TEXTOS_DE_EVENTO_DE_ACCESO[tipo] ?? tipo;
    sucesos.push({ hora, tipo: `seg-${tipo}`, quien: nombre || 'Alguien', texto, detalle });
  }
  // The sort is stable, so events at the same instant keep the order in which they were added.
  return sucesos.sort((a, b) => b.hora.getTime() - a.hora.getTime());
}

export function textoDeMovimiento({ tipo, clase }: Pick<MovimientoCaja, 'tipo' | 'clase'>): string {
  if (tipo === 'apertura') {
    if (clase === 'otro_fondo') return 'abrió la caja sin ver que ya estaba abierta';
    return clase === 'corte' ? 'abrió el cajón para contar el corte' : 'abrió el cajón sin venta';
  }
  return tipo === 'salida' ? 'sacó dinero del cajón' : 'metió dinero al cajón';
}
