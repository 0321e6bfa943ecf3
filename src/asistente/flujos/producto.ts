/*
 * Turns the typed answers about a new product into figures, a summary, a possible refusal and
 * finally a catalogue record. The answers stay as text, and `derivar` recalculates every number
 * from them and the shop's context, so the screens, `resumen`, `objecion` and `ejecutar` all read
 * one consistent result. `ejecutar` adds the product and then closes the customer request that
 * asked for it, if there was one. The questions themselves come from PASOS_PRODUCTO.
 */
import {
  aCentavos,
  aMilesimas,
  aPesos,
  dividirRedondeando,
  pesosPorCantidad,
  redondearCantidad,
  redondearPesos,
} from '../../base/dinero.ts';
import { formatearCantidad, formatearPesos, formatearPorcentaje } from '../../base/formatos.ts';
import { otroConNombre } from '../../base/repetidos.ts';
import { normalizarTexto } from '../../base/texto.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Pesos, Porcentaje } from '../../base/tipos/comunes.ts';
import { bajoObjetivo, margenDe, precioParaMargen } from '../../reglas/configuracion/margenes.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import type { ContextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import { leerCantidad, leerDecimal, textoDe } from '../../ui/compartido/guiado/lecturas.ts';
import {
  FALLO_AL_GUARDAR,
  type FlujoGuiado,
  type RenglonResumen,
  seHizo,
} from '../../ui/compartido/guiado/tipos.ts';
import { PASOS_PRODUCTO } from './producto.pasos.tsx';
import { solicitudesPendientes } from './solicitud.ts';

/**
 * Numbers are kept as the text the user typed, so a half-written figure survives between renders;
 * `derivar` is where they get parsed.
 */
export type DatosProducto = {
  nombre: string;
  codigo: string;
  categoria: string;
  unidad: 'pieza' | 'kg';
  stock: string;
  total: string;
  /** null mientras nadie lo toca: vale el sugerido. */
  precio: string | null;
  ventaDiaria: string;
  minimo: string;
};

/**
 * Everything here follows from the answers and the context. Nothing in it is set directly, so
 * changing a figure means changing the answer behind it.
 */
export interface ProductoDerivado {
  nombre: string;
  unidades: Cantidad;
  total: Pesos;
  costo: Pesos;
  objetivo: Porcentaje;
  sugerido: Pesos;
  precio: Pesos;
  margen: Porcentaje;
  bajoObjetivo: boolean;
  bajoCosto: boolean;
  diaria: Cantidad;
  /** El que sale de lo que se vende al día; 0 si no se sabe. */
  minimoAuto: Cantidad;
  minimo: Cantidad;
  /** Lo que dejaría vender todo lo que llegó. */
  ganancia: Pesos;
  /** El que ya se llama así. */
  gemelo: Producto | null;
  /** Lo que habían pedido y no había. */
  pedido: ValorTienda['solicitudes'][number] | null;
}

/** Menos que esto no alcanza para avisar a tiempo. */
const MINIMO_QUE_AVISA = { pieza: 1, kg: 0.1 } as const;

/**
 * Order matters here: units and total give the cost, the cost and the target give the suggestion,
 * and the suggestion stands in for a price nobody has typed.
 */
