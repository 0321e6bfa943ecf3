/*
 * Sets two periods against each other. cifrasDelPeriodo gathers the figures of one range, and
 * RANGOS_B derives a B range from an A range. diferenciaAB words the gap between two numbers,
 * while veredicto names the period with the higher gain. Differences are taken as A minus B, so
 * the order of the arguments decides the sign, and nothing is remembered between calls.
 */
import { redondearPesos, sumarPesos } from '../../base/dinero.ts';
import { sumarDias } from '../../base/fechas.ts';
import type { Categoria } from '../../base/tipos/catalogo.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import type { RenglonResumen } from '../../base/tipos/ventas.ts';
import { sumarMeses } from '../caja/recurrentes.ts';
import { type EfectoDevoluciones, efectoDeDevoluciones } from '../clientes/efectoDevoluciones.ts';
import { mismosDiasAntes, nombreRango, type RangoFechas, rangoDeDias } from '../periodo/periodo.ts';
import type { DatosDePiezas } from '../piezas/datosDePiezas.ts';
import { formatearValor, unDecimal } from '../piezas/formatos.ts';
import type { FormatoValor } from '../piezas/tipos.ts';
import { type Balance, balanceDelPeriodo, type DatosDePeriodo } from './balance.ts';

/** Dos periodos, A y B, lado a lado. */

const MEJORES_DE_CATEGORIA = 5;

export interface VentasDeCategoria {
  id: string;
  nombre: string;
  total: Pesos;
  /** Cuántos productos suyos se vendieron. */
  cuantos: number;
  top: RenglonResumen[];
}

/** En el orden de la tienda, también las que no vendieron nada. */
export function ventasPorCategoria(
  { productos }: { productos: readonly RenglonResumen[] },
  categorias: readonly Pick<Categoria, 'id' | 'nombre'>[],
): VentasDeCategoria[] {
  // Each category starts with an empty list, so those without sales still come out, with zeros. A
  // row whose category is not in the list is skipped, and the category totals can then add up to
  // less than the period's sales.
  const porId = new Map<string, RenglonResumen[]>(categorias.map((c) => [c.id, []]));
  for (const fila of productos) porId.get(fila.categoria ?? '')?.push(fila);
  return categorias.map(({ id, nombre }) => {
    const filas = porId.get(id) ?? [];
    return {
      id,
      nombre,
      total: sumarPesos(filas.map((fila) => fila.ingreso)),
      cuantos: filas.length,
      top: filas.toSorted((a, b) => b.ingreso - a.ingreso).slice(0, MEJORES_DE_CATEGORIA),
    };
  });
}

export interface CifrasComparables extends Balance {
  etiqueta: string;
  /** Lo que las devoluciones le hicieron a lo vendido, que aquí ya las trae. */
  dev: EfectoDevoluciones;
  categorias: VentasDeCategoria[];
}

export function cifrasDelPeriodo(
  datos: DatosDePeriodo & Pick<DatosDePiezas, 'devoluciones'> & { readonly categorias: readonly Categoria[] },
  rango: RangoFechas,
  ahora: Date,
): CifrasComparables {
  // The 0 leaves the average ticket net of returns, unlike cifrasDelRango, which passes dev.venta
  // to take them out. With 125 sold, −10 in returns and 4 tickets, this gives 31.25 and not 33.75.
  const cifras = balanceDelPeriodo(datos, rango, 0);
  return {
    ...cifras,
    etiqueta: nombreRango(rango, ahora),
    dev: efectoDeDevoluciones(datos.devoluciones, rango.desde, rango.hasta),
    categorias: ventasPorCategoria(cifras, datos.categorias),
  };
}

/** Lo que se puede poner en B con un toque. */
export const RANGOS_B: readonly { nombre: string; rango: (a: RangoFechas) => RangoFechas }[] = [
  {
    nombre: 'El anterior del mismo tamaño',
    rango: mismosDiasAntes,
  },
  {
    nombre: 'Las mismas fechas del mes pasado',
    // sumarMeses stays inside the shorter month: 29 and 31 March 2026 both become 28 February, so
    // B can have fewer days than A.
    rango: ({ desde, hasta }) => rangoDeDias(sumarMeses(desde, -1), sumarMeses(hasta, -1)),
  },
  {
    nombre: 'Hace un año',
    // 52 semanas: un lunes se compara con un lunes.
    rango: ({ desde, hasta }) => rangoDeDias(sumarDias(desde, -364), sumarDias(hasta, -364)),
  },
];

export interface CifraAB {
  a: number;
  b: number;
  formato?: Extract<FormatoValor, 'dinero' | 'entero' | 'porcentaje'>;
  menosEsMejor?: boolean;
}

export interface DiferenciaAB {
  /** null cuando son iguales. */
  mejor: boolean | null;
  texto: string;
}

export function diferenciaAB({ a, b, formato = 'dinero', menosEsMejor = false }: CifraAB): DiferenciaAB {
  const dif = a - b;
  // The margin is half of the smallest step shown, a cent for money and a tenth for percentages.
  // Without it, a gap could be announced as +$0.00.
  if (Math.abs(dif) < (formato === 'dinero' ? 0.005 : 0.05))
    return { mejor: null, texto: 'Igual en los dos' };
  const sube = dif > 0;
  const signo = sube ? '+' : '−';
  const cuanto = Math.abs(dif);
  const partes = [sube ? '▲' : '▼'];
  // Two percentages differ in points: 32.5 against 30 is 2.5 points. The arrow alone carries the
  // direction here.
  if (formato === 'porcentaje') partes.push(`${unDecimal(cuanto)} puntos`);
  else {
    partes.push(`${signo}${formatearValor(cuanto, formato)}`);
    // Dividing by the absolute value keeps the sign right when B is a loss: from −100 to 50 is
    // +150%. A B of 0 has no percentage, so that part is left out.
    if (b !== 0) partes.push(`(${signo}${unDecimal((cuanto / Math.abs(b)) * 100)}%)`);
  }
  // Rising is better unless less is better: 80 against 100 goes down, which is worse for sales but
  // better when menosEsMejor is set.
  return { mejor: sube !== menosEsMejor, texto: `${partes.join(' ')} A contra B` };
}

/** Cuál de los dos periodos dejó más ganancia, y cuánto más; null si dejaron lo mismo. */
export function veredicto(
  a: Pick<Balance, 'gananciaGenerada'>,
  b: Pick<Balance, 'gananciaGenerada'>,
): { gana: 'A' | 'B'; pierde: 'A' | 'B'; porCuanto: Pesos } | null {
  // Rounded before comparing, so a leftover smaller than a cent neither picks a winner nor shows
  // up in porCuanto.
  const dif = redondearPesos(a.gananciaGenerada - b.gananciaGenerada);
  if (dif === 0) return null;
  const [gana, pierde] = dif > 0 ? (['A', 'B'] as const) : (['B', 'A'] as const);
  return { gana, pierde, porCuanto: Math.abs(dif) };
}
