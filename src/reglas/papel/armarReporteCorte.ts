/*
 * Turns a cash closing that is already computed into a printable document. A normal closing gets
 * the drawer account, the turn's figures and its movements; a blind one gets just the counted
 * amount. In both cases the breakdown by denomination is added at the end if there were pieces.
 * Amounts come from the closing and are formatted here, with profits masked for whoever lacks
 * `verCifras`.
 */
import { pesosPorCantidad } from '../../base/dinero.ts';
import { formatearHora, formatearPesos } from '../../base/formatos.ts';
import { generadoEl } from '../../base/hoja/generado.ts';
import type { Corte } from '../../base/tipos/caja.ts';
import type { DocumentoReporte, FilaCifra, SeccionReporte, SeccionTabla } from '../../base/tipos/reporte.ts';
import type { MetodoPago } from '../../base/tipos/ventas.ts';
import { cuentaDelCajon } from '../caja/cuentaDelCajon.ts';
import { DEVOLUCIONES_INCLUIDAS } from '../clientes/efectoDevoluciones.ts';
import { piezasEscritas } from '../configuracion/denominaciones.ts';
import type { DatosDeReporte } from './cifrasDelReporte.ts';
import { cifras, cuadro, siHay, tapar } from './cuadros.ts';
import { escritoO } from './formatos.ts';

const horaO = (fecha: Date | null | undefined): string => (fecha ? formatearHora(fecha) : '—');

/** El corte de un turno en una hoja. El que se contó a ciegas solo dice lo que se contó. */
export function armarReporteCorte(
  { config, puede }: Pick<DatosDeReporte, 'config' | 'puede'>,
  corte: Corte,
  ahora: Date,
): DocumentoReporte {
  // The blind branch never calls the builders that show the expected amount or the difference, so
  // neither can reach the sheet.
  const secciones: SeccionReporte[] = corte.ciego
    ? [cifras('El cajón', [contado(corte)])]
    : [
        { ...cifras('El cajón', elCajon(corte)), ancho: 'medio' },
        { ...cifras('El turno', elTurno(corte, puede('verCifras'))), ancho: 'medio' },
        movimientos(corte),
      ];
  return {
    tienda: config.identidad.negocio || 'Mi tienda',
    periodo: 'Corte de caja',
    detallePeriodo: `De ${horaO(corte.desde)} a ${horaO(corte.hasta)}`,
    generado: generadoEl(ahora),
    secciones: [...secciones, ...comoSeConto(corte)],
  };
}

const contado = (corte: Corte): FilaCifra => ({
  etiqueta: 'Contado',
  valor: formatearPesos(corte.contado),
  fuerte: true,
});

/**
 * Reads as a sum from top to bottom: the parts and the expected amount from `cuentaDelCajon`, then
 * what was counted, then the difference. Withdrawals are marked as bad when there are some.
 */
const elCajon = (corte: Corte): FilaCifra[] => [
  ...cuentaDelCajon(corte, 'hoja').map(
    ({ parte, nombre, monto }): FilaCifra => ({
      etiqueta: nombre,
      valor: formatearPesos(monto),
      ...(parte === 'salidas' && siHay(monto, 'malo')),
      ...(parte === 'esperado' && { fuerte: true }),
    }),
  ),
  contado(corte),
  diferencia(corte),
];

/**
 * The sign picks the label and the amount is printed without it: −20 reads "Faltante $20.00". An
 * exact count carries no note; otherwise the note is the reason of the first entry in `conteos`,
 * if there is one.
 */
function diferencia({ diferencia: cuanto, conteos }: Corte): FilaCifra {
  const fila = { valor: formatearPesos(Math.abs(cuanto)), fuerte: true };
  if (!cuanto) return { ...fila, etiqueta: 'Diferencia', tono: 'bueno' };
  const nota = conteos[0]?.motivo;
  return cuanto < 0
    ? { ...fila, etiqueta: 'Faltante', tono: 'malo', nota }
    : { ...fila, etiqueta: 'Sobrante', tono: 'pendiente', nota };
}

