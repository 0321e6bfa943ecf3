/*
 * Works out how many times a promotion fits in a ticket and how many centavos it saves. Ticket
 * lines and the promotion's purchase are both reduced to thousandths per product, so quantities
 * can be compared as numbers whatever way they were written. contarAhorro divides one by the
 * other, then prices the result: an extra prize is valued per application, while a price reduction
 * goes through ahorroDeRebaja. Prices come from the buscar function passed in, and nothing is kept
 * between calls.
 */
import {
  aCentavos,
  aMilesimas,
  descontarPorcentaje,
  enteroONulo,
  importeDeCantidad,
  leerNumero,
} from '../../base/dinero.ts';
import type { Cantidad, Centavos, IdDe } from '../../base/tipos/comunes.ts';
import type { Promocion } from '../../base/tipos/promociones.ts';
import { type BuscarProducto, productoDelPremio } from './promocion.ts';

/** Lo que se mira de un renglón: cuánto lleva de qué. */
export interface LineaDePromo {
  productoId: IdDe<'producto'>;
  cantidad: Cantidad;
}

/** Milésimas por producto. */
export type Cuentas = ReadonlyMap<string, number>;

export const milesimas = (escrito: unknown): number => aMilesimas(leerNumero(escrito));
export const centavos = (escrito: unknown): Centavos => aCentavos(leerNumero(escrito));

export const precioC = (buscar: BuscarProducto, id: string | null): Centavos =>
  aCentavos(buscar(id ?? '')?.precio);

/**
 * Repeated products are added together, so ticket lines of 1 and 2 of the same product count as 3
 * and can complete a promotion between them.
 */
export function sumarPorProducto(
  partes: readonly { productoId: IdDe<'producto'> | null; milesimas: number }[],
): Cuentas {
  const cuentas = new Map<string, number>();
  for (const { productoId, milesimas: n } of partes) {
    const id = productoId ?? '';
    cuentas.set(id, (cuentas.get(id) ?? 0) + n);
  }
  return cuentas;
}

export const enElTicket = (lineas: readonly LineaDePromo[]): Cuentas =>
  sumarPorProducto(
    lineas.map(({ productoId, cantidad }) => ({ productoId, milesimas: aMilesimas(cantidad) })),
  );

export const loComprado = ({ compra }: Promocion) =>
  compra.map(({ productoId, cantidad }) => ({ productoId, milesimas: milesimas(cantidad) }));

/** Milésimas de cada producto que pide una aplicación: un 2x1 pide 2. */
export function cantidadesRequeridas(promocion: Promocion): Cuentas {
  const { premio } = promocion;
  const partes = loComprado(promocion);
  // The extra has to be in the ticket too. When it is the same product as the purchase,
  // sumarPorProducto merges both: 1000 + 1000 gives 2000.
  if (premio.forma === 'extra') {
    partes.push({ productoId: productoDelPremio(promocion), milesimas: milesimas(premio.cantidad) });
  }
  return sumarPorProducto(partes);
}

/** Cuántas veces caben en el ticket las cantidades pedidas, sin pasar del tope. */
export function vecesQueCaben(
  pedidas: Cuentas,
  ticket: Cuentas,
  { limitada, veces }: Promocion['tope'],
): number {
  // Must come before the loop: with nothing requested and no limit, the function would return
  // Infinity.
  if (pedidas.size === 0) return 0;
  // A limited promotion whose count is unreadable or negative gets 0, so it doesn't apply.
  let caben = limitada ? Math.max(0, enteroONulo(veces) ?? 0) : Number.POSITIVE_INFINITY;
  for (const [id, pedida] of pedidas) {
    if (pedida <= 0) return 0;
    // The scarcest product decides. With 5000 in the ticket and 2000 requested, 2.5 rounds down to
    // 2; a product missing from the ticket gives 0.
    caben = Math.min(caben, Math.floor((ticket.get(id) ?? 0) / pedida));
  }
  return caben;
}

