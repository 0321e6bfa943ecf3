/*
 * Holds the fixed choices for recording expenses and income: categories, payment methods and how
 * often something repeats.
 */
import type { Frecuencia } from '../../base/tipos/caja.ts';

export const CATEGORIAS_GASTO: readonly string[] = [
  'Renta',
  'Luz',
  'Agua',
  'Gas',
  'Insumos de limpieza',
  'Transporte/Flete',
  'Mantenimiento',
  'Sueldos',
  'Otro',
];

export const CATEGORIAS_INGRESO: readonly string[] = [
  'Renta de espacio',
  'Reembolso de proveedor',
  'Aportación del dueño',
  'Venta de activo (ej. refrigerador viejo)',
  'Otro',
];

/**
 * armarRegistro compares against the value 'efectivo' before moving the drawer, so changing it
 * here alone would stop those movements. `as const` keeps each value as a literal type.
 */
export const METODOS_GASTO = [
  { value: 'efectivo', label: 'Efectivo (del cajón)' },
  { value: 'transferencia', label: 'Transferencia' },
  { value: 'otro', label: 'Otro' },
] as const;

/** La mensual va por el calendario, no por días contados. */
export const FRECUENCIAS: readonly { value: Frecuencia; label: string; dias?: number }[] = [
  { value: 'semanal', label: 'Cada semana', dias: 7 },
  { value: 'quincenal', label: 'Cada quincena (15 días)', dias: 15 },
  { value: 'mensual', label: 'Cada mes' },
];
