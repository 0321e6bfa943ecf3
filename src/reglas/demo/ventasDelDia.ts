/*
 * Fills a day with sales. It draws how many tickets there were and at what times, then for each
 * one builds the lines, chooses the payment, works out the change and stores the sale in both the
 * ledger and the day. A credit sale also raises the customer's debt, which the limit check of
 * later tickets reads. Sums and differences of money are done in cents, and the order of the draws
 * is part of the result.
 */
import { aCentavos, aPesos, pesosPorCantidad, sumarEnCentavos } from '../../base/dinero.ts';
import { contarCon } from '../../base/texto.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cliente } from '../../base/tipos/clientes.ts';
import type { Centavos, Pesos } from '../../base/tipos/comunes.ts';
import type { LineaVenta, MetodoPago, Pago, Venta } from '../../base/tipos/ventas.ts';
import { prorrateoVenta } from '../ventas/resumen.ts';
import type { Azar } from './azar.ts';
import { CLIENTES_DEMO, MOTIVOS_CANCELACION_DEMO } from './historia.datos.ts';
import { cuantosTickets, horasDeTickets } from './jornada.ts';
import type { Jornada, Libro } from './libro.ts';

function cantidadAlAzar(azar: Azar, producto: Producto): number {
  // Bulk goods go in quarters: a draw of 0.9 becomes 3.6, rounds to 4 and gives 1.
  if (producto.granel) return Math.round(azar.uniforme(0.25, 1.75) * 4) / 4;
  return azar.numero() < 0.75 ? 1 : azar.entero(2, 4);
}

function armarLineas({ azar, productoAlAzar }: Libro): LineaVenta[] {
  const lineas = new Map<string, LineaVenta>();
  // These are attempts, not lines: a repeated product uses one up, so a ticket may end with fewer
  // lines than were drawn.
  let intentos = azar.entero(1, 4);
  if (azar.numero() < 0.15) intentos += azar.entero(1, 3);
  for (; intentos > 0; intentos--) {
    const producto = productoAlAzar();
    // Skips before the quantity is drawn, so a repeat spends no further numbers and the first line
    // stays untouched.
    if (lineas.has(producto.id)) continue;
    const cantidad = cantidadAlAzar(azar, producto);
    const importe = (pesos: Pesos) => pesosPorCantidad(pesos, cantidad);
    const total = importe(producto.precio);
    lineas.set(producto.id, {
      productoId: producto.id,
      nombre: producto.nombre,
      categoria: producto.categoria,
      cantidad,
      unidad: producto.unidad,
      unitario: producto.precio,
      total,
      lista: total,
      ahorro: 0,
      costo: importe(producto.costo),
      etiqueta: null,
      detalle: null,
      forma: null,
      veces: null,
    });
  }
  return [...lineas.values()];
}

interface FormaDePagar {
  pagos: Pago[];
  /** A quién se le fió. */
  cliente: Cliente | null;
}

/**
 * Allows going 5% over the limit, multiplying both sides to avoid fractions. With a limit of 500
 * and a debt of 480, a sale of 45 just fits (525) and one of 46 does not.
 */
const cabeEnSuLimite = (cliente: Cliente, totalC: Centavos): boolean =>
  (aCentavos(cliente.deuda) + totalC) * 100 <= aCentavos(cliente.limite) * 105;

/** El orden de las condiciones es parte del sorteo: cada una gasta su número solo si se llega a ella. */
function elegirPago({ azar, clientes }: Libro, total: Pesos): FormaDePagar {
  // The same number decides two things: above 0.86 credit is tried, and low values pick card or
  // transfer. If credit falls through, the value is still above 0.86 and the sale ends up in cash.
  const suerte = azar.numero();
  const habito = suerte > 0.86 && total >= 25 ? azar.elemento(CLIENTES_DEMO) : null;
  // The habits come from CLIENTES_DEMO because the ledger's customers do not carry them; the debt
  // is on the ledger's customer, so that is the one to return.
  const cliente = clientes.find((c) => c.id === habito?.id);
  if (habito && cliente && azar.numero() < habito.fia * 4 && cabeEnSuLimite(cliente, aCentavos(total))) {
    // The down payment is at most half, cut to tens: for 87 it is 40, and 47 is left on credit.
    const enganche = azar.numero() < 0.35 ? Math.floor(total / 20) * 10 : 0;
    const fiado: Pago = { metodo: 'fiado', monto: aPesos(aCentavos(total) - aCentavos(enganche)) };
    return { cliente, pagos: enganche > 0 ? [{ metodo: 'efectivo', monto: enganche }, fiado] : [fiado] };
  }
  const metodo: MetodoPago = suerte < 0.15 ? 'tarjeta' : suerte < 0.23 ? 'transferencia' : 'efectivo';
  return { cliente: null, pagos: [{ metodo, monto: total }] };
}

