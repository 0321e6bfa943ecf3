import { aCentavos, aPesos } from '../../base/dinero.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import type { TotalesPeriodo } from '../caja/cifrasPrevias.ts';
import { gananciaNeta, perdidaEnRango, totalEnRango } from '../caja/recurrentes.ts';
import type { RangoFechas } from '../periodo/periodo.ts';
import { agregadoConDevoluciones, rotuloDeMetrica, valorMetrica } from './cifras.ts';
import type { DatosDePiezas } from './datosDePiezas.ts';
import { exigir } from './leerPieza.ts';
import { periodoComparado, periodoDePieza } from './periodos.ts';
import type { DatosCascada, DatosFlujo, DatosMedidor, EnlaceDeFlujo, Pieza } from './tipos.ts';

/** Una cifra contra su meta, y el camino del dinero desde lo vendido hasta lo que queda. */

export interface Economia {
  vendido: Pesos;
  costo: Pesos;
  fiado: Pesos;
  generada: Pesos;
  mermas: Pesos;
  gastos: Pesos;
  ingresos: Pesos;
  neta: Pesos;
}

type DatosDeEconomia = Pick<DatosDePiezas, 'agregadoRango' | 'mermas' | 'gastos' | 'ingresos'>;

/** `totales` son los del periodo, si ya se tienen. */
export function economiaDelPeriodo(
  datos: DatosDeEconomia,
  { desde, hasta }: RangoFechas,
  totales: TotalesPeriodo = datos.agregadoRango(desde, hasta),
): Economia {
  const { vendido, costo, fiadoGenerado, gananciaGenerada } = totales;
  const mermas = perdidaEnRango(datos.mermas, desde, hasta);
  const gastos = totalEnRango(datos.gastos, desde, hasta).total;
  const ingresos = totalEnRango(datos.ingresos, desde, hasta).total;
  return {
    vendido,
    costo,
    fiado: fiadoGenerado,
    generada: gananciaGenerada,
    mermas,
    gastos,
    ingresos,
    neta: gananciaNeta(gananciaGenerada, gastos, ingresos, mermas),
  };
}

export function calcularMedidor(
  pieza: Pieza,
  datos: DatosDePiezas,
  ahora: Date,
): DatosMedidor | { error: string } {
  const { metrica } = pieza;
  const periodo = periodoDePieza(pieza, ahora);
  const medir = (rango: RangoFechas) => valorMetrica(agregadoConDevoluciones(datos, rango), metrica);
  const objetivo = metrica === 'margen' ? datos.config.precios.margenObjetivo : 0;
  let [meta, metaNombre] = [objetivo, 'Tu margen objetivo'];
  if (!(objetivo > 0)) {
    if (!pieza.comparar) return { error: 'No hay contra qué medir esta cifra.' };
    const comparado = exigir(periodoComparado(pieza, ahora), 'un periodo con qué compararse');
    [meta, metaNombre] = [medir(comparado), comparado.nombre];
  }
  const valor = medir(periodo);
  const tope = Math.max(meta, valor) * 1.2;
  return {
    periodo: periodo.nombre,
    metrica,
    ...rotuloDeMetrica(metrica),
    valor,
    meta,
    metaNombre,
    parte: meta > 0 ? valor / meta : null,
    escala: tope > 0 ? tope : 1,
  };
}

export function calcularCascada(pieza: Pieza, datos: DatosDePiezas, ahora: Date): DatosCascada {
  const periodo = periodoDePieza(pieza, ahora);
  const e = economiaDelPeriodo(datos, periodo);
  // Sin el menos de un cero, que se escribiría "-$0.00".
  const resta = (monto: Pesos): Pesos => 0 - monto;
  return {
    periodo: periodo.nombre,
    sensible: true,
    formato: 'dinero',
    pasos: [
      { nombre: 'Vendido', valor: e.vendido, clase: 'total' },
      { nombre: 'Costo de la mercancía', valor: resta(e.costo), clase: 'resta' },
      { nombre: 'Ganancia generada', valor: e.generada, clase: 'subtotal' },
      { nombre: 'Mermas', valor: resta(e.mermas), clase: 'resta' },
      { nombre: 'Gastos', valor: resta(e.gastos), clase: 'resta' },
      { nombre: 'Otros ingresos', valor: e.ingresos, clase: 'suma' },
      { nombre: 'Ganancia neta', valor: e.neta, clase: 'total' },
    ],
  };
}

/**
 * La ganancia paga primero las mermas y después los gastos; los otros ingresos cubren los gastos que falten, y
 * lo que nadie cubre es pérdida.
 */
function enlacesDeFlujo(economia: Economia): EnlaceDeFlujo[] {
  const { vendido, costo, fiado, generada, mermas, gastos, ingresos } = economia;
  const [V, C, F, G, M, X, I] = [vendido, costo, fiado, generada, mermas, gastos, ingresos].map(
    aCentavos,
  ) as [number, number, number, number, number, number, number];
  const ganancia = Math.max(0, G);
  const mermasPagadas = Math.min(M, ganancia);
  const queda = ganancia - mermasPagadas;
  const gastosPagados = Math.min(X, queda);
  const gastosCubiertos = Math.min(X - gastosPagados, I);
  const enlaces: [de: string, a: string, centavos: number][] = [
    ['Cobrado', 'Vendido', V - F],
    ['Fiado', 'Vendido', Math.min(F, V)],
    ['Vendido', 'Costo de la mercancía', C],
    ['Vendido', 'Ganancia generada', G],
    ['Ganancia generada', 'Mermas', mermasPagadas],
    ['Pérdida', 'Mermas', M - mermasPagadas],
    ['Ganancia generada', 'Gastos', gastosPagados],
    ['Otros ingresos', 'Gastos', gastosCubiertos],
    ['Pérdida', 'Gastos', X - gastosPagados - gastosCubiertos],
    ['Ganancia generada', 'Ganancia neta', queda - gastosPagados],
    ['Otros ingresos', 'Ganancia neta', I - gastosCubiertos],
  ];
  return enlaces.filter(([, , c]) => c > 0).map(([de, a, c]) => ({ de, a, valor: aPesos(c) }));
}

export function calcularFlujo(pieza: Pieza, datos: DatosDePiezas, ahora: Date): DatosFlujo {
  const periodo = periodoDePieza(pieza, ahora);
  const economia = economiaDelPeriodo(datos, periodo);
  const enlaces = enlacesDeFlujo(economia);
  return {
    periodo: periodo.nombre,
    sensible: true,
    formato: 'dinero',
    nodos: [...new Set(enlaces.flatMap(({ de, a }) => [de, a]))],
    enlaces,
    neta: economia.neta,
    vacio: enlaces.length === 0,
  };
}
