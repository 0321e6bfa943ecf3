/**
 * Supplies the fixed choices of the short promotion form, where `id` is the value the rules
 * compare, and `etiqueta` and `nota` are wording that can change without altering what gets
 * charged.
 */
export interface TipoPromoSimple {
  id: string;
  etiqueta: string;
  nota: string;
}

/**
 * The ids '2x1', '3x1' and '3x2' are parsed as take-and-pay pairs, so their spelling is part of
 * the rule. 'nxm' is a marker instead: its pair is built from the two numbers typed in the form.
 */
export const TIPOS_PROMO_PIEZA: readonly TipoPromoSimple[] = [
  { id: '2x1', etiqueta: '2x1', nota: 'lleva 2, paga 1' },
  { id: '3x1', etiqueta: '3x1', nota: 'lleva 3, paga 1' },
  { id: '3x2', etiqueta: '3x2', nota: 'lleva 3, paga 2' },
  { id: 'nxm', etiqueta: 'Otro', nota: '4x3, 5x4…' },
  { id: 'precio', etiqueta: 'Precio especial', nota: 'por pieza' },
  { id: 'descuento', etiqueta: 'Descuento', nota: 'en %' },
  { id: 'paquete', etiqueta: 'Paquete', nota: 'varias por un precio' },
];

/** Las notas de "regalo" y "volumen" se completan con la medida del producto. */
export const TIPOS_PROMO_GRANEL: readonly TipoPromoSimple[] = [
  { id: 'regalo', etiqueta: 'Lleva y regala', nota: 'y otro gratis' },
  { id: 'precio', etiqueta: 'Precio especial', nota: 'en una medida' },
  { id: 'descuento', etiqueta: 'Descuento', nota: 'en %' },
  { id: 'volumen', etiqueta: 'Por cantidad', nota: 'desde tantos' },
];

export const MODOS_VIGENCIA = [
  { id: 'siempre', etiqueta: 'Siempre' },
  { id: 'dias', etiqueta: 'Unos días' },
  { id: 'semana', etiqueta: 'Cada semana' },
  { id: 'mes', etiqueta: 'Un día al mes' },
  { id: 'anio', etiqueta: 'Una semana al año' },
] as const;

export const ORDINALES_SEMANA = ['primera', 'segunda', 'tercera', 'cuarta'] as const;
