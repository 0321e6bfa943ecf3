import { deCorrido } from '../../base/deCorrido.ts';
import { formatearPesos, OCULTO } from '../../base/formatos.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import type {
  CeldaTabla,
  FilaCifra,
  SeccionCifras,
  SeccionTabla,
  TonoReporte,
} from '../../base/tipos/reporte.ts';

/** Con qué se arma cada cuadro del reporte: un renglón por registro, y una frase cuando no hay ninguno. */

export interface ColumnaDeReporte<T> {
  titulo: string;
  celda(registro: T): CeldaTabla;
  /** Las cifras van a la derecha. */
  der?: boolean;
  pie?: string;
  /** Qué parte del cuadro toma, de 100; lo dicen todas sus columnas o ninguna. */
  ancho?: number;
  tono?: TonoReporte;
  /** Es un costo, una ganancia o una pérdida, y quien pide el reporte no puede verlos. */
  tapada?: boolean;
}

interface Cuadro<T> extends Pick<SeccionTabla, 'titulo' | 'nota' | 'ancho'> {
  registros: readonly T[];
  columnas: readonly ColumnaDeReporte<T>[];
  /** El único renglón cuando no hay registros. */
  vacio: string;
}

export const cuadro = <T>(pedido: Cuadro<T>): SeccionTabla => deCorrido(pasosDeCuadro(pedido));

/** El que puede llevar miles de renglones. */
export function* pasosDeCuadro<T>(pedido: Cuadro<T>): Generator<undefined, SeccionTabla> {
  const { registros, columnas, vacio, ...seccion } = pedido;
  const filas: CeldaTabla[][] = [];
  for (const registro of registros) {
    filas.push(columnas.map((c) => (c.tapada ? OCULTO : c.celda(registro))));
    yield;
  }
  const conTono = columnas.flatMap(({ tono, tapada }, i) => (tono && !tapada ? [i] : []));
  const tono = conTono[0] === undefined ? undefined : columnas[conTono[0]]?.tono;
  return {
    tipo: 'tabla',
    ...seccion,
    columnas: columnas.map(({ titulo }) => titulo),
    alinear: columnas.map(({ der }) => (der ? 'der' : 'izq')),
    ...(columnas[0]?.ancho && { anchos: columnas.map(({ ancho = 0 }) => ancho) }),
    filas: filas.length > 0 ? filas : [columnas.map((_, i) => (i === 0 ? vacio : ''))],
    ...(columnas.some(({ pie }) => pie !== undefined) && {
      total: columnas.map(({ pie = '', tapada }) => (tapada && pie ? OCULTO : pie)),
    }),
    ...(tono && { tono, tonoEn: conTono }),
  };
}

/** El monto con una barra que dice qué parte es de `referencia`. */
export const montoConBarra = (monto: Pesos, referencia: Pesos): CeldaTabla =>
  monto > 0 && referencia > 0
    ? { v: formatearPesos(monto), barra: Math.min(1, monto / referencia) }
    : formatearPesos(monto);

export const mayorDe = (montos: readonly Pesos[]): Pesos => montos.reduce((a, b) => Math.max(a, b), 0);

export const cifras = (titulo: string, filas: readonly FilaCifra[]): SeccionCifras => ({
  tipo: 'cifras',
  titulo,
  filas: [...filas],
});

/** Un cero no es bueno ni malo. */
export const siHay = (monto: Pesos, tono: TonoReporte): { tono?: TonoReporte } => (monto > 0 ? { tono } : {});

/** La cifra sin nada que la delate. */
export const tapar = ({ tono: _, delta: __, ...fila }: FilaCifra): FilaCifra => ({ ...fila, valor: OCULTO });
