/*
 * Turns a ticket and its payments into either the first reason it cannot be charged or a plan of
 * the records to write. Amounts and shelf departures are worked out first, the checks run on those
 * results, and the sale is assembled once they pass. Sums are done in centavos and converted to
 * pesos on the way out; shortages are compared in thousandths. Nothing is saved here and the
 * inputs are not modified: the plan holds changed copies. Prices come from the ticket as shown,
 * while stock comes from the product as it is now.
 */
import {
  aCentavos,
  aMilesimas,
  aPesos,
  pesosPorCantidad,
  redondearCantidad,
  sumarEnCentavos,
} from '../../base/dinero.ts';
import { diaValidoONulo } from '../../base/fechas.ts';
import { escribirCantidad } from '../../base/formatos.ts';
import { centavosRedondeo, pagosCuadran } from '../../base/mostrador.ts';
import { contarCon } from '../../base/texto.ts';
import type { Movimiento } from '../../base/tipos/actividad.ts';
import type { EstadoCaja } from '../../base/tipos/caja.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { CargoCliente, Cliente } from '../../base/tipos/clientes.ts';
import type { Centavos, Firma, IdDe, Milisegundos } from '../../base/tipos/comunes.ts';
import type { Cobro, LineaTicket, LineaVenta, MetodoPago, Venta } from '../../base/tipos/ventas.ts';
import { revisarLimiteFiado } from '../clientes/riesgo.ts';
import { unidadBaseProducto } from '../productos/unidades.ts';
import type { BuscarProducto } from '../promociones/promocion.ts';
import type { RenglonConProducto, TicketValuado } from './carrito.ts';
import { cantidadesDe } from './existenciaLibre.ts';
import { calcularLinea } from './linea.ts';
import { prorrateoVenta } from './resumen.ts';
import { idDeVenta } from './ticket.ts';

export interface DatosDeCobro {
  cobro: Cobro;
  /** El ticket como se mostró, con sus promociones y regalos. */
  ticket: Pick<TicketValuado, 'renglones' | 'ahora'>;
  /** El producto como está ahora: de ahí sale la existencia. */
  buscar: BuscarProducto;
  /**
   * Either empty answer means there is no such customer, and a credit sale is then refused.
   */
  buscarCliente: (id: IdDe<'cliente'>) => Cliente | null | undefined;
  /**
   * When the register opened is stored in the sale as its session.
   */
  caja: Pick<EstadoCaja, 'abierta' | 'desde'>;
  umbralRedondeo: Centavos;
  puedeFiar: boolean;
  /** Ya se recibió parte del pago: un faltante no detiene la venta, se anota. */
  cobroEnCurso: boolean;
  quien: Firma;
  dispositivo: { id: string; nombre: string } | null;
  /**
   * Stamps the sale and the ledger charge; line prices use the ticket's own time instead.
   */
  ahora: Date;
  nuevoId: (prefijo: string) => string;
}

/** Todo lo que cambia al cobrar. Los productos y el cliente vienen ya cambiados. */
export interface PlanDeCobro {
  venta: Venta;
  productos: Producto[];
  /**
   * Null unless part of the sale went on credit, even if the charge names a customer.
   */
  cliente: Cliente | null;
  /** Lo que se cobró y el sistema no tenía, para la bitácora. */
  ajustes: Omit<Movimiento, 'id' | 'fecha'>[];
  aviso: string;
}

/**
 * Check ok before reading the rest: a refusal carries no plan, so there is nothing partial to
 * write.
 */
export type RespuestaDeCobro = { ok: true; plan: PlanDeCobro } | { ok: false; motivo: string };

function lineaVendida({ linea, producto }: RenglonConProducto, ahora: Milisegundos): LineaVenta {
  // Priced at the time the ticket was valued, so a promotion that starts or ends while paying does
  // not change what the customer was shown.
  const { total, lista, ahorro, unitario, etiqueta, detalle, veces } = calcularLinea(linea, producto, ahora);
  return {
    productoId: producto.id,
    nombre: producto.nombre,
    categoria: producto.categoria ?? null,
    cantidad: linea.cantidad,
    unidad: producto.unidad,
    unitario,
    total,
    lista,
    ahorro,
    costo: pesosPorCantidad(producto.costo, linea.cantidad),
    etiqueta,
    detalle,
    forma: linea.forma?.nombre ?? null,
    veces: linea.forma ? (veces ?? null) : null,
  };
}

