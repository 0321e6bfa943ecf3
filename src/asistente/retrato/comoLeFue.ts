import { balanceDelPeriodo } from '../../reglas/cifras/balance.ts';
import { efectoDeDevoluciones, ventaSinDevoluciones } from '../../reglas/clientes/efectoDevoluciones.ts';
import type { RangoFechas } from '../../reglas/periodo/periodo.ts';
import type { Momento } from './momento.ts';

/** Cómo le fue a la tienda, como lo dicen las pantallas: lo vendido es lo que cobraron los tickets. */
export function comoLeFue(t: Momento, rango: RangoFechas) {
  const devoluciones = efectoDeDevoluciones(t.devoluciones, rango.desde, rango.hasta);
  const balance = balanceDelPeriodo(t, rango, devoluciones.venta);
  return { ...balance, vendido: ventaSinDevoluciones(balance.vendido, devoluciones) };
}
