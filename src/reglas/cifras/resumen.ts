/*
 * Gathers today's figures against yesterday's in one go, and the state of the store through a
 * generator that pauses between calculations. Both put their questions to calcularPieza and reduce
 * the answer to plain numbers; an answer with an error or of another type becomes zeros and nulls.
 * The state exists only as the generator's return value, so it has to be run to the end. The small
 * helpers depend solely on their arguments.
 */
import { aCentavos, aPesos } from '../../base/dinero.ts';
import type { Pesos, Porcentaje } from '../../base/tipos/comunes.ts';
import type { ConfigTienda } from '../../base/tipos/config.ts';
import { type EfectoDevoluciones, efectoDeDevoluciones } from '../clientes/efectoDevoluciones.ts';
import { valorInventario } from '../configuracion/margenes.ts';
import { rangoDeHoy } from '../periodo/periodo.ts';
import { calcularPieza } from '../piezas/calcularPieza.ts';
import type { DatosDePiezas } from '../piezas/datosDePiezas.ts';
import { leerCifra } from '../piezas/leerPieza.ts';
import type { FuenteDeLista, MetricaPieza, PiezaCalculada } from '../piezas/tipos.ts';
import { sinSurtirReciente } from '../proveedores/reorden.ts';

/** Las cifras con que abre el dueño: cómo va el día y cómo está el negocio. */

export interface ListaEnCorto {
  cuantas: number;
  /**
   * Not every list is totalled: porResurtir carries a fixed 0, so a zero here does not mean that
   * the list is empty.
   */
  total: Pesos;
  /** Lo que va primero en la lista. */
  primero: string | null;
}

export interface Variacion {
  pct: Porcentaje;
  sube: boolean;
}

export interface CifrasDeHoy {
  ventas: Pesos;
  tickets: number;
  ganancia: Pesos;
  margen: Porcentaje;
  ventasAyer: Pesos;
  /** null si ayer no hubo con qué comparar. */
  cambio: Variacion | null;
  devoluciones: EfectoDevoluciones;
  /**
   * Today's sales once returns are applied. The effect of a return is negative, so it is added: 60
   * and -10 give 50.
   */
  ventasTrasDevoluciones: Pesos;
}

/** Quién debe, a quién se le debe, qué hay y qué se fue. */
export interface EstadoDelNegocio {
  deudores: ListaEnCorto;
  porPagar: ListaEnCorto;
  inventario: Pesos;
  agotados: number;
  porResurtir: ListaEnCorto;
  pedidos: ListaEnCorto;
  mermasDelMes: ListaEnCorto;
  gastosDelMes: ListaEnCorto;
}

/** El total de una columna, aunque la lista tenga un solo renglón y no lleve totales. */
export function totalDePieza(pieza: PiezaCalculada, columna: number): number {
  if (pieza.error !== undefined || pieza.tipo !== 'tabla') return 0;
  const { totales, filas } = pieza;
  // Totals go first because a list cut to one row may stand for many. Without totals, a single row
  // is its own total; several rows give 0 and not a partial amount.
  return leerCifra(totales ? totales[columna] : filas.length === 1 ? filas[0]?.[columna] : 0);
}

export function variacionPct(actual: number, anterior: number): Variacion | null {
  // Written as a negated comparison so that NaN is turned away along with zero and negatives.
  if (!(anterior > 0)) return null;
  const pct = ((actual - anterior) / anterior) * 100;
  return { pct, sube: pct >= 0 };
}

export function saludoDelDia(fecha: Date): string {
  const hora = fecha.getHours();
  if (hora >= 5 && hora < 12) return 'Buenos días';
  return hora >= 12 && hora < 19 ? 'Buenas tardes' : 'Buenas noches';
}

/**
 * Trimming comes before splitting; otherwise leading spaces would make the first piece an empty
 * string.
 */
export const primerNombre = (nombre: string | null | undefined): string =>
  (nombre ?? '').trim().split(/\s+/)[0] ?? '';

