import {
  aCentavos,
  aPesos,
  cantidadPositiva,
  cifraPositiva,
  leerNumero,
  redondearCantidad,
  redondearPesos,
} from '../../base/dinero.ts';
import { fechaDeClaveDia } from '../../base/fechas.ts';
import { formatearCantidad, formatearPesos } from '../../base/formatos.ts';
import { type Revision, rechazo } from '../../base/revision.ts';
import type { Pesaje, Producto, UltimaCompra } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Centavos, Escrito, Firma, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type { ExistenciaVista } from '../../base/tipos/existencias.ts';
import type {
  DatosPago,
  Intercambio,
  PlanIntercambio,
  Ponderado,
  Proveedor,
  Recepcion,
} from '../../base/tipos/proveedores.ts';
import { compararConteo, type LoQueHabia } from '../existencias/contadoSinVer.ts';
import { unidadBaseProducto } from '../productos/unidades.ts';
import { fechaLimitePago } from './deudas.ts';
import { type PagoDeCompra, pagoDeCompra } from './pagoDeCompra.ts';
import { ponderado, repartirCredito } from './ponderado.ts';

/** Llega un pedido: lo que hay que revisar antes de recibirlo y lo que cambia al hacerlo. */

export interface RenglonPedido {
  productoId: IdDe<'producto'>;
  unidades: Escrito<Cantidad>;
  total: Escrito<Pesos>;
  /** Lo que se contó en el estante antes de la entrega; sin él vale la existencia del sistema. */
  base?: Cantidad | null;
  /** Contra qué se contó, si pasó un rato. */
  vista?: ExistenciaVista | null;
  nuevoPrecio?: Escrito<Pesos>;
  pesaje?: Pesaje | null;
}

/** Un cambio con el proveedor que se resuelve junto con el pedido. */
export interface IntercambioAtendido {
  pendiente: Intercambio;
  plan: PlanIntercambio;
  sumaAlPedido: Pesos;
}

export interface Pedido {
  items: readonly RenglonPedido[];
  pagos?: DatosPago;
  /** Saldos del proveedor que se usan para pagar. */
  descuento?: Pesos;
  /** Lo que los intercambios atendidos le suman a lo que se paga. */
  suma?: Pesos;
  atendidos?: readonly IntercambioAtendido[];
}

export interface LoQueHayAlRecibir {
  producto: (id: IdDe<'producto'>) => Producto | undefined;
  proveedor: Proveedor | null;
  /** Lo que ese proveedor le debe a la tienda. */
  saldoDelProveedor: Pesos;
  loQueHabia: LoQueHabia;
  /** Lo que ya está en tickets abiertos o en espera. */
  enTickets: (productoId: IdDe<'producto'>) => Cantidad;
  cajaAbierta: boolean;
  /** El efectivo que debería haber en el cajón. */
  esperado: Pesos;
  ahora: Date;
}

export interface RenglonRecibido {
  /** Como estaba justo antes de este renglón. */
  producto: Producto;
  unidades: Cantidad;
  total: Pesos;
  /** Lo que se contó antes de la entrega, sin lo que llegó. */
  conteo: ConteoAlRecibir | null;
  ponderado: Ponderado;
  /** Lo que se le escribe al producto, aparte de la existencia. */
  cambios: Partial<Producto>;
  recepcion: Omit<Recepcion, 'id' | keyof Firma>;
  detalle: string;
  /** Solo si cambió el precio al público. */
  detallePrecio: string | null;
}

export interface PlanPedido {
  renglones: RenglonRecibido[];
  pago: PagoDeCompra | null;
  /** Para la salida del cajón. */
  motivoPago: string;
  /** Hasta cuándo se paga lo que quedó a crédito. */
  fechaCredito: Date;
  /** El crédito que no cayó en la mercancía, por cada intercambio atendido. */
  creditoDeAtendidos: Pesos[];
}

