/*
 * Turns the figures of a date range into named grids of cells, one per spreadsheet sheet, without
 * writing a file. armarLibroDelPeriodo fetches the period's aggregate and its loose sales once,
 * then shares them among the row builders. Sums and products come from the aggregate, while
 * tickets and payment methods come from the loose sales. problemaDelLibro tells the caller whether
 * those sales reach back far enough; armarLibroDelPeriodo does not ask it. Each grid starts with
 * its title row, and a single flag, conCostos, decides whether costs and profits appear.
 */
import { aCentavos, aPesos, sumarPesos } from '../../base/dinero.ts';
import { claveDia, horaDe24 } from '../../base/fechas.ts';
import { fechaDiaMes } from '../../base/formatos.ts';
import { METODOS_DE_PAGO, NOMBRE_METODO_PAGO } from '../../base/metodosPago.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import { conceptoDeRegistro } from '../caja/gastos.ts';
import { gananciaBruta, totalEnRango } from '../caja/recurrentes.ts';
import { correccionesDeFiado } from '../clientes/correcciones.ts';
import { DEVOLUCIONES_INCLUIDAS, efectoDeDevoluciones } from '../clientes/efectoDevoluciones.ts';
import { nombreCliente } from '../clientes/ficha.ts';
import { abonosPorMetodo } from '../clientes/movimientos.ts';
import { deudaAtrasada, riesgoDeCliente } from '../clientes/riesgo.ts';
import { mismoDia, type RangoFechas } from '../periodo/periodo.ts';
import type { DatosDePiezas } from '../piezas/datosDePiezas.ts';
import { economiaDelPeriodo } from '../piezas/economia.ts';
import { unidadCorta, unidadesDeCatalogo } from '../productos/unidades.ts';
import { totalesPorMetodo } from '../ventas/resumen.ts';

/** Las cifras de un periodo en hojas de cálculo, para el contador. */

export type CeldaDeLibro = string | number;

export interface HojaDeLibro {
  nombre: string;
  /** La primera fila son los títulos. */
  filas: CeldaDeLibro[][];
}

/**
 * Lists what the sheets read from the store. The same object also goes whole to
 * economiaDelPeriodo, so a field that no builder here touches may still be needed there.
 */
export type DatosDelLibro = Pick<
  DatosDePiezas,
  | 'agregadoRango'
  | 'ventasEnRango'
  | 'devoluciones'
  | 'productos'
  | 'clientes'
  | 'gastos'
  | 'ingresos'
  | 'mermas'
  | 'config'
>;

/**
 * Dates go in as text because a cell admits only strings and numbers. The year is appended so that
 * days of different years stay distinct.
 */
const fecha = (f: Date): string => `${fechaDiaMes(f)}/${f.getFullYear()}`;

/** Sin sus ventas sueltas, el libro saldría con los totales del periodo y sin sus tickets. */
export const problemaDelLibro = (
  /** Desde cuándo hay ventas cargadas; null cuando están todas. */
  historial: { desde: Date } | null,
  { desde }: Pick<RangoFechas, 'desde'>,
): string | null =>
  historial && desde < historial.desde
    ? 'Faltan ventas de ese periodo. Conéctate a internet y vuelve a intentarlo.'
    : null;

/**
 * A range within one day puts a single day key in the name; a longer one joins both keys with " a
 * ".
 */
export function nombreArchivoReporte({ desde, hasta }: RangoFechas): string {
  const dias = mismoDia(desde, hasta) ? claveDia(desde) : `${claveDia(desde)} a ${claveDia(hasta)}`;
  return `Reporte Tarvi ${dias}.xlsx`;
}

/**
 * Costs are shown unless the caller passes conCostos as false. That removes the cost and profit
 * columns, the cost rows of the summary and the whole Gastos sheet. ahora is mandatory because the
 * Fiado sheet judges lateness from it and not from the end of the range.
 */
