/*
 * Describes and launches one action on the open ticket, such as adding, repricing, removing or
 * parking. The raw request is normalised by inicial and then interpreted by leerTicket, whose
 * derived action decides the wording of the summary, the proposal and the closing title.
 * Objections and the actual change are delegated to porQueNoSeMueve and moverTicket, which work
 * from that same derived reading. A new action therefore needs its wording here as well as its
 * handling there.
 */
import { escribirCantidad, formatearPesos } from '../../base/formatos.ts';
import { contarCon } from '../../base/texto.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import { idDe, textoDe, unaDe } from '../../ui/compartido/guiado/lecturas.ts';
import type { FlujoGuiado, RenglonResumen } from '../../ui/compartido/guiado/tipos.ts';
import {
  type AccionDeTicket,
  cuantoDe,
  type DatosTicket,
  leerTicket,
  type TicketDerivado,
} from './leerTicket.ts';
import { moverTicket } from './moverTicket.ts';
import { porQueNoSeMueve } from './objecionesDelTicket.ts';
import { PASOS_TICKET } from './ticket.pasos.tsx';

const conRenglones = ({ renglones }: TicketDerivado): string =>
  `(${contarCon(renglones, 'renglón', 'renglones')})`;

/**
 * Builds the rows that depend on the action. Rows with nothing to show keep their place with a
 * null value, so a quantity still unanswered appears as null and not as 0.
 */
function delProducto(p: Producto, d: TicketDerivado): RenglonResumen[] {
  const { accion, linea, forma, pesos, precio, n } = d;
  if (accion === 'quitar') return [{ clave: 'accion', etiqueta: 'Se hace', valor: 'Quitarlo del ticket' }];
  if (accion === 'dejar')
    return [
      { clave: 'antes', etiqueta: 'Ahora lleva', valor: linea && escribirCantidad(linea.cantidad) },
      { clave: 'cantidad', etiqueta: 'Queda en', valor: n > 0 ? escribirCantidad(n) : null, tono: 'ok' },
    ];
  // Two separate warnings: with a list price of 15 and a cost of 10, an agreed 12 only tints the
  // price row, while 9 also fills the cost row. The null test keeps a missing price from being
  // treated as below cost.
  const bajoCosto = precio !== null && precio < p.costo;
  return [
    { clave: 'cantidad', etiqueta: 'Cantidad', valor: n > 0 ? cuantoDe(n, forma) : null },
    { clave: 'pesos', etiqueta: 'Por dinero', valor: pesos > 0 ? formatearPesos(pesos) : null },
    {
      clave: 'precio',
      etiqueta: 'Precio pactado',
      valor: precio && `${formatearPesos(precio)} c/u`,
      tono: precio !== null && precio < p.precio ? 'warn' : undefined,
    },
    {
      clave: 'ojo',
      etiqueta: 'Ojo',
      valor: bajoCosto ? `Debajo de su costo (${formatearPesos(p.costo)})` : null,
      tono: 'warn',
    },
  ];
}

function resumen(_: DatosTicket, d: TicketDerivado): RenglonResumen[] {
  const seHace = (valor: string): RenglonResumen[] => [
    { clave: 'accion', etiqueta: 'Se hace', valor, fuerte: true },
  ];
  // Whole-ticket actions are settled before the product check, because they have no product and
  // would otherwise give an empty summary.
  if (d.accion === 'esperar') return seHace(`Poner en espera el ticket ${conRenglones(d)}`);
  if (d.accion === 'vaciar') return seHace(`Vaciar el ticket ${conRenglones(d)}`);
  // The swap is mentioned only when the open ticket has lines; an empty one has nothing to park.
  if (d.accion === 'retomar')
    return seHace(`Retomar el ticket en espera${d.renglones > 0 ? '; el abierto pasa a espera' : ''}`);
  if (!d.p) return [];
  return [
    { clave: 'producto', etiqueta: 'Producto', valor: d.p.nombre, fuerte: true },
    ...delProducto(d.p, d),
  ];
}

function propuesta(_: DatosTicket, d: TicketDerivado): string {
  const { accion, p, forma, pesos, precio, n } = d;
  if (accion === 'esperar') return `poner en espera el ticket ${conRenglones(d)}`;
  if (accion === 'retomar') return 'retomar el ticket que está en espera';
  if (accion === 'vaciar') return `vaciar el ticket ${conRenglones(d)}`;
  if (!p) return '';
  // Empty when no price was agreed, so the phrases that append it need no condition of their own.
  const cadaUno = precio ? ` a ${formatearPesos(precio)} c/u` : '';
  if (accion === 'quitar') return `quitar ${p.nombre} del ticket`;
  if (accion === 'dejar') return `dejar ${p.nombre} en ${escribirCantidad(n)} en el ticket`;
  if (accion === 'precio') return `dejar ${p.nombre}${cadaUno} en este ticket`;
  // A request by money states the amount first and the resulting quantity in brackets, as in
  // $50.00 and (3); otherwise the quantity is worded with its sale form.
  return pesos > 0
    ? `agregar ${formatearPesos(pesos)} de ${p.nombre} (${escribirCantidad(n)}) al ticket`
    : `agregar ${cuantoDe(n, forma)} de ${p.nombre} al ticket${cadaUno}`;
}

/**
 * Lists only the actions on the whole ticket. The others find no entry, and hecho falls back to
 * the product name, or to an empty text without one.
 */
const HECHO: Partial<Record<AccionDeTicket, string>> = {
  esperar: 'Ticket en espera',
  retomar: 'Ticket retomado',
  vaciar: 'Ticket vacío',
};

/** Prepara el ticket abierto; cobrarlo es de la caja. */
export const FLUJO_TICKET: FlujoGuiado<DatosTicket, TicketDerivado> = {
  id: 'ticket',
  titulo: 'El ticket',
  rapido: true,
  exito: 'Ticket listo',
  pasos: PASOS_TICKET,
  // Numbers stay as text so the fields can edit them, and flags count only when literally true, so
  // an absent or odd value never triggers removing or emptying.
  inicial: ({ productoId, cantidad, precio, pesos, forma, exacta, quitar, vaciar, espera }) => ({
    productoId: idDe(productoId),
    cantidad: textoDe(cantidad),
    precio: textoDe(precio),
    pesos: textoDe(pesos),
    forma: textoDe(forma),
    exacta: exacta === true,
    quitar: quitar === true,
    vaciar: vaciar === true,
    espera: unaDe(espera, ['poner', 'retomar']),
  }),
  derivar: leerTicket,
  resumen,
  objecion: porQueNoSeMueve,
  ejecutar: (tienda, _, d) => moverTicket(tienda, d),
  hecho: (_, { accion, p }) => HECHO[accion] ?? p?.nombre ?? '',
  propuesta,
};
