import type { Milisegundos } from '../../base/tipos/comunes.ts';
import type { EstadoTickets, TicketEnEspera } from '../../base/tipos/ventas.ts';

/** Lo que una operación necesita de fuera: la hora y el id del ticket que quizá abra. */
export interface MomentoDeTicket {
  ahora: Milisegundos;
  idNuevo: string;
}

/** El número más bajo que ningún ticket en espera usa. */
export function numeroTicketLibre(espera: readonly { n: number }[]): number {
  const usados = new Set(espera.map((t) => t.n));
  let n = 1;
  while (usados.has(n)) n++;
  return n;
}

/** Los apartados de verdad: con renglones y fuera de la pantalla. Son los que tienen límite. */
export const ticketsSoloEnEspera = ({
  espera,
  pantalla,
}: Pick<EstadoTickets, 'espera' | 'pantalla'>): TicketEnEspera[] =>
  espera.filter((t) => t.lineas.length > 0 && !pantalla.includes(t.id));

/** Sin tickets vacíos fuera de la pantalla; el único que queda vuelve a ser el 1. */
export function depurarTickets(estado: EstadoTickets): EstadoTickets {
  const espera = estado.espera.filter((t) => t.lineas.length > 0 || estado.pantalla.includes(t.id));
  const solo = espera.length === 0 && estado.pantalla.length === 1;
  return { ...estado, espera, ticket: solo ? { ...estado.ticket, n: 1 } : estado.ticket };
}

const apartarActual = ({ ticket, lineas }: EstadoTickets, desde: Milisegundos): TicketEnEspera => ({
  ...ticket,
  desde,
  lineas,
});

/** Un ticket en espera pasa a ser el actual, y el actual se va al final de la espera. */
export function traerTicketDeEspera(
  estado: EstadoTickets,
  id: string,
  pantalla: readonly string[],
  { ahora }: Pick<MomentoDeTicket, 'ahora'>,
): EstadoTickets {
  const traido = estado.espera.find((t) => t.id === id);
  if (!traido) return estado;
  const espera = estado.espera.filter((t) => t.id !== id);
  return depurarTickets({
    ticket: { id, n: traido.n },
    lineas: traido.lineas,
    espera: [...espera, apartarActual(estado, ahora)],
    pantalla,
  });
}

/** Abre un ticket vacío; el actual se queda en espera si lleva algo o sigue en pantalla. */
export function abrirTicketNuevo(
  estado: EstadoTickets,
  pantalla: readonly string[],
  { ahora, idNuevo }: MomentoDeTicket,
): EstadoTickets {
  const { espera } = depurarTickets({
    ...estado,
    espera: [...estado.espera, apartarActual(estado, ahora)],
    pantalla,
  });
  return depurarTickets({
    ticket: { id: idNuevo, n: numeroTicketLibre(espera) },
    lineas: [],
    espera,
    pantalla,
  });
}

/** Pasa a ser el actual un ticket que ya se ve; cualquier otro id no cambia nada. */
export const enfocarTicket = (
  estado: EstadoTickets,
  id: string,
  momento: Pick<MomentoDeTicket, 'ahora'>,
): EstadoTickets =>
  id !== estado.ticket.id && estado.pantalla.includes(id)
    ? traerTicketDeEspera(estado, id, estado.pantalla, momento)
    : estado;

/** Trae el ticket en espera, o abre uno nuevo si no se dice cuál. `enPantalla` recibe su id. */
const traerOAbrir = (
  estado: EstadoTickets,
  idEnEspera: string | null,
  enPantalla: (id: string) => string[],
  momento: MomentoDeTicket,
): EstadoTickets =>
  idEnEspera === null
    ? abrirTicketNuevo(estado, enPantalla(momento.idNuevo), momento)
    : traerTicketDeEspera(estado, idEnEspera, enPantalla(idEnEspera), momento);

/** Muestra un segundo ticket junto al actual. */
export const sumarTicketAPantalla = (
  estado: EstadoTickets,
  idEnEspera: string | null,
  momento: MomentoDeTicket,
): EstadoTickets =>
  estado.pantalla.length === 1
    ? traerOAbrir(estado, idEnEspera, (id) => [...estado.pantalla, id], momento)
    : estado;

/** Pone otro ticket en el lugar de uno en pantalla, que se queda en espera. */
export function cambiarTicketEnPantalla(
  estado: EstadoTickets,
  idEnPantalla: string,
  idEnEspera: string | null,
  momento: MomentoDeTicket,
): EstadoTickets {
  const { pantalla } = estado;
  if (!pantalla.includes(idEnPantalla)) return estado;
  if (idEnEspera !== null && pantalla.includes(idEnEspera)) return enfocarTicket(estado, idEnEspera, momento);
  const enSuLugar = (id: string) => pantalla.map((p) => (p === idEnPantalla ? id : p));
  return traerOAbrir(estado, idEnEspera, enSuLugar, momento);
}

/** Quita de la vista uno de los dos tickets; sigue en espera si lleva algo. */
export function sacarTicketDePantalla(
  estado: EstadoTickets,
  id: string,
  momento: Pick<MomentoDeTicket, 'ahora'>,
): EstadoTickets {
  const otro = estado.pantalla.find((p) => p !== id);
  if (!otro || !estado.pantalla.includes(id)) return estado;
  return id === estado.ticket.id
    ? traerTicketDeEspera(estado, otro, [otro], momento)
    : depurarTickets({ ...estado, pantalla: [otro] });
}

/** Vacía el actual (si hay otro en pantalla, sigue ese) o borra uno en espera. */
export function desecharTicket(
  estado: EstadoTickets,
  id: string,
  momento: Pick<MomentoDeTicket, 'ahora'>,
): EstadoTickets {
  if (id === estado.ticket.id) {
    const vacio = { ...estado, lineas: [] };
    return estado.pantalla.length > 1 ? sacarTicketDePantalla(vacio, id, momento) : depurarTickets(vacio);
  }
  if (!estado.espera.some((t) => t.id === id)) return estado;
  return depurarTickets({
    ...estado,
    espera: estado.espera.filter((t) => t.id !== id),
    pantalla: estado.pantalla.filter((p) => p !== id),
  });
}

/** Aparta el actual: sigue el otro en pantalla o, si no hay, uno nuevo. */
export const guardarTicketEnEspera = (estado: EstadoTickets, momento: MomentoDeTicket): EstadoTickets =>
  estado.pantalla.length > 1
    ? sacarTicketDePantalla(estado, estado.ticket.id, momento)
    : abrirTicketNuevo(estado, [momento.idNuevo], momento);

/** Enfoca un ticket que ya se ve, o pone uno en espera en el lugar del actual. */
export const mostrarTicket = (estado: EstadoTickets, id: string, momento: MomentoDeTicket): EstadoTickets =>
  cambiarTicketEnPantalla(estado, estado.ticket.id, id, momento);
