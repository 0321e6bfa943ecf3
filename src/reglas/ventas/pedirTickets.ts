/*
 * Decides whether a change of tickets is allowed and, if so, hands it to the matching function of
 * `tickets.ts`. Each request answers with the resulting state or with a reason to show, so a
 * refusal carries no state to apply. An ongoing charge blocks all of them, and those that may add
 * to the waiting tickets also check the limit.
 */
import { MAX_EN_ESPERA } from '../../base/mostrador.ts';
import type { EstadoTickets } from '../../base/tipos/ventas.ts';
import {
  cambiarTicketEnPantalla,
  desecharTicket,
  enfocarTicket,
  guardarTicketEnEspera,
  type MomentoDeTicket,
  mostrarTicket,
  sacarTicketDePantalla,
  sumarTicketAPantalla,
  ticketsSoloEnEspera,
} from './tickets.ts';

/** Lo que el mostrador sabe al pedir un cambio de tickets. */
export interface PeticionDeTickets extends MomentoDeTicket {
  /** Hay un cobro a medias: los tickets no se mueven. */
  cobrando: boolean;
}

/**
 * `ok` must be checked first: `estado` exists only on success and `motivo` only on refusal.
 */
export type RespuestaDeTickets = { ok: true; estado: EstadoTickets } | { ok: false; motivo: string };

const listo = (estado: EstadoTickets): RespuestaDeTickets => ({ ok: true, estado });
const no = (motivo: string): RespuestaDeTickets => ({ ok: false, motivo });
const terminaAntesDe = (que: string) => no(`Termina el cobro antes de ${que}.`);
const YA_NO_CABEN = no(`Ya hay ${MAX_EN_ESPERA} tickets en espera. Retoma o descarta uno primero.`);

/**
 * Counts what `ticketsSoloEnEspera` returns, not all of `estado.espera`; reaching the limit
 * already counts as full.
 */
const esperaLlena = (estado: EstadoTickets): boolean => ticketsSoloEnEspera(estado).length >= MAX_EN_ESPERA;

/**
 * The lines of the current ticket are in `estado.lineas` and those of the others in `espera`. An
 * unknown id counts as empty.
 */
const llevaAlgo = (estado: EstadoTickets, id: string): boolean =>
  (id === estado.ticket.id ? estado.lineas : (estado.espera.find((t) => t.id === id)?.lineas ?? [])).length >
  0;

export function pedirEspera(estado: EstadoTickets, peticion: PeticionDeTickets): RespuestaDeTickets {
  // Checked before the charge, so an empty ticket gets this reason even in the middle of one.
  if (estado.lineas.length === 0) return no('El ticket está vacío: no hay nada que poner en espera.');
  if (peticion.cobrando) return terminaAntesDe('poner el ticket en espera');
  return esperaLlena(estado) ? YA_NO_CABEN : listo(guardarTicketEnEspera(estado, peticion));
}

/** Sin id se retoma el que más lleva esperando. */
export function pedirRetomar(
  estado: EstadoTickets,
  id: string | null,
  peticion: PeticionDeTickets,
): RespuestaDeTickets {
  // Without an id it takes the first of those only waiting; with one it searches all of `espera`.
  const cual = id === null ? ticketsSoloEnEspera(estado)[0] : estado.espera.find((t) => t.id === id);
  if (!cual) return no('No hay ningún ticket en espera.');
  return peticion.cobrando
    ? terminaAntesDe('cambiar de ticket')
    : listo(mostrarTicket(estado, cual.id, peticion));
}

export const pedirSeleccionar = (
  estado: EstadoTickets,
  id: string,
  peticion: PeticionDeTickets,
): RespuestaDeTickets =>
  peticion.cobrando ? terminaAntesDe('cambiar de ticket') : listo(enfocarTicket(estado, id, peticion));

export const pedirOtroTicket = (
  estado: EstadoTickets,
  idEnEspera: string | null,
  peticion: PeticionDeTickets,
): RespuestaDeTickets =>
  peticion.cobrando
    ? terminaAntesDe('abrir otro ticket')
    : listo(sumarTicketAPantalla(estado, idEnEspera, peticion));

export function pedirReemplazar(
  estado: EstadoTickets,
  idEnPantalla: string,
  idEnEspera: string | null,
  peticion: PeticionDeTickets,
): RespuestaDeTickets {
  if (peticion.cobrando) return terminaAntesDe('cambiar de ticket');
  // The limit matters only when no waiting ticket is named and the one on screen has lines.
  if (idEnEspera === null && llevaAlgo(estado, idEnPantalla) && esperaLlena(estado)) return YA_NO_CABEN;
  return listo(cambiarTicketEnPantalla(estado, idEnPantalla, idEnEspera, peticion));
}

export function pedirOcultar(
  estado: EstadoTickets,
  id: string,
  peticion: PeticionDeTickets,
): RespuestaDeTickets {
  if (peticion.cobrando) return terminaAntesDe('ocultar el ticket');
  // An empty ticket can be hidden even when the waiting list is full.
  if (llevaAlgo(estado, id) && esperaLlena(estado)) return YA_NO_CABEN;
  return listo(sacarTicketDePantalla(estado, id, peticion));
}

/**
 * Only a charge prevents this; the waiting limit plays no part.
 */
export const pedirTirar = (
  estado: EstadoTickets,
  id: string,
  peticion: PeticionDeTickets,
): RespuestaDeTickets =>
  peticion.cobrando ? terminaAntesDe('borrar un ticket') : listo(desecharTicket(estado, id, peticion));