/**
 * Must stay in ascending order: the search takes the first note that covers the amount.
 */
const BILLETES: readonly Pesos[] = [20, 50, 100, 200, 500];

/** Con cuánto pagó: exacto, con un billete o con varios de a cien. */
function recibirEfectivo(azar: Azar, pagos: readonly Pago[]): Pick<Venta, 'recibido' | 'cambio'> {
  const efectivo = pagos.find((p) => p.metodo === 'efectivo')?.monto;
  // Without a cash part it returns before drawing, so card, transfer and full credit sales spend
  // no number here.
  if (!efectivo) return { recibido: 0, cambio: 0 };
  const exacto = azar.numero() < 0.4;
  // For 63 the note is 100 and the change 37. Above 500 it rounds up to hundreds: 620 is paid with
  // 700.
  const billete = BILLETES.find((b) => b >= efectivo) ?? Math.ceil(efectivo / 100) * 100;
  const recibido = exacto ? efectivo : billete;
  return { recibido, cambio: aPesos(aCentavos(recibido) - aCentavos(efectivo)) };
}

/** Apunta en la libreta lo que el cliente se llevó sin pagar. */
function apuntarFiado({ nuevoId }: Libro, cliente: Cliente, venta: Venta): void {
  // The debt goes up first because the entry's balance must include this charge: 120 owed plus 47
  // leaves 167. Entries are put in front, so the newest comes first.
  cliente.deuda = aPesos(aCentavos(cliente.deuda) + aCentavos(venta.fiado));
  cliente.movimientos.unshift({
    id: nuevoId('h'),
    tipo: 'cargo',
    fecha: venta.hora,
    monto: venta.fiado,
    saldo: cliente.deuda,
    ventaId: venta.id,
    lineas: venta.lineas.map(({ nombre, cantidad, unidad, unitario, total }) => ({
      nombre,
      cantidad,
      unidad,
      unitario,
      total,
    })),
    detalle: `Se llevó ${contarCon(venta.lineas.length, 'producto')}`,
  });
}

function vender(libro: Libro, jornada: Jornada, hora: Date): void {
  const lineas = armarLineas(libro);
  const totalC = sumarEnCentavos(lineas.map((l) => l.total));
  const costoC = sumarEnCentavos(lineas.map((l) => l.costo));
  const total = aPesos(totalC);
  const { pagos, cliente } = elegirPago(libro, total);
  const { recibido, cambio } = recibirEfectivo(libro.azar, pagos);
  const fiado = pagos.find((p) => p.metodo === 'fiado')?.monto ?? 0;
  // Gathered apart because prorrateoVenta needs these figures before the sale exists. For a total
  // of 87 with 47 on credit, cobrado is 40.
  const cuentas = {
    total,
    costo: aPesos(costoC),
    ganancia: aPesos(totalC - costoC),
    fiado,
    cobrado: aPesos(totalC - aCentavos(fiado)),
  };
  const venta: Venta = {
    id: libro.nuevoId('v'),
    hora,
    dispositivoId: null,
    dispositivo: null,
    lineas,
    ...cuentas,
    fiadoOriginal: fiado,
    gananciaRealizada: prorrateoVenta(cuentas).gananciaRealizada,
    pagos,
    recibido,
    cambio,
    lista: total,
    ahorro: 0,
    redondeo: 0,
    clienteId: cliente?.id ?? null,
    ...libro.firma,
    sesion: new Date(jornada.apertura),
  };
  // Both lists hold the same object, so a later change to the sale shows in the ledger and in the
  // day.
  libro.ventas.push(venta);
  jornada.ventas.push(venta);
  if (cliente) apuntarFiado(libro, cliente, venta);
}

/** A veces se quita un renglón antes de cobrar. */
function cancelarRenglon({ azar, cancelaciones, nuevoId, productoAlAzar, firma }: Libro, hora: Date): void {
  if (azar.numero() >= 0.03) return;
  // Drawn from the shop's products, not from the ticket: the cancelled line never counted in the
  // sale's total.
  const { nombre, unidad, precio } = productoAlAzar();
  cancelaciones.push({
    id: nuevoId('cn'),
    hora: new Date(hora.getTime() - 40_000),
    producto: nombre,
    cantidad: 1,
    unidad,
    monto: precio,
    motivo: azar.elemento(MOTIVOS_CANCELACION_DEMO),
    ...firma,
  });
}

export function venderTodoElDia(libro: Libro, jornada: Jornada): void {
  const cuantos = cuantosTickets(libro.azar, jornada);
  // All the times are drawn and sorted before the first sale, so the day's sales are stored in
  // order of time.
  for (const instante of horasDeTickets(libro.azar, jornada, cuantos)) {
    const hora = new Date(instante);
    vender(libro, jornada, hora);
    cancelarRenglon(libro, hora);
  }
}
