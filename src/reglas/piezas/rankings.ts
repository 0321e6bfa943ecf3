/*
 * Ranks what was sold in a period and splits it into shares. Both calculations resolve the period
 * first, take the aggregate that accounts for returns, and read one metric per product row;
 * categories are built by adding those rows up. Rankings then sort and cut the list, while
 * breakdowns turn values into parts of a total and fold the tail into one entry. Payment methods
 * follow their own path, from the sales themselves instead of product rows.
 */
import { redondearCantidad, redondearPesos } from '../../base/dinero.ts';
import { METODOS_DE_PAGO, NOMBRE_METODO_PAGO } from '../../base/metodosPago.ts';
import type { RenglonResumen } from '../../base/tipos/ventas.ts';
import { unidadCorta, unidadesDeCatalogo } from '../productos/unidades.ts';
import { totalesPorMetodo } from '../ventas/resumen.ts';
import { agregadoConDevoluciones, rotuloDeMetrica } from './cifras.ts';
import { type DatosDePiezas, productosALaVenta } from './datosDePiezas.ts';
import { leerLimite } from './leerPieza.ts';
import { type PeriodoResuelto, periodoDePieza } from './periodos.ts';
import type { DatosRanking, DatosReparto, MetricaPieza, Pieza, Tramo } from './tipos.ts';

/** Los que se distinguen en una gráfica; los demás van juntos en uno. */
const TRAMOS_A_LA_VISTA = 6;

/** Lo que un producto sabe de cada métrica; de las demás no hay cifra por producto. */
function valorDeProducto(fila: RenglonResumen, metrica: MetricaPieza | undefined): number {
  if (metrica === 'unidades') return fila.cantidad;
  if (metrica === 'ventas') return fila.ingreso;
  // A metric with no figure per product yields 0, so its rows drop out wherever positive values
  // are required.
  return metrica === 'ganancia' ? fila.ganancia : 0;
}

const comoSeLee = (metrica: MetricaPieza | undefined) => ({
  metrica,
  formato: metrica === 'unidades' ? ('cantidad' as const) : ('dinero' as const),
  sensible: rotuloDeMetrica(metrica).sensible,
});

const mayorPrimero = (a: { valor: number }, b: { valor: number }) => b.valor - a.valor;

/**
 * Serves as an accumulator while rows are read: the value grows and the children are appended in
 * place.
 */
interface Grupo {
  nombre: string;
  valor: number;
  hijos: { nombre: string; valor: number }[];
}

/** Los productos vendidos reunidos por categoría, en el orden en que aparecen. */
function porCategoria(
  productos: readonly RenglonResumen[],
  metrica: MetricaPieza | undefined,
  { nombreCategoria }: DatosDePiezas,
): Grupo[] {
  // Rounding after each addition keeps binary fractions, such as 0.1 + 0.2, from piling up in the
  // sum.
  const redondear = metrica === 'unidades' ? redondearCantidad : redondearPesos;
  const grupos = new Map<string, Grupo>();
  for (const fila of productos) {
    // Rows without a category share one key and end up together under "Sin categoría".
    const categoria = fila.categoria || '';
    const grupo = grupos.get(categoria) ?? {
      nombre: categoria ? nombreCategoria(categoria) : 'Sin categoría',
      valor: 0,
      hijos: [],
    };
    const valor = valorDeProducto(fila, metrica);
    grupo.valor = redondear(grupo.valor + valor);
    grupo.hijos.push({ nombre: fila.nombre, valor });
    grupos.set(categoria, grupo);
  }
  return [...grupos.values()];
}

function filasPorProducto(
  vendidos: readonly RenglonResumen[],
  { metrica, orden }: Pieza,
  datos: DatosDePiezas,
): DatosRanking['filas'] {
  const conUnidad = metrica === 'unidades';
  // The unit lookup is built just for quantities; for money it stays null, and so does the unit of
  // each row.
  const enCatalogo = conUnidad ? unidadesDeCatalogo(datos.productos) : null;
  const filas = vendidos.map((fila) => ({
    nombre: fila.nombre,
    valor: valorDeProducto(fila, metrica),
    unidad: enCatalogo && unidadCorta(enCatalogo(fila)),
  }));
  // Products without sales matter just when asking for the least sold, since the other order
  // discards zeros anyway.
  if (orden !== 'menos') return filas;
  // Compared by id, not by name, so a product that already has a row is not added again with 0.
  const conVentas = new Set(vendidos.map((fila) => fila.productoId));
  for (const producto of productosALaVenta(datos))
    if (!conVentas.has(producto.id))
      filas.push({ nombre: producto.nombre, valor: 0, unidad: conUnidad ? unidadCorta(producto) : null });
  return filas;
}