/** Con corte a ciegas, quien cuenta el cajón no debe saber antes cuánto tendría que haber. */
export const cajonTapado = ({ caja }: Pick<ConfigTienda, 'caja'>, esDueno: boolean): boolean =>
  caja.corteCiego && !esDueno;

export function cifrasDeHoy(datos: DatosDePiezas, ahora: Date): CifrasDeHoy {
  // One request brings both days: valor holds today's figure and referencia yesterday's.
  const deHoy = calcularPieza(
    {
      tipo: 'cifras',
      metricas: ['ventas', 'tickets', 'ganancia', 'margen'],
      periodo: 'hoy',
      comparar: 'ayer',
    },
    datos,
    ahora,
  );
  // If the piece fails, the empty list makes each figure 0, and cambio becomes null because
  // yesterday is 0 too.
  const valores = deHoy.error === undefined && deHoy.tipo === 'cifras' ? deHoy.valores : [];
  const cifra = (metrica: MetricaPieza) => valores.find((v) => v.metrica === metrica);
  const ventas = cifra('ventas')?.valor ?? 0;
  const ventasAyer = cifra('ventas')?.referencia ?? 0;
  const { desde, hasta } = rangoDeHoy(ahora);
  const devoluciones = efectoDeDevoluciones(datos.devoluciones, desde, hasta);
  return {
    ventas,
    tickets: cifra('tickets')?.valor ?? 0,
    ganancia: cifra('ganancia')?.valor ?? 0,
    margen: cifra('margen')?.valor ?? 0,
    ventasAyer,
    cambio: variacionPct(ventas, ventasAyer),
    devoluciones,
    ventasTrasDevoluciones: aPesos(aCentavos(ventas) + aCentavos(devoluciones.venta)),
  };
}

const PRODUCTOS_POR_PASO = 1000;

/** Por pasos: sale de listas enteras, y en una tienda grande son miles de registros. */
export function* estadoDelNegocio(datos: DatosDePiezas, ahora: Date): Generator<undefined, EstadoDelNegocio> {
  // The pause comes before the calculation, so the caller regains control ahead of each list. One
  // row is enough because cuantas and the totals describe the whole list.
  function* enCorto(fuente: FuenteDeLista, columnaDeTotal = -1): Generator<undefined, ListaEnCorto> {
    yield;
    const lista = calcularPieza({ tipo: 'tabla', fuente, limite: 1, periodo: 'este_mes' }, datos, ahora);
    const { cuantas, filas } =
      lista.error === undefined && lista.tipo === 'tabla' ? lista : { cuantas: 0, filas: [] };
    const primero = filas[0]?.[0];
    return {
      cuantas,
      total: totalDePieza(lista, columnaDeTotal),
      primero: primero === undefined ? null : String(primero),
    };
  }
  // Batches are added in cents and converted once at the end. With 2500 products there are three
  // pauses, for 1000, 1000 and 500.
  function* loQueHay(): Generator<undefined, Pesos> {
    let total = 0;
    for (let i = 0; i < datos.productos.length; i += PRODUCTOS_POR_PASO) {
      yield;
      total += aCentavos(valorInventario(datos.productos.slice(i, i + PRODUCTOS_POR_PASO)));
    }
    return aPesos(total);
  }
  const porSurtir = sinSurtirReciente(datos.reorden, ahora.getTime());
  // The fields are calculated in the order written, and yield* passes the inner pauses on to the
  // caller. The numbers are column positions in each table, so moving a column there requires
  // changing them here.
  return {
    deudores: yield* enCorto('deudores', 1),
    porPagar: yield* enCorto('deuda_proveedores', 1),
    inventario: yield* loQueHay(),
    agotados: (yield* enCorto('agotados')).cuantas,
    porResurtir: { cuantas: porSurtir.length, total: 0, primero: porSurtir[0]?.nombre ?? null },
    pedidos: yield* enCorto('pedidos_sin_surtir'),
    mermasDelMes: yield* enCorto('mermas', 2),
    gastosDelMes: yield* enCorto('gastos', 3),
  };
}
