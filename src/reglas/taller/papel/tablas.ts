import { ALTO_NOTA, ALTO_RENGLON } from '../../../base/hoja/medidas.ts';
import { formatearValor } from '../../piezas/formatos.ts';
import type { FormatoValor } from '../../piezas/tipos.ts';
import type { DatosDeElemento, SerieCalculada } from '../series.ts';

/** Las series escritas como tabla o como cifras, y los renglones que caben en su recuadro. */

export interface TablaEscrita {
  columnas: string[];
  filas: string[][];
  total?: string[];
}

const SE_SUMAN: readonly FormatoValor[] = ['dinero', 'cantidad', 'entero'];
const sumar = ({ valores }: SerieCalculada): number =>
  valores.reduce<number>((suma, valor) => suma + (valor ?? 0), 0);

/** Sumar lo que había cada día no dice nada: una existencia deja su lugar vacío. */
function filaDeTotal(series: readonly SerieCalculada[]): Pick<TablaEscrita, 'total'> {
  const seSuma = ({ estimada, formato }: SerieCalculada) => !estimada && SE_SUMAN.includes(formato);
  const mezclado = series.some(({ formato, promedio }) => formato === 'porcentaje' || promedio);
  if (mezclado || !series.some(seSuma)) return {};
  return {
    total: [
      'Total',
      ...series.map((serie) => (seSuma(serie) ? formatearValor(sumar(serie), serie.formato) : '')),
    ],
  };
}

const escribir = (valor: number | null | undefined, { formato }: SerieCalculada): string =>
  valor === null || valor === undefined ? '—' : formatearValor(valor, formato);

export function tablaDeSeries({ etiquetas, series }: DatosDeElemento): TablaEscrita {
  if (series.length === 0) return { columnas: [], filas: [] };
  if (etiquetas.length === 1)
    return {
      columnas: ['', etiquetas[0]!],
      filas: series.map((serie) => [serie.nombre, escribir(serie.valores[0], serie)]),
    };
  return {
    columnas: ['', ...series.map(({ nombre }) => nombre)],
    filas: etiquetas.map((etiqueta, i) => [
      etiqueta,
      ...series.map((serie) => escribir(serie.valores[i], serie)),
    ]),
    ...filaDeTotal(series),
  };
}

export interface CifraEscrita {
  etiqueta: string;
  valor: string;
  estimada: boolean;
}

export const cifrasDeSeries = ({ series }: DatosDeElemento): CifraEscrita[] =>
  series.map((serie) => ({
    etiqueta: serie.nombre,
    valor: formatearValor(sumar(serie), serie.formato),
    estimada: serie.estimada,
  }));

interface TablaPorRecortar<Fila> {
  filas: readonly Fila[];
  total?: readonly unknown[] | null;
  /** También los que ya venían recortados. */
  cuantas?: number;
}

export interface RenglonesALaVista<Fila> {
  filas: Fila[];
  /** "Van 12 de 80.", o vacío si están todos. */
  nota: string;
}

/** Los renglones que caben en ese alto, y que se diga cuando no son todos. El total siempre tiene lugar. */
export function renglonesQueCaben<Fila>(
  { filas, total, cuantas = filas.length }: TablaPorRecortar<Fila>,
  alto: number,
  altoNota = ALTO_NOTA,
): RenglonesALaVista<Fila> {
  const fijos = total ? 2 : 1;
  const caben = (espacio: number) => Math.max(1, Math.floor(espacio / ALTO_RENGLON) - fijos);
  if (filas.length === cuantas && cuantas <= caben(alto)) return { filas: [...filas], nota: '' };
  const aLaVista = filas.slice(0, caben(alto - altoNota));
  return { filas: aLaVista, nota: `Van ${aLaVista.length} de ${cuantas}.` };
}
