/*
 * Describes a ticket that was set aside and turns such tickets into screen text: how long one has
 * waited and what several add up to.
 */
import { sumarEnCentavos } from '../../../../base/dinero.ts';
import { formatearCentavos } from '../../../../base/formatos.ts';
import type { Milisegundos, Pesos } from '../../../../base/tipos/comunes.ts';

/** Un ticket apartado que no está en pantalla. */
export interface TicketPendiente {
  id: string;
  nombre: string;
  desde: Milisegundos;
  total: Pesos;
}

/** "hace 12 min", "hace 1 h 15 min". */
export function antiguedadDeEspera(desde: Milisegundos, ahora: Milisegundos = Date.now()): string {
  // Drops the seconds: 75 minutes gives "hace 1 h 15 min". A desde later than ahora gives a
  // negative number, which the next line shows as "hace un momento".
  const minutos = Math.floor((ahora - desde) / 60_000);
  if (minutos < 1) return 'hace un momento';
  return minutos < 60 ? `hace ${minutos} min` : `hace ${Math.floor(minutos / 60)} h ${minutos % 60} min`;
}

export const totalPendiente = (pendientes: readonly TicketPendiente[]): string =>
  formatearCentavos(sumarEnCentavos(pendientes.map((t) => t.total)));
