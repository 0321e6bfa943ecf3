/*
 * Turns one sale into the printable ticket: an ordered list of typed rows that runs from the
 * heading through the products and the money to the footer. Optional rows go through `si`, whose
 * result is spread into the list, so a row whose condition fails adds nothing. detalleDe fills the
 * middle column of each product row, with the catalogue entry when the caller passes a lookup.
 */
import { fechaYHora, formatearCantidad, formatearPesos } from '../../base/formatos.ts';
import { NOMBRE_METODO_TICKET } from '../../base/metodosPago.ts';
import type { DocumentoTicket } from '../../base/tipos/aparatos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { IdDe } from '../../base/tipos/comunes.ts';
import type { LineaVenta, Venta } from '../../base/tipos/ventas.ts';
import { baseDeLoVendido } from '../../reglas/clientes/montosDevolucion.ts';
import { efectivoEntregado } from '../../reglas/ventas/entregado.ts';
import { centro, ESPACIO, fechaValida, item, par, REGLA, si, texto, titulo, total } from './renglones.ts';

export interface DatosDelTicket {
  negocio?: string;
  telefono?: string;
  /** A quién se le fió. */
  cliente?: string;
  /** El catálogo: una venta no distingue los kilos de los litros. */
  getProducto?: (id: IdDe<'producto'>) => Producto | undefined;
}

/** El ticket que se lleva el cliente. */
export function armarTicketVenta(
  venta: Venta,
  {
    negocio,
    telefono,
    cliente,
    getProducto,
    pie,
    copia,
  }: DatosDelTicket & { pie?: string; copia?: boolean } = {},
): DocumentoTicket {
  // `recibido` only decides whether its row appears; the amount printed comes from
  // efectivoEntregado. With 270 paid in cash, 30 of change and a `recibido` of 130, the row reads
  // $300.00.
  const { recibido, cambio, redondeo } = venta;
  return {
    lineas: [
      titulo(negocio || 'Ticket de venta'),
      ...si(telefono, centro(`Tel. ${telefono}`)),
      centro(fechaYHora(fechaValida(venta.hora, new Date()))),
      ...si(venta.empleado, centro(`Atendió: ${venta.empleado}`)),
      ...si(copia, centro('— COPIA —')),
      REGLA,
      ...venta.lineas.flatMap((linea) => [
        item(linea.nombre, detalleDe(linea, getProducto?.(linea.productoId)), formatearPesos(linea.total)),
        ...si(
          linea.ahorro > 0,
          texto(`  ${linea.etiqueta || 'Promoción'}: ahorras ${formatearPesos(linea.ahorro)}`),
        ),
      ]),
      REGLA,
      ...si(redondeo > 0, par('Redondeo', formatearPesos(redondeo))),
      total('TOTAL', formatearPesos(venta.total)),
      ...(venta.pagos ?? []).map(({ metodo, monto }) =>
        par(NOMBRE_METODO_TICKET[metodo] ?? metodo, formatearPesos(monto)),
      ),
      ...si(recibido > 0, par('Recibido', formatearPesos(efectivoEntregado(venta)))),
      ...si(cambio > 0, par('Cambio', formatearPesos(cambio))),
      ...si(venta.fiado > 0 && cliente, texto(`Queda a deber: ${cliente}`)),
      ...si(pie, ESPACIO, centro(pie ?? '')),
    ],
  };
}

/** "0.385 kg x $120.00"; una sola pieza no necesita decirlo. */
function detalleDe(linea: LineaVenta, producto: Producto | undefined): string {
  const { forma, veces, unidad, cantidad, unitario } = linea;
  // A named presentation wins over the unit and leaves the unit price out: "2 Tapa". Without
  // `veces` it counts as one.
  if (forma) return `${veces ?? 1} ${forma}`;
  // The unit is checked too, so that exactly one kilo still prints "1 kg x $120.00".
  if (unidad !== 'kg' && cantidad === 1) return '';
  // The unit price is the one before any promotion: three pieces at 20 sold for 50 read "3 pz x
  // $20.00", and the saving gets its own row.
  return `${formatearCantidad(cantidad, baseDeLoVendido(linea, producto ?? null))} x ${formatearPesos(unitario)}`;
}