function derivar(datos: DatosProducto, ctx: ContextoFlujo): ProductoDerivado {
  const { unidad } = datos;
  const nombre = textoDe(datos.nombre);
  const unidades = redondearCantidad(leerCantidad(datos.stock, datos));
  const total = leerDecimal(datos.total);
  // Works in whole centavos and thousandths of a unit to avoid decimal drift; the factor of 1000
  // cancels the thousandths. For $100 and 12 pieces: 10,000 × 1000 / 12,000 = 833 centavos, so
  // $8.33. With no units the cost is 0 instead of a division by zero.
  const costo = unidades > 0 ? aPesos(dividirRedondeando(aCentavos(total) * 1000, aMilesimas(unidades))) : 0;
  const objetivo = ctx.config.precios?.margenObjetivo ?? 0;
  const sugerido = precioParaMargen(costo, objetivo);
  // The comparison is with null and not with emptiness: a price the user has erased is '' and gets
  // read as typed, so it doesn't jump back to the suggestion.
  const precio = datos.precio === null ? sugerido : redondearPesos(leerDecimal(datos.precio));
  const diaria = leerDecimal(datos.ventaDiaria);
  const dias = ctx.config.inventario?.diasCobertura ?? 0;
  // The floor keeps slow sellers from getting a minimum too small to be useful. Selling 0.2 pieces
  // a day with 3 days of cover gives 0.6, which is raised to 1. With no daily sales the result is
  // 0, meaning unknown, and the floor doesn't apply.
  const minimoAuto = diaria > 0 ? Math.max(MINIMO_QUE_AVISA[unidad], redondearPesos(diaria * dias)) : 0;
  const clave = normalizarTexto(nombre);
  // Both flags stay false while data is missing, and a price equal to the cost isn't below it. Any
  // text in the minimum wins over the automatic one, so a typed 0 turns the alert off. The profit
  // multiplies the rounded gain per unit: 12 − 8.33 = 3.67, times 12 pieces is $44.04. An empty
  // name has an empty key and so matches no request.
  return {
    nombre,
    unidades,
    total,
    costo,
    objetivo,
    sugerido,
    precio,
    margen: margenDe(precio, costo),
    bajoObjetivo: objetivo > 0 && costo > 0 && bajoObjetivo({ precio, costo }, objetivo),
    bajoCosto: precio > 0 && precio < costo,
    diaria,
    minimoAuto,
    minimo: datos.minimo.trim() ? redondearPesos(leerDecimal(datos.minimo)) : minimoAuto,
    ganancia: pesosPorCantidad(redondearPesos(precio - costo), unidades),
    gemelo: otroConNombre(ctx.productos, nombre),
    pedido: (clave && solicitudesPendientes(ctx).find((s) => s.clave === clave)) || null,
  };
}

/**
 * It can run with half the answers in place, so the category name may be undefined and the code
 * ''. The rows built on numbers are pushed further down, when their figures exist.
 */
function resumen(datos: DatosProducto, d: ProductoDerivado, ctx: ContextoFlujo): RenglonResumen[] {
  const { nombre, unidades, total, costo, precio, minimo, pedido } = d;
  const { codigo, unidad, categoria } = datos;
  const renglones: RenglonResumen[] = [
    { clave: 'nombre', etiqueta: 'Producto', valor: nombre, fuerte: true },
    { clave: 'codigo', etiqueta: 'Código', valor: codigo },
    {
      clave: 'categoria',
      etiqueta: 'Categoría',
      valor: ctx.categoriasActivas.find(({ id }) => id === categoria)?.nombre,
    },
    { clave: 'unidad', etiqueta: 'Se vende', valor: unidad === 'kg' ? 'Por kilo' : 'Por pieza' },
  ];
  // Without both figures the unit cost in the detail would read as zero.
  if (unidades > 0 && total > 0) {
    renglones.push({
      clave: 'compra',
      etiqueta: 'Entran',
      valor: formatearCantidad(unidades, unidad),
      detalle: `${formatearPesos(total)} en total · ${formatearPesos(costo)} cada ${unidad === 'kg' ? 'kilo' : 'pieza'}`,
    });
  }
  // A price with no cost behind it has no meaningful margin, so the row waits for both.
  if (precio > 0 && costo > 0) {
    renglones.push({
      clave: 'precio',
      etiqueta: 'Lo vendes a',
      valor: formatearPesos(precio),
      detalle: `${formatearPorcentaje(d.margen)} de margen · dejaría ${formatearPesos(d.ganancia)} si se vende todo`,
      tono: d.bajoCosto ? 'warn' : 'ok',
    });
  }
  if (minimo > 0) {
    const valor = formatearCantidad(minimo, unidad);
    renglones.push({ clave: 'aviso', etiqueta: 'Te aviso al quedar', valor });
  }
  // Announces in advance what `ejecutar` will do with the matching request.
  if (pedido) {
    renglones.push({
      clave: 'pedido',
      etiqueta: 'Lo que te pidieron',
      valor: 'Se marca surtido',
      detalle: `«${pedido.texto}» sale de la lista; su historial se queda.`,
    });
  }
  return renglones;
}

