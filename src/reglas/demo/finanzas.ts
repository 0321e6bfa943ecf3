/*
 * Builds fixed lists of recurring expenses and income whose start dates depend on the given
 * moment. The inner recurrente fills in the fields the entries share and counts the start month
 * back from hoy, so the entries look a few months old on whatever day they are made. The same
 * shape serves both lists.
 */
import { diaLocal } from '../../base/fechas.ts';
import type { Frecuencia, Gasto, Ingreso } from '../../base/tipos/caja.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';

export interface FinanzasDemo {
  gastos: Gasto[];
  ingresos: Ingreso[];
}

/** Lo que la tienda de demostración paga y recibe cada mes o cada semana. */
export function finanzasDemo(ahora: Date | number): FinanzasDemo {
  const hoy = new Date(ahora);
  const recurrente = (
    id: string,
    categoria: string,
    descripcion: string,
    monto: Pesos,
    [mesesAtras, dia]: [number, number],
    metodoPago: 'transferencia' | 'efectivo' = 'transferencia',
    frecuencia: Frecuencia = 'mensual',
  ): Gasto => {
    // In January 2026 the month is 0, and 0 - 4 rolls back to September 2025. The day comes from
    // the entry, not from today, so running on the 31st doesn't spill into another month as long
    // as entries use days that each month has.
    const inicio = diaLocal(hoy.getFullYear(), hoy.getMonth() - mesesAtras, dia);
    return {
      id,
      categoria,
      descripcion,
      monto,
      tipo: 'recurrente',
      frecuencia,
      metodoPago,
      fechaRegistro: inicio,
      fechaInicio: inicio,
      activo: true,
      pausas: [],
      movCajaId: null,
    };
  };
  return {
    gastos: [
      recurrente('g_renta', 'Renta', 'Local de la tienda', 4500, [4, 1]),
      recurrente('g_luz', 'Luz', 'CFE, recibo bimestral prorrateado', 620, [4, 10]),
      recurrente('g_agua', 'Agua', 'Recibo del agua del local', 180, [4, 15]),
      recurrente('g_internet', 'Otro', 'Internet y teléfono', 399, [4, 5]),
      recurrente('g_gas', 'Gas', 'Tanque de gas para el refrigerador de exhibición', 520, [4, 20]),
      recurrente(
        'g_ayudante',
        'Sueldos',
        'Sueldo de Toño, ayudante de los sábados',
        450,
        [4, 6],
        'efectivo',
        'semanal',
      ),
    ],
    ingresos: [
      recurrente(
        'i_espacio',
        'Renta de espacio',
        'Máquina de chicles en la entrada',
        300,
        [4, 1],
        'efectivo',
      ),
      recurrente('i_anuncio', 'Renta de espacio', 'Anuncio de la panadería en la fachada', 250, [3, 1]),
    ],
  };
}
