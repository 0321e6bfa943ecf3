import { aCentavos, aPesos, redondearCantidad, redondearPesos } from '../../base/dinero.ts';
import { claveDia } from '../../base/fechas.ts';
import type { ClaveDia, Pesos } from '../../base/tipos/comunes.ts';
import type { Devolucion } from '../../base/tipos/devoluciones.ts';
import type { TotalesPeriodo } from '../caja/cifrasPrevias.ts';
import { efectoDeDevoluciones } from '../clientes/efectoDevoluciones.ts';
import type { RangoFechas } from '../periodo/periodo.ts';
import { METRICAS_PIEZA } from './catalogo.datos.ts';
import type { DatosDePiezas } from './datosDePiezas.ts';
import { exigir } from './leerPieza.ts';
import { diasDeRango, periodoComparado, periodoDePieza, resolverPeriodo } from './periodos.ts';
import type { DatosCifras, DatosComparacion, DatosContraste, MetricaPieza, Pieza, Rotulo } from './tipos.ts';

export interface CifrasDePeriodo extends Omit<TotalesPeriodo, 'vendidoTickets'> {
  /** Sin los días escritos a mano, que no tienen tickets. */
  vendidoTickets?: Pesos;
  /** Lo que las devoluciones le hicieron a lo vendido; negativo si regresó dinero. */
  devueltoVenta: Pesos;
}

type DatosDeCifras = Pick<DatosDePiezas, 'agregadoRango' | 'devoluciones'>;

export const agregadoConDevoluciones = (
  { agregadoRango, devoluciones }: DatosDeCifras,
  { desde, hasta }: RangoFechas,
): CifrasDePeriodo => ({
  ...agregadoRango(desde, hasta),
  devueltoVenta: efectoDeDevoluciones(devoluciones, desde, hasta).venta,
});

/** Las cifras de cada día de un periodo, en orden. */
export function cifrasPorDia(
  { agregadoRango, devoluciones }: DatosDeCifras,
  rango: RangoFechas,
): { dia: Date; cifras: CifrasDePeriodo }[] {
  const delDia = new Map<ClaveDia, Devolucion[]>();
  for (const devolucion of devoluciones) {
    if (devolucion.hora < rango.desde || devolucion.hora > rango.hasta) continue;
    const clave = claveDia(devolucion.hora);
    delDia.set(clave, [...(delDia.get(clave) ?? []), devolucion]);
  }
  return diasDeRango(rango).map((dia) => {
    const suyas = delDia.get(claveDia(dia.desde)) ?? [];
    return { dia: dia.desde, cifras: agregadoConDevoluciones({ agregadoRango, devoluciones: suyas }, dia) };
  });
}

const menos = (a: Pesos, b: Pesos): Pesos => aPesos(aCentavos(a) - aCentavos(b));

const VALORES: Readonly<Record<MetricaPieza, (cifras: CifrasDePeriodo) => number>> = {
  // Lo que cobraron los tickets: el resumen del día ya trae restado lo que se devolvió.
  ventas: ({ vendido, devueltoVenta }) => menos(vendido, devueltoVenta),
  tickets: ({ tickets }) => tickets,
  ticket_promedio: ({ tickets, vendido, vendidoTickets = vendido, devueltoVenta }) =>
    tickets > 0 ? redondearPesos(menos(vendidoTickets, devueltoVenta) / tickets) : 0,
  unidades: ({ productos }) => redondearCantidad(productos.reduce((suma, p) => suma + p.cantidad, 0)),
  ganancia: ({ gananciaGenerada }) => gananciaGenerada,
  margen: ({ vendido, gananciaGenerada }) => (vendido > 0 ? (gananciaGenerada / vendido) * 100 : 0),
  costo: ({ costo }) => costo,
  fiado: ({ fiadoGenerado }) => fiadoGenerado,
};

const existe = (metrica: unknown): metrica is MetricaPieza => Object.hasOwn(VALORES, String(metrica));

/** Lo que vale una métrica con esas cifras; 0 si la métrica no existe. */
export const valorMetrica = (cifras: CifrasDePeriodo, metrica: MetricaPieza | undefined): number =>
  existe(metrica) ? VALORES[metrica](cifras) : 0;

export const rotuloDeMetrica = (metrica: MetricaPieza | undefined): Rotulo =>
  existe(metrica) ? METRICAS_PIEZA[metrica] : { sensible: false };

export function calcularCifras(pieza: Pieza, datos: DatosDePiezas, ahora: Date): DatosCifras {
  const periodo = periodoDePieza(pieza, ahora);
  const comparado = periodoComparado(pieza, ahora);
  const cifras = agregadoConDevoluciones(datos, periodo);
  const antes = comparado && agregadoConDevoluciones(datos, comparado);
  return {
    periodo: periodo.nombre,
    comparar: comparado?.nombre ?? null,
    valores: exigir(pieza.metricas, 'decir qué métricas').map((metrica) => ({
      metrica,
      ...rotuloDeMetrica(metrica),
      valor: valorMetrica(cifras, metrica),
      referencia: antes && valorMetrica(antes, metrica),
    })),
  };
}

const variosPeriodos = ({ periodos }: Pieza, datos: DatosDePiezas, ahora: Date) =>
  exigir(periodos, 'decir qué periodos')
    .flatMap((pedido) => resolverPeriodo(pedido, ahora) ?? [])
    .map((periodo) => ({ nombre: periodo.nombre, cifras: agregadoConDevoluciones(datos, periodo) }));

export const calcularComparacion = (pieza: Pieza, datos: DatosDePiezas, ahora: Date): DatosComparacion => ({
  metrica: pieza.metrica,
  ...rotuloDeMetrica(pieza.metrica),
  barras: variosPeriodos(pieza, datos, ahora).map(({ nombre, cifras }) => ({
    nombre,
    valor: valorMetrica(cifras, pieza.metrica),
  })),
});

export function calcularContraste(pieza: Pieza, datos: DatosDePiezas, ahora: Date): DatosContraste {
  const periodos = variosPeriodos(pieza, datos, ahora);
  return {
    periodos: periodos.map((p) => p.nombre),
    grupos: exigir(pieza.metricas, 'decir qué métricas').map((metrica) => {
      const valores = periodos.map(({ cifras }) => valorMetrica(cifras, metrica));
      const mayor = Math.max(0, ...valores.map(Math.abs));
      const indices = valores.map((valor) => (mayor > 0 ? (Math.abs(valor) / mayor) * 100 : 0));
      return { metrica, ...rotuloDeMetrica(metrica), valores, indices };
    }),
  };
}
