/*
 * Measures the whole shop, without looking at the ids. Sales figures come from the same range
 * figures that products use; losses, purchases and payments come from timelines, and expenses and
 * other income from their totals in the range. Gross and net profit are put together from those
 * measures.
 */
import { gananciaBruta, gananciaNeta, perdidaEnRango, totalEnRango } from '../../caja/recurrentes.ts';
import { valorMetrica } from '../../piezas/cifras.ts';
import type { MetricaPieza } from '../../piezas/tipos.ts';
import type { DatosDeTaller } from '../cuentas.ts';
import { lineaDeTiempo } from '../lineaDeTiempo.ts';
import { abonosDe } from './cuentasAbiertas.ts';
import { cifrasDeRango, type Medida, type Medidas, sumaDeDinero } from './medida.ts';

/** Lo que se mide de toda la tienda. */

const mermasEnOrden = (datos: DatosDeTaller) => lineaDeTiempo(datos.mermas, (m) => m.hora);
const recepcionesEnOrden = (datos: DatosDeTaller) => lineaDeTiempo(datos.recepciones, (r) => r.fecha);
const abonosEnOrden = (datos: DatosDeTaller) =>
  lineaDeTiempo(datos.clientes.flatMap(abonosDe), (abono) => abono.fecha);

const deVentas =
  (metrica: MetricaPieza): Medida =>
  ({ cuentas, rango }) =>
    valorMetrica(cuentas.una(cifrasDeRango)(rango).cifras, metrica);

/**
 * Without chosen categories the total is used as it comes; with them, the amounts in the detail
 * are added up. If no expense has a chosen category the result is 0, not the total.
 */
const gastos: Medida = ({ cuentas, rango, filtros }) => {
  const { total, detalle } = totalEnRango(cuentas.datos.gastos, rango.desde, rango.hasta);
  const elegidas = filtros.categorias_gasto;
  if (!elegidas?.length) return total;
  const suyos = detalle.filter(({ registro }) => elegidas.includes(registro.categoria));
  return sumaDeDinero(suyos, (fila) => fila.monto);
};
const ingresos: Medida = ({ cuentas, rango }) =>
  totalEnRango(cuentas.datos.ingresos, rango.desde, rango.hasta).total;
const mermas: Medida = ({ cuentas, rango }) =>
  perdidaEnRango(cuentas.una(mermasEnOrden).entre(rango), rango.desde, rango.hasta);
const generada = deVentas('ganancia');

export const DE_TIENDA: Medidas = {
  ventas: deVentas('ventas'),
  tickets: deVentas('tickets'),
  ticket_promedio: deVentas('ticket_promedio'),
  unidades: deVentas('unidades'),
  fiado: deVentas('fiado'),
  ganancia: generada,
  bruta: (m) => gananciaBruta(generada(m), mermas(m)),
  // The filters are emptied because net profit takes off every expense. Otherwise a series
  // filtered by "Sueldos" would subtract 0 where the sample shop spent 25.
  neta: (m) => gananciaNeta(generada(m), gastos({ ...m, filtros: {} }), ingresos(m), mermas(m)),
  margen: deVentas('margen'),
  costo: deVentas('costo'),
  gastos,
  mermas,
  // Takes in receptions without a supplier too, which the measures by supplier can't be asked for
  // by id.
  compras: ({ cuentas, rango }) => sumaDeDinero(cuentas.una(recepcionesEnOrden).entre(rango), (r) => r.total),
  ingresos,
  abonos: ({ cuentas, rango }) => sumaDeDinero(cuentas.una(abonosEnOrden).entre(rango), (a) => a.monto),
};