export function armarLibroDelPeriodo(
  tienda: DatosDelLibro,
  rango: RangoFechas,
  { conCostos = true, ahora }: { conCostos?: boolean; ahora: Date },
): HojaDeLibro[] {
  const { desde, hasta } = rango;
  const totales = tienda.agregadoRango(desde, hasta);
  // ventasEnRango is optional. Without it the Tickets sheet keeps only its titles and the payment
  // methods are added up from an empty list.
  const ventas = tienda.ventasEnRango?.(desde, hasta) ?? [];
  // Used in title rows and data rows alike, so a hidden column vanishes from both and the other
  // cells stay under their titles.
  const soloConCostos = (...celdas: CeldaDeLibro[]) => (conCostos ? celdas : []);
  const enCatalogo = unidadesDeCatalogo(tienda.productos);
  const porMetodo = totalesPorMetodo(ventas);

  // Daily profit is subtracted in cents so no decimal residue reaches the cell: 0.3 sold at a cost
  // of 0.1 is 30 - 10 = 20 cents, 0.2, where direct subtraction gives 0.19999999999999998.
  // Products are sorted with toSorted, on a copy, because totales is also used by the other
  // sheets.
  const hojas: HojaDeLibro[] = [
    { nombre: 'Resumen', filas: filasDelResumen(tienda, rango, totales, conCostos) },
    {
      nombre: 'Por día',
      filas: [
        ['Fecha', 'Vendido', ...soloConCostos('Costo', 'Ganancia')],
        ...totales.porDia.map((dia) => [
          fecha(dia.fecha),
          dia.total,
          ...soloConCostos(dia.costo, aPesos(aCentavos(dia.total) - aCentavos(dia.costo))),
        ]),
      ],
    },
    {
      nombre: 'Por producto',
      filas: [
        ['Producto', 'Cantidad', 'Unidad', 'Ingreso', ...soloConCostos('Ganancia')],
        ...totales.productos
          .toSorted((a, b) => b.ingreso - a.ingreso)
          .map((fila) => [
            fila.nombre,
            fila.cantidad,
            unidadCorta(enCatalogo(fila)),
            fila.ingreso,
            ...soloConCostos(fila.ganancia),
          ]),
      ],
    },
    {
      nombre: 'Formas de pago',
      filas: [
        ['Forma de pago', 'Importe'],
        ...METODOS_DE_PAGO.map((metodo) => [NOMBRE_METODO_PAGO[metodo], porMetodo[metodo]]),
      ],
    },
    { nombre: 'Tickets', filas: filasDeTickets(ventas) },
  ];
  // The title row is there even when nothing was corrected, so a length of 1 means no corrections
  // and the sheet is left out.
  const correcciones = filasDeCorrecciones(tienda, rango);
  if (correcciones.length > 1) hojas.push({ nombre: 'Correcciones de fiado', filas: correcciones });
  hojas.push({ nombre: 'Fiado', filas: filasDeFiado(tienda, ahora) });
  if (conCostos) hojas.push({ nombre: 'Gastos', filas: filasDeGastos(tienda, rango) });
  return hojas;
}

/**
 * Labels that begin with two spaces break down the row above them. They are not extra amounts, so
 * adding up the whole column would count them twice.
 */
function filasDelResumen(
  tienda: DatosDelLibro,
  rango: RangoFechas,
  totales: ReturnType<DatosDelLibro['agregadoRango']>,
  conCostos: boolean,
): CeldaDeLibro[][] {
  // Passing totales along makes the net profit rest on the same aggregate as the other rows.
  const { mermas, gastos, ingresos, neta } = economiaDelPeriodo(tienda, rango, totales);
  const abonos = abonosPorMetodo(tienda.clientes, rango.desde, rango.hasta);
  const dev = efectoDeDevoluciones(tienda.devoluciones, rango.desde, rango.hasta);
  const filas: CeldaDeLibro[][] = [
    ['Concepto', 'Importe'],
    ['Periodo', `${fecha(rango.desde)} a ${fecha(rango.hasta)}`],
    ['Vendido', totales.vendido],
    // Sin esto no cuadra con los tickets ni con las formas de pago.
    ...(dev.venta ? [[`  ${DEVOLUCIONES_INCLUIDAS}`, dev.venta]] : []),
    ['Tickets', totales.tickets],
    ['Fiado generado en el periodo', totales.fiadoGenerado],
    ['Abonos recibidos en el periodo', abonos.total],
    ['  Efectivo', abonos.efectivo],
    ['  Tarjeta', abonos.tarjeta],
    ['  Transferencia', abonos.transferencia],
  ];
  // The gross row is worked out here from the profit and the shrinkage listed just before it; the
  // net one arrives already calculated.
  if (conCostos)
    filas.push(
      ['Costo de lo vendido', totales.costo],
      ['Ganancia de lo vendido', totales.gananciaGenerada],
      ['Mermas del periodo', mermas],
      ['Ganancia bruta (ya con mermas)', gananciaBruta(totales.gananciaGenerada, mermas)],
      ['Gastos del negocio', gastos],
      ['Otros ingresos', ingresos],
      ['Ganancia neta', neta],
      ['Ganancia ya cobrada', totales.gananciaCobrada],
    );
  if (totales.diasApuntados > 0)
    filas.push(['Días apuntados a mano (Ponte al corriente)', totales.diasApuntados]);
  return filas;
}

