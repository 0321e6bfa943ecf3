/*
 * Turns a promotion into the short text shown to people. A name typed by the store wins; otherwise
 * one is built from what is bought and what is given, looking products up through the caller's
 * `buscar`. `premio.forma` picks the branch: something extra reads "3x2 en …" or "Compra … y lleva
 * …", and a price cut is worded by its kind. Quantities and prices arrive as text, so small
 * helpers parse and format them.
 */
import { leerNumero, redondearCantidad } from '../../base/dinero.ts';
import { escribirCantidad, formatearCantidad, formatearPesos } from '../../base/formatos.ts';
import { enumerar } from '../../base/texto.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { PremioDePromo, Promocion } from '../../base/tipos/promociones.ts';
import { unidadBaseProducto } from '../productos/unidades.ts';
import { type BuscarProducto, productoDelPremio } from './promocion.ts';

const cuanto = (producto: Producto | null | undefined, cantidad: string): string => {
  const base = unidadBaseProducto(producto);
  const n = leerNumero(cantidad) ?? 0;
  return base === 'pieza' ? escribirCantidad(n) : formatearCantidad(n, base);
};

const pesos = (escrito: string) => formatearPesos(leerNumero(escrito));

/**
 * The four texts are built before one is picked, so `pesos(precio)` also runs when `precio` is
 * blank because another `cobro` applies.
 */
const aComoSeCobra = ({ cobro, pct, precio }: PremioDePromo): string =>
  ({ gratis: 'gratis', mitad: 'a mitad de precio', pct: `con ${pct} % menos`, fijo: `a ${pesos(precio)}` })[
    cobro
  ];

/** El nombre que le puso la tienda o, si no tiene, el que la explica: "3x2 en Sprite". */
export function nombreDePromocion(promocion: Promocion, buscar: BuscarProducto): string {
  const { nombre, compra, premio } = promocion;
  if (nombre.trim()) return nombre.trim();
  const producto = buscar(compra[0]?.productoId ?? '');
  // Just the first product decides this fallback; a later one that is not found leaves its name
  // blank in the list.
  if (!producto) return 'Promoción';
  const cantidad = compra[0]?.cantidad ?? '';
  const generado =
    premio.forma === 'extra'
      ? nombreConExtra(producto, cantidad, promocion, buscar)
      : nombreConRebaja(producto, cantidad, premio);
  // A blank name leaves two spaces in a row, which are squeezed here.
  return generado.replace(/\s+/g, ' ').trim();
}

function nombreConExtra(
  producto: Producto,
  cantidad: string,
  promocion: Promocion,
  buscar: BuscarProducto,
): string {
  const { compra, premio } = promocion;
  const regaloId = productoDelPremio(promocion) ?? '';
  const masDeLoMismo = compra.length === 1 && regaloId === compra[0]?.productoId;
  // Buying 2 with 1 free gives 2 + 1 = 3, hence "3x2". Weighed products take the long sentence
  // below.
  if (masDeLoMismo && premio.cobro === 'gratis' && unidadBaseProducto(producto) === 'pieza') {
    const paga = leerNumero(cantidad) ?? 0;
    const lleva = redondearCantidad(paga + (leerNumero(premio.cantidad) ?? 0));
    return `${escribirCantidad(lleva)}x${escribirCantidad(paga)} en ${producto.nombre}`;
  }
  const lista = compra.map((c) => {
    const comprado = buscar(c.productoId ?? '');
    return `${cuanto(comprado, c.cantidad)} ${comprado?.nombre ?? ''}`;
  });
  const regalo = buscar(regaloId);
  const que = masDeLoMismo ? 'más' : (regalo?.nombre ?? '');
  const lleva = `${cuanto(regalo, premio.cantidad)} ${que} ${aComoSeCobra(premio)}`;
  return `Compra ${enumerar(lista)} y lleva ${lleva}`;
}

function nombreConRebaja(producto: Producto, cantidad: string, premio: PremioDePromo): string {
  if (premio.rebaja === 'pct') return `${premio.pct} % menos en ${producto.nombre}`;
  const compra = cuanto(producto, cantidad);
  return premio.rebaja === 'total'
    ? `${compra} ${producto.nombre} por ${pesos(premio.total)}`
    : `${producto.nombre} a ${pesos(premio.precio)} desde ${compra}`;
}
