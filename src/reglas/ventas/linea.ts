/*
 * Prices a ticket line in integer centavos and turns the amounts into pesos when building the
 * result. `calcularLinea` takes the first that applies of ticket promotion, sale form, fixed
 * amount and manual price; failing those, it compares the product's promotion with its wholesale
 * price. Both of these arrive as an `Oferta` for the whole quantity, so their totals can be
 * compared directly. Nothing is kept between calls, and the current time comes in as an argument.
 */
import {
  aCentavos,
  aMilesimas,
  aPesos,
  descontarPorcentaje,
  dividirRedondeando,
  importeDeCantidad,
  leerNumero,
  redondearCantidad,
  redondearDecimales,
} from '../../base/dinero.ts';
import { formatearCentavos } from '../../base/formatos.ts';
import { etiquetaPromo, leerNxM, promoActiva } from '../../base/mostrador.ts';
import { contarCon } from '../../base/texto.ts';
import type { Producto, PromoProducto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Centavos, Milisegundos, Pesos } from '../../base/tipos/comunes.ts';
import type { CalculoLinea, LineaTicket, ReglaDePrecio } from '../../base/tipos/ventas.ts';

/** Lo que decide el precio de un renglón. */
export type LineaPorCobrar = Pick<LineaTicket, 'cantidad'> & Partial<LineaTicket>;
/**
 * Everything is optional, so a product with no promotion or wholesale needs no placeholder values.
 */
export type ProductoConPrecio = Partial<Pick<Producto, 'precio' | 'granel' | 'mayoreo' | 'promo'>>;

/**
 * `totalC` covers the whole quantity, not one unit, because group promotions have no single unit
 * price. The field names match those of `CalculoLinea`, so an offer can be spread straight into
 * the result.
 */
interface Oferta {
  totalC: Centavos;
  regla: ReglaDePrecio;
  etiqueta: string;
  detalle: string;
}

const LARGO_NOMBRE_FORMA = 40;
/**
 * Cuts by UTF-16 units and adds no ellipsis; an empty name stays empty and `calcularLinea` then
 * puts a generic label.
 */
export const recortarNombreForma = (nombre: string): string => nombre.slice(0, LARGO_NOMBRE_FORMA);

/** Cuántas veces se vende la forma elegida; 0 si el renglón no la lleva. */
export function vecesDeForma(linea: LineaPorCobrar): number {
  // With no form this is NaN, which fails the comparison below and gives 0.
  const base = Number(linea.forma?.cantidadBase);
  // Rounds to the nearest whole form but never below one: with a base of 6, 15 pieces give 3 and 2
  // pieces give 1.
  return base > 0 && linea.cantidad > 0 ? Math.max(1, Math.round(linea.cantidad / base)) : 0;
}

/** Precio por unidad de un importe que cubre toda la cantidad. */
const unitarioDe = (totalC: Centavos, cantidad: Cantidad): Pesos =>
  aPesos(dividirRedondeando(totalC * 1000, aMilesimas(cantidad)));

/**
 * El renglón listo para cambiar de cantidad: un total pactado pasa a ser su precio por unidad, y un
 * "deme veinte pesos" vuelve a su precio normal.
 */
export function pactadoAManual(linea: LineaTicket): LineaTicket {
  // Covers null and undefined alike, and hands back the same object, not a copy.
  if (linea.montoFijo == null) return linea;
  if (!linea.pactado) return { ...linea, montoFijo: null };
  // The quantity check avoids dividing by zero. 20 for 3 units becomes 6.67 each, so the rounded
  // price may not add up to the agreed total again.
  const unitario = linea.cantidad > 0 ? unitarioDe(aCentavos(linea.montoFijo), linea.cantidad) : 0;
  // A price that rounds to 0, such as 0.01 over 3 units, becomes null; kept as 0 it would be a
  // manual price and make the line free.
  return { ...linea, precioManual: unitario > 0 ? unitario : null, montoFijo: null, pactado: false };
}

/** El precio de mayoreo en centavos si a esa cantidad le toca, o null. */
function mayoreoC(producto: ProductoConPrecio, cantidad: Cantidad): Centavos | null {
  // An unreadable threshold counts as 0, and the negated comparison below turns away 0, negatives
  // and NaN together.
  const desde = leerNumero(producto.mayoreo?.desde) ?? 0;
  if (!(desde > 0) || cantidad < desde) return null;
  const precioC = aCentavos(producto.mayoreo?.precio);
  // It must be strictly below the list price, so wholesale never raises a price, and an equal one
  // is not announced as wholesale.
  return precioC > 0 && precioC < aCentavos(producto.precio) ? precioC : null;
}

