/*
 * Turns a customer's account into words: a short thank-you after a payment, a plain text statement
 * and a printable report. Both statements take their totals, balance and movement labels from the
 * same helpers, so their figures agree; the text keeps only the first ten movements while the
 * report carries them all. Nothing here changes the customer.
 */
import { aCentavos } from '../../base/dinero.ts';
import { fechaDeClaveDia } from '../../base/fechas.ts';
import { formatearPesos } from '../../base/formatos.ts';
import { generadoEl } from '../../base/hoja/generado.ts';
import type { Cliente, MovimientoCliente } from '../../base/tipos/clientes.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import type { DocumentoReporte, FilaCifra, SeccionTabla } from '../../base/tipos/reporte.ts';
import { nombreCliente } from './ficha.ts';
import { esCargo, rotuloMovimientoCliente, totalesDeCuenta } from './movimientos.ts';
import { diasParaPagar } from './riesgo.ts';
import { aFavorDe, saldoDeCuenta } from './saldo.ts';

/** La cuenta de un cliente, para mandársela por mensaje o imprimirla. */

const MOVIMIENTOS_POR_MENSAJE = 10;

const diaCorto = new Intl.DateTimeFormat('es-MX', { day: 'numeric', month: 'short', year: 'numeric' });
export function fechaDePago(clave: unknown): string {
  // A key that yields no date becomes an empty string; '2026-04-15' becomes "15 abr 2026".
  const dia = fechaDeClaveDia(clave);
  return dia ? diaCorto.format(dia) : '';
}

interface ConNegocio {
  negocio?: string;
}

/**
 * The leading space travels with the name, so callers join it directly and an empty name leaves no
 * gap.
 */
const enNegocio = (negocio = ''): string => (negocio ? ` en ${negocio}` : '');

export function mensajeDeAbono(
  { nombre }: Pick<Cliente, 'nombre'>,
  { monto, saldo }: { monto: Pesos; saldo: Pesos },
  { negocio }: ConNegocio = {},
): string {
  // Compared in whole cents; a zero or negative balance gets the settled wording.
  const queda =
    aCentavos(saldo) > 0 ? `Le queda un saldo de ${formatearPesos(saldo)}.` : 'Su cuenta quedó saldada.';
  return `Hola ${nombre}, recibimos su abono de ${formatearPesos(monto)}${enNegocio(negocio)}. ${queda} Gracias.`;
}

export function estadoDeCuentaTexto(cliente: Cliente, { negocio }: ConNegocio = {}): string {
  const { llevado, abonado, devuelto, perdonado } = totalesDeCuenta(cliente);
  // Movements are stored newest first, so the slice from the start keeps the latest ones.
  const recientes = cliente.movimientos.slice(0, MOVIMIENTOS_POR_MENSAJE).map((m) => {
    const { dia, titulo, monto } = rotuloMovimientoCliente(m);
    return `${dia} · ${titulo} ${monto}`;
  });
  // Refunds and forgiven debt appear only when above zero, and the blank separator only when
  // movements follow it.
  return [
    `Estado de cuenta de ${cliente.nombre}${enNegocio(negocio)}`,
    `Se ha llevado: ${formatearPesos(llevado)}`,
    `Ha abonado: ${formatearPesos(abonado)}`,
    ...(devuelto > 0 ? [`Devuelto: ${formatearPesos(devuelto)}`] : []),
    ...(perdonado > 0 ? [`Perdonado: ${formatearPesos(perdonado)}`] : []),
    `${aFavorDe(cliente) > 0 ? 'A su favor' : 'Saldo'}: ${formatearPesos(saldoDeCuenta(cliente).monto)}`,
    ...(recientes.length ? ['', ...recientes] : []),
  ].join('\n');
}

export function estadoDeCuentaReporte(
  cliente: Cliente,
  { negocio, ahora }: ConNegocio & { ahora: Date },
): DocumentoReporte {
  // An empty business name falls back to a generic heading here, while the text messages just
  // leave it out.
  return {
    tienda: negocio || 'Mi tienda',
    periodo: 'Estado de cuenta',
    detallePeriodo: nombreCliente(cliente),
    generado: generadoEl(ahora),
    secciones: [
      { tipo: 'cifras', titulo: 'La cuenta', filas: cifrasDeLaCuenta(cliente, ahora) },
      tablaDeMovimientos(cliente),
    ],
  };
}

function cifrasDeLaCuenta(cliente: Cliente, ahora: Date): FilaCifra[] {
  const { llevado, abonado, devuelto, perdonado } = totalesDeCuenta(cliente);
  const saldo = saldoDeCuenta(cliente);
  // Returns a list of one row or none, so spreading it drops a zero amount without leaving a hole
  // in the table.
  const siHay = (etiqueta: string, monto: Pesos): FilaCifra[] =>
    monto > 0 ? [{ etiqueta, valor: formatearPesos(monto) }] : [];
  // The payment date is tested against null, not for truthiness, so a customer due in 0 days still
  // gets the row.
  return [
    {
      etiqueta: saldo.nombre,
      valor: formatearPesos(saldo.monto),
      fuerte: true,
      destacado: true,
      ...(cliente.deuda > 0 && { tono: 'pendiente' as const }),
    },
    { etiqueta: 'Se ha llevado', valor: formatearPesos(llevado), destacado: true },
    { etiqueta: 'Ha abonado', valor: formatearPesos(abonado), destacado: true },
    ...siHay('Devuelto', devuelto),
    ...siHay('Perdonado', perdonado),
    ...siHay('Límite de fiado', cliente.limite),
    ...(diasParaPagar(cliente, ahora) === null
      ? []
      : [{ etiqueta: 'Quedó de pagar el', valor: fechaDePago(cliente.pagaEl) }]),
  ];
}

/**
 * Headings, alignments, widths and every row must keep the same five positions; the widths add up
 * to 100. With no movements, a single row carries the notice and four blanks.
 */
function tablaDeMovimientos({ movimientos }: Cliente): SeccionTabla {
  return {
    tipo: 'tabla',
    titulo: 'Movimientos',
    columnas: ['Fecha', 'Qué fue', 'Detalle', 'Importe', 'Saldo'],
    alinear: ['izq', 'izq', 'izq', 'der', 'der'],
    anchos: [26, 15, 35, 12, 12],
    filas: movimientos.length
      ? movimientos.map((m) => {
          const { dia, titulo, monto } = rotuloMovimientoCliente(m);
          return [dia, titulo, queFue(m), monto, formatearPesos(m.saldo)];
        })
      : [['Sin movimientos todavía', '', '', '', '']],
  };
}

/**
 * A charge lists its product names; if it has no lines, or the joined names are empty, the detail
 * is used instead.
 */
const queFue = (m: MovimientoCliente): string =>
  (esCargo(m) && m.lineas?.map((l) => l.nombre).join(', ')) || m.detalle || '';