export function revisarPedido(pedido: Pedido, tienda: LoQueHayAlRecibir): Revision<PlanPedido> {
  const { pagos = {}, descuento = 0, suma = 0, atendidos = [] } = pedido;
  const { proveedor, ahora } = tienda;
  const leidos = leerRenglones(pedido.items, tienda);
  if (!leidos) return rechazo(null);
  const conteos = loQueSeConto(leidos, tienda);
  const apartado = problemaDeTickets(leidos, conteos, tienda);
  if (apartado) return rechazo(apartado);
  const mercanciaC: Centavos = leidos.reduce((total, r) => total + r.totalC, 0);
  const problema = problemaDelPago(pagos, aCentavos(descuento), mercanciaC + aCentavos(suma), tienda);
  if (problema) return rechazo(problema);

  const creditoC = aCentavos(pagos.montos?.credito);
  const fechaCredito =
    fechaDeClaveDia(pagos.fechaCredito) ?? fechaLimitePago(ahora, proveedor?.diasCredito ?? 0);
  const creditos = repartirCredito(
    creditoC,
    leidos.map((r) => r.totalC),
  );
  const unico = leidos.length === 1 ? leidos[0] : undefined;
  const plan: PlanPedido = {
    renglones: recibirRenglones(leidos, conteos, creditos, fechaCredito, tienda),
    pago: pagoDeCompra(pagos, proveedor ? `Pagado a ${proveedor.nombre}` : 'Pagado al proveedor'),
    motivoPago: proveedor
      ? `Pago a ${proveedor.nombre}`
      : unico
        ? `Pago a proveedor de ${unico.producto.nombre}`
        : 'Pago a proveedor',
    fechaCredito,
    creditoDeAtendidos: repartirCreditoDeAtendidos(Math.max(0, creditoC - mercanciaC), atendidos),
  };
  return { ok: true, plan };
}

interface RenglonLeido {
  producto: Producto;
  unidades: Cantidad;
  totalC: Centavos;
  item: RenglonPedido;
}

/** null si algún renglón no se entiende: entonces no se recibe nada. */
function leerRenglones(
  items: readonly RenglonPedido[],
  { producto }: LoQueHayAlRecibir,
): RenglonLeido[] | null {
  const leidos: RenglonLeido[] = [];
  for (const item of items) {
    const encontrado = producto(item.productoId);
    const unidades = cantidadPositiva(item.unidades);
    const total = leerNumero(item.total);
    if (!encontrado || unidades === null || total === null || total < 0) return null;
    leidos.push({ producto: encontrado, unidades, totalC: aCentavos(total), item });
  }
  return leidos.length > 0 ? leidos : null;
}

type ConteoAlRecibir = ReturnType<typeof compararConteo>;
type Conteos = ReadonlyMap<string, ConteoAlRecibir>;

/** Un producto puede venir en varios renglones; lo contado antes de la entrega es uno solo. */
function loQueSeConto(leidos: readonly RenglonLeido[], { loQueHabia }: LoQueHayAlRecibir): Conteos {
  const conteos = new Map<string, ConteoAlRecibir>();
  for (const { producto: p, item } of leidos) {
    const { base, vista } = item;
    if (base == null || conteos.has(p.id)) continue;
    const contado = { p, real: redondearCantidad(base), vista, motivo: 'Diferencia al reabastecer' };
    conteos.set(p.id, compararConteo(contado, loQueHabia));
  }
  return conteos;
}

function problemaDeTickets(
  leidos: readonly RenglonLeido[],
  conteos: Conteos,
  { enTickets }: LoQueHayAlRecibir,
): string | null {
  for (const { p: producto, real, dif } of conteos.values()) {
    const llegan = leidos.reduce((suma, r) => suma + (r.producto.id === producto.id ? r.unidades : 0), 0);
    const apartado = enTickets(producto.id);
    if (real < 0 || redondearCantidad(producto.stock + dif + llegan) < apartado)
      return `${producto.nombre}: en tickets abiertos ya van ${formatearCantidad(apartado, unidadBaseProducto(producto))}.`;
  }
  return null;
}

function problemaDelPago(
  { montos = {} }: DatosPago,
  descuentoC: Centavos,
  porPagarC: Centavos,
  { proveedor, saldoDelProveedor, cajaAbierta, esperado }: LoQueHayAlRecibir,
): string | null {
  const cajaC = aCentavos(montos.caja);
  if (cajaC > 0 && !cajaAbierta)
    return 'La caja está cerrada: ábrela para pagar con el cajón, o di que se pagó con otro dinero.';
  if (cajaC > 0 && cajaC > aCentavos(esperado))
    return `En el cajón solo hay ${formatearPesos(esperado)}: baja el monto o marca otra forma para completar.`;
  if (descuentoC > aCentavos(saldoDelProveedor)) return 'Eso es más de lo que te debe ese proveedor.';
  if (aCentavos(montos.credito) > 0 && !proveedor) return 'Di a qué proveedor se le queda debiendo.';
  const partesC = Object.values(montos).map(aCentavos);
  const repartidoC = partesC.reduce((suma, c) => suma + c, 0);
  return repartidoC !== porPagarC - descuentoC || partesC.some((c) => c < 0)
    ? 'Lo repartido no da lo que se paga: revísalo.'
    : null;
}

