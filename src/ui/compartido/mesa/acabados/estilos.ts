import type { PaletaGrafica } from '../../../../base/tipos/grafica.ts';
import { conAlfa, numerosDe } from '../../../componentes/grafica/colores.ts';
import type { OpcionGrafica } from '../../../componentes/grafica/opcion.ts';

/**
 * Los acabados retocan una opción ya armada, sea de quien sea: de cada serie miran su tipo y los estilos que
 * trae, y lo que no conocen lo dejan igual. Nunca cambian lo que reciben.
 */

/** Un pedazo de opción del que se leen campos sueltos. */
export type Parte = Record<string, unknown>;

export interface Parada {
  offset: number;
  color: string;
}

export const esParte = (valor: unknown): valor is Parte =>
  typeof valor === 'object' && valor !== null && !Array.isArray(valor);

export const parteDe = (valor: unknown): Parte => (esParte(valor) ? valor : {});

export const paradasDe = (color: unknown): Parada[] | null => {
  const paradas = parteDe(color).colorStops;
  return Array.isArray(paradas) ? paradas : null;
};

/** De un color o un degradado, el color con el que se reconoce. */
export function colorPrincipal(color: unknown, paleta: PaletaGrafica): string {
  if (typeof color === 'string' && color !== 'transparent') return color;
  return paradasDe(color)?.[0]?.color ?? paleta.acento;
}

const DIFERENCIA_DE_GRIS = 36;

export function esGris(color: unknown): boolean {
  const opaco = conAlfa(color, 1);
  if (typeof opaco !== 'string' || !opaco.startsWith('rgba(')) return false;
  const canales = numerosDe(opaco).slice(0, 3);
  return Math.max(...canales) - Math.min(...canales) < DIFERENCIA_DE_GRIS;
}

export function esEjeDeCategorias(eje: unknown): boolean {
  const primero = Array.isArray(eje) ? eje[0] : eje;
  return parteDe(primero).type === 'category';
}

export const sonHorizontales = ({ xAxis, yAxis }: OpcionGrafica): boolean =>
  esEjeDeCategorias(yAxis) && !esEjeDeCategorias(xAxis);

export const colorDeSerie = (serie: Parte, paleta: PaletaGrafica): string =>
  colorPrincipal(parteDe(serie.lineStyle).color ?? parteDe(serie.itemStyle).color, paleta);

export const esRayada = (serie: Parte): boolean => parteDe(serie.lineStyle).type === 'dashed';

/** La parte con uno de sus estilos retocado; si no lo trae, queda igual. */
export const conEstilo = (parte: Parte, campo: string, retocar: (estilo: Parte) => Parte): Parte =>
  esParte(parte[campo]) ? { ...parte, [campo]: retocar(parte[campo]) } : parte;

/** Retoca el estilo de cada dato que trae uno propio. */
export const conDatos = (serie: Parte, retocar: (estilo: Parte) => Parte): Parte =>
  Array.isArray(serie.data)
    ? {
        ...serie,
        data: serie.data.map((dato: unknown) =>
          esParte(dato) ? conEstilo(dato, 'itemStyle', retocar) : dato,
        ),
      }
    : serie;

/** Retoca cada serie de la opción; sin lista de series, la devuelve tal cual. */
export function conSeries(
  opcion: OpcionGrafica,
  retocar: (serie: Parte, series: readonly Parte[]) => Parte,
): OpcionGrafica {
  if (!Array.isArray(opcion.series)) return opcion;
  const series = opcion.series as unknown as Parte[];
  return { ...opcion, series: series.map((serie) => retocar(serie, series)) } as OpcionGrafica;
}
