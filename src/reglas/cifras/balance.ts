import type { Pesos, Porcentaje } from '../../base/tipos/comunes.ts';
import type { TotalesPeriodo } from '../caja/cifrasPrevias.ts';
import type { RangoFechas } from '../periodo/periodo.ts';
import { valorMetrica } from '../piezas/cifras.ts';
import type { DatosDePiezas } from '../piezas/datosDePiezas.ts';
import { economiaDelPeriodo } from '../piezas/economia.ts';

export type DatosDePeriodo = Pick<DatosDePiezas, 'agregadoRango' | 'mermas' | 'gastos' | 'ingresos'>;

/** Lo que se dice de cualquier periodo, se vea solo o contra otro. */
export interface Balance extends TotalesPeriodo {
  ticketPromedio: Pesos;
  margen: Porcentaje;
  mermas: Pesos;
  gastos: Pesos;
  ingresosExtra: Pesos;
  neta: Pesos;
}

/** `devueltoVenta`: lo que las devoluciones le hicieron a la venta, para sacarlo del ticket promedio. */
export function balanceDelPeriodo(
  datos: DatosDePeriodo,
  { desde, hasta }: RangoFechas,
  devueltoVenta: Pesos,
): Balance {
  const totales = datos.agregadoRango(desde, hasta);
  const { mermas, gastos, ingresos, neta } = economiaDelPeriodo(datos, { desde, hasta }, totales);
  const cifras = { ...totales, devueltoVenta };
  return {
    ...totales,
    ticketPromedio: valorMetrica(cifras, 'ticket_promedio'),
    margen: valorMetrica(cifras, 'margen'),
    mermas,
    gastos,
    ingresosExtra: ingresos,
    neta,
  };
}
