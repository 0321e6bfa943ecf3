import type { Coleccion, DatosTienda } from '../../base/tipos/tienda.ts';
import type { ColeccionPorFecha } from '../documento/colecciones.datos.ts';
import type { OperacionDeDocumento } from '../documento/operaciones.ts';
import type { Foto } from './foto.ts';
import type { Salida } from './salida.ts';

export interface Alcance {
  /** Desde cuándo están cargados los registros. */
  desde: Date;
  cargando: boolean;
}

export interface InstantaneaRepositorio {
  datos: DatosTienda;
  /** Todavía no hay con qué cobrar. */
  cargando: boolean;
  /** Lo que sigue llegando después de abrir. */
  faltan: ReadonlySet<Coleccion>;
  /** La tienda ya empezó; antes de eso se trabaja con la de demostración. */
  iniciado: boolean;
  error: string | null;
  ventanas: Record<ColeccionPorFecha, Alcance>;
}

export type Actualizador<C extends Coleccion> = (actual: DatosTienda[C]) => DatosTienda[C];

/** Algo que dos computadoras hicieron a la vez y solo vale una: lo que esta había escrito y no quedó. */
export interface SelloPerdido {
  sello: string;
  escrituras: readonly { campo: Coleccion; id: string; valor: Record<string, unknown> | undefined }[];
}

export interface Sellos {
  /**
   * Lo que se cambie de corrido vale solo si nadie más lo ha hecho ya: `sello` dice qué es, igual en todas las
   * computadoras ("corte:<id del turno>"). Si otra se adelantó, no queda nada de lo de aquí, ni lo que después se le
   * hizo a la misma cosa: las dos primeras partes dicen cuál es.
   */
  sellar(sello: string): void;
  /** Avisa cuando ya se ve lo que hizo la otra. Si esta se apaga antes, avisa al volver a abrir. */
  alPerderSello(escucha: (perdido: SelloPerdido) => void): () => void;
}

/** Dónde está lo escrito hasta ahora. Lo que solo está en la memoria se pierde al cerrar. */
export type Guardado = 'disco' | 'nube' | 'memoria';

export interface Entregas {
  /** Contesta cuando lo escrito hasta ahora ya no se pierde, o no hay dónde ponerlo. */
  guardado(): Promise<Guardado>;
  /** Termina cuando la nube ya contestó por todo lo escrito hasta ahora. */
  entregado(): Promise<void>;
}

/** En millonésimas de segundo; 0 si no se sabe. */
export interface HorasDeLaNube {
  /** Cuándo llegó el registro por primera vez. */
  llego: number;
  /** De cuándo es lo que se ve de él: puede haber algo más nuevo que todavía no se muestra. */
  seVe: number;
}

export interface Repositorio extends Sellos, Entregas {
  readonly tiendaId: string;
  leer(): InstantaneaRepositorio;
  horas(coleccion: Coleccion, id: string): HorasDeLaNube;
  suscribir(escucha: () => void): () => void;
  /** Recibe una función y no un valor: entre dos pinturas pudo llegar lo que vendió otra computadora. */
  cambiar<C extends Coleccion>(coleccion: C, cambio: Actualizador<C>): void;
  ampliar(coleccion: Coleccion, desde: Date): Promise<void>;
  /** Todo lo de aquí ya está en la nube y lo de la nube, aquí. */
  alCorriente(): boolean;
  /** Termina cuando lo está. Con la tienda cerrada, nunca. */
  ponerseAlCorriente(): Promise<void>;
  empezar(): Promise<void>;
  cerrar(): void;
}

export interface Conexion {
  enLinea(): boolean;
  /** Avisa cuando se va o vuelve el internet. */
  alCambiar(escucha: () => void): () => void;
  /** La nube volvió a contestar sin que el equipo notara el corte: nadie más tiene que esperar su siguiente intento. */
  avisarQueVolvio?(): void;
}

/** Cambio que la nube no aceptó ni por separado. */
export interface EscrituraRechazada {
  campo: Coleccion;
  id: string;
  operacion: OperacionDeDocumento;
  error: unknown;
}

/** Lo que el repositorio necesita de la computadora. */
export interface Alrededores {
  conexion: Conexion;
  ahora(): number;
  /** Las colecciones que la copia local ya tuvo completas. `copia` dice cuál es; vacío, todavía no contesta. */
  recibidas: { tiene(campo: Coleccion): boolean; anotar(campos: Coleccion[]): void; copia(): string };
  /** Las de los tickets que se quedaron abiertos: pudieron cobrarse justo antes de un apagón. */
  ventasPorRevisar: readonly string[];
  /** Sin ella, una tienda grande tarda más en abrir. */
  foto?: Foto;
  /** Un registro de la tienda no se puede leer, por ese campo: no se muestra, y se reporta una vez. */
  apartar(campo: Coleccion, id: string, falta: string): void;
  /** Lo rechazado se conserva en esta computadora y se reporta. */
  guardarRechazadas(rechazadas: readonly EscrituraRechazada[]): void;
  /** Por donde sale lo que esta computadora escribe. */
  salida: Salida;
}