/** Precio por unidad con el mayoreo ya aplicado. */
export function precioUnitario(producto: ProductoConPrecio, cantidad: Cantidad): Pesos {
  // Shares `mayoreoC` with `ofertaDeMayoreo`, so the price shown per unit and the one charged
  // follow the same threshold.
  const mayoreo = mayoreoC(producto, cantidad);
  return mayoreo === null ? (producto.precio ?? 0) : aPesos(mayoreo);
}

/**
 * Once the threshold is reached the lower price covers all units, not just those beyond it: 6 at 8
 * is 48.
 */
function ofertaDeMayoreo(producto: ProductoConPrecio, cantidad: Cantidad): Oferta | null {
  const precioC = mayoreoC(producto, cantidad);
  if (precioC === null) return null;
  return {
    totalC: importeDeCantidad(precioC, cantidad),
    regla: 'mayoreo',
    etiqueta: 'Mayoreo',
    detalle: `Desde ${producto.mayoreo?.desde}: ${formatearCentavos(precioC)} c/u`,
  };
}

/**
 * The two fields are independent: 2 pieces on 3x2 have no offer yet but do have a notice that one
 * more completes it.
 */
interface ResultadoPromo {
  oferta?: Oferta | null;
  /** Cuántas más completan la promoción. */
  aviso?: string | null;
}

/** Una promoción que se cobra por grupos completos de piezas. */
interface GrupoDePromo {
  /**
   * Pieces that make one full group; `grupoC` is what that whole group costs.
   */
  piezas: number;
  grupoC: Centavos;
  nombre: string;
  detalle: (grupos: number) => string;
}

/**
 * Null means the promotion is not sold by groups, and `aplicarPromo` goes on to the kinds priced
 * per unit.
 */
function grupoDePromo(promo: PromoProducto, precioC: Centavos): GrupoDePromo | null {
  // The type text itself carries the numbers: '3x2' takes 3 and pays 2, so at 1000 centavos a
  // group costs 2000.
  const nxm = leerNxM(promo.tipo);
  if (nxm) {
    return {
      piezas: nxm.lleva,
      grupoC: precioC * nxm.paga,
      nombre: etiquetaPromo(promo),
      detalle: (grupos) => `${grupos * (nxm.lleva - nxm.paga)} de regalo`,
    };
  }
  const piezas = redondearDecimales(promo.piezas, 0);
  const grupoC = aCentavos(promo.valor);
  // A group of one piece or without a price is no package.
  if (promo.tipo !== 'paquete' || piezas < 2 || grupoC <= 0) return null;
  return { piezas, grupoC, nombre: 'paquete', detalle: (grupos) => contarCon(grupos, 'paquete') };
}

function aplicarPromo(producto: ProductoConPrecio, cantidad: Cantidad, ahora: Milisegundos): ResultadoPromo {
  const { promo } = producto;
  // An empty result lets the wholesale or list price decide.
  if (!promo || !promoActiva(promo, ahora)) return {};
  const precioC = aCentavos(producto.precio);
  const oferta = (totalC: Centavos, detalle: string): Oferta => ({
    totalC,
    regla: 'promo',
    etiqueta: etiquetaPromo(promo),
    detalle,
  });

  const grupo = grupoDePromo(promo, precioC);
  if (grupo) {
    // Groups need countable pieces, so a fraction or a bulk product gets neither offer nor notice,
    // even when the weight happens to be exactly 3.
    if (!Number.isInteger(cantidad) || producto.granel) return {};
    const { piezas, grupoC, nombre } = grupo;
    // With 7 pieces in groups of 3: 2 groups and 1 left over, charged 2 × 2000 + 1 × 1000 = 5000.
    // The notice says 2 more complete another; with nothing left over there is none.
    const grupos = Math.floor(cantidad / piezas);
    const sobran = cantidad % piezas;
    const detalle = grupo.detalle(grupos) + (sobran > 0 ? ` · ${sobran} a precio normal` : '');
    return {
      oferta: grupos > 0 ? oferta(grupos * grupoC + sobran * precioC, detalle) : null,
      aviso: sobran > 0 ? `Con ${piezas - sobran} más, ${grupos > 0 ? 'otro ' : ''}${nombre}` : null,
    };
  }

  const valorC = aCentavos(promo.valor);
  if (promo.tipo === 'precio' && valorC > 0) {
    return { oferta: oferta(importeDeCantidad(valorC, cantidad), `A ${formatearCentavos(valorC)} c/u`) };
  }
  // The same `valor` field is money for 'precio' but a percentage here, so it is read again
  // without converting to centavos.
  const porcentaje = leerNumero(promo.valor) ?? 0;
  // Both ends are excluded: 0 changes nothing and 100 would give the product away, so the line
  // stays at its list price.
  if (promo.tipo === 'descuento' && porcentaje > 0 && porcentaje < 100) {
    // The discount is taken from the line amount, not from the unit price, so rounding does not
    // multiply with the quantity.
    const listaC = importeDeCantidad(precioC, cantidad);
    return { oferta: oferta(descontarPorcentaje(listaC, porcentaje), `${porcentaje}% menos`) };
  }
  return {};
}

