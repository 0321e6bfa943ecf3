/*
 * Turns a request to return goods into either a refusal or a full plan of what to record, hand
 * over, move in the cash drawer and write off. One entry point values the goods by current price
 * and cost, then passes them to one of three cases: a plain return, a swap for the same product or
 * a swap for another. They share a base record full of zeros and override what changes. Nothing is
 * saved or moved here; the plan just describes it. Sums are done in whole cents and turned into
 * pesos when they enter the plan.
 */
import {
  aCentavos,
  aPesos,
  cantidadPositiva,
  importeDeCantidad,
  redondearCantidad,
} from '../../base/dinero.ts';
import { formatearCantidad } from '../../base/formatos.ts';
import { type Revision, rechazo } from '../../base/revision.ts';
import type { MovimientoCaja } from '../../base/tipos/caja.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Centavos, Escrito, Firma, Pesos } from '../../base/tipos/comunes.ts';
import type { DevolucionSencilla, PiezasDeProducto } from '../../base/tipos/devoluciones.ts';
import { costoDeCantidad } from '../existencias/valor.ts';
import { unidadBaseProducto } from '../productos/unidades.ts';
import { renglon } from '../ventas/resumen.ts';
import { FALTA_ABRIR_LA_CAJA } from './devoluciones.datos.ts';
import { comoSeDevuelve } from './revisarDevolucion.ts';

/** La devolución sin ticket, a precio de lista: calcula sola todo lo que mueve. */

export interface DevolucionPedida {
  producto: Producto | undefined;
  cantidad: Escrito<Cantidad>;
  destino: DevolucionSencilla['destino'];
  motivo?: string;
  devolvioDinero?: boolean;
  /**
   * Read only when `devolvioDinero` is true; otherwise the refund is zero whatever this holds.
   */
  montoDevuelto?: Pesos;
  /** "otro": se lleva otro producto; cualquier otra cosa, uno igual. */
  tipoCambio?: string | null;
  nuevo?: Producto;
  cantidadNueva?: Escrito<Cantidad>;
  /** Lo que se puede entregar de `nuevo`. */
  disponible?: Cantidad;
  /** Los tickets abiertos tienen parte de `nuevo`. */
  apartadoEnTickets?: boolean;
  /**
   * Matters only when money moves: a return without refund or an even swap goes through with the
   * drawer closed.
   */
  cajaAbierta: boolean;
}

export interface PlanDevolucionSencilla {
  /**
   * The id, the time and the signature are left out, so whoever saves the record has to add them.
   */
  registro: Omit<DevolucionSencilla, 'id' | 'hora' | keyof Firma>;
  /** Lo que el cliente se lleva a cambio. */
  sale: PiezasDeProducto | null;
  /**
   * Null when no cash changes hands. `monto` is positive in both directions; `tipo` tells which
   * way it goes.
   */
  caja: (Pick<MovimientoCaja, 'monto' | 'motivo'> & { tipo: 'entrada' | 'salida' }) | null;
  merma: { perdida: Pesos; motivo: string } | null;
  detalle: string;
}

/** Por qué no se le puede regresar tanto dinero. Lo que se vende sin precio fijo vale lo que se haya cobrado. */
export const regresaDeMas = (monto: Pesos, valor: Pesos): string | null =>
  valor > 0 && monto > valor ? comoSeDevuelve(null, aCentavos(valor)).tope : null;

export function revisarDevolucionSencilla(pedida: DevolucionPedida): Revision<PlanDevolucionSencilla> {
  const { producto } = pedida;
  const cantidad = cantidadPositiva(pedida.cantidad);
  // Refused without a message, since the request is still incomplete rather than wrong.
  if (!producto || cantidad === null) return rechazo(null);
  const devuelto: Devuelto = {
    producto,
    cantidad,
    valorC: importeDeCantidad(aCentavos(producto.precio), cantidad),
    costoC: aCentavos(costoDeCantidad(producto, cantidad)),
  };
  // Any destination other than "cambio" ends here, and `devolver` treats everything except "stock"
  // as lost goods.
  if (pedida.destino !== 'cambio') return devolver(pedida, devuelto);
  return pedida.tipoCambio === 'otro' ? cambiarPorOtro(pedida, devuelto) : cambiarPorIgual(pedida, devuelto);
}

