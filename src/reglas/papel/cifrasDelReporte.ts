import type { MovimientoCaja } from '../../base/tipos/caja.ts';
import type { Conteo } from '../../base/tipos/existencias.ts';
import type { Intercambio } from '../../base/tipos/proveedores.ts';
import type { TotalesPorMetodo } from '../../base/tipos/ventas.ts';
import type { TotalesPeriodo } from '../caja/cifrasPrevias.ts';
import { type TotalEnRango, totalEnRango } from '../caja/recurrentes.ts';
import { type Balance, balanceDelPeriodo } from '../cifras/balance.ts';
import { type EfectoDevoluciones, efectoDeDevoluciones } from '../clientes/efectoDevoluciones.ts';
import type { IdPermiso } from '../configuracion/permisos.datos.ts';
import { mismosDiasAntes, type RangoFechas } from '../periodo/periodo.ts';
import type { DatosDePiezas } from '../piezas/datosDePiezas.ts';
import type { PeriodoDeReporte } from './periodos.ts';
import type { IdSeccionReporte } from './secciones.datos.ts';

/** Lo que lee el reporte. El valor de la tienda (`useStore`) sirve tal cual. */
export interface DatosDeReporte extends DatosDePiezas {
  readonly conteos: readonly Conteo[];
  readonly intercambios: readonly Intercambio[];
  readonly movsCaja: readonly MovimientoCaja[];
  pagosEnRango(desde: Date, hasta: Date): TotalesPorMetodo;
  puede(permiso: IdPermiso): boolean;
}

export interface PedidoDeReporte {
  periodo: PeriodoDeReporte;
  incluye: readonly IdSeccionReporte[];
}

export interface CifrasDelReporte extends RangoFechas {
  /** El periodo; a lo vendido y al ticket promedio ya se les restó lo que se devolvió. */
  v: Balance;
  /** Lo que las devoluciones le hicieron. */
  dev: EfectoDevoluciones;
  /** Los mismos días, justo antes. */
  va: TotalesPeriodo;
  /** Gastos. */
  g: TotalEnRango;
  /** Ingresos externos. */
  i: TotalEnRango;
}

/** De donde salen todas las cifras del reporte, también las que lee el asistente. */
export function cifrasDelReporte(
  tienda: DatosDeReporte,
  { periodo }: Pick<PedidoDeReporte, 'periodo'>,
  ahora: Date,
): CifrasDelReporte {
  const { desde, hasta } = periodo.rango(ahora);
  const antes = mismosDiasAntes({ desde, hasta });
  return {
    desde,
    hasta,
    v: balanceDelPeriodo(tienda, { desde, hasta }, 0),
    dev: efectoDeDevoluciones(tienda.devoluciones, desde, hasta),
    va: tienda.agregadoRango(antes.desde, antes.hasta),
    g: totalEnRango(tienda.gastos, desde, hasta),
    i: totalEnRango(tienda.ingresos, desde, hasta),
  };
}