/** Cuánto cuesta un renglón del ticket y por qué. La primera regla que aplica decide. */
export function calcularLinea(
  linea: LineaPorCobrar,
  producto: ProductoConPrecio,
  ahora: Milisegundos,
): CalculoLinea {
  // Negative quantities become 0, so no rule below can produce a negative charge from them.
  const cantidad = Math.max(0, redondearCantidad(linea.cantidad));
  const precioC = aCentavos(producto.precio);
  const listaC = importeDeCantidad(precioC, cantidad);

  // Every outcome is built here. `cambios` is spread last to override the defaults, and `enListaC`
  // lets forms and orders by amount use their own total as the list.
  const resultado = (
    totalC: Centavos,
    cambios: Partial<CalculoLinea> = {},
    enListaC = listaC,
  ): CalculoLinea => {
    // Charging above the list is not a negative saving: 25 against 20 saves 0.
    const ahorroC: Centavos = Math.max(0, enListaC - totalC);
    return {
      total: aPesos(totalC),
      unitario: cantidad > 0 ? unitarioDe(totalC, cantidad) : aPesos(precioC),
      lista: aPesos(enListaC),
      listaUnitario: aPesos(precioC),
      ahorro: aPesos(ahorroC),
      totalC,
      listaC: enListaC,
      ahorroC,
      regla: 'lista',
      etiqueta: null,
      detalle: null,
      aviso: null,
      ...cambios,
    };
  };
  // The label depends on the list amount: 15 against 20 is a discount, while an equal or higher
  // total is just a manual price.
  const aMano = (totalC: Centavos, detalle: string) =>
    resultado(totalC, {
      regla: 'manual',
      etiqueta: totalC < listaC ? 'Descuento' : 'Precio a mano',
      detalle,
    });

  // Goes before the rules, because a fixed amount would otherwise be charged for no goods.
  if (cantidad === 0) return resultado(0);

  // Comes first, so it replaces even a manual price. The saving is already in centavos: 2000 − 550
  // = 1450, and never below 0.
  if (linea.promoTicket) {
    const { ahorroC, etiqueta, detalle } = linea.promoTicket;
    return resultado(Math.max(0, listaC - ahorroC), { regla: 'promo', etiqueta, detalle });
  }

  const { forma } = linea;
  if (forma && forma.cantidadBase > 0) {
    const veces = vecesDeForma(linea);
    const formaC = aCentavos(forma.precio);
    const totalC: Centavos = formaC * veces;
    const cambios: Partial<CalculoLinea> = {
      regla: 'forma',
      etiqueta: recortarNombreForma(forma.nombre) || 'Forma de venta',
      detalle: `${veces} × ${formatearCentavos(formaC)}`,
      listaUnitario: aPesos(formaC),
      veces,
    };
    // The total doubles as the list, so a form shows no saving even when it is cheaper than loose
    // pieces.
    return resultado(totalC, cambios, totalC);
  }

  if (linea.montoFijo != null) {
    const totalC = aCentavos(linea.montoFijo);
    // An agreed total is measured against the list and may show a saving; an order by amount is
    // its own list and shows none.
    return linea.pactado
      ? aMano(totalC, `${formatearCentavos(totalC)} por todo`)
      : resultado(totalC, { regla: 'monto', etiqueta: 'Pedido por monto' }, totalC);
  }

  // Compared with null rather than tested for truth, so a manual price of 0 still counts.
  if (linea.precioManual != null) {
    const manualC = aCentavos(linea.precioManual);
    return aMano(importeDeCantidad(manualC, cantidad), `A ${formatearCentavos(manualC)} c/u`);
  }

  const promo = aplicarPromo(producto, cantidad, ahora);
  const mayoreo = ofertaDeMayoreo(producto, cantidad);
  // A igual precio se muestra la promoción.
  const ganaPromo = promo.oferta && (!mayoreo || promo.oferta.totalC <= mayoreo.totalC);
  const mejor = ganaPromo ? promo.oferta : mayoreo;
  const aviso = promo.aviso ?? null;
  // An offer must beat the list: a special price of 12 on a product of 10 is ignored. The notice
  // is kept whichever price wins.
  return mejor && mejor.totalC < listaC
    ? resultado(mejor.totalC, { ...mejor, aviso })
    : resultado(listaC, { aviso });
}
