/** `porPieza`: el mostrador no las aplica a lo que se pesa o se mide. */
export const OPCIONES_DE_PROMOCION = [
  { id: '2x1', titulo: '2x1', detalle: 'Llévate dos, paga una', porPieza: true },
  { id: '3x2', titulo: '3x2', detalle: 'Llévate tres, paga dos', porPieza: true },
  { id: 'precio', titulo: 'Precio especial', detalle: 'Un precio fijo por pieza' },
  { id: 'descuento', titulo: 'Descuento', detalle: 'Un porcentaje menos' },
  { id: 'paquete', titulo: 'N por un precio', detalle: '3 piezas por $50', porPieza: true },
  { id: 'quitar', titulo: 'Quitar la promoción', detalle: 'Volver al precio normal' },
] as const;

export type TipoDePromocion = (typeof OPCIONES_DE_PROMOCION)[number]['id'];

/** `dicho`: como se agrega a su etiqueta. */
export const OPCIONES_DE_VIGENCIA = [
  { id: 'siempre', titulo: 'Hasta que yo la quite', dicho: '' },
  { id: 'hoy', titulo: 'Solo hoy', dicho: ' solo hoy' },
  { id: 'finde', titulo: 'Este fin de semana', dicho: ' este fin de semana' },
  { id: 'semana', titulo: 'Esta semana', dicho: ' esta semana' },
] as const;

export type VigenciaDePromocion = (typeof OPCIONES_DE_VIGENCIA)[number]['id'];
