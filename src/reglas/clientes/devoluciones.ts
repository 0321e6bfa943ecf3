/*
 * Turns the form of a return into a plan of what moves in the shop, and that plan into the record
 * to keep. planDevolucion gets the amounts once and joins three partial plans: goods, exchange and
 * money. Just before saving, problemaAlDevolver compares the plan with today's data, and
 * armarDevolucion builds the record; one left in review is closed later by
 * resolverDevolucionRegistro. These functions return new values or a message and leave applying
 * them to the caller. Names ending in C hold centavos, turned into pesos on the way out.
 */
import { aCentavos, aPesos, redondearCantidad } from '../../base/dinero.ts';
import { formatearCantidad, formatearCentavos, formatearPesos } from '../../base/formatos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Milisegundos, Pesos } from '../../base/tipos/comunes.ts';
import type { Devolucion, DevolucionDeTicket, PlanDevolucion } from '../../base/tipos/devoluciones.ts';
import type { RenglonResumen } from '../../base/tipos/ventas.ts';
import { unidadBaseProducto } from '../productos/unidades.ts';
import { renglon } from '../ventas/resumen.ts';
import { FALTA_ABRIR_LA_CAJA, TICKET_PERDONADO } from './devoluciones.datos.ts';
import {
  cambioDeUnidad,
  type DatosDevolucion,
  lineaDevuelta,
  type MontosDevolucion,
  montosDevolucion,
} from './montosDevolucion.ts';

/** Lo que pasa en la tienda con una devolución y el registro que queda. */

type Texto = PlanDevolucion['textos'][number];

/**
 * The second wording hides a figure. The merma loss uses it to leave out what the goods cost; null
 * means there is no alternative wording.
 */
const texto = (t: string, tapado: string | null = null): Texto => ({ t, tapado });

/** Lo devuelto, aunque el producto ya no esté en el catálogo. */
function loDevuelto({ prod, origen }: DatosDevolucion) {
  // Today's catalogue wins over the ticket line, and fixed values cover a return with neither.
  // Stock comes from the catalogue alone, so a missing product counts as 0.
  const linea = lineaDevuelta(origen);
  return {
    id: prod?.id ?? linea?.productoId ?? '',
    nombre: prod?.nombre ?? linea?.nombre ?? '',
    categoria: prod?.categoria ?? linea?.categoria ?? null,
    unidad: (prod?.unidad ?? linea?.unidad ?? 'pieza') as Producto['unidad'],
    stock: prod?.stock ?? 0,
  };
}

/**
 * Shared by merma decided at once and merma decided after review, so both carry the same wording.
 */
const motivoDeMerma = (motivo: string): string => `Devolución del cliente: ${motivo}`;

export function planDevolucion(datos: DatosDevolucion): PlanDevolucion {
  const montos = montosDevolucion(datos);
  const mercancia = planDeLaMercancia(datos, montos);
  const cambio = planDelCambio(datos, montos);
  const dinero = planDelDinero(datos, montos);
  // A refund lowers sales by the amount given, an exchange moves them by its signed difference,
  // and giving nothing leaves them at 0. A $10.00 item swapped for one of $35.00 adds 2500.
  const ventaExtraC =
    datos.solucion === 'dinero' ? -(montos.montoC ?? 0) : datos.solucion === 'cambio' ? montos.difC : 0;
  // The empty values go first so the parts can overwrite them. Apart from textos the three parts
  // fill different fields; textos must come after the spreads, or the money texts would replace
  // the others. Profit adds the recovered cost and takes off the cost of what leaves: -20 + 12 - 0
  // = -8 for two Coca back on the shelf.
  return {
    entra: null,
    apartado: null,
    merma: null,
    sale: null,
    caja: null,
    fuera: 0,
    deuda: null,
    perdida: 0,
    ...mercancia,
    ...cambio,
    ...dinero,
    ventaExtra: aPesos(ventaExtraC),
    gananciaExtra: aPesos(ventaExtraC + montos.recuperadoC - montos.costoNuevoC),
    textos: [...mercancia.textos, ...cambio.textos, ...dinero.textos],
  };
}

/**
 * Texts are required even when a part does nothing, because planDevolucion spreads the three lists
 * without checking them.
 */
type ParteDelPlan = Partial<PlanDevolucion> & Pick<PlanDevolucion, 'textos'>;

