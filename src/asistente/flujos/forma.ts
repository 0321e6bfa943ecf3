/*
 * Creates, changes or removes a named portion of a product with its own quantity and price.
 * derivar joins the typed answers with the stored form of that name, if there is one, and decides
 * which of the three actions applies. The summary, objection and proposal are worded from that
 * result. guardar then reads the product again from the shop, rebuilds its list of forms, saves it
 * and records the movement, in that order.
 */
import { pesosPorCantidad, redondearPesos } from '../../base/dinero.ts';
import { escribirCantidad, formatearPesos } from '../../base/formatos.ts';
import type { FormaVenta, Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import { type AvisoMargen, avisoDeForma } from '../../reglas/productos/avisosDeMargen.ts';
import { conFormasDeVenta } from '../../reglas/productos/edicion.ts';
import { unidadBaseProducto, unidadDe } from '../../reglas/productos/unidades.ts';
import { buscarFormaDeVenta } from '../../reglas/ventas/formasDeVenta.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import type { ContextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import { idDe, leerDecimal, textoDe } from '../../ui/compartido/guiado/lecturas.ts';
import {
  type FlujoGuiado,
  noSeHizo,
  type RenglonResumen,
  type ResultadoFlujo,
  SIN_ESE_PRODUCTO,
  seHizo,
} from '../../ui/compartido/guiado/tipos.ts';
import { PASOS_FORMA } from './forma.pasos.tsx';

export type DatosForma = {
  productoId: IdDe<'producto'> | null;
  /** Como se dice en el mostrador: "media tapa". */
  forma: string;
  /**
   * Quantity and price stay as the text that was typed; derivar turns them into numbers, and the
   * steps use the empty text to know that nothing was said.
   */
  cantidad: string;
  precio: string;
  quitar: boolean;
};

export interface FormaDerivada {
  p: Producto | null;
  formas: readonly FormaVenta[];
  nombre: string;
  /**
   * The stored form that the name matched, or null. It decides between 'cambiar' and 'nueva' and
   * lends its figures to whatever was left unsaid.
   */
  existente: FormaVenta | null;
  accion: 'quitar' | 'cambiar' | 'nueva';
  /** "piezas", "kilos". */
  unidades: string;
  /** No se puede partir. */
  enteras: boolean;
  cantidad: Cantidad;
  /** "15 piezas", "1 kilo". */
  lleva: string;
  precio: Pesos;
  /** De lo que lleva. */
  costo: Pesos;
  deja: AvisoMargen | null;
}

const LARGO_DE_NOMBRE = 40;

function derivar(datos: DatosForma, { productos }: ContextoFlujo): FormaDerivada {
  const p = productos.find(({ id }) => id === datos.productoId) ?? null;
  // Trimmed after the cut because the cut at 40 may fall just behind a space.
  const nombre = textoDe(datos.forma).slice(0, LARGO_DE_NOMBRE).trim();
  const existente = p && buscarFormaDeVenta(p, nombre);
  const base = unidadBaseProducto(p);
  const { label, singular, fracciona } = unidadDe(base);
  const [dicha, cuesta] = [leerDecimal(datos.cantidad), redondearPesos(leerDecimal(datos.precio))];
  // Anything not above zero counts as "not said" and falls back to the existing form, then to 0.
  // "tapa" with quantity 36 and no price therefore gives 36 pieces at the stored 98. A zero in the
  // result means that the figure is still missing.
  const cantidad = dicha > 0 ? dicha : (existente?.cantidadBase ?? 0);
  const precio = cuesta > 0 ? cuesta : (existente?.precio ?? 0);
  const unidades = label.toLowerCase();
  return {
    p,
    formas: p?.venta?.formas ?? [],
    nombre,
    existente,
    accion: datos.quitar ? 'quitar' : existente ? 'cambiar' : 'nueva',
    unidades,
    enteras: !fracciona,
    cantidad,
    lleva: `${escribirCantidad(cantidad)} ${cantidad === 1 ? singular : unidades}`,
    precio,
    costo: pesosPorCantidad(p?.costo, cantidad),
    deja: avisoDeForma({ cantidad, precio, costo: p?.costo ?? null, base }),
  };
}

const QUE_SE_HACE = { quitar: 'Quitarla', cambiar: 'Cambiarla', nueva: 'Crearla' } as const;

function resumen(_: DatosForma, d: FormaDerivada): RenglonResumen[] {
  const { p, nombre, existente, accion, cantidad, lleva, precio } = d;
  if (!p) return [];
  const renglones: RenglonResumen[] = [
    { clave: 'producto', etiqueta: 'Producto', valor: p.nombre, fuerte: true },
    { clave: 'forma', etiqueta: 'Forma', valor: nombre },
    { clave: 'accion', etiqueta: 'Se hace', valor: QUE_SE_HACE[accion] },
  ];
  // A removal changes no figures, so quantity, price and the earlier values are left out.
  if (accion === 'quitar') return renglones;
  const antes =
    existente && `${escribirCantidad(existente.cantidadBase)} a ${formatearPesos(existente.precio)}`;
  return [
    ...renglones,
    { clave: 'cantidad', etiqueta: 'Lleva', valor: cantidad > 0 ? lleva : null },
    {
      clave: 'precio',
      etiqueta: 'Precio',
      valor: precio > 0 ? formatearPesos(precio) : null,
      tono: 'ok',
      fuerte: true,
    },
    { clave: 'antes', etiqueta: 'Antes', valor: antes },
  ];
}

/**
 * The order matters: the removal branch returns first, so a form can be removed whatever its
 * figures are. After it come whole units, then cost, then "nothing changes", and the first reason
 * found is the one given.
 */
function objecion(_: DatosForma, d: FormaDerivada): string | null {
  const { p, formas, nombre, existente, accion, unidades, enteras, cantidad, precio, costo } = d;
  if (!p) return null;
  if (accion === 'quitar') {
    // A missing name is not an objection; the step that asks for it stays incomplete until there
    // is one.
    if (!nombre || existente) return null;
    return formas.length > 0
      ? `${p.nombre} no tiene esa forma. Las que tiene: ${formas.map((f) => f.nombre).join(', ')}.`
      : `${p.nombre} no tiene formas de venta que quitar.`;
  }
  // A quantity still at 0 passes, as 0 is an integer; asking for it is the job of its step.
  if (enteras && !Number.isInteger(cantidad))
    return `${p.nombre} se cuenta en ${unidades}: la cantidad va entera.`;
  // Waits until both figures exist, so a half-filled form is not accused of losing money. Selling
  // at exactly cost is refused as well: 12 eggs at 30.00 against a cost of 30.00.
  if (cantidad > 0 && precio > 0 && precio <= costo)
    return `A ${formatearPesos(precio)} venderías «${nombre}» por debajo de lo que te cuesta (${formatearPesos(costo)}).`;
  return existente && existente.cantidadBase === cantidad && existente.precio === precio
    ? `«${existente.nombre}» ya lleva ${escribirCantidad(cantidad)} a ${formatearPesos(precio)}. No hay nada que cambiar.`
    : null;
}

function guardar(tienda: ValorTienda, d: FormaDerivada): ResultadoFlujo {
  const { nombre, accion, cantidad, lleva, precio } = d;
  // Otra caja pudo cambiar sus formas mientras se revisaba.
  const p = d.p && tienda.getProducto(d.p.id);
  if (!p) return SIN_ESE_PRODUCTO;
  const quitar = accion === 'quitar';
  // Both the list and the match come from the product just read, not from d. The comparisons below
  // are by reference, so buscarFormaDeVenta has to return an element of this same list; a copy
  // would match nothing.
  const formas = p.venta?.formas ?? [];
  const existente = buscarFormaDeVenta(p, nombre);
  const con = { cantidadBase: cantidad, precio };
  // A change keeps the stored id, name and remaining fields and replaces just quantity and price,
  // so typing "media" does not rename "Media tapa". A new form takes its id from the current time
  // in base 36.
  const nueva: FormaVenta = existente
    ? { ...existente, ...con }
    : { id: `fv${Date.now().toString(36)}`, nombre, ...con, aprox: false };
  const demas = formas.map((forma) => (forma === existente ? nueva : forma));
  // A replaced form keeps its position in the list, and a new one goes last.
  const quedan = quitar
    ? formas.filter((forma) => forma !== existente)
    : existente
      ? demas
      : [...formas, nueva];
  // The movement is recorded after this check, so a rejected save leaves no entry in the history.
  if (!tienda.actualizarProducto(p.id, conFormasDeVenta(p, quedan)))
    return noSeHizo('No se pudo guardar ese cambio. No se tocó nada.');

  const queda = quitar ? 'quitada' : `${escribirCantidad(cantidad)} a ${formatearPesos(precio)}`;
  tienda.registrarMovimiento({
    tipo: 'edicion',
    productoId: p.id,
    nombre: p.nombre,
    detalle: `forma «${nombre}»: ${queda} (desde el asistente)`,
  });
  return seHizo(
    quitar
      ? `Listo: ${p.nombre} ya no se vende como «${nombre}».`
      : `Listo: ${p.nombre} se vende como «${nombre}» (${lleva}) a ${formatearPesos(precio)}. La caja ya la ofrece.`,
    { modulo: 'inventario', productoId: p.id, etiqueta: p.nombre },
  );
}

/** Una porción con nombre y precio fijo: "media tapa" de huevo. */
export const FLUJO_FORMA: FlujoGuiado<DatosForma, FormaDerivada> = {
  id: 'forma',
  titulo: 'Forma de venta',
  rapido: true,
  exito: 'Forma guardada',
  otroExito: ({ accion }) => (accion === 'quitar' ? 'Forma quitada' : null),
  pasos: PASOS_FORMA,
  // quitar must be exactly true; a value such as the text "true" does not start a removal.
  inicial: ({ productoId, forma, cantidad, precio, quitar }) => ({
    productoId: idDe(productoId),
    forma: textoDe(forma),
    cantidad: textoDe(cantidad),
    precio: textoDe(precio),
    quitar: quitar === true,
  }),
  derivar,
  resumen,
  objecion,
  ejecutar: (tienda, _, d) => guardar(tienda, d),
  hecho: (_, { p, nombre }) => (p ? `${p.nombre} · ${nombre}` : ''),
  propuesta(_, { p, nombre, accion, lleva, precio }) {
    if (!p) return '';
    return accion === 'quitar'
      ? `quitarle a ${p.nombre} la forma «${nombre}»`
      : `${p.nombre} se vendería como «${nombre}» (${lleva}) a ${formatearPesos(precio)}`;
  },
};
