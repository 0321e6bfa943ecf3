import { aMilesimas } from '../../base/dinero.ts';
import { MAX_EN_ESPERA } from '../../base/mostrador.ts';
import { esRegistro } from '../../base/registro.ts';
import { contarCon } from '../../base/texto.ts';
import type { Milisegundos } from '../../base/tipos/comunes.ts';
import type { EstadoTickets, LineaTicket, TicketEnEspera, Venta } from '../../base/tipos/ventas.ts';
import type { BuscarProducto } from '../promociones/promocion.ts';
import { idDeVenta } from './ticket.ts';
import { numeroTicketLibre } from './tickets.ts';

const listaDe = (valor: unknown): Record<string, unknown>[] =>
  Array.isArray(valor) ? valor.filter(esRegistro) : [];

const positivo = (valor: unknown): number | null =>
  typeof valor === 'number' && Number.isFinite(valor) && valor > 0 ? valor : null;

interface DatosDeTienda {
  buscar: BuscarProducto;
  hayVenta: (id: string) => boolean;
  ahora: Milisegundos;
  nuevoId: (prefijo: string) => string;
}

/**
 * Deja pasar solo los renglones que la tienda todavía puede surtir, sumando los de todos los tickets. De un
 * ticket que ya se cobró no vuelve ninguno.
 */
function revisarLineas({ buscar, hayVenta }: DatosDeTienda): (lineas: unknown) => LineaTicket[] {
  const llevan = new Map<string, number>();
  return (guardadas) => {
    const lineas = listaDe(guardadas);
    if (lineas.some(({ uid }) => typeof uid === 'string' && hayVenta(idDeVenta([{ uid }])))) return [];
    return lineas.flatMap((linea) => {
      const { uid, productoId } = linea;
      const producto = typeof productoId === 'string' ? buscar(productoId) : null;
      const cantidad = positivo(linea.cantidad);
      if (typeof uid !== 'string' || !producto || !cantidad) return [];
      const total = (llevan.get(producto.id) ?? 0) + aMilesimas(cantidad);
      if (total > aMilesimas(producto.stock)) return [];
      llevan.set(producto.id, total);
      return [{ precioManual: null, montoFijo: null, ...linea } as LineaTicket];
    });
  };
}

/** Los tickets de antes de que se cerrara la ventana, con lo que todavía vale. */
export function recuperarTickets(
  guardado: { carrito?: unknown; espera?: unknown },
  tienda: DatosDeTienda,
): EstadoTickets {
  const { ahora, nuevoId } = tienda;
  const revisar = revisarLineas(tienda);
  const lineas = revisar(guardado.carrito);
  const espera = listaDe(guardado.espera)
    .map(
      (t, i): TicketEnEspera => ({
        id: typeof t.id === 'string' ? t.id : nuevoId('esp'),
        n: positivo(t.n) ?? i + 2,
        desde: positivo(t.desde) ?? ahora,
        lineas: revisar(t.lineas),
      }),
    )
    .filter((t) => t.lineas.length > 0)
    .slice(0, MAX_EN_ESPERA);
  const ticket = { id: nuevoId('tk'), n: numeroTicketLibre(espera) };
  return { ticket, lineas, espera, pantalla: [ticket.id] };
}

/**
 * Su venta pudo llegar de la nube cuando el ticket ya había vuelto: se van los renglones que volvieron con él, y lo que
 * se agregó después se queda. Si ninguno se había cobrado, el mismo estado.
 */
export function quitarCobrados(
  estado: EstadoTickets,
  volvieron: ReadonlySet<string>,
  ventas: readonly Pick<Venta, 'id'>[],
): EstadoTickets {
  const volvio = ({ uid }: LineaTicket) => volvieron.has(uid);
  const lineas = [estado, ...estado.espera].flatMap((ticket) => ticket.lineas);
  const posibles = new Set(lineas.filter(volvio).map((linea) => idDeVenta([linea])));
  const cobradas = new Set(
    posibles.size > 0 ? ventas.filter(({ id }) => posibles.has(id)).map(({ id }) => id) : [],
  );
  if (cobradas.size === 0) return estado;
  const quedan = (suyas: LineaTicket[]) =>
    suyas.some((linea) => cobradas.has(idDeVenta([linea]))) ? suyas.filter((linea) => !volvio(linea)) : suyas;
  const espera = estado.espera
    .map((ticket) => ({ ...ticket, lineas: quedan(ticket.lineas) }))
    .filter((ticket) => ticket.lineas.length > 0);
  const siguen = new Set([estado.ticket, ...espera].map(({ id }) => id));
  const pantalla = estado.pantalla.filter((id) => siguen.has(id));
  return { ...estado, lineas: quedan(estado.lineas), espera, pantalla };
}

/** Lo que se le dice a quien cobra de lo recuperado; null si no volvió nada. */
export function textoDeRecuperado({
  lineas,
  espera,
}: Pick<EstadoTickets, 'lineas' | 'espera'>): string | null {
  const partes: string[] = [];
  if (lineas.length > 0)
    partes.push(`el ticket que estaba abierto (${contarCon(lineas.length, 'producto')})`);
  if (espera.length > 0) partes.push(`${espera.length} en espera`);
  return partes.length > 0
    ? `Recuperé ${partes.join(' y ')} de antes de que se cerrara Tarvi. Revísalo antes de cobrar.`
    : null;
}
