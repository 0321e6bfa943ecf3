/*
 * Describes how one product sells and turns that into short advice. Sales are narrowed to the last
 * thirty calendar days, today included, and the shorter windows are cut from that same set. The
 * product's thirty-day quantity is then compared with the others in its category to get its place
 * and demand. Demand, days of stock left and margin decide which tips are written, and texts that
 * would reveal a cost pass through a caller-supplied mask.
 */
import { aCentavos, aPesos, redondearCantidad } from '../../base/dinero.ts';
import { aMedianoche, sumarDias } from '../../base/fechas.ts';
import { formatearPesos } from '../../base/formatos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Centavos, Pesos, Porcentaje } from '../../base/tipos/comunes.ts';
import type { LineaVenta, Venta } from '../../base/tipos/ventas.ts';
import { bajoObjetivo, margenEntero, precioParaMargen } from '../configuracion/margenes.ts';
import { costoDeCantidad } from '../existencias/valor.ts';
import { unidadBaseProducto, unidadDe } from '../productos/unidades.ts';
import { cantidadesDe } from './existenciaLibre.ts';
import { entreHoras } from './porHora.ts';

export interface VendidoDeProducto {
  cantidad: Cantidad;
  ingreso: Pesos;
  ganancia: Pesos;
}

export type Demanda = 'alta' | 'media' | 'baja';

export interface EstadisticasProducto {
  producto: Producto;
  hoy: VendidoDeProducto;
  semana: VendidoDeProducto;
  mes: VendidoDeProducto;
  /** Lugar por cantidad vendida en 30 días entre los de su categoría; los empatados comparten lugar. */
  puesto: number;
  /**
   * Includes products of the category that sold nothing.
   */
  deCuantos: number;
  demanda: Demanda;
  /**
   * Thirty-day quantity divided by thirty, so days without sales lower it.
   */
  porDia: Cantidad;
  /** Infinito si no se vende. */
  diasRestantes: number;
  recomendaciones: string[];
}

const DIAS_DEL_MES = 30;
const DIAS_PARA_PEDIR_YA = 3;

/**
 * Quantities are rounded at each step so decimals do not drift over many lines, and money is added
 * in centavos. No lines gives zeros.
 */
const sumarLineas = (lineas: readonly LineaVenta[]): VendidoDeProducto => {
  let cantidad = 0;
  let ingresoC: Centavos = 0;
  let costoC: Centavos = 0;
  for (const l of lineas) {
    cantidad = redondearCantidad(cantidad + l.cantidad);
    ingresoC += aCentavos(l.total);
    costoC += aCentavos(l.costo);
  }
  return { cantidad, ingreso: aPesos(ingresoC), ganancia: aPesos(ingresoC - costoC) };
};

/**
 * Both limits are strict: with an average of 10, 13 and 6 are still medium. An average of 0 with
 * nothing sold is medium as well.
 */
function demandaDe(vendida: Cantidad, promedio: Cantidad): Demanda {
  if (vendida > promedio * 1.3) return 'alta';
  return vendida < promedio * 0.6 ? 'baja' : 'media';
}