function planDeLaMercancia(datos: DatosDevolucion, montos: MontosDevolucion): ParteDelPlan {
  const { q, base, otraUnidad, costoC } = montos;
  const { id, stock } = loDevuelto(datos);
  const cantidad = q ?? 0;
  const cuanto = formatearCantidad(cantidad, base);
  // Singular is for exactly 1; fractions such as 0.5 take the plural.
  const una = cantidad === 1;
  switch (datos.destino) {
    case 'estante': {
      const vuelve = `${una ? 'Vuelve' : 'Vuelven'} ${cuanto} al estante`;
      // The amount is in the ticket's unit and stock is now counted in another, so adding them
      // would corrupt the count. The plan leaves entra null and asks for the goods to be added by
      // hand.
      if (otraUnidad) {
        const aviso = 'Ya se cuenta de otra forma: súmalo con «Pesar o contar».';
        return { textos: [texto(`${vuelve}. ${aviso}`)] };
      }
      const quedan = formatearCantidad(stock + cantidad, base);
      return {
        entra: { productoId: id, cantidad },
        textos: [texto(`${vuelve}: ${una ? 'quedará' : 'quedarán'} ${quedan}.`)],
      };
    }
    // Sets goods apart without entra, so they do not count as stock to sell while the decision is
    // pending.
    case 'revision':
      return {
        apartado: 'revision',
        textos: [
          texto(
            una
              ? `${cuanto} queda en revisión: no se puede vender hasta que decidas.`
              : `${cuanto} quedan en revisión: no se pueden vender hasta que decidas.`,
          ),
        ],
      };
    case 'proveedor':
      return {
        apartado: 'proveedor',
        textos: [
          texto(
            `${cuanto} ${una ? 'queda pendiente' : 'quedan pendientes'} con ${datos.proveedor?.nombre ?? ''}, en Proveedores.`,
          ),
        ],
      };
    // The loss goes in the plan and in the merma entry with the same figure. With no known cost
    // the text names no amount.
    case 'merma': {
      const perdida = aPesos(costoC);
      const corto = 'No regresa al estante.';
      return {
        perdida,
        merma: {
          productoId: id,
          cantidad,
          perdida,
          motivo: motivoDeMerma(datos.motivoTexto),
          deDevolucion: true,
        },
        textos: [
          costoC > 0
            ? texto(`No regresa al estante: pierdes ${formatearPesos(perdida)}, lo que te costó.`, corto)
            : texto(corto),
        ],
      };
    }
    // No destination chosen: the plan stays usable but says nothing about goods.
    default:
      return { textos: [] };
  }
}

function planDelCambio({ solucion, nuevo }: DatosDevolucion, montos: MontosDevolucion): ParteDelPlan {
  const { qN, parejo, difC } = montos;
  // Anything short of a chosen product with an amount leaves sale as null, so no stock goes out.
  if (solucion !== 'cambio' || !nuevo || qN === null) return { textos: [] };
  return {
    sale: { productoId: nuevo.id, cantidad: qN },
    textos: [
      texto(`Se lleva ${formatearCantidad(qN, unidadBaseProducto(nuevo))} de ${nuevo.nombre}.`),
      ...(parejo || difC === 0 ? [texto('Cambio parejo: no se mueve dinero.')] : []),
    ],
  };
}

/**
 * Debt comes before cash: a credit of $20.00 on a ticket owing $15.00 lowers the debt by 15 and
 * hands over 5. The texts follow that same order.
 */
