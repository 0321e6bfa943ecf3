import type { UnidadBase } from '../../base/tipos/comunes.ts';
import { textoParaBuscar } from '../palabras/textoBusqueda.ts';
import { type CampoImportacion, COLUMNAS_IMPORTACION } from './importacion.datos.ts';

/** Las celdas de la primera hoja de un archivo, fila por fila. */
export type Hoja = readonly (readonly unknown[] | null | undefined)[];
/** En qué columna está cada dato, desde 0; lo que no está en el mapa no está en la hoja. */
export type MapaDeColumnas = Partial<Record<CampoImportacion, number>>;

export interface EncabezadosDeHoja {
  /** Fila de los títulos; −1 si no hay. */
  filaTitulos: number;
  mapa: MapaDeColumnas;
  columnas: number;
  titulos: string[];
}

/** El texto de una celda, sin espacios de más. */
export const textoDeCelda = (celda: unknown): string =>
  String(celda ?? '')
    .trim()
    .replace(/\s+/g, ' ');

/** "CÓDIGO-DE-BARRAS" y "Código de barras" son el mismo título. */
export const textoDeEncabezado = textoParaBuscar;

const PALABRAS_DE_UNIDAD: Record<Exclude<UnidadBase, 'pieza'>, string> = {
  kilo: 'kg, kgs, kilo, kilos, kilogramo, kilogramos, granel, peso, por kilo, a granel',
  litro: 'l, lt, lts, litro, litros, por litro',
  metro: 'm, mt, mts, metro, metros, por metro',
};

const unidadPorPalabra = new Map(
  Object.entries(PALABRAS_DE_UNIDAD).flatMap(([unidad, palabras]) =>
    palabras.split(', ').map((palabra) => [palabra, unidad as UnidadBase] as const),
  ),
);

export const unidadDeCelda = (celda: unknown): UnidadBase =>
  unidadPorPalabra.get(textoDeEncabezado(celda)) ?? 'pieza';

/** Deja el punto como única marca decimal; las demás marcas separan miles. */
function sinSeparadores(cifra: string): string {
  const coma = cifra.lastIndexOf(',');
  if (coma < 0) return cifra;
  const punto = cifra.lastIndexOf('.');
  const comaDecimal = punto >= 0 ? coma > punto : /^[^,]*,\d{1,2}$/.test(cifra);
  return comaDecimal ? cifra.replaceAll('.', '').replace(',', '.') : cifra.replaceAll(',', '');
}

/** Como escribe Excel, en un archivo de texto, lo que no le cabe a la columna. */
const CON_EXPONENTE = /^\s*-?\d+(\.\d+)?e[+-]?\d+\s*$/i;

/** El número de una celda ("$1,234.50", "1.234,50", "12,5"), o null si no lo es. */
export function leerNumeroDeHoja(celda: unknown): number | null {
  if (typeof celda === 'number') return Number.isFinite(celda) ? celda : null;
  if (typeof celda !== 'string') return null;
  const cifra = celda.replace(/[^\d.,-]/g, '');
  if (!/\d/.test(cifra)) return null;
  const numero = Number(CON_EXPONENTE.test(celda) ? celda : sinSeparadores(cifra));
  return Number.isFinite(numero) ? numero : null;
}

const FILAS_CON_TITULOS = 15;
const FILAS_PARA_ANCHO = 50;

/** Los campos que nombra una fila; de dos columnas con el mismo título cuenta la primera. */
function camposDeFila(fila: readonly unknown[]): MapaDeColumnas {
  const mapa: MapaDeColumnas = {};
  for (const [i, celda] of fila.entries()) {
    const titulo = textoDeEncabezado(celda);
    const campo = COLUMNAS_IMPORTACION.find((c) => mapa[c.id] === undefined && c.titulos.includes(titulo));
    if (campo) mapa[campo.id] = i;
  }
  return mapa;
}

/** Busca la fila de títulos: la que nombra más datos, con el nombre del producto entre ellos. */
export function detectarEncabezados(matriz: Hoja): EncabezadosDeHoja {
  let filaTitulos = -1;
  let mapa: MapaDeColumnas = {};
  for (const [i, fila] of matriz.slice(0, FILAS_CON_TITULOS).entries()) {
    const campos = camposDeFila(fila ?? []);
    if (Object.keys(campos).length > Object.keys(mapa).length) {
      filaTitulos = i;
      mapa = campos;
    }
  }
  if (Object.keys(mapa).length < 2 || mapa.nombre === undefined) {
    filaTitulos = -1;
    mapa = {};
  }
  return {
    filaTitulos,
    mapa,
    columnas: Math.max(0, ...matriz.slice(0, FILAS_PARA_ANCHO).map((fila) => fila?.length ?? 0)),
    titulos: Array.from(matriz[filaTitulos] ?? [], textoDeCelda),
  };
}

/** Lo primero que trae cada columna, para reconocerla sin ir a ver la hoja. */
export function ejemplosDeColumnas(
  matriz: Hoja,
  { filaTitulos, columnas }: Pick<EncabezadosDeHoja, 'filaTitulos' | 'columnas'>,
): string[] {
  const filas = matriz
    .slice(filaTitulos + 1, filaTitulos + 1 + FILAS_CON_TITULOS)
    .map((fila) => Array.from({ length: columnas }, (_, i) => textoDeCelda(fila?.[i])));
  // Un rótulo arriba de la lista no es de ninguna columna.
  const cuantos = filas.map((fila) => fila.filter(Boolean).length);
  const conDatos = filas.slice(cuantos.indexOf(Math.max(...cuantos)));
  return Array.from({ length: columnas }, (_, i) =>
    conDatos
      .flatMap((fila) => fila[i] || [])
      .slice(0, 2)
      .join(', '),
  );
}
