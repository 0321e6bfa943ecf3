import { metricaTaller, nuevaSerie } from './crear.ts';
import type { DatosDeTaller } from './cuentas.ts';
import { nombreDeQuien } from './quienes.ts';
import type { FiltroDeMetrica, FuenteTaller, MetricaTaller, SerieTaller } from './tipos.ts';

/** Lo que se elige para una gráfica, una tabla o unas cifras, antes de volverse series. */

export interface DatosElegidos {
  fuente: FuenteTaller;
  /** En el orden en que se eligieron. */
  metricas: readonly string[];
  ids: readonly string[];
  sumados: boolean;
  filtros: SerieTaller['filtros'];
}

export interface DatosPorPoner {
  metricas: MetricaTaller[];
  /** Toda la tienda es una. */
  ids: readonly string[];
  /** Los filtros que sirven para lo elegido. */
  filtros: FiltroDeMetrica[];
  /** Hay un promedio: sumarlos no diría nada. */
  conPromedio: boolean;
  juntar: boolean;
  hay: boolean;
}

export function datosPorPoner({ fuente, metricas: ids, ids: suyos, sumados }: DatosElegidos): DatosPorPoner {
  const metricas = ids.flatMap((id) => metricaTaller(fuente, id) ?? []);
  const deQuien = fuente === 'tienda' ? ['tienda'] : suyos;
  const conPromedio = metricas.some(({ promedio }) => promedio);
  return {
    metricas,
    ids: deQuien,
    filtros: [...new Set(metricas.flatMap(({ filtros }) => filtros ?? []))],
    conPromedio,
    juntar: sumados && deQuien.length > 1 && !conPromedio,
    hay: metricas.length > 0 && deQuien.length > 0,
  };
}

/** De los filtros elegidos, el que le sirve a ese dato. */
export function filtrosDe({ filtros: cual }: MetricaTaller, elegidos: SerieTaller['filtros']) {
  const suyos = cual && elegidos[cual];
  return suyos ? { [cual]: [...suyos] } : {};
}

export function seriesDe(elegidos: DatosElegidos): SerieTaller[] {
  const { hay, metricas, ids, juntar } = datosPorPoner(elegidos);
  if (!hay) return [];
  return metricas.map((metrica) =>
    nuevaSerie(elegidos.fuente, metrica.id, [...ids], {
      juntar,
      filtros: filtrosDe(metrica, elegidos.filtros),
    }),
  );
}

const NOMBRES_A_LA_VISTA = 3;

export function textoDeQuienes(datos: DatosDeTaller, fuente: FuenteTaller, ids: readonly string[]): string {
  if (fuente === 'tienda') return 'toda la tienda';
  const nombres = ids.slice(0, NOMBRES_A_LA_VISTA).map((id) => nombreDeQuien(datos, fuente, id));
  const mas = ids.length - nombres.length;
  return `${nombres.join(', ')}${mas > 0 ? ` y ${mas} más` : ''}`;
}

export function textoDeFiltros(datos: DatosDeTaller, filtros: SerieTaller['filtros']): string {
  const { motivos = [], proveedores = [], categorias_gasto: gastos = [] } = filtros;
  const suyos = proveedores.map((id) => nombreDeQuien(datos, 'proveedor', id));
  return [
    motivos.length > 0 && `motivo: ${motivos.join(', ')}`,
    suyos.length > 0 && `proveedor: ${suyos.join(', ')}`,
    gastos.length > 0 && `gastos de: ${gastos.join(', ')}`,
  ]
    .filter(Boolean)
    .join(' · ');
}
