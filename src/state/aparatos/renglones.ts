import type { RenglonTicket } from '../../base/tipos/aparatos.ts';

/** Los renglones de un ticket, para escribir cada documento como se va a leer. */

export const titulo = (texto: string): RenglonTicket => ({ t: 'titulo', texto });
export const centro = (texto: string): RenglonTicket => ({ t: 'centro', texto });
export const texto = (texto: string): RenglonTicket => ({ t: 'texto', texto });
export const par = (izq: string, der: string): RenglonTicket => ({ t: 'par', izq, der });
export const total = (izq: string, der: string): RenglonTicket => ({ t: 'total', izq, der });
export const item = (nombre: string, detalle: string, importe: string): RenglonTicket => ({
  t: 'item',
  nombre,
  detalle,
  importe,
});
export const REGLA: RenglonTicket = { t: 'regla' };
export const ESPACIO: RenglonTicket = { t: 'espacio' };

export const si = (condicion: unknown, ...renglones: RenglonTicket[]): RenglonTicket[] =>
  condicion ? renglones : [];

/** Lo guardado puede venir de otra versión, sin fecha o con una que no lo es. */
export function fechaValida(valor: unknown, siFalta: Date): Date {
  const fecha = new Date((valor ?? Number.NaN) as Date);
  return Number.isNaN(fecha.getTime()) ? siFalta : fecha;
}