function recibirRenglones(
  leidos: readonly RenglonLeido[],
  conteos: Conteos,
  creditos: readonly Centavos[],
  fechaCredito: Date,
  tienda: LoQueHayAlRecibir,
): RenglonRecibido[] {
  // Cada producto como lo van dejando los renglones anteriores.
  const alDia = new Map<string, Producto>();
  return leidos.map((leido, i) => {
    const { id } = leido.producto;
    const producto = alDia.get(id) ?? leido.producto;
    const conteo = (!alDia.has(id) && conteos.get(id)) || null;
    const renglon = recibirRenglon({ ...leido, producto }, conteo, creditos[i] ?? 0, fechaCredito, tienda);
    alDia.set(id, { ...producto, ...renglon.cambios, stock: renglon.ponderado.stockFinal });
    return renglon;
  });
}

function recibirRenglon(
  { producto, unidades, totalC, item }: RenglonLeido,
  conteo: ConteoAlRecibir | null,
  creditoC: Centavos,
  fechaCredito: Date,
  { proveedor, ahora }: LoQueHayAlRecibir,
): RenglonRecibido {
  const total = aPesos(totalC);
  const stock = redondearCantidad(producto.stock + (conteo?.dif ?? 0));
  const costos = ponderado({ ...producto, stock }, unidades, total);
  const compra: UltimaCompra = {
    fecha: ahora,
    unidades,
    costoUnitario: costos.costoNuevoUnitario,
    total,
    ...item.pesaje,
  };
  const precio = redondearPesos(cifraPositiva(item.nuevoPrecio));
  const abonadoC: Centavos = totalC - creditoC;
  return {
    producto,
    unidades,
    total,
    conteo,
    ponderado: costos,
    cambios: {
      costo: costos.promedio,
      costoProveedor: costos.costoNuevoUnitario,
      ...(precio > 0 && { precio }),
      ...(proveedor && { proveedorId: proveedor.id }),
      ultimaCompra: compra,
    },
    recepcion: {
      productoId: producto.id,
      nombre: producto.nombre,
      proveedorId: proveedor?.id ?? null,
      unidad: producto.unidad,
      ...compra,
      pagado: creditoC === 0,
      montoAbonado: aPesos(abonadoC),
      fechaLimitePago: creditoC > 0 ? fechaCredito : fechaLimitePago(ahora, proveedor?.diasCredito ?? 0),
      abonos:
        creditoC > 0 && abonadoC > 0 ? [{ fecha: ahora, monto: aPesos(abonadoC), alRecibir: true }] : [],
    },
    detalle: [
      `costó de ${formatearPesos(producto.costo)} a ${formatearPesos(costos.promedio)} según el promedio ponderado`,
      proveedor?.nombre,
      creditoC > 0 && 'queda a deber',
      item.pesaje && textoDePesaje(item.pesaje, producto),
    ]
      .filter(Boolean)
      .join(' · '),
    detallePrecio:
      precio > 0 && precio !== redondearPesos(producto.precio)
        ? `precio al público ${formatearPesos(producto.precio)} → ${formatearPesos(precio)}`
        : null,
  };
}

function textoDePesaje({ declarado, pesado }: Pesaje, producto: Producto): string {
  const base = unidadBaseProducto(producto);
  return `pesó ${formatearCantidad(pesado, base)} de ${formatearCantidad(declarado, base)} declarados`;
}

/** En orden, cada uno a lo más lo que le sumó al pedido. */
function repartirCreditoDeAtendidos(creditoC: Centavos, atendidos: readonly IntercambioAtendido[]): Pesos[] {
  let restaC = creditoC;
  return atendidos.map(({ sumaAlPedido }) => {
    const tomaC: Centavos = Math.min(restaC, Math.max(0, aCentavos(sumaAlPedido)));
    restaC -= tomaC;
    return aPesos(tomaC);
  });
}

/** Con qué se pagó en las pantallas que solo distinguen el cajón de otro dinero. */
export interface PagoConFuente {
  montoDesdeCaja?: Pesos;
  fuente?: string | null;
  /** Quién prestó el dinero, cuando es de un tercero. */
  dueno?: string;
}

interface ReabastoSencillo {
  total: Pesos;
  pago: PagoConFuente | null;
  pagado: boolean;
}

export function pagosDeReabastoSencillo({ total, pago, pagado }: ReabastoSencillo): DatosPago {
  const totalC = aCentavos(total);
  if (!pagado) return { montos: { credito: aPesos(totalC) } };
  const cajaC: Centavos = Math.min(totalC, Math.max(0, aCentavos(pago?.montoDesdeCaja)));
  const resto = aPesos(totalC - cajaC);
  return pago?.fuente === 'tercero'
    ? { montos: { caja: aPesos(cajaC), prestamo: resto }, quien: pago.dueno }
    : { montos: { caja: aPesos(cajaC), generado: resto } };
}