/**
 * Quantities for one product, added up over its lines. hay is never below zero and falta is
 * whatever part of lleva exceeds it.
 */
interface Salida {
  producto: Producto;
  hay: number;
  lleva: number;
  falta: number;
}

/** Por producto, lo que sale del estante y lo que el sistema no tenía. */
const salidasDe = (lineas: readonly LineaTicket[], buscar: BuscarProducto): Salida[] =>
  [...cantidadesDe(lineas)].flatMap(([id, lleva]) => {
    const producto = buscar(id);
    // A product the lookup no longer finds gives no entry, so it neither changes stock nor counts
    // as a shortage.
    if (!producto) return [];
    // Negative stock counts as nothing on the shelf; otherwise the shortage would come out larger
    // than what was taken.
    const hay = Math.max(0, redondearCantidad(producto.stock));
    // Subtracting whole thousandths avoids decimal residue: 0.3 − 0.1 gives 300 − 100 = 200,
    // exactly 0.2, so a tiny leftover cannot pass for a shortage.
    return [{ producto, hay, lleva, falta: Math.max(0, aMilesimas(lleva) - aMilesimas(hay)) / 1000 }];
  });

/**
 * Records the missing quantity as a positive adjustment with no money attached, since the sale
 * already carries the amount. The id and date are left for whoever stores it.
 */
const ajustePorFaltante = (
  { producto, hay, lleva, falta }: Salida,
  quien: Firma,
): PlanDeCobro['ajustes'][0] => ({
  tipo: 'ajuste',
  productoId: producto.id,
  nombre: producto.nombre,
  cantidad: falta,
  unidad: producto.unidad,
  monto: 0,
  detalle: `Se cobraron ${escribirCantidad(lleva)} y el sistema tenía ${escribirCantidad(hay)}: había ${escribirCantidad(falta)} más en el estante (otra caja lo vendió al mismo tiempo o faltaba contarlo)`,
  ...quien,
});

/** "litro" o "metro" se dicen así en la libreta: la venta solo distingue lo que va a granel. */
function unidadDeCargo({ producto }: RenglonConProducto): string {
  const base = unidadBaseProducto(producto);
  // With kilo as the base, the product's own unit is kept; any other base replaces it, so cream
  // stored as kg but measured in litres reads "litro".
  return base === 'kilo' ? producto.unidad : base;
}

/** El cliente con lo fiado de esta venta apuntado en su libreta. */
function cargarACliente(
  cliente: Cliente,
  fiadoC: Centavos,
  lineas: readonly LineaVenta[],
  {
    id,
    ventaId,
    ahora,
    quien,
    pagaEl,
  }: { id: string; ventaId: IdDe<'venta'>; ahora: Date; quien: Firma; pagaEl: unknown },
): Cliente {
  const monto = aPesos(fiadoC);
  // The limit does not stop the sale here; the excess is just noted in the charge. Owing 450 with
  // a limit of 480 and adding 40 records 10 over.
  const limite = revisarLimiteFiado({ deudaPrevia: cliente.deuda, aDeber: monto, limite: cliente.limite });
  // Added in centavos so the balance stays exact: 45000 + 4000 gives 490. The same figure becomes
  // the charge's balance and the customer's debt, which must agree.
  const deuda = aPesos(aCentavos(cliente.deuda) + fiadoC);
  const cargo: CargoCliente = {
    id,
    tipo: 'cargo',
    fecha: ahora,
    monto,
    saldo: deuda,
    detalle: `Se llevó ${contarCon(lineas.length, 'producto')}`,
    ventaId,
    sobreLimite: limite.exceso,
    lineas: lineas.map(({ nombre, cantidad, unidad, unitario, total, forma, veces }) => ({
      nombre: forma ? `${nombre} · ${veces ?? 1} ${forma}` : nombre,
      cantidad,
      unidad,
      unitario,
      total,
    })),
    ...quien,
  };
  // A new object with the newest movement first. A valid new date wins; failing that, the old date
  // is kept only if something was already owed, so a settled debt does not pass its date on to a
  // new one.
  return {
    ...cliente,
    deuda,
    pagaEl: diaValidoONulo(pagaEl) ?? (cliente.deuda > 0 ? cliente.pagaEl : null),
    movimientos: [cargo, ...cliente.movimientos],
  };
}