/** Lo que vale a precio de lista, y lo que se paga, de lo que se lleva de más en una aplicación. */
export function cuentaDelPremio(
  promocion: Promocion,
  buscar: BuscarProducto,
): { listaC: Centavos; pagaC: Centavos } {
  const { cobro, pct, precio, cantidad: escrita } = promocion.premio;
  const cantidad = leerNumero(escrita) ?? 0;
  const listaC = importeDeCantidad(precioC(buscar, productoDelPremio(promocion)), cantidad);
  if (cobro === 'gratis') return { listaC, pagaC: 0 };
  if (cobro === 'fijo') return { listaC, pagaC: importeDeCantidad(centavos(precio), cantidad) };
  // Half price is a 50% discount: 1800 at list leaves 900 to pay. An unreadable percentage
  // discounts nothing.
  return { listaC, pagaC: descontarPorcentaje(listaC, cobro === 'mitad' ? 50 : (leerNumero(pct) ?? 0)) };
}

export function ahorroDelPremio(promocion: Promocion, buscar: BuscarProducto): Centavos {
  const { listaC, pagaC } = cuentaDelPremio(promocion, buscar);
  return listaC - pagaC;
}

export interface VecesYAhorro {
  veces: number;
  ahorroC: Centavos;
}

export const vecesYAhorro = (
  promocion: Promocion,
  lineas: readonly LineaDePromo[],
  buscar: BuscarProducto,
): VecesYAhorro => contarAhorro(promocion, enElTicket(lineas), buscar);

/**
 * Takes the ticket already summed, so one sum can serve several promotions.
 */
export function contarAhorro(promocion: Promocion, ticket: Cuentas, buscar: BuscarProducto): VecesYAhorro {
  // Sin saber cuánto compra, un 2x1 lo regalaría todo.
  const sabeCuantoCompra = loComprado(promocion).every((c) => c.milesimas > 0);
  const veces = sabeCuantoCompra ? vecesQueCaben(cantidadesRequeridas(promocion), ticket, promocion.tope) : 0;
  if (veces === 0) return { veces, ahorroC: 0 };
  const ahorroC =
    promocion.premio.forma === 'extra'
      ? veces * ahorroDelPremio(promocion, buscar)
      : ahorroDeRebaja(promocion, veces, ticket, buscar);
  // A promotional price above list would give a negative saving; it is reported as 0, while veces
  // stays as counted.
  return { veces, ahorroC: Math.max(0, ahorroC) };
}

function ahorroDeRebaja(
  { compra, premio, tope }: Promocion,
  veces: number,
  ticket: Cuentas,
  buscar: BuscarProducto,
): Centavos {
  const sumar = (ahorro: (precio: Centavos, pedidas: number, id: string) => Centavos) =>
    compra.reduce(
      (suma, { productoId, cantidad }) =>
        suma + ahorro(precioC(buscar, productoId), milesimas(cantidad), productoId ?? ''),
      0,
    );
  // A total price covers complete applications. Two pieces at 18 for 30 save 600 centavos each
  // time; with five in the ticket that is 2 applications, 1200, and the fifth piece saves nothing.
  if (premio.rebaja === 'total') {
    return (
      veces * (sumar((precio, pedidas) => importeDeCantidad(precio, pedidas / 1000)) - centavos(premio.total))
    );
  }
  return sumar((precio, pedidas, id) => {
    // Sin tope, la rebaja alcanza a todo lo que lleva: "desde 3, cada uno a…" vale para los 5.
    const cantidad = (tope.limitada ? veces * pedidas : (ticket.get(id) ?? 0)) / 1000;
    const listaC = importeDeCantidad(precio, cantidad);
    return premio.rebaja === 'pct'
      ? listaC - descontarPorcentaje(listaC, leerNumero(premio.pct) ?? 0)
      : listaC - importeDeCantidad(centavos(premio.precio), cantidad);
  });
}
