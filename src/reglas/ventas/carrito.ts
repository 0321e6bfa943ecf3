/*
 * Prices a ticket in two passes. `valuarTicket` first has `ponerPromociones` mark the lines and
 * append the gifts, then pairs the result with its products and adds it up; the order matters
 * because the totals are taken from the marked lines. Both passes use the same `ahora`.
 * `libreParaRegalar` builds the function that fits `libre`, the limit handed to the promotions
 * engine for gifts.
 */
import { aCentavos, aPesos, importeDeCantidad, redondearCantidad } from '../../base/dinero.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Centavos, IdDe, Milisegundos } from '../../base/tipos/comunes.ts';
import type { Promocion } from '../../base/tipos/promociones.ts';
import type { CalculoLinea, LineaTicket, TotalesVenta } from '../../base/tipos/ventas.ts';
import { aplicarPromociones } from '../promociones/motor.ts';
import type { BuscarProducto } from '../promociones/promocion.ts';
import { cantidadesDe } from './existenciaLibre.ts';
import { calcularLinea } from './linea.ts';

export interface RenglonConProducto {
  linea: LineaTicket;
  producto: Producto;
}

/** Cada renglón con su producto; los que ya no lo tienen se saltan. */
const conProducto = (lineas: readonly LineaTicket[], buscar: BuscarProducto): RenglonConProducto[] =>
  lineas.flatMap((linea) => {
    const producto = buscar(linea.productoId);
    return producto ? [{ linea, producto }] : [];
  });

/** Todos los renglones se valúan en el mismo instante: una promoción no vence a media suma. */
function totalesVenta(
  renglones: Iterable<{ linea: LineaTicket; producto: Producto | null | undefined }>,
  ahora: Milisegundos,
): TotalesVenta {
  const precios = new Map<string, CalculoLinea>();
  let subtotalC: Centavos = 0;
  let ahorroC: Centavos = 0;
  let costoC: Centavos = 0;
  for (const { linea, producto } of renglones) {
    if (!producto) continue;
    const precio = calcularLinea(linea, producto, ahora);
    // Keyed by `uid`, so each line needs its own: a repeated one would replace the earlier price
    // here while both still counted in the sums.
    precios.set(linea.uid, precio);
    subtotalC += precio.totalC;
    ahorroC += precio.ahorroC;
    // Cost is added whatever the line charges, so a line charged at 0 still lowers `ganancia` by
    // its cost.
    costoC += importeDeCantidad(aCentavos(producto.costo), linea.cantidad);
  }
  // Derived from the other two so that they always tie: 3400 charged and 200 saved give a list
  // total of 3600.
  const listaC: Centavos = subtotalC + ahorroC;
  return {
    lista: aPesos(listaC),
    subtotal: aPesos(subtotalC),
    ahorro: aPesos(ahorroC),
    costo: aPesos(costoC),
    ganancia: aPesos(subtotalC - costoC),
    listaC,
    subtotalC,
    ahorroC,
    costoC,
    precios,
  };
}

export interface TotalesTicket extends TotalesVenta {
  /** Renglones, con los regalos. */
  articulos: number;
}

/** Un ticket con su precio, y con qué se le puso: se cobra lo mismo que se mostró. */
export interface TicketValuado {
  /** Los renglones como se muestran y se cobran: con las promociones puestas y sus regalos al final. */
  carrito: LineaTicket[];
  avisos: string[];
  /**
   * Leaves out the lines whose product isn't found, so it can be shorter than `carrito`.
   */
  renglones: RenglonConProducto[];
  ahora: Milisegundos;
  totales: TotalesTicket;
}

export function valuarTicket(lineas: LineaTicket[], momento: PromosDelMomento): TicketValuado {
  const { buscar, ahora } = momento;
  const { carrito, avisos } = ponerPromociones(lineas, momento);
  const renglones = conProducto(carrito, buscar);
  // `articulos` counts lines, not units: one line of 5 pieces and one gift make 2.
  const totales = { ...totalesVenta(renglones, ahora), articulos: carrito.length };
  return { carrito, avisos, renglones, ahora, totales };
}

/** Lo que queda de cada producto para regalar, sin lo que ya llevan los tickets. */
export function libreParaRegalar(
  lineasAbiertas: readonly LineaTicket[],
  enEspera: ReadonlyMap<string, Cantidad>,
  buscar: BuscarProducto,
): (productoId: IdDe<'producto'>) => Cantidad {
  // Counted once, when the function is built; if the open lines change, it has to be built again.
  const abiertas = cantidadesDe(lineasAbiertas);
  return (id) => {
    // With 10 in stock, 4 in the open ticket and 3 on hold, 3 are free. A product that isn't found
    // counts as 0 in stock, and the result never goes below 0.
    const tomado = (abiertas.get(id) ?? 0) + (enEspera.get(id) ?? 0);
    return Math.max(0, redondearCantidad((buscar(id)?.stock ?? 0) - tomado));
  };
}

export interface PromosDelMomento {
  promociones: readonly Promocion[];
  buscar: BuscarProducto;
  ahora: Milisegundos;
  libre: (productoId: IdDe<'producto'>) => Cantidad;
  fueraDeVenta: ReadonlySet<string>;
}

function ponerPromociones(
  lineas: LineaTicket[],
  { promociones, buscar, ahora, libre, fueraDeVenta }: PromosDelMomento,
): { carrito: LineaTicket[]; avisos: string[] } {
  // With nothing to apply, the same array comes back, not a copy.
  if (promociones.length === 0 || lineas.length === 0) return { carrito: lineas, avisos: [] };
  // Lines sold by form, by fixed amount or at a manual price don't enter the promotions, though
  // they stay in the ticket. The loose comparison catches null and undefined but not 0, so a
  // manual price of 0 also keeps a line out.
  const aPrecioNormal = lineas.filter((l) => !l.forma && l.montoFijo == null && l.precioManual == null);
  const conPrecio = conProducto(aPrecioNormal, buscar).map(({ linea, producto }) => {
    const { listaC, ahorroC } = calcularLinea(linea, producto, ahora);
    return { uid: linea.uid, productoId: linea.productoId, cantidad: linea.cantidad, listaC, ahorroC };
  });
  const { porLinea, regalos, avisos } = aplicarPromociones(
    conPrecio,
    buscar,
    promociones,
    ahora,
    libre,
    fueraDeVenta,
  );
  // `map` gives a new array, so the gifts pushed below don't reach the caller's `lineas`; a line
  // is copied only when it has a promotion to carry.
  const carrito = lineas.map((l) => {
    const promoTicket = porLinea.get(l.uid);
    return promoTicket ? { ...l, promoTicket } : l;
  });
  // Gifts go in after the marking, so their own promotion is looked up here by their `uid`.
  // `regaloDe` keeps which promotion gave them.
  for (const { uid, productoId, cantidad, promoId } of regalos) {
    carrito.push({
      uid,
      productoId,
      cantidad,
      precioManual: null,
      montoFijo: null,
      regaloDe: promoId,
      promoTicket: porLinea.get(uid) ?? null,
    });
  }
  return { carrito, avisos };
}
