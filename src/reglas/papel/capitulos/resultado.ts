/*
 * Gives the main outcome of the period: sales and profit, payment methods, activity and
 * best-selling products. Most figures arrive already worked out in `reporte.cifras`, and the code
 * here compares, orders and formats them. Payments are the exception, asked of the shop for the
 * same two dates. Single figures of cost or profit go through `deCosto` and the profit column uses
 * `tapada`, so both obey the same `tapado`.
 */
import { formatearPesos } from '../../../base/formatos.ts';
import { METODOS_DE_PAGO, NOMBRE_METODO_PAGO } from '../../../base/metodosPago.ts';
import { mayusculaInicial } from '../../../base/texto.ts';
import type { Pesos } from '../../../base/tipos/comunes.ts';
import type { DeltaCifra, SeccionCifras, SeccionTabla } from '../../../base/tipos/reporte.ts';
import type { TotalesPorMetodo } from '../../../base/tipos/ventas.ts';
import type { Balance } from '../../cifras/balance.ts';
import { DEVOLUCIONES_INCLUIDAS, textoYaConDevoluciones } from '../../clientes/efectoDevoluciones.ts';
import { cifras, cuadro, mayorDe, montoConBarra, siHay } from '../cuadros.ts';
import { cantidadDeReporte, escritoO, porcentaje } from '../formatos.ts';
import { capitulo, deCosto, type ReporteEnCurso } from './capitulo.ts';

/**
 * One shared formatter for counts, which are not money: 1234 prints as 1,234.
 */
const enteros = new Intl.NumberFormat('es-MX');

const MAS_VENDIDOS = 12;

export const RESULTADO = capitulo('Resultado del periodo', {
  ventas: (reporte) => [ventasYGanancia(reporte), formasDePago(reporte)],
  productos: (reporte) => [movimiento(reporte), loMasVendido(reporte)],
});

/** null si antes no hubo con qué comparar. */
export function contraElAnterior(actual: Pesos, anterior: Pesos): DeltaCifra | null {
  // Written as a negation so that NaN is turned away along with 0 and negatives. Dividing by 0
  // gives no usable percentage, and a negative base would flip the direction of the change.
  if (!(anterior > 0)) return null;
  // 1,150 against 1,000 gives 15, a rise; 900 against 1,000 gives -10, a fall. `dir` carries the
  // direction, so `cuanto` is printed without a sign.
  const cambio = ((actual - anterior) / anterior) * 100;
  const texto = `que el periodo anterior (${formatearPesos(anterior)})`;
  // A change this small counts as none: 10,004 against 10,000 is 0.04%, which reads as equal and
  // not as a rise.
  if (Math.abs(cambio) < 0.05) return { dir: 'igual', cuanto: 'igual', texto };
  return { dir: cambio > 0 ? 'mas' : 'menos', cuanto: porcentaje(Math.abs(cambio)), texto };
}

/** Los días en que se vendió algo, y lo que dejó uno de ellos en promedio. */
export function diasConVenta({ porDia, vendido }: Balance): { dias: number; promedio: Pesos } {
  // The average is over days with sales, not over the whole period: 900 sold on 3 days out of 7
  // gives 300. Without any such day it is 0, which avoids dividing by zero.
  const dias = porDia.filter((dia) => dia.total > 0).length;
  return { dias, promedio: dias > 0 ? vendido / dias : 0 };
}

/**
 * Ranked by money and not by units, so a few costly items can go ahead of many cheap ones.
 * `toSorted` copies first because the balance is shared with other sections. With fewer than 12
 * products, `slice` returns what there is.
 */
export const masVendidos = ({ productos }: Balance) =>
  productos.toSorted((a, b) => b.ingreso - a.ingreso).slice(0, MAS_VENDIDOS);

function ventasYGanancia(reporte: ReporteEnCurso): SeccionCifras {
  // What was returned is already taken off `v.vendido`. The returns line below explains that
  // figure, must not be subtracted again, and is left out when `dev.venta` is 0.
  const { v, dev, va, g, i } = reporte.cifras;
  return cifras('Ventas y ganancia', [
    {
      etiqueta: 'Vendido',
      valor: formatearPesos(v.vendido),
      destacado: true,
      delta: contraElAnterior(v.vendido, va.vendido),
    },
    deCosto(reporte, {
      etiqueta: 'Ganancia generada',
      valor: formatearPesos(v.gananciaGenerada),
      destacado: true,
      delta: contraElAnterior(v.gananciaGenerada, va.gananciaGenerada),
    }),
    deCosto(reporte, {
      etiqueta: 'Ganancia neta',
      valor: formatearPesos(v.neta),
      destacado: true,
      ...(v.neta < 0 && { tono: 'malo' }),
      nota: 'Después de mermas, gastos e ingresos externos',
    }),
    ...(dev.venta ? [{ etiqueta: DEVOLUCIONES_INCLUIDAS, valor: formatearPesos(dev.venta) }] : []),
    deCosto(reporte, { etiqueta: 'Costo de la mercancía', valor: formatearPesos(v.costo) }),
    deCosto(reporte, {
      etiqueta: 'Ganancia cobrada',
      valor: formatearPesos(v.gananciaCobrada),
      ...siHay(v.gananciaCobrada, 'bueno'),
      nota: 'La parte que ya entró al cajón',
    }),
    { etiqueta: 'Gastos del periodo', valor: formatearPesos(g.total) },
    { etiqueta: 'Ingresos externos', valor: formatearPesos(i.total) },
    {
      etiqueta: 'Fiado nuevo del periodo',
      valor: formatearPesos(v.fiadoGenerado),
      ...siHay(v.fiadoGenerado, 'pendiente'),
      nota: 'Mercancía entregada y no cobrada',
    },
  ]);
}

