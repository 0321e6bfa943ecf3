import { agrupar } from '../../base/agrupar.ts';
import { deCorrido } from '../../base/deCorrido.ts';
import type { FormatoValor } from '../piezas/tipos.ts';
import { AGRUPACIONES_TALLER } from './catalogos.datos.ts';
import { esFormaCircular, metricaTaller } from './crear.ts';
import type { CuentasTaller, DatosDeTaller } from './cuentas.ts';
import { prepararExistencia } from './existencia.ts';
import { valorDeMetricaTaller } from './metricas/valorDeMetrica.ts';
import { cortesDelPeriodo, type Lapso, type RangoConNombre, resolverPeriodoTaller } from './periodos.ts';
import { idsDe, nombreDeQuien } from './quienes.ts';
import type { AgrupacionTaller, ElementoLienzo, MetricaTaller, PeriodoTaller, SerieTaller } from './tipos.ts';

/** Los números de una gráfica, una tabla o unas cifras. */

export interface SerieCalculada {
  /** Con ella se guarda el nombre que le ponga la persona. */
  clave: string;
  nombre: string;
  formato: FormatoValor;
  /** Su valor es aproximado. */
  estimada: boolean;
  /** Sus puntos no se suman. */
  promedio: boolean;
  /** Uno por etiqueta; null donde su periodo ya se acabó. */
  valores: (number | null)[];
}

/** Sin nada que enseñar: unos ejes vacíos parecen una gráfica que falló. */
export const todoEnCero = (series: readonly Pick<SerieCalculada, 'valores'>[]): boolean =>
  series.every(({ valores }) => valores.every((valor) => !valor));

export interface DatosDeElemento {
  etiquetas: string[];
  periodos: RangoConNombre[];
  series: SerieCalculada[];
}

interface PeriodoConId extends RangoConNombre {
  id: string;
}

/** Una serie, de un registro o de varios juntos, en un periodo. */
export interface LineaTaller {
  clave: string;
  /** Sin el periodo: las de una misma serie en varios periodos. */
  grupo: string;
  serie: SerieTaller;
  ids: readonly string[];
  metrica: MetricaTaller;
  periodo: PeriodoConId;
  quien: string;
  nombre: string;
}

/** El que le puso la persona, o vacío. */
export const nombrePropio = ({ nombres }: Pick<ElementoLienzo, 'nombres'>, clave: string): string => {
  const nombre = nombres && Object.hasOwn(nombres, clave) ? nombres[clave] : '';
  return typeof nombre === 'string' ? nombre.trim() : '';
};

/** Los mismos números, con los nombres que la persona les puso después de calcularlos. */
export const conNombresPropios = (datos: DatosDeElemento, elemento: ElementoLienzo): DatosDeElemento => ({
  ...datos,
  series: datos.series.map((serie) => ({
    ...serie,
    nombre: nombrePropio(elemento, serie.clave) || serie.nombre,
  })),
});

const periodosDe = (periodos: readonly PeriodoTaller[] | undefined, ahora: Date): PeriodoConId[] =>
  (periodos ?? []).flatMap((periodo) => {
    const resuelto = resolverPeriodoTaller(periodo, ahora);
    return resuelto ? [{ ...resuelto, id: periodo.id }] : [];
  });

/** De quién es cada línea de una serie: todos juntos, o cada uno aparte. */
function gruposDe({ ids, juntar }: SerieTaller): string[][] {
  const buenos = (ids ?? []).filter(Boolean);
  return juntar && buenos.length > 1 ? [buenos] : buenos.map((id) => [id]);
}

const quienEs = (datos: DatosDeTaller, { fuente }: SerieTaller, ids: readonly string[]): string =>
  ids.length > 1 ? `${ids.length} juntos` : nombreDeQuien(datos, fuente, ids[0]!);

interface PorNombrar {
  quien: string;
  metrica: MetricaTaller;
}

const nombreCompleto = ({ quien, metrica }: PorNombrar): string => `${quien} · ${metrica.nombre}`;

/** Lo que distingue a una serie de las demás: no se repite en todas lo que todas comparten. */
function nombrar(series: readonly PorNombrar[]): (serie: PorNombrar) => string {
  const [una] = series;
  if (series.every(({ quien }) => quien === una?.quien)) return ({ metrica }) => metrica.nombre;
  if (series.every(({ metrica }) => metrica.nombre === una?.metrica.nombre)) return ({ quien }) => quien;
  return nombreCompleto;
}

export function lineasDeSeries({ datos, ahora }: CuentasTaller, elemento: ElementoLienzo): LineaTaller[] {
  const periodos = periodosDe(elemento.periodos, ahora);
  const lineas = (elemento.series ?? []).flatMap((serie) => {
    const metrica = metricaTaller(serie.fuente, serie.metrica);
    if (!metrica) return [];
    return gruposDe(serie).flatMap((ids) => {
      const grupo = `${serie.id}:${ids.join('+')}`;
      const quien = quienEs(datos, serie, ids);
      return periodos.map((periodo) => ({
        clave: `${grupo}:${periodo.id}`,
        grupo,
        serie,
        ids,
        metrica,
        periodo,
        quien,
      }));
    });
  });
  const nombreDe = nombrar(lineas);
  const deCual = ({ periodo }: { periodo: PeriodoConId }) =>
    periodos.length > 1 ? ` · ${periodo.nombre}` : '';
  return lineas.map((linea) => ({
    ...linea,
    nombre: nombrePropio(elemento, linea.clave) || `${nombreDe(linea)}${deCual(linea)}`,
  }));
}

