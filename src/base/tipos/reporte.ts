/**
 * La hoja impresa de un reporte, ya calculada y con formato: la arma la página y la pinta la misma
 * plantilla en la vista previa y en el PDF. Todos los textos son texto, nunca marcado.
 */
export interface DocumentoReporte {
  /** Nombre del negocio; también firma el pie de cada hoja. */
  tienda: string;
  /** Letrero sobre el nombre; sin él se imprime "Reporte de operación". */
  rotulo?: string;
  periodo: string;
  detallePeriodo: string;
  /** Cuándo se hizo, ya escrito. */
  generado: string;
  secciones: SeccionReporte[];
}

/** El que todavía se está armando: undefined es que falta para la sección que sigue. Uno ya hecho también sirve. */
export interface ReportePorPasos extends Omit<DocumentoReporte, 'secciones'> {
  secciones: Iterable<SeccionReporte | undefined>;
}

export type SeccionReporte =
  | SeccionCifras
  | SeccionTabla
  | SeccionAnalisis
  | SeccionGrafica
  | SeccionSvg
  | SeccionTexto
  | SeccionTitulo
  | SeccionLienzo;

/** Verde, ámbar y rojo son solo para dinero; "neutro" es gris. */
export type TonoReporte = 'bueno' | 'pendiente' | 'malo' | 'neutro';

interface Seccion {
  /** Capítulo al que pertenece: la plantilla pone la banda cada vez que cambia. */
  grupo?: string;
  /** Dos secciones "medio" seguidas comparten renglón. */
  ancho?: 'medio';
}

/** Las que se imprimen en un cuadro numerado; el número lo pone la plantilla. */
interface SeccionConMarco extends Seccion {
  titulo: string;
  /** Nota corta al final del renglón del título. */
  nota?: string;
}

export interface SeccionCifras extends SeccionConMarco {
  tipo: 'cifras';
  filas: FilaCifra[];
}

export interface FilaCifra {
  etiqueta: string;
  valor: string;
  /** Cifra grande; solo se imprimen las primeras cuatro de la sección. */
  destacado?: boolean;
  /** Comparación; solo en una cifra destacada y en lugar de su nota. */
  delta?: DeltaCifra | null;
  nota?: string;
  tono?: TonoReporte;
  /** Renglón de cierre (no en las destacadas). */
  fuerte?: boolean;
}

export interface DeltaCifra {
  dir: 'mas' | 'menos' | 'igual';
  cuanto: string;
  texto: string;
}

export interface SeccionTabla extends SeccionConMarco {
  tipo: 'tabla';
  columnas: string[];
  alinear?: (AlineacionColumna | null)[];
  /** Qué parte del ancho toma cada columna, cuando el texto largo no va en la primera. */
  anchos?: number[];
  filas: CeldaTabla[][];
  total?: CeldaTabla[];
  /** Color de las columnas de `tonoEn` (índices desde 0); el resto del renglón no lo toma. */
  tono?: TonoReporte;
  tonoEn?: number[];
}

export type AlineacionColumna = 'izq' | 'der';

/** `barra` va de 0 a 1 y se dibuja bajo la cifra. */
export type CeldaTabla = string | number | { v: string | number; barra?: number | null };

/** La lectura del periodo escrita por el asistente. */
export interface SeccionAnalisis extends SeccionConMarco {
  tipo: 'analisis';
  panorama: string;
  bloques: BloqueLectura[];
  /** Se imprime cuando no hay lectura que mostrar. */
  motivo?: string;
}

export interface BloqueLectura {
  clase: 'hallazgo' | 'riesgo' | 'accion';
  titulo?: string;
  texto: string;
}

/** Gráfica de líneas que dibuja la propia plantilla. */
export interface SeccionGrafica extends SeccionConMarco {
  tipo: 'grafica';
  /** Tope de la escala. */
  max: number;
  /** La primera es la principal: lleva sombra y la marca de su punto más alto. */
  series: SerieGrafica[];
  /** Una fecha por punto; se imprimen hasta seis. */
  etiquetasX?: string[];
  /** Primera y última fecha, para cuando no hay `etiquetasX`. */
  etiquetas?: [string, string];
}

export interface SerieGrafica {
  nombre: string;
  tono: TonoReporte;
  puntos: number[];
}

/** Gráfica que ya viene dibujada. */
export interface SeccionSvg extends SeccionConMarco {
  tipo: 'svg';
  svg: string;
  vacio?: string;
  pie?: string;
}

export interface SeccionTexto extends SeccionConMarco {
  tipo: 'texto';
  parrafos?: string[];
  /** Cuando no hay `parrafos`: se separan por renglones en blanco. */
  texto?: string;
}

/** Título de una carpeta del taller, sin cuadro ni número. */
export interface SeccionTitulo extends Seccion {
  tipo: 'titulo';
  nivel: 1 | 2 | 3 | 4;
  texto: string;
  intro?: string;
}

/** Una hoja del taller (o el pedazo que cabe en una página) con sus elementos acomodados en px. */
export interface SeccionLienzo extends Seccion {
  tipo: 'lienzo';
  titulo?: string;
  saltoAntes?: boolean;
  /**
   * Menos de 1 encoge la hoja para que comparta página con lo de arriba; sus recuadros van a lo ancho de 720 / escala.
   */
  escala?: number;
  alto: number;
  elementos: ElementoHoja[];
}

export type ElementoHoja =
  ElementoGrafica | ElementoTabla | ElementoCifras | ElementoTexto | ElementoSecciones;

/** Recuadro dentro de la hoja de 720 px de ancho. */
interface Elemento {
  x: number;
  y: number;
  w: number;
  h: number;
  titulo?: string;
}

export interface ElementoGrafica extends Elemento {
  clase: 'grafica';
  svg: string;
  /** `trazo` es el número de su línea; sin él se dibuja un cuadro. */
  leyenda?: { color: string; nombre: string; trazo?: number }[];
  vacio?: string;
  nota?: string;
}

export interface ElementoTabla extends Elemento {
  clase: 'tabla';
  columnas: string[];
  filas: (string | number)[][];
  total?: (string | number)[];
  vacio?: string;
  nota?: string;
}

export interface ElementoCifras extends Elemento {
  clase: 'cifras';
  items: { etiqueta: string; valor: string }[];
  vacio?: string;
}

export interface ElementoTexto extends Elemento {
  clase: 'texto';
  texto: string;
  /** Tamaño de letra en px. */
  tam?: number;
  negrita?: boolean;
  alinear?: 'left' | 'center' | 'right' | 'justify';
  color?: 'suave' | 'acento';
  /** Lugares que ocupan otros elementos y que el texto rodea. */
  huecos?: HuecoTexto[];
}

export interface HuecoTexto {
  lado: 'left' | 'right';
  w: number;
  h: number;
}

export interface ElementoSecciones extends Elemento {
  clase: 'secciones';
  secciones: (SeccionTabla | SeccionSvg | SeccionTexto | SeccionCifras)[];
}
