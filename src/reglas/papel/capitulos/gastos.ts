/*
 * Builds the expenses table from `g`, whose rows and total arrive already worked out for the
 * period, so nothing is filtered or added up here.
 */
import { formatearPesos } from '../../../base/formatos.ts';
import type { DetalleEnRango } from '../../caja/recurrentes.ts';
import { cuadro, mayorDe, montoConBarra } from '../cuadros.ts';
import { escritoO } from '../formatos.ts';
import { capitulo } from './capitulo.ts';

function cobros({ registro, ocurrencias }: DetalleEnRango): string {
  // The count goes before the type: 3 occurrences print as 3 charges for any expense. With a
  // single one the type decides, so a recurring expense says one charge and the others get a dash.
  if (ocurrencias > 1) return `${ocurrencias} cobros`;
  return registro.tipo === 'recurrente' ? '1 cobro' : '—';
}

export const GASTOS = capitulo('Gastos e ingresos', {
  gastos({ cifras: { g } }) {
    const mayor = mayorDe(g.detalle.map((d) => d.monto));
    return [
      cuadro({
        titulo: 'Gastos del periodo',
        registros: g.detalle,
        vacio: 'No hubo gastos en este periodo',
        columnas: [
          { titulo: 'Concepto', celda: (d) => escritoO(d.registro.descripcion), pie: 'Total' },
          { titulo: 'Categoría', celda: (d) => escritoO(d.registro.categoria) },
          { titulo: 'Veces', der: true, celda: cobros },
          {
            titulo: 'Monto',
            der: true,
            celda: (d) => montoConBarra(d.monto, mayor),
            pie: formatearPesos(g.total),
          },
        ],
      }),
    ];
  },
});
