import type { ClaveDia } from '../../base/tipos/comunes.ts';
import type { FormatoValor, Pieza } from '../piezas/tipos.ts';

/** El taller de exportación: hojas que la persona arma a su gusto y que salen en un PDF. */

export interface DocumentoTaller {
  arbol: NodoTaller[];
  /** Vacío: "Reporte a la medida". */
  titulo: string;
  /** La hoja que se está armando. */
  taller: HojaAbierta | null;
}

export type NodoTaller = CarpetaTaller | HojaTaller | NodoComun;

export interface CarpetaTaller {
  tipo: 'carpeta';
  id: string;
  titulo: string;
  intro?: string;
  /** Si falta, está abierta. */
  abierta?: boolean;
  hijos: NodoTaller[];
  editandoIntro?: boolean;
}

export interface HojaTaller {
  tipo: 'pieza';
  id: string;
  titulo: string;
  /** Si falta, se imprime. */
  mostrarTitulo?: boolean;
  lienzo: Lienzo;
  origen?: OrigenDeHoja;
}

/** Una sección del reporte común, tal cual. */
export interface NodoComun {
  tipo: 'comun';
  id: string;
  titulo: string;
  /** Cualquiera menos "lectura". */
  contenido: string;
  periodo: PeriodoTaller;
}

export interface Lienzo {
  elementos: ElementoLienzo[];
}

export interface OrigenDeHoja {
  contexto: ContextoDeHoja;
  ruta: EntradaDeRuta[];
}

/** De qué trata la hoja: lo que el asistente de datos propone primero. */
export interface ContextoDeHoja {
  fuente: FuenteTaller;
  ids: string[];
  /** Métricas propuestas. */
  sugerencia?: string[];
}

/** Por dónde se llegó a la hoja; son las migas de arriba. */
export interface EntradaDeRuta {
  tipo: 'seccion' | 'opcion' | 'categoria' | 'taller';
  id: string;
  nombre: string;
}

export interface HojaAbierta extends OrigenDeHoja {
  /** null mientras no esté en el PDF. */
  id: string | null;
  titulo: string;
  lienzo: Lienzo;
  /** Hay algo que no se ha pasado al PDF. */
  cambios: boolean;
}

export type TipoElemento = 'grafica' | 'tabla' | 'cifras' | 'lista' | 'texto' | 'pieza';
export type FuenteTaller = 'producto' | 'categoria' | 'tienda' | 'pago' | 'proveedor' | 'cliente';
export type FormaGrafica = 'columnas' | 'barras' | 'lineas' | 'area' | 'apiladas' | 'dona' | 'pastel';
export type AgrupacionTaller = 'dia' | 'semana' | 'mes' | 'total';
export type RegistroLista =
  'ventas' | 'reabastos' | 'mermas' | 'conteos' | 'devoluciones' | 'precios' | 'gastos' | 'libreta';
export type TipoPeriodoTaller =
  'hoy' | 'ayer' | 'semana' | 'mes' | 'este_mes' | 'mes_pasado' | 'anio' | 'personalizado';
export type FiltroDeMetrica = 'motivos' | 'proveedores' | 'categorias_gasto';
export type AlineacionDeTexto = 'left' | 'center' | 'right' | 'justify';

/** Algo puesto en una hoja. Las medidas van en cuadros de la cuadrícula. */
export interface ElementoLienzo {
  id: string;
  tipo: TipoElemento;
  x: number;
  y: number;
  w: number;
  h: number;
  /** El que se le dio a una tabla por sus renglones. Si ya no es el suyo, alguien la estiró. */
  altoDado?: number;
  titulo: string;
  /** Si falta, se ve. */
  mostrarTitulo?: boolean;
  /** El nombre que la persona le dio a cada serie, por su clave. */
  nombres: Record<string, string>;
  series: SerieTaller[];
  periodos: PeriodoTaller[];
  agrupar: AgrupacionTaller;
  forma: FormaGrafica;

  // Solo "lista"
  registro?: RegistroLista;
  fuente?: FuenteTaller;
  ids?: string[];
  limite?: number;

  // Solo "texto"
  texto?: string;
  tam?: number;
  /** El tamaño que se eligió; `tam` es el que cupo. */
  tamBase?: number;
  ajustar?: boolean;
  negrita?: boolean;
  alinear?: AlineacionDeTexto;
  color?: '' | 'suave' | 'acento';
  /** El texto rodea a lo que se encime con su orilla de arriba. */
  rodear?: boolean;

  // Solo "pieza"
  pieza?: Pieza;
}

export interface SerieTaller {
  id: string;
  fuente: FuenteTaller;
  /** De las de su fuente. */
  metrica: string;
  /** De quién: `cat:<id>` y `sub:<id>:<nombre>` para categorías; `tienda` para toda. */
  ids: string[];
  /** Sumados en una sola serie. */
  juntar: boolean;
  /** Una lista vacía no filtra. */
  filtros: Partial<Record<FiltroDeMetrica, string[]>>;
}

export interface PeriodoTaller {
  id: string;
  tipo: TipoPeriodoTaller;
  /** Solo con "personalizado". */
  desde: ClaveDia | '';
  hasta: ClaveDia | '';
  /** Vacío: su nombre de siempre. */
  nombre: string;
}

export interface MetricaTaller {
  id: string;
  nombre: string;
  grupo: string;
  formato: FormatoValor;
  /** No se suma entre registros. */
  promedio?: boolean;
  /** Su valor es aproximado y lo dice. */
  estimada?: boolean;
  filtros?: FiltroDeMetrica;
}
