import type { MetodoPago } from './tipos/ventas.ts';

/** En el orden en que los listan pantallas y reportes. */
export const NOMBRE_METODO_PAGO: Readonly<Record<MetodoPago, string>> = {
  efectivo: 'Efectivo',
  tarjeta: 'Tarjeta',
  transferencia: 'Transferencia',
  fiado: 'Fiado',
};

export const METODOS_DE_PAGO = Object.keys(NOMBRE_METODO_PAGO) as readonly MetodoPago[];

/** Como se lee en el ticket impreso, que el cliente se lleva. */
export const NOMBRE_METODO_TICKET: Readonly<Record<MetodoPago, string>> = {
  ...NOMBRE_METODO_PAGO,
  fiado: 'Fiado (queda a deber)',
};
