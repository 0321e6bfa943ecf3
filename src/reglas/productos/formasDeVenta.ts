/*
 * Turns what is typed about the ways of selling a product into figures ready to show and save.
 * formasDeVenta resolves the named forms, giving each its quantity, price, margin and problem.
 * opcionesDeVenta builds the options of the chosen modes, and opcionDeForma converts a resolved
 * form into the same kind of option. Both kinds of option share one shape, and margins are
 * computed against the unit cost times the quantity carried.
 */
import { pesosPorCantidad, redondearCantidad, redondearPesos } from '../../base/dinero.ts';
import type { FormaVenta, ModoVentaId, OpcionVenta } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Pesos, Porcentaje, UnidadBase } from '../../base/tipos/comunes.ts';
import { margenDe } from '../configuracion/margenes.ts';
import { FRACCIONES_RAPIDAS, MODO_POR_BASE, numeroNoNegativo, unidadDe } from './unidades.ts';

/** Lo que trae una casilla de número: texto a medio escribir o un número ya puesto. */
export type Tecleado = string | number;

/** Una forma de venta con nombre ("Media tapa") mientras se edita. */
export interface FormaPorEditar {
  id: string;
  nombre: string;
  cantidad: Tecleado;
  /** Qué parte de la unidad de compra lleva, en lugar de `cantidad`: 0.5 para media tapa. */
  deCompra?: Tecleado | null;
  precio: Tecleado;
  aprox?: boolean;
}

export interface FormaVentaEditada extends Required<FormaVenta> {
  /**
   * The calculated quantity and price are kept beside the final ones, even when a typed value wins
   * over them.
   */
  cantidadAuto: Cantidad;
  precioAuto: Pesos;
  precioTecleado: boolean;
  deCompra: number | null;
  /** Nadie la ha tocado: se ignora. */
  vacia: boolean;
  problema: string | null;
  margen: Porcentaje;
}

interface PrecioYCosto {
  base: UnidadBase;
  precio: Pesos;
  costoUnitario: Pesos;
}

const LARGO_NOMBRE = 40;

function problemaDeForma(base: UnidadBase, nombre: string, cantidad: Cantidad, precio: Pesos): string | null {
  const unidad = unidadDe(base);
  if (!nombre) return 'Ponle un nombre.';
  // Written as a negation so that NaN is caught as well, which cantidad <= 0 would let through.
  if (!(cantidad > 0)) return 'Di cuánto lleva.';
  // Units that cannot be split need whole quantities: 1.5 pieces gives "En piezas enteras."
  if (!unidad.fracciona && !Number.isInteger(cantidad)) return `En ${unidad.label.toLowerCase()} enteras.`;
  return precio > 0 ? null : 'Ponle precio.';
}

export function formasDeVenta(
  { formas }: { formas?: readonly FormaPorEditar[] | null },
  { base, factor, precio, costoUnitario }: PrecioYCosto & { factor: Cantidad },
): FormaVentaEditada[] {
  // A missing or null list gives an empty one.
  return (formas ?? []).map((forma) => {
    const nombre = forma.nombre.trim().slice(0, LARGO_NOMBRE);
    const tecleada = numeroNoNegativo(forma.cantidad);
    const deCompra = numeroNoNegativo(forma.deCompra);
    // Half of a package of 30 gives 30 × 0.5 = 15. With a factor of 0, when it is not known what
    // the package holds, this is 0 and the quantity has to be typed.
    const cantidadAuto = redondearCantidad(factor * deCompra);
    // The typed quantity wins; blank or 0 falls back to the calculated one.
    const cantidadBase = redondearCantidad(tecleada || cantidadAuto);
    const precioAuto = pesosPorCantidad(precio, cantidadBase);
    // Decided by the text and not by its value, so a typed "0" is kept as 0 and reported as
    // missing a price, instead of being replaced by the automatic one.
    const precioTecleado = String(forma.precio ?? '').trim() !== '';
    const precioForma = precioTecleado ? redondearPesos(numeroNoNegativo(forma.precio)) : precioAuto;
    // Looks at what was typed, not at the calculated results. A quantity of 0 counts as untouched,
    // but a price of "0" does not.
    const vacia = !nombre && !tecleada && !precioTecleado && !deCompra;
    return {
      id: forma.id,
      nombre,
      cantidadBase,
      cantidadAuto,
      precio: precioForma,
      precioAuto,
      precioTecleado,
      aprox: forma.aprox === true,
      deCompra: deCompra || null,
      vacia,
      problema: vacia ? null : problemaDeForma(base, nombre, cantidadBase, precioForma),
      margen: margenDe(precioForma, costoUnitario * cantidadBase),
    };
  });
}

function etiquetaDeOpcion(modo: ModoVentaId, precio: Pesos, singular: string): string {
  if (modo === 'monto_pesos') return `Por dinero, a ${precio} el ${singular}`;
  if (modo === 'unidad_pesos') return `Piezas y dinero, a ${precio} la ${singular}`;
  if (modo === 'longitud_cortada') return `Cortado, a ${precio} el ${singular}`;
  // Modes without their own wording land here, peso_exacto among them: "1 kilo a 29".
  return `1 ${singular} a ${precio}`;
}

/**
 * The half and quarter prices arrive already decided, since they may differ from a plain fraction
 * of the price. Three quarters has no price of its own here.
 */
interface DatosDeOpciones extends PrecioYCosto {
  modos: readonly ModoVentaId[];
  medio: Pesos;
  cuarto: Pesos;
}

/** Lo que se guarda de cada modo de venta, con su precio y lo que deja. */
export function opcionesDeVenta(datos: DatosDeOpciones): OpcionVenta[] {
  const { base, modos, precio, medio, cuarto, costoUnitario } = datos;
  const { singular } = unidadDe(base);
  const opcion = (
    modo: ModoVentaId,
    cantidadBase: Cantidad,
    cobra: Pesos,
    etiqueta: string,
  ): OpcionVenta => ({
    modo,
    unidad: base,
    cantidadBase,
    precio: cobra,
    etiqueta,
    activo: true,
    margen: margenDe(cobra, costoUnitario * cantidadBase),
  });
  // Three quarters comes from the full price, not from adding half and quarter: with 29 it is
  // 21.75, whatever the other two are.
  const precioDeFraccion = { '1/2': medio, '1/4': cuarto, '3/4': precio * 0.75 };
  return modos.flatMap((modo) => {
    if (modo !== 'fraccion_rapida') {
      // Without a price the mode yields no option; flatMap drops the empty array.
      return precio > 0 ? [opcion(modo, 1, precio, etiquetaDeOpcion(modo, precio, singular))] : [];
    }
    return FRACCIONES_RAPIDAS.flatMap(({ id, label, valor }) => {
      const cobra = redondearPesos(precioDeFraccion[id]);
      // Each fraction is judged by its own rounded price, so a half at 0 disappears without taking
      // the quarter with it.
      return cobra > 0 ? [{ ...opcion(modo, valor, cobra, `${label} ${singular}`), fraccion: id }] : [];
    });
  });
}

/** Las formas con nombre se guardan también como opciones, en el modo propio de la unidad. */
export const opcionDeForma = (base: UnidadBase, forma: FormaVentaEditada): OpcionVenta => ({
  modo: MODO_POR_BASE[base],
  unidad: base,
  forma: forma.id,
  cantidadBase: forma.cantidadBase,
  precio: forma.precio,
  etiqueta: forma.nombre,
  aprox: forma.aprox,
  activo: true,
  margen: forma.margen,
});
