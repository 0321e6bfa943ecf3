/*
 * Prepares the flows that change the catalogue and the stock: restocking, losses, new products,
 * promotions, counts, orders and ways of selling. Handlers usually resolve the product first and
 * then read the figures from the text that leerProducto returns with it. What was said decides
 * whether a number is a count, a price or a total, and a doubtful one is left null for the flow.
 * Restocking can switch to the new product flow when nothing in the catalogue matches.
 */
import type { Producto } from '../../../base/tipos/catalogo.ts';
import { type Dicho, loPendiente, nombreDicho, textoDicho } from '../../../reglas/palabras/dicho.ts';
import { numerosDichos } from '../../../reglas/palabras/numerosDichos.ts';
import { palabrasDeBusqueda } from '../../../reglas/palabras/palabrasDeBusqueda.ts';
import {
  buscarExacto,
  buscarParecido,
  type Resolucion,
  resolverEntidad,
} from '../../../reglas/palabras/resolverEntidad.ts';
import { textoParaBuscar } from '../../../reglas/palabras/textoBusqueda.ts';
import { numeroFinito, numeroPositivo } from '../../../reglas/palabras/valorUtil.ts';
import type { ValorTienda } from '../../../state/tienda/tienda.ts';
import { unaDe } from '../../../ui/compartido/guiado/lecturas.ts';
import { solicitudesPendientes } from '../../flujos/solicitud.ts';
import { abrirFlujo } from '../abrirFlujo.ts';
import type { Manejador } from '../tipos.ts';
import { esOtraPromocion, noLaQuiere, pideQuitarla, sonEmpaques } from './contradicciones.ts';
import { noEsElPrecio, noSeCuenta, ordenDelPaquete, totalDicho } from './deQueEsCadaCifra.ts';
import { crearCategoria } from './editarDato.ts';
import { cifra, leerProducto, notaDicha } from './lecturas.ts';
import { cuantoLePaso, hablaDeOtraCosa } from './loQuePaso.ts';

/**
 * This pattern and the next are written without accents because they are tested on the output of
 * textoParaBuscar.
 */
const QUEDA_POCO = /\b(?:casi|poc[oa]s?|poquit[oa]s?)\b/;
const NADA_QUEDA = /\b(?:nada|cero|ningun[oa]|se acab(?:o|aron)|ya no hay|no hay|no quedan?|agotad[oa]s?)\b/;

/** Un cero borra lo que hay: tiene que haberse dicho. */
function conteoDicho(
  cual: Resolucion<Producto>,
  valor: unknown,
  limpio: Dicho | null,
  dicho: Dicho | null,
): number | null {
  const hay = numeroFinito(valor);
  // A count that is missing or negative is dropped, and so is one whose pending text talks about
  // something other than counting.
  if (hay === null || hay < 0 || (dicho && hablaDeOtraCosa('seConto', loPendiente(dicho)))) return null;
  if (hay > 0) return cuantoLePaso('seConto', cual, hay, limpio, dicho);
  // With no text to compare, a zero from the model is accepted as it comes.
  if (!dicho || !limpio) return 0;
  // "No quedan 3" y "casi no queda" no es que no quede nada.
  const quedaAlgo =
    QUEDA_POCO.test(textoParaBuscar(dicho.ultimo)) ||
    [...numerosDichos(limpio.ultimo)].some((cuantos) => cuantos > 0);
  const pendiente = loPendiente(dicho);
  // The zero may have been said anywhere in the pending text, but signs that something remains are
  // looked for only in the latest message. In "no quedan 3" the phrase matches, yet the 3 makes
  // quedaAlgo true and the result is null.
  const seDijo = NADA_QUEDA.test(textoParaBuscar(pendiente)) || numerosDichos(pendiente).has(0);
  return seDijo && !quedaAlgo ? 0 : null;
}

/** Llegó algo que no está en el catálogo ni se parece a nada de ahí. */
function productoNuevo({ productos }: ValorTienda, valor: unknown, dicho: Dicho | null): string | null {
  const nombre = nombreDicho(valor, dicho);
  // At least one search word needs three letters or more, so a scrap of text isn't offered as a
  // new product. Then neither an exact nor a similar name may exist.
  const esNuevo =
    palabrasDeBusqueda(nombre).some((palabra) => palabra.length >= 3) &&
    buscarExacto(productos, nombre).length === 0 &&
    buscarParecido(productos, nombre).length === 0;
  return esNuevo ? nombre : null;
}

