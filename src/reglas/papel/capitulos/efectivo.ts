/*
 * Builds the chapter on the cash drawer and lost stock: a summary of the flow, the list of
 * movements and the table of losses. Movements are filtered to the period once, and that same
 * array feeds both the summary and the list, so the two cover the same records. `sumasDelCajon`
 * adds them up by type and `flujo` nets the result in cents. Losses are filtered separately, and
 * their amounts are covered when `tapado` is set.
 */
import { aCentavos, aPesos, sumarPesos } from '../../../base/dinero.ts';
import { formatearPesos } from '../../../base/formatos.ts';
import type { MovimientoCaja } from '../../../base/tipos/caja.ts';
import type { SeccionCifras, SeccionTabla } from '../../../base/tipos/reporte.ts';
import type { TotalEnRango } from '../../caja/recurrentes.ts';
import { perdidoEn } from '../../existencias/valor.ts';
import { TIPO_DE_MOVIMIENTO } from '../../piezas/listas.ts';
import { unidadesDeCatalogo } from '../../productos/unidades.ts';
import { cifras, cuadro, siHay } from '../cuadros.ts';
import { cantidadDeReporte, escritoO, fechaYHoraDeReporte } from '../formatos.ts';
import { capitulo, delPeriodo, type ReporteEnCurso } from './capitulo.ts';

export const EFECTIVO = capitulo('Efectivo y mermas', {
  efectivo(reporte) {
    const movimientos = delPeriodo(reporte.cifras, reporte.tienda.movsCaja, (m) => m.hora);
    return [flujo(movimientos, reporte.cifras.g), unoPorUno(movimientos), mermas(reporte)];
  },
});

export function sumasDelCajon(movimientos: readonly MovimientoCaja[]) {
  // One filter serves two fields: `monto` by default, and `externo` for what was paid with money
  // from outside the drawer. A type nobody asks for, such as `apertura`, enters no sum.
  const suma = (tipo: MovimientoCaja['tipo'], campo: 'monto' | 'externo' = 'monto') =>
    sumarPesos(movimientos.filter((m) => m.tipo === tipo).map((m) => m[campo]));
  return {
    entradas: suma('entrada'),
    abonos: suma('abono'),
    salidas: suma('salida'),
    deFuera: suma('salida', 'externo'),
  };
}

function flujo(movimientos: readonly MovimientoCaja[], gastos: TotalEnRango): SeccionCifras {
  const { entradas, abonos, salidas, deFuera } = sumasDelCajon(movimientos);
  // Netted in cents because decimal pesos leave a residue: 0.1 + 0.2 - 0.3 is not exactly 0 in
  // floating point, and that would give a zero net a good or bad tone. Entries of 500, payments of
  // 200 and outflows of 150 give 550. `deFuera` stays out, since it never left the drawer.
  const neto = aPesos(aCentavos(entradas) + aCentavos(abonos) - aCentavos(salidas));
  // Each item is a text or false. The false ones are filtered out later and the rest joined, so
  // with neither the note says there was none. The second text needs just one expense without a
  // drawer movement, even when `deFuera` is 0.
  const deOtroDinero = [
    deFuera > 0 && 'No salió del cajón: no se resta de aquí',
    gastos.detalle.some(({ registro }) => !registro.movCajaId) &&
      'Lo que se pagó aparte está en «Gastos del periodo»',
  ];
  return cifras('Flujo de efectivo del periodo', [
    {
      etiqueta: 'Entradas que no son venta',
      valor: formatearPesos(entradas),
      ...siHay(entradas, 'bueno'),
    },
    {
      etiqueta: 'Abonos de fiado recibidos',
      valor: formatearPesos(abonos),
      ...siHay(abonos, 'bueno'),
      nota: 'Efectivo de hoy, aunque la venta fuera de otro día',
    },
    { etiqueta: 'Salidas del cajón', valor: formatearPesos(salidas), ...siHay(salidas, 'malo') },
    {
      etiqueta: 'Pagado con dinero de fuera del cajón',
      valor: formatearPesos(deFuera),
      nota: deOtroDinero.filter(Boolean).join('. ') || 'No hubo',
    },
    {
      etiqueta: 'Movimiento neto del cajón',
      valor: formatearPesos(neto),
      ...(neto !== 0 && { tono: neto < 0 ? 'malo' : 'bueno' }),
      fuerte: true,
    },
  ]);
}

function delCajon({ tipo, monto }: MovimientoCaja): string {
  // An opening prints a dash, in step with the summary, which doesn't count it in the net.
  if (tipo === 'apertura') return '—';
  // The sign comes from the type, not the amount: an outflow of 80 is held as 80 and subtracted in
  // `flujo`, so the minus has to be added for print. An outflow of 0 gets none.
  return `${tipo === 'salida' && monto > 0 ? '−' : ''}${formatearPesos(monto)}`;
}

/**
 * Oldest first. `toSorted` returns a copy, so the array shared with `flujo` keeps its order.
 */
const unoPorUno = (movimientos: readonly MovimientoCaja[]): SeccionTabla =>
  cuadro({
    titulo: 'Movimientos, uno por uno',
    registros: movimientos.toSorted((a, b) => a.hora.getTime() - b.hora.getTime()),
    vacio: 'No hubo movimientos de efectivo',
    columnas: [
      { titulo: 'Hora', ancho: 18, celda: (m) => fechaYHoraDeReporte(m.hora) },
      { titulo: 'Tipo', ancho: 12, celda: (m) => TIPO_DE_MOVIMIENTO[m.tipo] ?? TIPO_DE_MOVIMIENTO.entrada },
      { titulo: 'Motivo', ancho: 52, celda: (m) => escritoO(m.motivo) },
      { titulo: 'Del cajón', ancho: 18, der: true, celda: delCajon },
    ],
  });

/** También las de devoluciones, que la ganancia neta no vuelve a restar. */
function mermas({ tienda, cifras: periodo, tapado }: ReporteEnCurso): SeccionTabla {
  // The footer adds up these same filtered records, so it matches the rows printed above it.
  const registros = delPeriodo(periodo, tienda.mermas, (m) => m.hora);
  const deQue = unidadesDeCatalogo(tienda.productos);
  return cuadro({
    titulo: 'Mermas del periodo',
    registros,
    vacio: 'No hubo mermas en este periodo',
    columnas: [
      { titulo: 'Producto', celda: (m) => escritoO(m.producto), pie: 'Total perdido' },
      { titulo: 'Cantidad', der: true, celda: (m) => cantidadDeReporte(m.cantidad, deQue(m)) },
      { titulo: 'Motivo', celda: (m) => escritoO(m.motivo) },
      {
        titulo: 'Perdido',
        der: true,
        tapada: tapado,
        celda: (m) => formatearPesos(m.perdida),
        pie: formatearPesos(perdidoEn(registros)),
      },
    ],
  });
}