/**
 * The C suffix marks whole centavos. totalC already includes redondeoC, so adding the rounding
 * again would count it twice.
 */
interface Cuentas {
  lineas: LineaVenta[];
  subtotalC: Centavos;
  redondeoC: Centavos;
  totalC: Centavos;
  fiadoC: Centavos;
  efectivoC: Centavos;
}

function hacerCuentas({ cobro, ticket, umbralRedondeo }: DatosDeCobro): Cuentas {
  const lineas = ticket.renglones.map((renglon) => lineaVendida(renglon, ticket.ahora));
  // Adds line totals as they were already rounded, so the sale equals the sum of the lines printed
  // on it.
  const subtotalC = sumarEnCentavos(lineas.map((l) => l.total));
  // This is the difference to add, not the rounded total: 4860 with a threshold of 50 gives 40,
  // for a total of 4900.
  const redondeoC = cobro.redondear ? centavosRedondeo(subtotalC, umbralRedondeo) : 0;
  // These sums run before the payments are validated, so a value that is not a list counts as no
  // payments here and is refused later.
  const pagadoCon = (metodo: MetodoPago) =>
    sumarEnCentavos(
      (Array.isArray(cobro.pagos) ? cobro.pagos : []).filter((p) => p.metodo === metodo).map((p) => p.monto),
    );
  return {
    lineas,
    subtotalC,
    redondeoC,
    totalC: subtotalC + redondeoC,
    fiadoC: pagadoCon('fiado'),
    efectivoC: pagadoCon('efectivo'),
  };
}

/** Lo primero que impide cobrar, o null. */
function problemaDeCobro(
  { cobro, caja, puedeFiar, cobroEnCurso }: DatosDeCobro,
  { lineas, totalC, fiadoC }: Cuentas,
  deudor: Cliente | null,
  corto: Salida | undefined,
): string | null {
  // The order decides which message appears when several things fail at once. It also matters for
  // correctness: the list check must come before the payments are compared with the total.
  if (!caja.abierta) return 'Abre la caja antes de cobrar: sin fondo inicial el corte no cuadra.';
  if (lineas.length === 0 || !Array.isArray(cobro.pagos))
    return 'El ticket está vacío: no hay nada que cobrar.';
  if (fiadoC > 0 && !puedeFiar) return 'No tienes permiso para fiar. Pídeselo al dueño.';
  if (!pagosCuadran(totalC, cobro.pagos)) {
    return 'El cobro no cuadra con el total del ticket: no se registró. Vuelve a cobrarlo.';
  }
  // A null deudor covers both no customer chosen and an id that was not found.
  if (fiadoC > 0 && !deudor) {
    return 'Para fiar hay que elegir a qué cliente se le apunta. No se registró la venta.';
  }
  // Once part of the payment has been received, the shortage stops blocking and becomes an
  // adjustment in the plan.
  if (corto && !cobroEnCurso) {
    return `Ya no alcanza ${corto.producto.nombre}: en el sistema quedan ${escribirCantidad(corto.hay)} y el ticket lleva ${escribirCantidad(corto.lleva)}. Ajusta el ticket; si en el estante sí hay, corrígelo con «Pesar o contar».`;
  }
  return null;
}