/**
 * The returned goods already valued, in cents for the whole quantity and not per unit, so the
 * cases don't each work it out again.
 */
interface Devuelto {
  producto: Producto;
  cantidad: Cantidad;
  valorC: Centavos;
  costoC: Centavos;
}

/** El registro de una devolución que no mueve nada; cada caso pone encima lo suyo. */
const registroBase = (
  { destino, tipoCambio = null, motivo = '' }: DevolucionPedida,
  { producto, cantidad, valorC, costoC }: Devuelto,
): PlanDevolucionSencilla['registro'] => ({
  productoId: producto.id,
  producto: producto.nombre,
  cantidad,
  unidad: producto.unidad,
  destino,
  tipoCambio,
  motivo,
  valorDevuelto: aPesos(valorC),
  costoDevuelto: aPesos(costoC),
  devolvioDinero: false,
  dineroFuera: 0,
  dineroDentro: 0,
  perdida: 0,
  ventaExtra: 0,
  gananciaExtra: 0,
  costoExtra: 0,
  efecto: [],
  afectaStock: false,
  stockPrevio: producto.stock,
  stockFinal: producto.stock,
  cambio: null,
});

/**
 * One comes in and one goes out, so the zeros of the base record stand: stock, cash and totals
 * stay as they were.
 */
const cambiarPorIgual = (pedida: DevolucionPedida, devuelto: Devuelto): Revision<PlanDevolucionSencilla> => ({
  ok: true,
  plan: {
    registro: { ...registroBase(pedida, devuelto), cambio: { igual: true } },
    sale: null,
    caja: null,
    merma: null,
    detalle: 'cambiado por uno igual',
  },
});

function devolver(pedida: DevolucionPedida, devuelto: Devuelto): Revision<PlanDevolucionSencilla> {
  const { producto, cantidad, valorC, costoC } = devuelto;
  // A negative amount becomes 0, so a refund can't turn into income.
  const reembolsoC = pedida.devolvioDinero ? Math.max(0, aCentavos(pedida.montoDevuelto)) : 0;
  const reembolso = aPesos(reembolsoC);
  const deMas = regresaDeMas(reembolso, aPesos(valorC));
  if (deMas) return rechazo(deMas);
  if (reembolsoC > 0 && !pedida.cajaAbierta) return rechazo(FALTA_ABRIR_LA_CAJA);
  const alEstante = pedida.destino === 'stock';
  const motivo = pedida.motivo || 'sin motivo';
  // Lo que regresa al estante se puede volver a vender: su costo se recupera aunque no se devuelva dinero.
  const gananciaExtra = aPesos((alEstante ? costoC : 0) - reembolsoC);
  // Goods worth 3000 cents that cost 2000, refunded in full: back on the shelf, profit is 2000 -
  // 3000 = -1000 and cost -3000 + 1000 = -2000. If lost, profit is -3000, cost 0, and the 2000
  // goes to `perdida` instead, so it isn't counted twice.
  const perdida = alEstante ? 0 : aPesos(costoC);
  return {
    ok: true,
    plan: {
      registro: {
        ...registroBase(pedida, devuelto),
        devolvioDinero: reembolsoC > 0,
        dineroFuera: reembolso,
        perdida,
        ventaExtra: aPesos(-reembolsoC),
        gananciaExtra,
        costoExtra: aPesos(-reembolsoC - aCentavos(gananciaExtra)),
        efecto: [renglon(producto, -cantidad, -reembolso, gananciaExtra)],
        afectaStock: alEstante,
        stockFinal: alEstante ? redondearCantidad(producto.stock + cantidad) : producto.stock,
      },
      sale: null,
      caja:
        reembolsoC > 0
          ? { tipo: 'salida', monto: reembolso, motivo: `Devolución de dinero por ${producto.nombre}` }
          : null,
      merma: alEstante ? null : { perdida, motivo: `Devolución del cliente: ${motivo}` },
      detalle: alEstante ? 'devuelto y regresado al estante' : `devuelto y perdido (${motivo})`,
    },
  };
}