function planDelDinero(datos: DatosDevolucion, { deudaC, dineroC, cobroC }: MontosDevolucion): ParteDelPlan {
  const { solucion, origen, cliente, caja } = datos;
  const porCajon = caja === 'cajon';
  const parte: ParteDelPlan = { textos: [] };
  const clienteId = origen?.venta.clienteId;
  // The reduction is tied to a customer and a sale, so without a clienteId on the ticket no debt
  // entry is made.
  if (deudaC > 0 && origen && clienteId) {
    parte.deuda = { clienteId, ventaId: origen.venta.id, monto: aPesos(deudaC) };
    const deQuien = cliente ? ` ${cliente}` : '';
    parte.textos.push(texto(`Le bajas ${formatearCentavos(deudaC)} de lo que debe${deQuien}.`));
  }
  if (dineroC > 0) {
    const monto = `${formatearCentavos(dineroC)}${solucion === 'cambio' ? ' de diferencia' : ''}`;
    // Drawer and outside money go in separate fields, because a non-null caja is what later
    // demands an open drawer.
    if (porCajon) parte.caja = { tipo: 'salida', monto: aPesos(dineroC) };
    else parte.fuera = aPesos(dineroC);
    parte.textos.push(texto(porCajon ? `Salen ${monto} del cajón.` : `Le das ${monto} sin tocar el cajón.`));
  }
  if (cobroC > 0) {
    const monto = formatearCentavos(cobroC);
    // A difference collected outside the drawer leaves just its text; fuera is for money handed to
    // the customer. The amount still reaches ventaExtra.
    if (porCajon) parte.caja = { tipo: 'entrada', monto: aPesos(cobroC) };
    parte.textos.push(
      texto(
        porCajon
          ? `Te da ${monto} de diferencia: entran al cajón.`
          : `Te da ${monto} de diferencia, sin tocar el cajón.`,
      ),
    );
  }
  if (solucion === 'nada')
    parte.textos.push(
      texto(
        origen && origen.fiado > 0
          ? `No se mueve dinero: sigue debiendo ${formatearPesos(origen.fiado)}.`
          : 'No se mueve dinero: se queda lo que ya pagó.',
      ),
    );
  return parte;
}

/** Lo que la devolución le suma a cada producto en el resumen del día. */
export function renglonesDeEfecto(datos: DatosDevolucion): RenglonResumen[] {
  const { q, otraUnidad, valorC, recuperadoC, montoC, qN, nuevoC, costoNuevoC } = montosDevolucion(datos);
  const { solucion, nuevo } = datos;
  // In an exchange the old item leaves at its full value and the new one enters at its own, so the
  // two rows add up to the difference: -10 and +35 give 25. A refund uses the amount actually
  // given.
  const regresaC = solucion === 'cambio' && nuevo ? valorC : (montoC ?? 0);
  // El día suma cantidades de hoy: lo contado de otra forma solo cambia el dinero.
  const cantidad = otraUnidad ? 0 : -(q ?? 0);
  // Signs are reversed because this undoes a sale: two Coca give quantity -2, income -20 and
  // profit 12 - 20 = -8.
  const devuelto = renglon(loDevuelto(datos), cantidad, aPesos(-regresaC), aPesos(recuperadoC - regresaC));
  return solucion === 'cambio' && nuevo
    ? [devuelto, renglon(nuevo, qN ?? 0, aPesos(nuevoC), aPesos(nuevoC - costoNuevoC))]
    : [devuelto];
}

interface DevolucionPorArmar {
  id: string;
  /** El formulario ya revisado. */
  e: DatosDevolucion;
  /**
   * Must be the plan made from this same e: quantities and cost are worked out again from e, while
   * money is read from the plan.
   */
  plan: PlanDevolucion;
  quien: string;
  ahora: Date;
}

/**
 * Freezes the return as it stood, with names, cost and effects copied in, so later reading does
 * not depend on the catalogue.
 */
export function armarDevolucion({ id, e, plan, quien, ahora }: DevolucionPorArmar): DevolucionDeTicket {
  const { q, base, costoC } = montosDevolucion(e);
  const { id: productoId, nombre, unidad } = loDevuelto(e);
  // Counts drawer money in one direction and gives 0 for the other. What was paid outside stays in
  // plan.fuera.
  const porCajon = (tipo: 'entrada' | 'salida'): Pesos => (plan.caja?.tipo === tipo ? plan.caja.monto : 0);
  // The unit shown is the one on the ticket line when it has one. costoExtra is sales minus
  // profit, subtracted in centavos to avoid decimal drift: -20 minus -8 is -12. Plan texts are
  // kept as plain strings, without their tapado variant.
  return {
    id,
    hora: ahora,
    producto: nombre,
    nombre,
    unidad: lineaDevuelta(e.origen)?.unidad || unidad,
    empleado: quien,
    quien,
    dineroFuera: porCajon('salida'),
    dineroDentro: porCajon('entrada'),
    perdida: plan.perdida,
    ventaExtra: plan.ventaExtra,
    gananciaExtra: plan.gananciaExtra,
    costoExtra: aPesos(aCentavos(plan.ventaExtra) - aCentavos(plan.gananciaExtra)),
    efecto: renglonesDeEfecto(e),
    afectaStock: plan.entra !== null || plan.sale !== null,
    estado: e.destino === 'revision' ? 'revision' : 'hecha',
    ventaId: e.origen?.venta.id ?? null,
    linea: e.origen?.i ?? null,
    productoId,
    base,
    cantidad: q ?? 0,
    motivo: e.motivoTexto,
    destino: e.destino ?? 'revision',
    solucion: e.solucion ?? 'nada',
    costo: aPesos(costoC),
    plan: { ...plan, textos: plan.textos.map((t) => t.t) },
    creado: ahora.getTime(),
  };
}

