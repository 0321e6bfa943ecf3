/*
 * Defines how a product's cost, wholesale offer and half or quarter kilo prices are read, checked
 * and saved. The checks hold these figures against each other so that a sale does not end up at or
 * below cost. Writes go through `cambiarProducto`, which also logs the old and new texts. For
 * wholesale and part prices, null is a real value meaning there is no special price, so the
 * validators handle it apart from a figure.
 */
import { pesosPorCantidad } from '../../../base/dinero.ts';
import { escribirPesos, formatearPesos } from '../../../base/formatos.ts';
import type { Mayoreo, ParteDeUnidad } from '../../../base/tipos/catalogo.ts';
import type { Pesos } from '../../../base/tipos/comunes.ts';
import { borradorDeProducto, parcheDeBorrador } from '../../../reglas/productos/edicion.ts';
import { esMedidaGranel } from '../../../reglas/productos/preciosPorParte.ts';
import { unidadBaseProducto } from '../../../reglas/productos/unidades.ts';
import { cifrasDelValorDichas, leerCifra, normalizarDicho } from '../lectura.ts';
import { cambiarProducto, type DeProducto } from './cambiarProducto.ts';
import { leerMayoreo } from './mayoreo.ts';

/** Lo que cuesta un producto y a cómo se vende fuera de su precio normal. */

const MAYOR_COSTO = 1_000_000;

/**
 * The cost must stay strictly below a price that is set: with a price of 20, a cost of 19 passes
 * and 20 is refused.
 */
export const costo: DeProducto<Pesos> = {
  leer: (producto) => producto.costo,
  validar(valor, { precio }) {
    if (valor <= 0) return 'Un costo tiene que ser mayor que cero.';
    if (valor > MAYOR_COSTO) return 'Ese costo no parece real. Revisa la cifra.';
    // Lo que se vende por lo que pida el cliente no tiene precio contra el cual perder.
    return precio > 0 && valor >= precio
      ? `Con un costo de ${formatearPesos(valor)}, venderlo a ${formatearPesos(precio)} sería perder. Súbele primero el precio y después el costo.`
      : null;
  },
  // Raises a doubt without blocking: from 20, a cost of 30 gives no warning and 31 does.
  aviso: (valor, { costo: anterior }) =>
    valor > anterior * 1.5
      ? `Es mucho más que lo de antes (${formatearPesos(anterior)}). Revisa que la cifra esté bien.`
      : null,
  aplicar: (tienda, producto, valor) =>
    cambiarProducto(
      tienda,
      producto,
      { costo: valor },
      {
        campo: 'costo',
        antes: formatearPesos(producto.costo),
        despues: formatearPesos(valor),
        sensible: true,
      },
    ),
};

const dichoDeMayoreo = (mayoreo: Mayoreo | null | undefined): string =>
  mayoreo ? `${formatearPesos(mayoreo.precio)} desde ${mayoreo.desde}` : 'sin mayoreo';

export const mayoreo: DeProducto<Mayoreo> = {
  // Copies just these two keys, in the order `leerMayoreo` uses, because the engine compares
  // values as JSON text.
  leer: ({ mayoreo: actual }) => actual && { desde: actual.desde, precio: actual.precio },
  leerCrudo: leerMayoreo,
  // A removal passes. Otherwise the offer must fall strictly between cost and normal price: with
  // 10 and 20, an offer of 18 passes, while 10 and 20 themselves do not.
  validar(valor: Mayoreo | null, { precio, costo: cuesta }) {
    if (valor && valor.precio >= precio)
      return `El mayoreo tiene que ser más barato que el precio normal (${formatearPesos(precio)}).`;
    return valor && valor.precio <= cuesta
      ? `A ${formatearPesos(valor.precio)} venderías por debajo de lo que te cuesta (${formatearPesos(cuesta)}).`
      : null;
  },
  mostrarValor: dichoDeMayoreo,
  dichoOk: cifrasDelValorDichas,
  ejemplo: '18 desde 12 · quitar',
  // Merging over the stored offer keeps whatever else it carries; null replaces it whole.
  aplicar: (tienda, producto, valor: Mayoreo | null) =>
    cambiarProducto(
      tienda,
      producto,
      { mayoreo: valor && { ...producto.mayoreo, ...valor } },
      { campo: 'mayoreo', antes: dichoDeMayoreo(producto.mayoreo), despues: dichoDeMayoreo(valor) },
    ),
};

/**
 * Matched anywhere in the normalized text, before looking for a figure, so a phrase with one of
 * these words drops the own price even if it includes a number.
 */
const A_LA_CUENTA = ['quit', 'exact', 'normal', 'mitad', 'cuenta', 'automat'];

/** El medio o el cuarto de kilo con precio propio; sin él, cuesta su parte exacta. */
export function precioDeParte(
  parte: ParteDeUnidad,
  campo: 'precioMedio' | 'precioCuarto',
  fraccion: number,
): DeProducto<Pesos> {
  const enPesos = (precio: Pesos | null | undefined) => (precio ? formatearPesos(precio) : 'cuenta exacta');
  return {
    leer: (producto) => producto[campo] ?? null,
    // Three outcomes: null goes back to the exact share, a number sets the price, and undefined
    // means nothing was understood. A 0 counts as a number and is left for `validar` to refuse.
    leerCrudo(texto) {
      const dicho = normalizarDicho(texto);
      return A_LA_CUENTA.some((palabra) => dicho.includes(palabra)) ? null : (leerCifra(texto) ?? undefined);
    },
    // The unit check comes before the null exit, so even removing the price is refused for a
    // product not sold by kilo.
    validar(valor: Pesos | null, producto) {
      const { nombre, costo, precio } = producto;
      if (!esMedidaGranel(unidadBaseProducto(producto)))
        return `${nombre} no se vende por kilo: medio y cuarto no aplican.`;
      if (valor === null) return null;
      // The floor is the cost of that fraction, not of the whole kilo.
      const cuesta = pesosPorCantidad(costo, fraccion);
      if (valor <= 0) return 'Tiene que ser mayor que cero.';
      if (valor <= cuesta)
        return `A ${formatearPesos(valor)} venderías el ${parte} por debajo de lo que te cuesta (${formatearPesos(cuesta)}).`;
      // The price of the whole kilo is the ceiling, and matching it is allowed.
      return valor > precio
        ? `El ${parte} no puede costar más que el kilo entero (${formatearPesos(precio)}).`
        : null;
    },
    mostrarValor: (valor) => (valor ? formatearPesos(valor) : 'la cuenta exacta del kilo'),
    aplicar(tienda, producto, valor: Pesos | null) {
      // Con precio propio, el mostrador también tiene que ofrecer esa parte.
      const borrador = borradorDeProducto(producto);
      // Only this part is replaced in the draft; the others keep what they had. A null price stays
      // null instead of being written as text, with the part still marked as offered.
      const precios = {
        ...borrador.precios,
        [parte]: { valor: valor && escribirPesos(valor), fuera: false },
      };
      // The draft rules work out how the sale modes should look after the change, so they are not
      // set by hand here.
      const parche = parcheDeBorrador(producto, { ...borrador, precios }, { ahora: Date.now() });
      const { venta, modosVenta } = parche;
      // Only the part price and the two sale settings are taken from the patch, so other fields it
      // may hold do not slip into this edit.
      return cambiarProducto(
        tienda,
        producto,
        { [campo]: parche[campo], venta, modosVenta },
        { campo: `precio del ${parte}`, antes: enPesos(producto[campo]), despues: enPesos(valor) },
      );
    },
  };
}
