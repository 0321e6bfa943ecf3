import { formatearTelefono } from '../../base/contacto.ts';
import type { DocumentoTicket, ResultadoAparato } from '../../base/tipos/aparatos.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import type { ValorTienda } from '../tienda/tienda.ts';
import { crearValorVivo, useValorVivo } from '../valorVivo.ts';
import { leerAjustesAparatos } from './ajustes.ts';
import { imprimirDocumento, imprimirEnTicketera } from './imprimir.ts';
import { cajonListo, ticketeraLista } from './listos.ts';
import { abrirCajonDeDinero } from './ordenes.ts';
import { type FallaDeAparato, hayPuenteAparatos } from './puente.ts';
import { reportarSiFalla } from './reportes.ts';
import { armarTicketVenta, type DatosDelTicket } from './ticketVenta.ts';

export interface UltimoTicket {
  documento: DocumentoTicket;
  datos: DatosDelTicket;
  venta: Venta;
  /** Ya salió una vez: lo siguiente es una copia. */
  impreso: boolean;
  /** Termina cuando su primera impresión salió o falló. */
  saliendo: Promise<unknown>;
}

const ultimo = crearValorVivo<UltimoTicket | null>(() => null);

export const ultimoTicket = ultimo.ahora;
export const useUltimoTicket = (): UltimoTicket | null => useValorVivo(ultimo);

export interface FallaAlCobrar extends FallaDeAparato {
  aparato: 'cajon' | 'ticketera';
  /** La señal del cajón iba en el ticket que no salió: tampoco abrió. */
  conCajon?: boolean;
}

/** Qué hacen los aparatos después de esa venta. */
export function planAlCobrar(venta: Pick<Venta, 'pagos' | 'cambio'>, ajustes = leerAjustesAparatos()) {
  const huboEfectivo =
    venta.cambio > 0 || venta.pagos.some(({ metodo, monto }) => metodo === 'efectivo' && monto > 0);
  const tocaCajon = huboEfectivo && ajustes.cajon.alCobrar && cajonListo(ajustes);
  const imprimir = ajustes.ticketera.alCobrar && ticketeraLista(ajustes);
  const cajonEnElTicket = tocaCajon && imprimir && ajustes.cajon.via === 'ticketera';
  return { imprimir, cajonEnElTicket, cajonAparte: tocaCajon && !cajonEnElTicket };
}

/** Se marca el de esa venta, no el último: mientras salía pudo cobrarse otra. */
function sacar(ticket: UltimoTicket, imprimir: () => Promise<ResultadoAparato>): Promise<ResultadoAparato> {
  const impresion = imprimir().then((resultado) => {
    ticket.impreso ||= resultado.ok;
    return resultado;
  });
  ticket.saliendo = impresion;
  return impresion;
}

/** El cajón de una venta no deja que se le adelante el ticket de la siguiente. */
let anterior: Promise<unknown> = Promise.resolve();

/** Imprime el ticket y abre el cajón de una venta cobrada. Da lo que falló; la venta ya está hecha. */
export async function aparatosAlCobrar(
  venta: Venta,
  datos: DatosDelTicket,
  ajustes = leerAjustesAparatos(),
): Promise<FallaAlCobrar[]> {
  const documento = armarTicketVenta(venta, { ...datos, pie: ajustes.ticketera.pie });
  const ticket: UltimoTicket = { documento, datos, venta, impreso: false, saliendo: Promise.resolve() };
  ultimo.poner(ticket);
  if (!hayPuenteAparatos()) return [];

  const { imprimir, cajonAparte, cajonEnElTicket } = planAlCobrar(venta, ajustes);
  const cajon = cajonAparte ? abrirCajonDeDinero(ajustes) : null;
  const turno = Promise.all([anterior, cajon]);
  anterior = turno;
  const impresion = imprimir
    ? sacar(ticket, () => turno.then(() => imprimirDocumento(documento, { cajon: cajonEnElTicket, ajustes })))
    : null;

  const fallas: FallaAlCobrar[] = [];
  const abrio = await cajon;
  if (abrio && !abrio.ok) fallas.push({ ...abrio, aparato: 'cajon' });
  const salio = await impresion;
  if (salio && !salio.ok)
    fallas.push({ ...reportarSiFalla('ticketera')(salio), aparato: 'ticketera', conCajon: cajonEnElTicket });
  return fallas;
}

/** El de la última venta: el mismo si nunca salió, y si ya salió, una copia. */
export async function reimprimirUltimoTicket(ajustes = leerAjustesAparatos()): Promise<ResultadoAparato> {
  const ticket = ultimoTicket();
  if (!ticket) return { ok: false, codigo: 'SinTicket' };
  // A media impresión todavía no se sabe si esta será la copia.
  await ticket.saliendo;
  return ticket.impreso
    ? reimprimirVenta(ticket.venta, ticket.datos, ajustes)
    : sacar(ticket, () => imprimirEnTicketera(ticket.documento, ajustes));
}

/** Una copia de cualquier venta. */
export async function reimprimirVenta(
  venta: Venta | null | undefined,
  datos: DatosDelTicket = {},
  ajustes = leerAjustesAparatos(),
): Promise<ResultadoAparato> {
  if (!Array.isArray(venta?.lineas)) return { ok: false, codigo: 'SinTicket' };
  return imprimirEnTicketera(
    armarTicketVenta(venta, { ...datos, copia: true, pie: ajustes.ticketera.pie }),
    ajustes,
  );
}

/** Una copia de una venta de la tienda, con su negocio y a quién se le fió. */
export function imprimirCopia(venta: Venta | null, tienda: ValorTienda): Promise<ResultadoAparato> {
  const { negocio, telefono } = tienda.config.identidad;
  return reimprimirVenta(venta, {
    negocio,
    telefono: formatearTelefono(telefono),
    cliente: tienda.clientes.find(({ id }) => id === venta?.clienteId)?.nombre,
    getProducto: tienda.getProducto,
  });
}