function cambiarPorOtro(pedida: DevolucionPedida, devuelto: Devuelto): Revision<PlanDevolucionSencilla> {
  const { nuevo, disponible = 0, apartadoEnTickets, cajaAbierta } = pedida;
  const { producto, cantidad, valorC, costoC } = devuelto;
  const lleva = cantidadPositiva(pedida.cantidadNueva);
  if (!nuevo || lleva === null) return rechazo(null);
  const nuevoC = importeDeCantidad(aCentavos(nuevo.precio), lleva);
  const costoNuevoC = aCentavos(costoDeCantidad(nuevo, lleva));
  // Positive when the customer pays the difference, negative when the shop gives it back.
  const difC: Centavos = nuevoC - valorC;
  if (difC !== 0 && !cajaAbierta) return rechazo(FALTA_ABRIR_LA_CAJA);
  const base = unidadBaseProducto(nuevo);
  // A missing `disponible` counts as 0, so leaving it out refuses the swap instead of handing over
  // goods nobody checked.
  if (lleva > disponible) {
    const hay = formatearCantidad(disponible, base);
    return rechazo(
      apartadoEnTickets
        ? `Solo puedes entregar ${hay} de ${nuevo.nombre}: el resto está apartado en el ticket abierto.`
        : `Solo quedan ${hay} de ${nuevo.nombre}`,
    );
  }
  // The margin of the new product minus that of the returned one. Returning 3000 that cost 2000
  // for 4500 that cost 3200 gives 1500 - 1200 = 300, the same as 1300 - 1000. The two `efecto`
  // lines carry -1000 and 1300, so they add up to this figure.
  const gananciaC: Centavos = difC - (costoNuevoC - costoC);
  // The sign is dropped here; `dineroFuera`, `dineroDentro` and the cash `tipo` take the direction
  // from `difC`.
  const monto = aPesos(Math.abs(difC));
  const cualPorCual = `${producto.nombre} → ${nuevo.nombre}`;
  return {
    ok: true,
    plan: {
      registro: {
        ...registroBase(pedida, devuelto),
        dineroFuera: difC < 0 ? monto : 0,
        dineroDentro: difC > 0 ? monto : 0,
        ventaExtra: aPesos(difC),
        gananciaExtra: aPesos(gananciaC),
        costoExtra: aPesos(difC - gananciaC),
        efecto: [
          renglon(producto, -cantidad, aPesos(-valorC), aPesos(costoC - valorC)),
          renglon(nuevo, lleva, aPesos(nuevoC), aPesos(nuevoC - costoNuevoC)),
        ],
        afectaStock: true,
        stockFinal: redondearCantidad(producto.stock + cantidad),
        cambio: {
          productoId: nuevo.id,
          nombre: nuevo.nombre,
          cantidad: lleva,
          unidad: nuevo.unidad,
          valorNuevo: aPesos(nuevoC),
          costoNuevo: aPesos(costoNuevoC),
          diferencia: aPesos(difC),
          stockFinalNuevo: redondearCantidad(nuevo.stock - lleva),
        },
      },
      sale: { productoId: nuevo.id, cantidad: lleva },
      caja:
        difC === 0
          ? null
          : difC > 0
            ? { tipo: 'entrada', monto, motivo: `Diferencia por cambio: ${cualPorCual}` }
            : { tipo: 'salida', monto, motivo: `Diferencia devuelta por cambio: ${cualPorCual}` },
      merma: null,
      detalle: `cambiado por ${formatearCantidad(lleva, base)} de ${nuevo.nombre}`,
    },
  };
}