function elTurno(corte: Corte, verCifras: boolean): FilaCifra[] {
  const { porMetodo } = corte;
  // El efectivo está en la cuenta del cajón.
  const sinEfectivo: Record<Exclude<MetodoPago, 'efectivo'>, FilaCifra> = {
    tarjeta: { etiqueta: 'Con tarjeta', valor: formatearPesos(porMetodo?.tarjeta) },
    transferencia: { etiqueta: 'Por transferencia', valor: formatearPesos(porMetodo?.transferencia) },
    fiado: {
      etiqueta: 'Fiado del turno',
      valor: formatearPesos(porMetodo?.fiado),
      ...siHay(porMetodo?.fiado, 'pendiente'),
      nota: 'Mercancía entregada y no cobrada',
    },
  };
  // Both rows are always built; without permission they go through `tapar`, so the sheet keeps the
  // same rows with their values hidden.
  const ganancias: FilaCifra[] = [
    {
      etiqueta: 'Ganancia generada',
      valor: formatearPesos(corte.gananciaGenerada),
      ...siHay(corte.gananciaGenerada, 'bueno'),
    },
    {
      etiqueta: 'Ganancia cobrada',
      valor: formatearPesos(corte.gananciaCobrada),
      nota: 'La parte que ya entró al cajón',
    },
  ];
  // The refund row appears only when something was returned, and with a negative sign. Its
  // presence moves the rows below it down by one.
  return [
    { etiqueta: 'Vendido', valor: formatearPesos(corte.vendido), ...siHay(corte.vendido, 'bueno') },
    ...(corte.devuelto ? [{ etiqueta: DEVOLUCIONES_INCLUIDAS, valor: formatearPesos(-corte.devuelto) }] : []),
    { etiqueta: 'Tickets', valor: String(corte.tickets || 0) },
    ...Object.values(sinEfectivo),
    ...(verCifras ? ganancias : ganancias.map(tapar)),
  ];
}

/**
 * `toSorted` works on a copy, so the closing keeps its own order of movements.
 */
const movimientos = (corte: Corte): SeccionTabla =>
  cuadro({
    titulo: 'Movimientos del turno',
    registros: corte.movimientos.toSorted((a, b) => a.hora.getTime() - b.hora.getTime()),
    vacio: 'No hubo movimientos de efectivo en este turno',
    columnas: [
      { titulo: 'Hora', ancho: 18, celda: (m) => formatearHora(m.hora) },
      { titulo: 'Concepto', ancho: 52, celda: (m) => escritoO(m.motivo) },
      { titulo: 'Tipo', ancho: 12, celda: (m) => m.tipo },
      { titulo: 'Monto', ancho: 18, der: true, celda: (m) => formatearPesos(m.monto) },
    ],
  });

/** Solo las denominaciones de las que hubo piezas. */
function comoSeConto({ desglose, contado: total }: Corte): SeccionTabla[] {
  // The keys are denominations as text, and JavaScript walks integer-like keys in ascending order
  // before the rest, such as "0.5". The final sort is what puts the largest first. A null
  // breakdown is treated as empty.
  const registros = Object.entries(desglose ?? {})
    .map(([valor, escritas]) => ({ valor: Number(valor), piezas: piezasEscritas(escritas) }))
    .filter(({ piezas }) => piezas > 0)
    .sort((a, b) => b.valor - a.valor);
  // Returning no table at all, instead of an empty one, leaves the block off the sheet.
  if (registros.length === 0) return [];
  // The footer prints the closing's counted total, not a sum of these rows; with 500.00, 5.00 and
  // 0.50 both give 505.50.
  return [
    cuadro({
      titulo: 'Cómo se contó',
      registros,
      vacio: '',
      columnas: [
        { titulo: 'Denominación', celda: (r) => formatearPesos(r.valor), pie: 'Total contado' },
        { titulo: 'Piezas', der: true, celda: (r) => r.piezas },
        {
          titulo: 'Subtotal',
          der: true,
          celda: (r) => formatearPesos(pesosPorCantidad(r.valor, r.piezas)),
          pie: formatearPesos(total),
        },
      ],
    }),
  ];
}