export const valorDeLinea = (
  cuentas: CuentasTaller,
  { serie, ids }: LineaTaller,
  rango: Pick<Lapso, 'desde' | 'hasta'>,
): number =>
  valorDeMetricaTaller(serie.fuente, serie.metrica, { cuentas, ids, rango, filtros: serie.filtros ?? {} });

export const valorDelPeriodo = (cuentas: CuentasTaller, linea: LineaTaller): number =>
  valorDeLinea(cuentas, linea, linea.periodo);

/** Una dona o unas cifras enseñan un total de cada serie, nunca una línea en el tiempo. */
const esDeUnTotal = ({ tipo, forma }: ElementoLienzo): boolean =>
  tipo === 'cifras' || (tipo === 'grafica' && esFormaCircular(forma));

function comoSeAgrupa(elemento: ElementoLienzo): AgrupacionTaller {
  if (esDeUnTotal(elemento)) return 'total';
  return AGRUPACIONES_TALLER.some(({ id }) => id === elemento.agrupar) ? elemento.agrupar : 'dia';
}

const comoSerie = (
  { metrica }: LineaTaller,
  datos: Pick<SerieCalculada, 'clave' | 'nombre' | 'valores'>,
): SerieCalculada => ({
  ...datos,
  formato: metrica.formato,
  estimada: metrica.estimada === true,
  promedio: metrica.promedio === true,
});

const POR_LUGAR: Readonly<Record<Exclude<AgrupacionTaller, 'total'>, string>> = {
  dia: 'Día',
  semana: 'Semana',
  mes: 'Mes',
};

/** Cada periodo es un punto, y cada serie los trae todos. */
function* compararPeriodos(
  cuentas: CuentasTaller,
  elemento: ElementoLienzo,
  lineas: readonly LineaTaller[],
  periodos: readonly PeriodoConId[],
): Generator<void, DatosDeElemento> {
  const grupos = [...agrupar(lineas, (linea) => linea.grupo)];
  const nombreDe = grupos.length > 1 ? nombrar(lineas) : nombreCompleto;
  const series: SerieCalculada[] = [];
  for (const [clave, suyas] of grupos) {
    const nombre = nombrePropio(elemento, clave) || nombreDe(suyas[0]!);
    const valores = suyas.map((linea) => valorDelPeriodo(cuentas, linea));
    series.push(comoSerie(suyas[0]!, { clave, nombre, valores }));
    yield;
  }
  return { etiquetas: periodos.map((periodo) => periodo.nombre), periodos: [...periodos], series };
}

const masViejo = (periodos: readonly PeriodoConId[]): Date =>
  new Date(Math.min(...periodos.map(({ desde }) => desde.getTime())));

/** Varios periodos se enciman: su primer día con el primer día, sin importar la fecha. */
function etiquetasDe(periodos: readonly PeriodoConId[], agrupacion: AgrupacionTaller): string[] {
  const lapsos = periodos.map((periodo) => cortesDelPeriodo(periodo, agrupacion));
  if (agrupacion === 'total' || periodos.length === 1) return lapsos[0]!.map((lapso) => lapso.etiqueta);
  const puntos = Math.max(...lapsos.map((suyos) => suyos.length));
  return Array.from({ length: puntos }, (_, i) => `${POR_LUGAR[agrupacion]} ${i + 1}`);
}

/** Cuántos lleva una tabla, sin sacar sus números. */
export function renglonesDeTabla(elemento: ElementoLienzo, ahora: Date): number {
  const periodos = periodosDe(elemento.periodos, ahora);
  if (periodos.length === 0) return 0;
  const agrupacion = comoSeAgrupa(elemento);
  if (agrupacion === 'total' && periodos.length > 1) return periodos.length;
  const etiquetas = etiquetasDe(periodos, agrupacion).length;
  return etiquetas > 1 ? etiquetas : elemento.series.flatMap(gruposDe).length * periodos.length;
}

/** Paso por paso, para no detener la página: un año de cuarenta productos son quince mil cuentas. */
export function* pasosDeElemento(
  cuentas: CuentasTaller,
  elemento: ElementoLienzo,
): Generator<void, DatosDeElemento> {
  const lineas = lineasDeSeries(cuentas, elemento);
  const periodos = [...new Map(lineas.map(({ periodo }) => [periodo.id, periodo])).values()];
  const [periodo] = periodos;
  if (!periodo) return { etiquetas: [], periodos: [], series: [] };
  const estimadas = lineas.filter(({ metrica }) => metrica.estimada);
  if (estimadas.length > 0) {
    const productos = estimadas.flatMap(({ serie, ids }) => idsDe(cuentas, serie.fuente, ids));
    yield* prepararExistencia(cuentas, productos, masViejo(periodos));
  }

  const agrupacion = comoSeAgrupa(elemento);
  const enTotales = agrupacion === 'total';
  if (enTotales && periodos.length > 1 && !esDeUnTotal(elemento))
    return yield* compararPeriodos(cuentas, elemento, lineas, periodos);

  const lapsos = new Map(periodos.map((uno) => [uno.id, cortesDelPeriodo(uno, agrupacion)]));
  const etiquetas = etiquetasDe(periodos, agrupacion);
  const series: SerieCalculada[] = [];
  for (const linea of lineas) {
    const valores: (number | null)[] = Array(etiquetas.length).fill(null);
    for (const [i, lapso] of lapsos.get(linea.periodo.id)!.entries()) {
      valores[i] = valorDeLinea(cuentas, linea, lapso);
      yield;
    }
    series.push(comoSerie(linea, { clave: linea.clave, nombre: linea.nombre, valores }));
  }
  return { etiquetas, periodos, series };
}

export const datosDeElemento = (cuentas: CuentasTaller, elemento: ElementoLienzo): DatosDeElemento =>
  deCorrido(pasosDeElemento(cuentas, elemento));