function armarVenta(
  id: string,
  { cobro, caja, dispositivo, quien, ahora }: DatosDeCobro,
  cuentas: Cuentas,
): Venta {
  const { lineas, subtotalC, redondeoC, totalC, fiadoC, efectivoC } = cuentas;
  const costoC = sumarEnCentavos(lineas.map((l) => l.costo));
  const ahorroC = sumarEnCentavos(lineas.map((l) => l.ahorro));
  const recibidoC = aCentavos(cobro.recibido ?? 0);
  // A change amount given by the charge is respected, even zero. Otherwise it is what was received
  // minus the cash part, such as 6000 − 4900 = 1100. If nothing was noted as received the result
  // is negative, and it is stored as 0.
  const cambioC = cobro.cambio == null ? recibidoC - efectivoC : aCentavos(cobro.cambio);
  // Rounding is part of the total, so it also counts as profit. What was not put on credit counts
  // as collected, whatever the payment method.
  const importes = {
    total: aPesos(totalC),
    costo: aPesos(costoC),
    ganancia: aPesos(totalC - costoC),
    fiado: aPesos(fiadoC),
    cobrado: aPesos(totalC - fiadoC),
  };
  // The credit is stored twice, as the current amount and as the original one, and both start
  // equal. lista is the subtotal plus the savings, leaving the rounding out.
  return {
    id,
    hora: ahora,
    dispositivoId: dispositivo?.id ?? null,
    dispositivo: dispositivo?.nombre ?? null,
    lineas,
    ...importes,
    fiadoOriginal: importes.fiado,
    gananciaRealizada: prorrateoVenta(importes).gananciaRealizada,
    pagos: cobro.pagos,
    recibido: aPesos(recibidoC),
    cambio: aPesos(Math.max(0, cambioC)),
    lista: aPesos(subtotalC + ahorroC),
    ahorro: aPesos(ahorroC),
    redondeo: aPesos(redondeoC),
    clienteId: cobro.clienteId ?? null,
    sesion: caja.desde,
    ...quien,
  };
}

/** Revisa un cobro de principio a fin: dice lo primero que lo impide, o todo lo que hay que escribir. */
export function planearCobro(datos: DatosDeCobro): RespuestaDeCobro {
  const { cobro, quien, ahora, nuevoId } = datos;
  const { renglones } = datos.ticket;
  const cuentas = hacerCuentas(datos);
  const { fiadoC, lineas } = cuentas;
  // The customer is looked up just when there is credit. A fully paid sale can still store its
  // clienteId without touching that customer's ledger.
  const deudor = fiadoC > 0 && cobro.clienteId ? (datos.buscarCliente(cobro.clienteId) ?? null) : null;
  const llevadas = renglones.map((r) => r.linea);
  const salidas = salidasDe(llevadas, datos.buscar);
  const faltantes = salidas.filter((s) => s.falta > 0);
  // Several products may be short, but the message names the first one; the adjustments below
  // cover them all.
  const motivo = problemaDeCobro(datos, cuentas, deudor, faltantes[0]);
  if (motivo) return { ok: false, motivo };

  // The sale id is derived from the ticket lines, unlike the charge id, which is requested from
  // nuevoId. Nothing asks for a new id until the checks have passed.
  const venta = armarVenta(idDeVenta(llevadas), datos, cuentas);
  const cargo = { id: nuevoId('h'), ventaId: venta.id, ahora, quien, pagaEl: cobro.pagaEl };
  // Copies for the ledger, so the sale's lines keep their unit. The index is valid because the
  // lines were mapped one to one from renglones, in the same order.
  const fiadas = lineas.map((linea, i) => ({ ...linea, unidad: unidadDeCargo(renglones[i]!) }));
  // The shortage is added back before subtracting: with 1 on record and 4 taken, 1 + 3 − 4 leaves
  // 0 instead of −3. This matches the adjustment that goes to the log.
  return {
    ok: true,
    plan: {
      venta,
      productos: salidas.map(({ producto, falta, lleva }) => ({
        ...producto,
        stock: redondearCantidad(producto.stock + falta - lleva),
      })),
      cliente: deudor && cargarACliente(deudor, fiadoC, fiadas, cargo),
      ajustes: faltantes.map((s) => ajustePorFaltante(s, quien)),
      aviso: `Venta cobrada · ${contarCon(lineas.length, 'artículo')}`,
    },
  };
}
