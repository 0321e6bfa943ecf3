import type { FilaCifra, SeccionAnalisis, SeccionReporte } from '../../../base/tipos/reporte.ts';
import type { RangoFechas } from '../../periodo/periodo.ts';
import type { CifrasDelReporte, DatosDeReporte } from '../cifrasDelReporte.ts';
import { tapar } from '../cuadros.ts';
import type { IdSeccionReporte } from '../secciones.datos.ts';

/** Lo que escribió el asistente del periodo, o por qué no hay nada. */
export type AnalisisDelPeriodo = Partial<Pick<SeccionAnalisis, 'panorama' | 'bloques' | 'motivo'>>;

/** Un reporte a medio hacer: la tienda, sus cifras del periodo y quién lo pide. */
export interface ReporteEnCurso {
  tienda: DatosDeReporte;
  cifras: CifrasDelReporte;
  ahora: Date;
  analisis?: AnalisisDelPeriodo | undefined;
  /** Quien lo pide no puede ver costos, ganancias ni pérdidas. */
  tapado: boolean;
}

/** Lo que sale de miles de registros se hace por pasos. */
export type PasosDeParte = Generator<undefined, SeccionReporte[]>;

type Armar = (reporte: ReporteEnCurso) => SeccionReporte[] | PasosDeParte;

/** Lo que aporta al reporte una cosa que se pide, y en qué capítulo. */
export interface Parte {
  grupo: string;
  armar: Armar;
}

/** Las partes de un capítulo, en el orden en que se imprimen. */
export const capitulo = <Id extends IdSeccionReporte>(
  grupo: string,
  partes: Record<Id, Armar>,
): Record<Id, Parte> =>
  Object.fromEntries(Object.entries<Armar>(partes).map(([id, armar]) => [id, { grupo, armar }])) as Record<
    Id,
    Parte
  >;

/** Una cifra de costo, ganancia o pérdida. */
export const deCosto = ({ tapado }: ReporteEnCurso, fila: FilaCifra): FilaCifra =>
  tapado ? tapar(fila) : fila;

/** Los registros de esos días; uno sin fecha no es de ninguno. */
export const delPeriodo = <T>(
  { desde, hasta }: RangoFechas,
  registros: readonly T[],
  cuando: (registro: T) => Date | number,
): T[] => registros.filter((registro) => cuando(registro) >= desde && cuando(registro) <= hasta);
