/** Nadie lee lo que acaba de cambiar y le contesta en menos. */
export const LEER_MS = 150;

/** Cuándo cambió lo que hace Enter. */
let cambio = Number.NEGATIVE_INFINITY;
/** El lugar donde lo que llegó dejó el cursor: quien ya lo movió sabe lo que aprieta. */
let cursor: Element | null = null;
/** Desde entonces ya se apretó otra tecla: quien escribe sabe a qué le da Enter. */
let siguio = false;
let anterior = Number.NEGATIVE_INFINITY;
let ultimo = Number.NEGATIVE_INFINITY;

/** Enter ya hace otra cosa desde que se ve o, si la persona sabe qué sigue, desde que apretó la tecla que lo cambió. */
export function cambiarEnter(desde: number = performance.now(), donde: Element | null = null): void {
  cambio = desde;
  cursor = donde;
  siguio = false;
}

/** Quien pasó un código ya sabe a qué le da Enter. */
export function yaSiguio(): void {
  siguio = true;
}

/** Cuenta la hora en que se apretó: una computadora ocupada entrega tarde lo que ya traía. */
export const esDeAntes = ({ timeStamp }: Pick<Event, 'timeStamp'>, leer: number = LEER_MS): boolean =>
  timeStamp - cambio < leer;

/** Lo que pasó entre los dos últimos: quien da uno tras otro viene contestando o se impacienta. */
export const entreEnters = (): number => ultimo - anterior;

const escribeRenglones = (lugar: EventTarget | null): boolean =>
  lugar instanceof HTMLTextAreaElement || (lugar instanceof HTMLElement && lugar.isContentEditable);

/** El que se sostiene, y el que se dio sin ver lo que acaba de llegar. */
export function esEnterDeMas(evento: KeyboardEvent): boolean {
  if (evento.key !== 'Enter') {
    siguio = true;
    return false;
  }
  if (evento.repeat) return !escribeRenglones(evento.target);
  [anterior, ultimo] = [ultimo, evento.timeStamp];
  const loMovio = cursor !== null && cursor !== document.activeElement;
  if (siguio || loMovio || !esDeAntes(evento)) return false;
  // Ni el que le sigue pegado.
  cambio = Math.max(cambio, evento.timeStamp);
  return true;
}
