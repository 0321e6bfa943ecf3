import type { MetodoPago } from './tipos/ventas.ts';

/** En el orden en que los listan pantallas y reportes. */
export const METODOS_DE_PAGO: readonly MetodoPago[] = ['efectivo', 'tarjeta', 'transferencia', 'fiado'];

export const NOMBRE_METODO_PAGO: Readonly<Record<MetodoPago, string>> = {
  efectivo: 'Efectivo',
  tarjeta: 'Tarjeta',
  transferencia: 'Transferencia',
  fiado: 'Fiado',
};

/** Como se lee en el ticket impreso, que el cliente se lleva. */
export const NOMBRE_METODO_TICKET: Readonly<Record<MetodoPago, string>> = {
  ...NOMBRE_METODO_PAGO,
  fiado: 'Fiado (queda a deber)',
};