/**
 * Gives the reason for refusing, or null when there is none. The duplicate comes first, since the
 * price hardly matters for a product that shouldn't be added. Unanswered questions are not
 * objections; the `completo` tests of the steps deal with those.
 */
function objecion(_: DatosProducto, { gemelo, bajoCosto, precio, costo }: ProductoDerivado): string | null {
  if (gemelo) {
    return `Ya tienes "${gemelo.nombre}" en el catálogo. No lo di de alta otra vez: dos fichas del mismo producto parten su historial de ventas y el sistema deja de saber cuánto se vende.`;
  }
  return bajoCosto
    ? `No lo di de alta: ${formatearPesos(precio)} está por debajo de lo que te cuesta (${formatearPesos(costo)}), así que perderías dinero en cada venta.`
    : null;
}

/** Un producto que no estaba en el catálogo, con lo primero que llegó de él. */
export const FLUJO_PRODUCTO: FlujoGuiado<DatosProducto, ProductoDerivado> = {
  id: 'producto',
  titulo: 'Producto nuevo',
  rapido: false,
  exito: 'Producto dado de alta',
  pasos: PASOS_PRODUCTO,
  // Opening data can arrive as numbers, so it all goes through `textoDe`. An empty price becomes
  // null, which is what makes the suggestion apply. Category, daily sales and minimum start blank
  // whatever was passed in, and any unit other than 'kg' counts as a piece.
  inicial: ({ nombre, codigo, unidad, stock, total, precio }) => ({
    nombre: textoDe(nombre),
    codigo: textoDe(codigo),
    categoria: '',
    unidad: unidad === 'kg' ? 'kg' : 'pieza',
    stock: textoDe(stock),
    total: textoDe(total),
    precio: textoDe(precio) || null,
    ventaDiaria: '',
    minimo: '',
  }),
  derivar,
  resumen,
  objecion,
  // The numbers come from `d`, so what gets saved is what the summary showed; the raw answers
  // supply just the code, category and unit.
  ejecutar(tienda, { codigo, categoria, unidad }, d) {
    const { nombre, unidades, costo, precio, minimo, diaria, pedido } = d;
    // One flag settles the bulk mark, the measuring unit and the sale modes, which have to agree
    // with `unidad`.
    const granel = unidad === 'kg';
    // The single known cost fills both cost fields. A blank code is stored as null and not as
    // empty text, and what the flow never asks about, such as supplier or wholesale, is null too.
    const nuevo = tienda.altaProducto({
      nombre,
      codigo: codigo.trim() || null,
      categoria,
      sub: null,
      proveedorId: null,
      unidad,
      granel,
      unidadMedida: granel ? 'kilo' : 'pieza',
      modosVenta: granel ? ['kg', 'medio', 'gramos'] : ['pieza'],
      costo,
      costoProveedor: costo,
      precio,
      precioMedio: null,
      precioCuarto: null,
      stock: unidades,
      minimo,
      ventaDiaria: diaria,
      empaque: null,
      mayoreo: null,
    });
    // Leaving here keeps the customer's request pending when no product was created.
    if (!nuevo) return FALLO_AL_GUARDAR;
    // Has to come after the creation, because the request is linked to the id of the new product.
    if (pedido) tienda.resolverSolicitud(pedido.id, nuevo.id);
    const surtido = pedido ? ' Ya no está en lo que te pidieron.' : '';
    return seHizo(
      `Di de alta ${nuevo.nombre}: ${formatearCantidad(unidades, unidad)} a ${formatearPesos(precio)}.${surtido} El código de barras, el proveedor o el mayoreo me los puedes decir cuando quieras.`,
      { modulo: 'inventario', productoId: nuevo.id, etiqueta: nuevo.nombre },
    );
  },
  hecho: (_, { nombre }) => nombre,
};
