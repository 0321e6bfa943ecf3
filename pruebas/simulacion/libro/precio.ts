import { aCentavos, aMilesimas } from '../../../src/base/dinero.ts';
import type { Producto } from '../../../src/base/tipos/catalogo.ts';
import type { LineaTicket } from '../../../src/base/tipos/ventas.ts';
import { importe, parte, type Renglon } from './apunte.ts';

/** Lo que se paga por un renglón del ticket, sacado con lápiz: el precio escrito a mano, la promoción o el de lista. */
export function renglonComprado(linea: LineaTicket, p: Producto): Renglon {
  const { productoId, cantidad } = linea;
  const listaC = importe(p.precio, cantidad);
  const pagaC = loQuePaga(linea, p, listaC);
  // "Deme veinte pesos de…" no es una rebaja, aunque salga un poco menos.
  const pidioPorMonto = linea.montoFijo != null && !linea.pactado;
  return {
    productoId,
    milesimas: aMilesimas(cantidad),
    pagaC,
    costoC: importe(p.costo, cantidad),
    ahorroC: pidioPorMonto ? 0 : Math.max(0, listaC - pagaC),
  };
}

function loQuePaga(linea: LineaTicket, p: Producto, listaC: number): number {
  // Las promociones de varios productos se cobran como las muestra la pantalla.
  if (linea.promoTicket) return listaC - linea.promoTicket.ahorroC;
  if (linea.montoFijo != null) return aCentavos(linea.montoFijo);
  if (linea.precioManual != null) return importe(linea.precioManual, linea.cantidad);
  return Math.min(listaC, conPromocion(linea.cantidad, p, listaC));
}

function conPromocion(cantidad: number, { promo, precio, granel }: Producto, listaC: number): number {
  if (!promo?.activa) return listaC;
  const valor = Number(promo.valor);
  if (promo.tipo === 'descuento') return parte(listaC, 100 - valor, 100);
  if (promo.tipo === 'precio') return importe(valor, cantidad);
  if (granel) return listaC;
  const [lleva, paga] = promo.tipo === '3x2' ? [3, 2 * precio] : [Number(promo.piezas), valor];
  return aCentavos(paga) * Math.floor(cantidad / lleva) + aCentavos(precio) * (cantidad % lleva);
}
