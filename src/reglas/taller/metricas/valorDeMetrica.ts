/*
 * Turns a source and a metric name into one number through a two-level table of measuring
 * functions. The ids are resolved by idsDe before the chosen measure runs on them. Payment methods
 * are measured here from the sales in the range; the other sources bring their own tables.
 */
import type { MetodoPago } from '../../../base/tipos/ventas.ts';
import type { RangoFechas } from '../../periodo/periodo.ts';
import { totalesPorMetodo } from '../../ventas/resumen.ts';
import type { DatosDeTaller } from '../cuentas.ts';
import { idsDe } from '../quienes.ts';
import { recordando } from '../recordar.ts';
import type { FuenteTaller } from '../tipos.ts';
import { DE_CLIENTE, DE_PROVEEDOR } from './cuentasAbiertas.ts';
import { claveDeRango, type Medicion, type Medida, type Medidas, sumaDeDinero } from './medida.ts';
import { DE_MERCANCIA } from './mercancia.ts';
import { DE_TIENDA } from './tienda.ts';

/**
 * Without a ventasEnRango function the totals are built from an empty list.
 */
const cobradoEnRango = ({ ventasEnRango }: DatosDeTaller) =>
  recordando(claveDeRango, ({ desde, hasta }: RangoFechas) =>
    totalesPorMetodo(ventasEnRango?.(desde, hasta) ?? []),
  );

const cobrado: Medida = ({ cuentas, ids, rango }) => {
  const porMetodo = cuentas.una(cobradoEnRango)(rango);
  return sumaDeDinero(ids, (metodo) => porMetodo[metodo as MetodoPago]);
};

const MEDIDAS: Readonly<Record<FuenteTaller, Medidas>> = {
  producto: DE_MERCANCIA,
  categoria: DE_MERCANCIA,
  tienda: DE_TIENDA,
  pago: { cobrado },
  proveedor: DE_PROVEEDOR,
  cliente: DE_CLIENTE,
};

/** Cuánto vale esa métrica de esos registros, sumados, entre dos fechas; 0 si no existe. */
export function valorDeMetricaTaller(fuente: FuenteTaller, metrica: string, medicion: Medicion): number {
  // Own keys only: a plain index with a name like 'toString' would find an inherited function
  // instead of falling through to 0.
  const medidas = Object.hasOwn(MEDIDAS, fuente) ? MEDIDAS[fuente] : {};
  const medir = Object.hasOwn(medidas, metrica) ? medidas[metrica] : null;
  if (!medir) return 0;
  return medir({ ...medicion, ids: idsDe(medicion.cuentas, fuente, medicion.ids) });
}