/**
 * One row per sale, oldest first. Titles and amounts both walk METODOS_DE_PAGO, so they keep the
 * same order when that list changes.
 */
const filasDeTickets = (ventas: readonly Venta[]): CeldaDeLibro[][] => [
  [
    'Fecha',
    'Hora',
    'Artículos',
    'Total',
    ...METODOS_DE_PAGO.map((metodo) => NOMBRE_METODO_PAGO[metodo]),
    'Atendió',
  ],
  ...ventas
    .toSorted((a, b) => a.hora.getTime() - b.hora.getTime())
    .map((venta) => {
      // A list of one sale goes through the same function as the Formas de pago sheet, so both
      // split a payment by the same rule.
      const pagos = totalesPorMetodo([venta]);
      // Artículos counts the lines of the ticket, not the units: one line with three pieces counts
      // as 1.
      return [
        fecha(venta.hora),
        horaDe24(venta.hora),
        venta.lineas.length,
        venta.total,
        ...METODOS_DE_PAGO.map((metodo) => pagos[metodo]),
        venta.empleado ?? '',
      ];
    }),
];

const filasDeCorrecciones = (
  { clientes }: DatosDelLibro,
  { desde, hasta }: RangoFechas,
): CeldaDeLibro[][] => [
  ['Fecha', 'Hora', 'Cliente', 'Qué fue', 'Detalle', 'Motivo', 'Quién'],
  ...correccionesDeFiado(clientes, desde, hasta).filas.map((c) => [
    fecha(c.fecha),
    horaDe24(c.fecha),
    c.cliente,
    c.que,
    c.detalle,
    c.motivo,
    c.quien,
  ]),
];

/** La libreta como está hoy, sea cual sea el periodo. */
function filasDeFiado({ clientes, config }: DatosDelLibro, ahora: Date): CeldaDeLibro[][] {
  // filter already returns a new array, so the in-place sort leaves clientes untouched. Customers
  // with a balance in their favour drop out and do not lower the total: debts of 100 and -50 give
  // 100 receivable.
  const deudores = clientes.filter((c) => c.deuda > 0).sort((a, b) => b.deuda - a.deuda);
  // The closing rows are shorter than the titles; their empty second cell puts the amount under
  // Debe. A missing limit is written as 0.
  return [
    ['Cliente', 'Teléfono', 'Debe', 'Límite', 'Quedó de pagar el', 'Días sin pagar', 'Estado'],
    ...deudores.map((c) => [
      nombreCliente(c),
      c.telefono ?? '',
      c.deuda,
      c.limite || 0,
      c.pagaEl ?? '',
      c.diasSinPagar,
      riesgoDeCliente(c, config.fiado, ahora).txt,
    ]),
    ['Total por cobrar', '', sumarPesos(deudores.map((c) => c.deuda))],
    ['Vencido', '', deudaAtrasada(clientes, config.fiado, ahora)],
  ];
}

/**
 * The total is the one totalEnRango returns, not a second sum of the rows. The empty cell in the
 * last row keeps it under Importe.
 */
function filasDeGastos({ gastos }: DatosDelLibro, { desde, hasta }: RangoFechas): CeldaDeLibro[][] {
  const { total, detalle } = totalEnRango(gastos, desde, hasta);
  return [
    ['Gasto', 'Veces en el periodo', 'Importe'],
    ...detalle.map((d) => [conceptoDeRegistro(d.registro), d.ocurrencias, d.monto]),
    ['Total', '', total],
  ];
}