export const DE_MERCANCIA = {
  reabastecer(tienda, a, dicho) {
    const { cual, productoId, limpio } = leerProducto(tienda, a.producto, dicho);
    // If there are candidates to choose from, the product may well exist, so it isn't treated as
    // new.
    const sinRastro = !productoId && cual.opciones.length === 0;
    const nombre = sinRastro ? productoNuevo(tienda, a.producto, dicho) : null;
    if (nombre) {
      const nota = `"${nombre}" todavía no está en tu catálogo, así que no hay nada que resurtir: primero hay que darlo de alta.`;
      return abrirFlujo(tienda, 'producto', { nombre }, { nota });
    }
    // Kept apart from the field below because totalDicho needs the count even when the field is
    // left null for being packages. In "llegaron 12 a 20 cada una", a total of 240 is accepted
    // though nobody said it: 240 / 12 gives 20, which was said as the price of one.
    const unidades = cuantoLePaso('llego', cual, a.unidades, limpio, dicho);
    const previo = {
      productoId,
      unidades: cual.uno?.empaque && sonEmpaques(unidades, dicho) ? null : unidades,
      total: totalDicho(numeroPositivo(a.total), unidades, limpio, dicho),
      proveedorId: cual.uno?.proveedorId ?? null,
    };
    return abrirFlujo(tienda, 'reabastecer', previo, cual);
  },

  registrar_merma(tienda, a, dicho) {
    const { cual, productoId, limpio } = leerProducto(tienda, a.producto, dicho);
    const previo = {
      productoId,
      cantidad: cuantoLePaso('sePerdio', cual, a.cantidad, limpio, dicho),
      motivo: notaDicha(a.motivo, dicho),
    };
    return abrirFlujo(tienda, 'merma', previo, cual);
  },

  alta_producto(tienda, a, dicho) {
    const cuantos = cifra(a.cantidad, dicho);
    // In "me cobraron 340" the 340 is money, so it doesn't become stock. The total is then checked
    // without a number of units.
    const stock = noSeCuenta(cuantos, dicho) ? null : cuantos;
    const precio = cifra(a.precio, dicho);
    // Any unit other than "kg" becomes "pieza". totalDicho gets the same text twice because there
    // is no catalogue product whose name has to be removed from it.
    return abrirFlujo(tienda, 'producto', {
      nombre: nombreDicho(a.nombre, dicho),
      unidad: a.unidad === 'kg' ? 'kg' : 'pieza',
      stock,
      total: totalDicho(numeroPositivo(a.total), stock, dicho, dicho),
      precio: precio !== null && noEsElPrecio(precio, dicho) ? null : precio,
    });
  },

  configurar_promocion(tienda, a, dicho) {
    const { cual, productoId, limpio } = leerProducto(tienda, a.producto, dicho, { compartida: true });
    const tipo = unaDe(a.tipo, ['2x1', '3x2', 'precio', 'descuento', 'paquete', 'quitar']);
    // Removing a promotion must have been asked for, whereas the other types are dropped only if
    // the words reject them.
    const alReves = tipo === 'quitar' ? !pideQuitarla(dicho) : noLaQuiere(dicho);
    // The spread supplies valor and piezas already in order. For "2 por 40", a valor of 2 and
    // piezas of 40 come out as 40 and 2, because "por" stands right before the 40.
    const previo = {
      productoId,
      tipo: alReves || esOtraPromocion(tipo, dicho) ? null : tipo,
      ...ordenDelPaquete(cifra(a.valor, limpio), cifra(a.piezas, limpio), dicho),
    };
    return abrirFlujo(tienda, 'promocion', previo, cual);
  },

  registrar_faltante: (tienda, a, dicho) =>
    abrirFlujo(tienda, 'faltante', { texto: textoDicho(a.producto, dicho) }),

  quitar_pedido(tienda, a, dicho) {
    // Orders keep their wording in texto; it is renamed to nombre so they can be resolved by name
    // like other records.
    const pendientes = solicitudesPendientes(tienda).map(({ id, texto }) => ({ id, nombre: texto }));
    const cual = resolverEntidad(pendientes, a.producto, 'pedido', dicho);
    return abrirFlujo(tienda, 'pedido', { solicitudId: cual.id, yaLoTengo: a.ya_lo_tengo === true }, cual);
  },

  contar_existencia(tienda, a, dicho) {
    const { cual, productoId, limpio } = leerProducto(tienda, a.producto, dicho);
    return abrirFlujo(tienda, 'conteo', { productoId, hay: conteoDicho(cual, a.hay, limpio, dicho) }, cual);
  },

  crear_categoria: crearCategoria,

  forma_de_venta(tienda, a, dicho) {
    const { cual, productoId, limpio } = leerProducto(tienda, a.producto, dicho);
    // Removing a way of selling takes both the model's flag and words that ask for it; either one
    // alone leaves quitar false.
    const previo = {
      productoId,
      forma: textoDicho(a.forma, dicho),
      cantidad: cifra(a.cantidad, limpio),
      precio: cifra(a.precio, limpio),
      quitar: a.quitar === true && pideQuitarla(dicho),
    };
    return abrirFlujo(tienda, 'forma', previo, cual);
  },
} satisfies Record<string, Manejador>;
