import { esRegistro } from '../../base/registro.ts';
import { type TicketsAbiertos, ticketsFirmes, ventanaFirme } from './apagon.ts';
import { esDeEsteRato, esDeHacePoco, type VentanaAbierta } from './decision.ts';
import {
  registroAlCargar as alCargar,
  recuperacionDeFalla as falla,
  pagina,
  reponerTickets,
} from './registro.ts';

/** Lo recuperado se entrega una sola vez: una ventana que se cierra y se vuelve a abrir empieza limpia. */
const porEntregar = new Map<'carrito' | 'espera', unknown[]>();
function alistar(tickets: TicketsAbiertos): void {
  porEntregar.clear();
  if (falla === null && !esDeHacePoco(tickets.tsTicket, Date.now())) return;
  for (const campo of ['carrito', 'espera'] as const) {
    const lista = tickets[campo];
    if (Array.isArray(lista) && lista.length > 0) porEntregar.set(campo, lista);
  }
}
alistar(alCargar);

/** Va antes de abrir la tienda: si se fue la luz, lo último que se pasó solo está en el disco. */
export async function recordarTickets(): Promise<void> {
  const tickets = await ticketsFirmes.leer();
  if (!tickets || (tickets.cambiosTicket ?? 0) <= (alCargar.cambiosTicket ?? 0)) return;
  reponerTickets(tickets);
  alistar(tickets);
}

function tomar(campo: 'carrito' | 'espera'): unknown[] | null {
  const lista = porEntregar.get(campo) ?? null;
  porEntregar.delete(campo);
  return lista;
}

/** Los renglones de todos esos tickets, sin entregarlos todavía. */
export function renglonesPorRecuperar(): { uid: string }[] {
  const enEspera = (porEntregar.get('espera') ?? []).flatMap((t) => (esRegistro(t) ? t.lineas : []));
  return [...(porEntregar.get('carrito') ?? []), ...enEspera].filter(
    (linea): linea is { uid: string } => esRegistro(linea) && typeof linea.uid === 'string',
  );
}

export const tomarCarritoRecuperado = (): unknown[] | null => tomar('carrito');
export const tomarEsperaRecuperada = (): unknown[] | null => tomar('espera');

const borradores: Record<string, unknown> = { ...falla?.borradores };

/** Lo que se había tecleado en esa ventana cuando la página se cayó, se recargó o se fue la luz. */
export function tomarBorrador(id: string): unknown {
  if (!Object.hasOwn(borradores, id)) return null;
  const borrador = borradores[id];
  delete borradores[id];
  return borrador;
}

export interface VentanaInterrumpida {
  modulo: string;
  ventana: VentanaAbierta;
}

/** La ventana donde alguien escribía cuando se fue la luz o se recargó la página; lo escrito ya la espera. */
export const interrumpidaPorApagon: Promise<VentanaInterrumpida | null> = falla
  ? Promise.resolve(null)
  : recuperarLoDelApagon();

/** Un Ctrl+R no cierra nada: quien lo apretó sigue ahí, y la ventana donde escribía también. */
const seRecargoEscribiendo = (): boolean =>
  !!alCargar.ventana &&
  esDeEsteRato(alCargar.ts, Date.now()) &&
  performance.getEntriesByType('navigation').some((carga) => 'type' in carga && carga.type === 'reload');

async function recuperarLoDelApagon(): Promise<VentanaInterrumpida | null> {
  const copia = await ventanaFirme.leer();
  if (!copia) return null;
  const nadieLaCerro = copia.pagina !== alCargar.cerrada || seRecargoEscribiendo();
  const vuelve = nadieLaCerro && esDeHacePoco(copia.ts, Date.now());
  // Desde ahora es de esta página: si también se le va la luz, vuelve otra vez; si se cierra, ya no.
  void ventanaFirme.guardar(vuelve ? { ...copia, pagina } : null);
  if (!vuelve) return null;
  Object.assign(borradores, copia.borradores);
  return copia;
}
