/*
 * Builds the chapter on money owed in both directions: a table of customers with debt, a table of
 * corrections to that debt, and a figure for what is owed to suppliers. The ledger runs first,
 * step by step, and only its corrections are used here. The customer table is present even with no
 * debtors, while the other two sections disappear when they have nothing to show. Neither debt is
 * cut to the dates of the period: both are read from the shop's full lists.
 */
import { sumarPesos } from '../../../base/dinero.ts';
import { formatearPesos } from '../../../base/formatos.ts';
import type { SeccionCifras, SeccionTabla } from '../../../base/tipos/reporte.ts';
import { libretaDelPeriodo } from '../../cifras/libreta.ts';
import type { CorreccionesFiado } from '../../clientes/correcciones.ts';
import { nombreCliente } from '../../clientes/ficha.ts';
import { deudaAtrasada } from '../../clientes/riesgo.ts';
import { deudaProveedor } from '../../proveedores/deudas.ts';
import type { DatosDeReporte } from '../cifrasDelReporte.ts';
import { cifras, cuadro, mayorDe, montoConBarra } from '../cuadros.ts';
import { escritoO, fechaEnCifras } from '../formatos.ts';
import { capitulo, type ReporteEnCurso } from './capitulo.ts';

export const CUENTAS = capitulo('Cuentas por cobrar y por pagar', {
  *fiado(reporte) {
    const { tienda, cifras, ahora } = reporte;
    // `yield*` passes the ledger's pauses on to whoever runs the report, then hands back its
    // return value, so a long history need not be worked out in one go.
    const { correcciones } = yield* libretaDelPeriodo(tienda, cifras, ahora);
    return [quienTeDebe(reporte), ...loCorregido(correcciones), ...loQueDebes(reporte)];
  },
});

/** Lo que más se debe, primero. */
export function fiadoPorCobrar({ clientes }: Pick<DatosDeReporte, 'clientes'>) {
  // `filter` makes a new array, so sorting in place leaves the shop's own client list in its
  // order. Balances of 0 or less drop out and can't lower the total: 300, -50 and 120 give 300,
  // 120 and a total of 420.
  const deudores = clientes.filter((c) => c.deuda > 0).sort((a, b) => b.deuda - a.deuda);
  return { deudores, total: sumarPesos(deudores.map((c) => c.deuda)) };
}

function quienTeDebe({ tienda, ahora }: ReporteEnCurso): SeccionTabla {
  const { deudores, total } = fiadoPorCobrar(tienda);
  const mayor = mayorDe(deudores.map((c) => c.deuda));
  const vencido = deudaAtrasada(tienda.clientes, tienda.config.fiado, ahora);
  return cuadro({
    titulo: 'Fiado — quién te debe',
    ancho: 'medio',
    nota: vencido > 0 ? `De eso, ${formatearPesos(vencido)} ya vencieron.` : '',
    registros: deudores,
    vacio: 'Nadie te debe nada ahora mismo',
    columnas: [
      {
        titulo: 'Cliente',
        celda: (c) => escritoO(nombreCliente(c), 'Cliente sin nombre'),
        pie: 'Total por cobrar',
      },
      {
        titulo: 'Debe',
        der: true,
        tono: 'pendiente',
        celda: (c) => montoConBarra(c.deuda, mayor),
        pie: formatearPesos(total),
      },
      { titulo: 'Días sin pagar', der: true, celda: (c) => c.diasSinPagar },
    ],
  });
}

function loCorregido({ filas }: CorreccionesFiado): SeccionTabla[] {
  // No table at all rather than an empty one: the spread in `fiado` then adds nothing to the
  // chapter.
  if (filas.length === 0) return [];
  return [
    cuadro({
      titulo: 'Correcciones y deudas perdonadas',
      registros: filas,
      vacio: '',
      columnas: [
        { titulo: 'Cuándo', celda: (f) => fechaEnCifras(f.fecha) },
        { titulo: 'Cliente', celda: (f) => f.cliente },
        { titulo: 'Qué fue', celda: (f) => f.que },
        { titulo: 'Detalle', celda: (f) => (f.motivo ? `${f.detalle}: ${f.motivo}` : f.detalle) },
      ],
    }),
  ];
}

function loQueDebes({ tienda: { recepciones } }: ReporteEnCurso): SeccionCifras[] {
  const debes = deudaProveedor(recepciones);
  if (debes <= 0) return [];
  const fila = {
    etiqueta: 'Mercancía recibida y no pagada',
    valor: formatearPesos(debes),
    tono: 'pendiente',
  } as const;
  return [{ ...cifras('Lo que debes a proveedores', [fila]), ancho: 'medio' }];
}