/**
 * The compiler takes the predicate on faith: it holds as long as no other kind of return uses this
 * state.
 */
export const devolucionesEnRevision = (devoluciones: readonly Devolucion[]): DevolucionDeTicket[] =>
  devoluciones.filter((d): d is DevolucionDeTicket => d.estado === 'revision');

/** Lo que estaba en revisión ya tiene destino. */
export function resolverDevolucionRegistro(
  devolucion: DevolucionDeTicket,
  como: 'estante' | 'merma' | 'proveedor',
  fecha: Milisegundos,
): DevolucionDeTicket {
  // Works from the amounts saved on the day of the return, so a merma loses the cost of then, not
  // today's. The original object is not changed, and its money and sales effects carry over as
  // they were.
  const { productoId, cantidad, costo, motivo } = devolucion;
  return {
    ...devolucion,
    estado: 'resuelta',
    resuelta: {
      como,
      fecha,
      ...(como === 'estante' && { regreso: { productoId, cantidad } }),
      ...(como === 'merma' && {
        merma: { productoId, cantidad, perdida: costo, motivo: motivoDeMerma(motivo) },
      }),
    },
  };
}

interface AntesDeDevolver {
  datos: DatosDevolucion;
  /** El producto como está hoy. */
  prod: Producto;
  /**
   * Made when the form was filled, so its amounts may be out of date by now.
   */
  plan: PlanDevolucion;
  /** Lo que hoy queda por devolver de ese renglón. */
  queda: Cantidad;
  /**
   * Ignored when the return has no ticket.
   */
  ventaPerdonada: boolean;
  /** Lo que hoy se debe de ese ticket. */
  fiado: Pesos;
  cajaAbierta: boolean;
  /** Lo que se puede entregar del producto nuevo. */
  disponible: Cantidad;
}

/** Lo que pudo cambiar desde que se llenó el formulario: otra computadora vende, cobra y devuelve al mismo tiempo. */
export function problemaAlDevolver(revision: AntesDeDevolver): string | null {
  const { datos, prod, plan, queda, ventaPerdonada, fiado, cajaAbierta, disponible } = revision;
  // The first problem found is the one reported, so ticket conditions come before drawer and
  // stock.
  if (datos.origen && ventaPerdonada) return TICKET_PERDONADO;
  if (datos.origen && redondearCantidad(datos.cantidad) > queda)
    return 'De ese renglón ya no queda eso por devolver.';
  // Matters when goods come back or are set apart; merma skips it because nothing returns to the
  // count.
  if ((plan.entra || plan.apartado) && cambioDeUnidad(lineaDevuelta(datos.origen), prod))
    return `${prod.nombre} ya se cuenta de otra forma: revisa otra vez qué pasa con lo devuelto.`;
  // If 15 was to come off but a payment left 10 owing, the split between debt and cash no longer
  // holds.
  if (plan.deuda && plan.deuda.monto > fiado)
    return 'Ese ticket ya se abonó: revisa otra vez qué recibe el cliente.';
  if (plan.caja && !cajaAbierta) return FALTA_ABRIR_LA_CAJA;
  // Swapping a product for itself may use the piece being returned: with 0 available, 1 back and 1
  // out, there is enough. When neither side exists both ids are undefined and match, and the
  // amount falls to 0.
  const regresa = plan.entra?.productoId === plan.sale?.productoId ? (plan.entra?.cantidad ?? 0) : 0;
  const hay = redondearCantidad(disponible + regresa);
  if (plan.sale && plan.sale.cantidad > hay) {
    const cuanto = formatearCantidad(hay, unidadBaseProducto(datos.nuevo));
    return `Solo quedan ${cuanto} de ${datos.nuevo?.nombre ?? 'ese producto'}.`;
  }
  return null;
}
