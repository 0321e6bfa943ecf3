/** Los colores con nombre de una gráfica; cada uno sale de una variable del tema. */
export type RolDePaleta =
  | 'acento'
  | 'acentoAlto'
  | 'texto'
  | 'texto2'
  | 'apoyo'
  | 'tenue'
  | 'linea'
  | 'linea2'
  | 'fondo'
  | 'fondoAlto'
  | 'hondo'
  | 'bien'
  | 'pendiente'
  | 'mal'
  | 'info';

/** Cómo va una cifra; "neutro" no es ni buena ni mala. */
export type TonoPieza = 'bien' | 'pendiente' | 'mal' | 'neutro';

/** Con qué colores y letra se dibuja una gráfica. Todos comparten la misma y nadie la cambia. */
export interface PaletaGrafica extends Readonly<Record<RolDePaleta, string>> {
  /** Seis colores para lo que se distingue por color: categorías, tramos, series. */
  readonly tintas: readonly string[];
  /** El color de un rol con esa opacidad (1 si no se dice). */
  alfa(rol: RolDePaleta, opacidad?: number): string;
  /** La tinta con ese número, dando la vuelta después de la última. */
  tintaAlfa(numero: number, opacidad?: number): string;
  /** El color de un tono; lo que no es bueno, pendiente ni malo va tenue. */
  tono(nombre: TonoPieza | null | undefined): string;
  readonly fuente: string;
  /** Fuerza del resplandor, de 0 a 40. */
  readonly brillo: number;
  readonly relieve: 0 | 1;
  readonly sombraRelieve: string;
}