export function estadisticasProducto(
  producto: Producto,
  {
    ventas,
    productos,
    categoria,
    margenObjetivo,
    ahora,
    oculta = (texto) => texto,
  }: {
    /** Del más nuevo al más viejo. */
    ventas: readonly Venta[];
    productos: readonly Producto[];
    /** Nombre de la categoría del producto. */
    categoria: string;
    margenObjetivo: Porcentaje;
    ahora: Date;
    /** Tapa lo que deja ver un costo a quien no puede verlo. */
    oculta?: (texto: string) => string;
  },
): EstadisticasProducto {
  const hoy = aMedianoche(ahora);
  // Today is one of the thirty days, hence 1 − 30 = −29: from 30 June it goes back to 1 June.
  const delMes = entreHoras(ventas, sumarDias(hoy, 1 - DIAS_DEL_MES));
  // Works on the sales already narrowed to the month, so a day earlier than that start would
  // silently give an incomplete sum. A sale exactly at midnight counts.
  const vendidoDesde = (dia: Date) =>
    sumarLineas(
      delMes.flatMap((v) => (v.hora >= dia ? v.lineas.filter((l) => l.productoId === producto.id) : [])),
    );
  const mes = vendidoDesde(sumarDias(hoy, 1 - DIAS_DEL_MES));

  const cantidades = cantidadesDe(delMes.flatMap((v) => v.lineas));
  // Products without sales enter as 0 and pull the average down, so a product is measured against
  // its whole category and not just against what moved.
  const vendidas = productos
    .filter((p) => p.categoria === producto.categoria)
    .map((p) => cantidades.get(p.id) ?? 0);
  // The minimum divisor of 1 avoids 0 / 0 when the list has no product of this category.
  const promedio = vendidas.reduce((suma, n) => suma + n, 0) / Math.max(1, vendidas.length);
  const demanda = demandaDe(mes.cantidad, promedio);
  const porDia = mes.cantidad / DIAS_DEL_MES;
  // Negative stock counts as empty, giving 0 days. Without sales the answer is infinite instead of
  // a division by zero.
  const diasRestantes = porDia > 0 ? Math.max(0, producto.stock) / porDia : Number.POSITIVE_INFINITY;

  // The place is one plus those that sold strictly more, so with 30, 5, 5 and 1 sold both fives
  // are second and the 1 is fourth.
  return {
    producto,
    hoy: vendidoDesde(hoy),
    semana: vendidoDesde(sumarDias(hoy, -6)),
    mes,
    puesto: 1 + vendidas.filter((n) => n > mes.cantidad).length,
    deCuantos: vendidas.length,
    demanda,
    porDia,
    diasRestantes,
    recomendaciones: recomendar(producto, {
      demanda,
      diasRestantes,
      categoria,
      margenObjetivo,
      seVende: mes.cantidad > 0,
      oculta,
    }),
  };
}

/**
 * The tips are independent and keep this order, so several can appear together.
 */
function recomendar(
  producto: Producto,
  datos: {
    demanda: Demanda;
    diasRestantes: number;
    categoria: string;
    margenObjetivo: Porcentaje;
    seVende: boolean;
    oculta: (texto: string) => string;
  },
): string[] {
  const { precio, costo, stock, mayoreo } = producto;
  const { demanda, diasRestantes, margenObjetivo, oculta } = datos;
  const unidad = unidadDe(unidadBaseProducto(producto));
  const consejos: string[] = [];
  if (demanda === 'alta') {
    consejos.push(
      `Se vende más que el promedio de ${datos.categoria}. Vale la pena tenerlo siempre surtido.`,
    );
  }
  // Low demand alone is not enough: without stock there is no money held up to report.
  if (demanda === 'baja' && stock > 0) {
    const detenido = oculta(formatearPesos(costoDeCantidad(producto, stock)));
    consejos.push(`Se mueve poco para su categoría y tienes ${detenido} detenidos aquí.`);
  }
  // Infinity never passes this comparison, so a product that does not sell is not suggested for
  // reordering.
  if (diasRestantes <= DIAS_PARA_PEDIR_YA) {
    consejos.push(`Al ritmo actual te dura ${diasRestantes.toFixed(1)} días. Conviene pedirlo ya.`);
  }
  // What each unit leaves, the margin and the suggested price would each let someone work out the
  // cost, so all three go through oculta. The target percentage is shown as is.
  if (bajoObjetivo(producto, margenObjetivo)) {
    const deja = oculta(formatearPesos(aPesos(aCentavos(precio) - aCentavos(costo))));
    const margen = oculta(`${margenEntero(producto, margenObjetivo)}%`);
    const cobrarlo = oculta(formatearPesos(precioParaMargen(costo, margenObjetivo)));
    consejos.push(
      `Margen bajo (${margen}, tu objetivo es ${margenObjetivo}%): cada ${unidad.singular} deja ${deja}. Tendrías que cobrarlo a ${cobrarlo}.`,
    );
  }
  // Mentioned just when something sold in the thirty days. This price is for customers, so it is
  // not masked.
  if (mayoreo && datos.seVende) {
    consejos.push(
      `Tiene precio de mayoreo desde ${mayoreo.desde} ${unidad.label.toLowerCase()} a ${formatearPesos(mayoreo.precio)}.`,
    );
  }
  // The reassuring text appears alone, never next to another tip.
  return consejos.length > 0 ? consejos : ['Sin nada raro: se vende parejo y el margen está sano.'];
}