/**
 * The type asks for a name for each key of `TotalesPorMetodo` except `total`, so adding a method
 * without naming it fails to compile. `fiado` comes after the spread so that its wording here wins
 * over a shared one.
 */
const NOMBRE_EN_REPORTE: Readonly<Record<Exclude<keyof TotalesPorMetodo, 'total'>, string>> = {
  ...NOMBRE_METODO_PAGO,
  fiado: 'Fiado (por cobrar)',
  otro: 'Otra forma',
};

function formasDePago({ tienda, cifras: { desde, hasta } }: ReporteEnCurso): SeccionTabla {
  const pagos = tienda.pagosEnRango(desde, hasta);
  const { total } = pagos;
  // Decides the rows, the note and the footers together. If rows were printed without any payment,
  // the share column would compute 0 / 0, which is NaN.
  const hubo = total > 0;
  // The methods in `METODOS_DE_PAGO` are listed even at 0, while `otro` joins only when it holds
  // an amount.
  return cuadro({
    titulo: 'Formas de pago',
    nota: hubo ? 'Cómo se cerró cada ticket' : '',
    registros: hubo ? [...METODOS_DE_PAGO, ...(pagos.otro > 0 ? (['otro'] as const) : [])] : [],
    vacio: 'No hubo cobros en este periodo',
    columnas: [
      {
        titulo: 'Forma de pago',
        celda: (metodo) => NOMBRE_EN_REPORTE[metodo],
        ...(hubo && { pie: 'Total cobrado y fiado' }),
      },
      {
        titulo: 'Monto',
        der: true,
        // The bar is measured against the total and not against the largest row, so it tells the
        // same story as the share beside it.
        celda: (metodo) => montoConBarra(pagos[metodo], total),
        ...(hubo && { pie: formatearPesos(total) }),
      },
      {
        titulo: 'Parte',
        der: true,
        // 250 out of 1,000 gives 25. Rows exist only when `total` is above 0, so this never
        // divides by zero.
        celda: (metodo) => porcentaje((pagos[metodo] / total) * 100),
        ...(hubo && { pie: '100%' }),
      },
    ],
  });
}

function movimiento(reporte: ReporteEnCurso): SeccionCifras {
  const { v, dev } = reporte.cifras;
  // `dias` counts only days with sales, while `v.dias` comes from the balance; the last figure
  // sets one against the other, as in 3 of 7.
  const { dias, promedio } = diasConVenta(v);
  return cifras('Movimiento', [
    { etiqueta: 'Tickets', valor: enteros.format(v.tickets), destacado: true },
    {
      etiqueta: 'Ticket promedio',
      valor: formatearPesos(v.ticketPromedio),
      destacado: true,
      nota: mayusculaInicial(textoYaConDevoluciones(dev)),
    },
    deCosto(reporte, {
      etiqueta: 'Margen del periodo',
      valor: porcentaje(v.margen),
      destacado: true,
      nota: `Objetivo: ${porcentaje(reporte.tienda.config.precios.margenObjetivo)}`,
    }),
    {
      etiqueta: 'Días con venta',
      valor: `${dias} de ${v.dias}`,
      nota: `Promedio de un día con venta: ${formatearPesos(promedio)}`,
    },
  ]);
}

function loMasVendido({ cifras: { v }, tapado }: ReporteEnCurso): SeccionTabla {
  const registros = masVendidos(v);
  // Here the bars are scaled to the best seller, which is the first row, not to the total sold.
  const mayor = mayorDe(registros.map((p) => p.ingreso));
  // Catch-up days add to the totals but have no products behind them, so this list can come to
  // less than what was sold. That warning takes the place of the product count in the note, and
  // also changes the text for an empty table.
  const conApuntados = v.diasApuntados > 0;
  // Uses the real length and not the limit: with 5 products sold it says 5, not 12.
  const cuantos = registros.length > 0 ? `Los ${registros.length} que más dinero dejaron` : '';
  return cuadro({
    titulo: 'Lo más vendido',
    nota: conApuntados
      ? 'Las cifras de Ponte al corriente cuentan en los totales; no tienen desglose por producto.'
      : cuantos,
    registros,
    vacio: conApuntados ? 'Sin detalle por producto en los días apuntados' : 'No hubo ventas en este periodo',
    columnas: [
      { titulo: 'Producto', celda: (p) => escritoO(p.nombre, 'Producto sin nombre') },
      { titulo: 'Cantidad', der: true, celda: (p) => cantidadDeReporte(p.cantidad) },
      { titulo: 'Vendido', der: true, celda: (p) => montoConBarra(p.ingreso, mayor) },
      { titulo: 'Ganancia', der: true, tapada: tapado, celda: (p) => formatearPesos(p.ganancia) },
    ],
  });
}
