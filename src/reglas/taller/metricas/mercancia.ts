/*
 * Measures one or several products together: sales, stock, receptions, losses, counts and returns.
 * Sales come from the figures of the range, and the other records from timelines kept by product,
 * with the series' filters applied afterwards where they matter. Several measures are made from
 * others, so a change in `vendidos` also reaches cost and average price.
 */
import { aCentavos, aPesos, redondearPesos } from '../../../base/dinero.ts';
import type { Cantidad, IdDe, Pesos } from '../../../base/tipos/comunes.ts';
import { unaVezPorCada } from '../../../base/unaVezPorCada.ts';
import { dineroDevuelto } from '../../clientes/efectoDevoluciones.ts';
import type { DatosDeTaller } from '../cuentas.ts';
import { existenciaAl } from '../existencia.ts';
import { lineasPorClave } from '../lineaDeTiempo.ts';
import {
  cifrasDeRango,
  type Medicion,
  type Medida,
  type Medidas,
  pasa,
  sumaDeCantidad,
  sumaDeDinero,
} from './medida.ts';

/** Lo que se mide de uno o de varios productos juntos. */

const porProducto = <T extends { productoId: IdDe<'producto'> | null }>(
  registros: readonly T[],
  cuando: (registro: T) => Date | number,
) => lineasPorClave(registros, (registro) => registro.productoId, cuando);

const recepciones = (datos: DatosDeTaller) => porProducto(datos.recepciones, (r) => r.fecha);
const mermas = (datos: DatosDeTaller) => porProducto(datos.mermas, (m) => m.hora);
const devoluciones = (datos: DatosDeTaller) => porProducto(datos.devoluciones, (d) => d.hora);
/**
 * Reverted counts are dropped before grouping, as `existencia.ts` does, so both agree on which
 * counts matter.
 */
const conteos = (datos: DatosDeTaller) =>
  porProducto(
    datos.conteos.filter((conteo) => !conteo.revertido),
    (c) => c.fecha,
  );

const comoConjunto = () => unaVezPorCada((ids: readonly string[]) => new Set(ids));

/**
 * Walks the shorter side: two ids against fifty rows are two lookups, while three thousand ids
 * against fifty rows are one pass over the rows. `ids` must not repeat, because the first way
 * would then add the same row twice.
 */
function vendidos({ cuentas, ids, rango }: Medicion) {
  const { cifras, porProducto: filas } = cuentas.una(cifrasDeRango)(rango);
  if (ids.length <= filas.size) return ids.flatMap((id) => filas.get(id) ?? []);
  // Una categoría puede tener miles de productos, y en un día se venden unos cuantos.
  const suyos = cuentas.una(comoConjunto)(ids);
  return cifras.productos.filter((fila) => suyos.has(fila.productoId));
}
const surtidos = ({ cuentas, ids, rango, filtros }: Medicion) =>
  cuentas
    .una(recepciones)(ids, rango)
    .filter((r) => pasa(filtros.proveedores, r.proveedorId));
const perdidos = ({ cuentas, ids, rango, filtros }: Medicion) =>
  cuentas
    .una(mermas)(ids, rango)
    .filter((m) => pasa(filtros.motivos, m.motivo));
const devueltos = ({ cuentas, ids, rango }: Medicion) => cuentas.una(devoluciones)(ids, rango);

const ingreso: Medida = (m) => sumaDeDinero(vendidos(m), (fila) => fila.ingreso);
const ganancia: Medida = (m) => sumaDeDinero(vendidos(m), (fila) => fila.ganancia);
const unidades: Medida = (m) => sumaDeCantidad(vendidos(m), (fila) => fila.cantidad);
const surtidoEnDinero: Medida = (m) => sumaDeDinero(surtidos(m), (r) => r.total);
const surtidoEnUnidades: Medida = (m) => sumaDeCantidad(surtidos(m), (r) => r.unidades);

/**
 * With no units the price is 0 instead of a division by zero.
 */
const porUnidad = (dinero: Pesos, cantidad: Cantidad): Pesos =>
  cantidad ? redondearPesos(dinero / cantidad) : 0;

export const DE_MERCANCIA: Medidas = {
  vendido: ingreso,
  unidades,
  ganancia,
  // Subtracted in centavos so that no decimal remainder is left: 50 of income and 20 of profit
  // give 30.
  costo: (m) => aPesos(aCentavos(ingreso(m)) - aCentavos(ganancia(m))),
  // Total income between total units, not the mean of each product's price, so what sells more
  // weighs more.
  precio_promedio: (m) => porUnidad(ingreso(m), unidades(m)),
  // Only the end of the range counts; where it starts makes no difference.
  existencia: ({ cuentas, ids, rango }) => existenciaAl(cuentas, ids, rango.hasta),
  surtido_unidades: surtidoEnUnidades,
  surtido_dinero: surtidoEnDinero,
  surtido_veces: (m) => surtidos(m).length,
  costo_compra: (m) => porUnidad(surtidoEnDinero(m), surtidoEnUnidades(m)),
  merma_unidades: (m) => sumaDeCantidad(perdidos(m), (merma) => merma.cantidad),
  merma_dinero: (m) => sumaDeDinero(perdidos(m), (merma) => merma.perdida),
  merma_veces: (m) => perdidos(m).length,
  // Keeps the sign, so surpluses and shortages cancel out: +2 and -4 give -2.
  conteo_dif: ({ cuentas, ids, rango }) => sumaDeCantidad(cuentas.una(conteos)(ids, rango), (c) => c.dif),
  devuelto_unidades: (m) => sumaDeCantidad(devueltos(m), (d) => d.cantidad),
  devuelto_dinero: (m) => sumaDeDinero(devueltos(m), dineroDevuelto),
};