export function calcularRanking(pieza: Pieza, datos: DatosDePiezas, ahora: Date): DatosRanking {
  const { entidad, metrica, orden } = pieza;
  const periodo = periodoDePieza(pieza, ahora);
  const { productos } = agregadoConDevoluciones(datos, periodo);
  const filas =
    entidad === 'categoria'
      ? porCategoria(productos, metrica, datos).map(({ nombre, valor }) => ({ nombre, valor, unidad: null }))
      : filasPorProducto(productos, pieza, datos);
  // Sorting in place is harmless to the aggregate because both branches built a fresh array. The
  // usual order also drops rows at zero or below; the "menos" order keeps them and puts them
  // first.
  const ordenadas =
    orden === 'menos'
      ? filas.sort((a, b) => a.valor - b.valor)
      : filas.filter((fila) => fila.valor > 0).sort(mayorPrimero);
  return {
    periodo: periodo.nombre,
    entidad,
    ...comoSeLee(metrica),
    orden,
    filas: ordenadas.slice(0, leerLimite(pieza.limite, 5)),
  };
}

export function calcularReparto(pieza: Pieza, datos: DatosDePiezas, ahora: Date): DatosReparto {
  const { metrica } = pieza;
  const entidad = pieza.entidad ?? 'categoria';
  const periodo = periodoDePieza(pieza, ahora);
  // Leaves before the product aggregate is read, because a payment method belongs to a sale and
  // not to a product row.
  if (entidad === 'pago') return repartoPorPago(periodo, datos);
  const redondear = metrica === 'unidades' ? redondearCantidad : redondearPesos;
  const sumar = (tramos: readonly { valor: number }[]) =>
    tramos.reduce((suma, tramo) => redondear(suma + tramo.valor), 0);

  // Zero and negative rows go before any total is taken; a negative one would shrink the total and
  // could push another share above 1.
  const vendidos = agregadoConDevoluciones(datos, periodo).productos.filter(
    (fila) => valorDeProducto(fila, metrica) > 0,
  );
  // Needed even in a breakdown by product, since the hierarchy below is always by category.
  const grupos = porCategoria(vendidos, metrica, datos).sort(mayorPrimero);
  const deProductos = entidad === 'producto';
  const todos = deProductos
    ? vendidos
        .map((fila) => ({ nombre: fila.nombre, valor: valorDeProducto(fila, metrica) }))
        .sort(mayorPrimero)
    : grupos;
  const total = sumar(todos);
  // Divides by the grand total at every level, so children add up to their category's share and
  // not to 1. An empty total gives 0 instead of NaN.
  const conParte = ({ nombre, valor }: { nombre: string; valor: number }): Tramo => ({
    nombre,
    valor,
    parte: total > 0 ? valor / total : 0,
  });
  const tramos = todos.slice(0, TRAMOS_A_LA_VISTA).map(conParte);
  // Seven products worth 7 to 1 total 28: six stay visible and the remaining 1 becomes "Otros"
  // with 1 / 28. With six or fewer the rest is 0 and nothing is added.
  const resto = sumar(todos.slice(TRAMOS_A_LA_VISTA));
  if (resto > 0) tramos.push(conParte({ nombre: deProductos ? 'Otros' : 'Otras', valor: resto }));
  return {
    periodo: periodo.nombre,
    entidad,
    ...comoSeLee(metrica),
    total,
    tramos,
    jerarquia: grupos.map((grupo) => ({
      ...conParte(grupo),
      hijos: grupo.hijos.sort(mayorPrimero).map(conParte),
    })),
  };
}

/** Cómo pagaron los clientes: la misma suma del corte. */
export function repartoPorPago(
  { desde, hasta, nombre }: PeriodoResuelto,
  datos: DatosDePiezas,
): DatosReparto {
  // Separates the total from the amounts per method, which are looked up by key below. Data
  // without a sales reader counts as no sales.
  const { total, ...montos } = totalesPorMetodo(datos.ventasEnRango?.(desde, hasta) ?? []);
  const tramos = [...METODOS_DE_PAGO, 'otro' as const]
    .map((metodo) => ({
      nombre: metodo === 'otro' ? 'Otro' : NOMBRE_METODO_PAGO[metodo],
      valor: montos[metodo],
      parte: total > 0 ? montos[metodo] / total : 0,
    }))
    .filter((tramo) => tramo.valor > 0)
    .sort(mayorPrimero);
  // The metric is fixed to sales whatever the piece asked for, and the methods are not folded
  // after six. Each one is a hierarchy node without children.
  return {
    periodo: nombre,
    entidad: 'pago',
    metrica: 'ventas',
    formato: 'dinero',
    sensible: false,
    total,
    tramos,
    jerarquia: tramos.map((tramo) => ({ ...tramo, hijos: [] })),
  };
}
