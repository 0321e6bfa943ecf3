import { claveDia } from '../../base/fechas.ts';
import type { Pesos, Porcentaje } from '../../base/tipos/comunes.ts';
import { gananciaBruta, perdidaAlDevolver } from '../caja/recurrentes.ts';
import {
  type EfectoDevoluciones,
  efectoDeDevoluciones,
  ventaSinDevoluciones,
} from '../clientes/efectoDevoluciones.ts';
import { loQueDeben } from '../clientes/saldo.ts';
import { type RangoFechas, rangoAnterior, rangoDeDias } from '../periodo/periodo.ts';
import type { DatosDePiezas } from '../piezas/datosDePiezas.ts';
import type { PeriodoDePieza, Pieza } from '../piezas/tipos.ts';
import { deudaProveedor } from '../proveedores/deudas.ts';
import { type Balance, balanceDelPeriodo, type DatosDePeriodo } from './balance.ts';

export type DatosDelReporte = DatosDePeriodo &
  Pick<DatosDePiezas, 'clientes' | 'recepciones' | 'devoluciones'>;

/** Cómo le fue a la tienda en un periodo, y lo que se debe hoy. */
export interface CifrasDelRango extends Balance {
  ganancia: Pesos;
  /** Lo que las devoluciones le hicieron a la venta y a la ganancia. */
  dev: EfectoDevoluciones;
  /** Lo que cobraron los tickets: `vendido` ya trae restado lo que se devolvió. */
  vendidoEnTickets: Pesos;
  bruta: Pesos;
  /** Lo devuelto que se tiró: no está en `mermas`, porque ya se restó de la ganancia. */
  tiradoAlDevolver: Pesos;
  previo: RangoFechas & { nombre: string };
  vendidoPrevio: Pesos;
  /** Cuánto cambió contra el periodo anterior; null si antes no se vendió. */
  cambio: Porcentaje | null;
  enLaCalle: Pesos;
  aProveedores: Pesos;
}

export function cifrasDelRango(datos: DatosDelReporte, rango: RangoFechas, ahora: Date): CifrasDelRango {
  const { clientes, devoluciones, recepciones } = datos;
  const { desde, hasta } = rango;
  const dev = efectoDeDevoluciones(devoluciones, desde, hasta);
  const cifras = balanceDelPeriodo(datos, rango, dev.venta);
  const vendidoEnTickets = ventaSinDevoluciones(cifras.vendido, dev);

  const previo = rangoAnterior(rango, ahora);
  const antes = rangoDeDias(previo.desde, previo.hasta);
  const vendidoPrevio = ventaSinDevoluciones(
    datos.agregadoRango(antes.desde, antes.hasta).vendido,
    efectoDeDevoluciones(devoluciones, antes.desde, antes.hasta),
  );
  return {
    ...cifras,
    ganancia: cifras.gananciaGenerada,
    dev,
    vendidoEnTickets,
    tiradoAlDevolver: perdidaAlDevolver(datos.mermas, desde, hasta),
    bruta: gananciaBruta(cifras.gananciaGenerada, cifras.mermas),
    previo,
    vendidoPrevio,
    cambio: vendidoPrevio === 0 ? null : ((vendidoEnTickets - vendidoPrevio) / vendidoPrevio) * 100,
    enLaCalle: loQueDeben(clientes),
    aProveedores: deudaProveedor(recepciones),
  };
}

/** El periodo de la pantalla, como lo piden las piezas. */
export const periodoDeRango = ({ desde, hasta }: RangoFechas): PeriodoDePieza => ({
  periodo: 'rango',
  desde: claveDia(desde),
  hasta: claveDia(hasta),
});

const DIAS_EN_COLUMNAS = 14;

/** Un día se ve hora por hora; dos semanas caben en columnas. */
export const piezaVentasDelRango = (rango: RangoFechas, dias: number): Pieza => ({
  tipo: 'serie',
  metrica: 'ventas',
  ...(dias === 1 && { por: 'hora' }),
  vista: dias > 1 && dias <= DIAS_EN_COLUMNAS ? 'columnas' : 'area',
  ...periodoDeRango(rango),
});

export function notaVentasDelRango(dias: number): string {
  if (dias === 1) return 'Ese día, hora por hora: a qué horas se vende.';
  return dias <= DIAS_EN_COLUMNAS
    ? 'Cada columna es un día del rango; los días sin ventas también salen.'
    : 'Día por día a lo largo del rango.';
}
