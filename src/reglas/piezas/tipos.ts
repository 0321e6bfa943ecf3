import type { ClaveDia, Pesos } from '../../base/tipos/comunes.ts';
import type { TonoPieza } from '../../base/tipos/grafica.ts';

/**
 * Una pieza dice qué mostrar (una cifra, una gráfica, una lista) y nunca trae números: se calculan con lo que
 * la tienda tiene en ese momento.
 */

export type { TonoPieza };

export type FormatoValor = 'dinero' | 'entero' | 'cantidad' | 'porcentaje' | 'texto';

export type MetricaPieza =
  'ventas' | 'tickets' | 'ticket_promedio' | 'unidades' | 'ganancia' | 'margen' | 'costo' | 'fiado';

export type CampoProducto = 'precio' | 'costo' | 'margen' | 'existencia' | 'unidades' | 'ventas' | 'ganancia';

export type PeriodoPredefinido =
  'hoy' | 'ayer' | 'ultimos_7' | '7_anteriores' | 'ultimos_30' | '30_anteriores' | 'este_mes' | 'mes_pasado';

export interface PeriodoDePieza {
  periodo?: PeriodoPredefinido | 'rango';
  /** Solo con "rango". */
  desde?: ClaveDia;
  hasta?: ClaveDia;
}

export type TamanoPieza = 'completo' | 'mitad';

/** Lo que se pide. El asistente también las escribe: ningún campo es seguro hasta que se lee. */
export interface Pieza extends PeriodoDePieza {
  tipo: TipoPieza;
  vista?: string | null;
  tamano?: TamanoPieza | null;
  comparar?: PeriodoPredefinido | null;
  metrica?: MetricaPieza;
  metricas?: readonly MetricaPieza[];
  periodos?: readonly PeriodoDePieza[];
  por?: 'hora' | 'dia';
  entidad?: 'producto' | 'categoria' | 'pago' | 'cliente' | 'proveedor';
  orden?: 'mas' | 'menos';
  /** Cuántos renglones; 0 no deja ninguno. */
  limite?: number | null;
  fuente?: FuenteDeLista | FuenteDeLineaTiempo | FuenteDeProgreso;
  /** De qué producto, cliente o proveedor, como lo diría una persona. */
  nombre?: string;
  cantidad?: number;
  precio_total?: Pesos | null;
  precio_unitario?: Pesos | null;
  x?: CampoProducto;
  y?: CampoProducto;
  texto?: string;
}

export type FuenteDeLista =
  | 'por_resurtir'
  | 'agotados'
  | 'bajo_margen'
  | 'deudores'
  | 'deuda_proveedores'
  | 'mermas'
  | 'pedidos_sin_surtir'
  | 'productos_vendidos'
  | 'sin_ventas'
  | 'inventario'
  | 'gastos'
  | 'movimientos_caja';
export type FuenteDeLineaTiempo = 'cliente' | 'caja' | 'mermas' | 'ventas';
export type FuenteDeProgreso = 'credito' | 'resurtido' | 'margen';

/** La mesa de trabajo del asistente. */
export interface Mesa {
  id: string;
  titulo: string;
  piezas?: readonly Pieza[];
}

/** Cómo se lee una cifra. Una métrica que no existe no tiene etiqueta ni formato. */
export interface Rotulo {
  etiqueta?: string;
  formato?: FormatoValor;
  /** Se tapa en modo discreto. */
  sensible: boolean;
}

export interface CifraCalculada extends Rotulo {
  metrica: MetricaPieza;
  valor: number;
  /** La misma cifra en el periodo con que se compara. */
  referencia: number | null;
}

export interface DatosCifras {
  periodo: string;
  comparar: string | null;
  valores: CifraCalculada[];
}

export interface DatosComparacion extends Rotulo {
  metrica?: MetricaPieza;
  barras: { nombre: string; valor: number }[];
}

export interface DatosContraste {
  periodos: string[];
  grupos: (Rotulo & {
    metrica: MetricaPieza;
    /** Uno por periodo. */
    valores: number[];
    /** Cada valor como porcentaje del mayor, para que quepan juntas cifras de distinto tamaño. */
    indices: number[];
  })[];
}

export interface PuntoDeSerie {
  etiqueta: string;
  valor: number;
  referencia: number | null;
}

export interface DatosSerie extends Rotulo {
  periodo: string;
  comparar: string | null;
  metrica?: MetricaPieza;
  por?: Pieza['por'];
  acumulada: boolean;
  puntos: PuntoDeSerie[];
  /** Cuántos de los últimos puntos son horas de hoy que todavía no llegan. */
  porVenir: number;
}

export interface DatosCalor extends Rotulo {
  periodo: string;
  metrica?: MetricaPieza;
  horas: string[];
  dias: readonly string[];
  /** [lugar de la hora, lugar del día (0 es lunes), valor] */
  celdas: [number, number, number][];
  max: number;
  /** "Sáb a las 13:00". */
  mejor: string | null;
  vacio: boolean;
}

export interface DatosCalendario extends Rotulo {
  periodo: string;
  metrica?: MetricaPieza;
  desde: ClaveDia;
  hasta: ClaveDia;
  dias: [ClaveDia, number][];
  max: number;
  mejor: { fecha: ClaveDia; valor: number } | null;
  conVenta: number;
}

export interface DatosRanking extends Rotulo {
  periodo: string;
  entidad?: Pieza['entidad'];
  metrica?: MetricaPieza;
  orden?: Pieza['orden'];
  filas: { nombre: string; valor: number; unidad: string | null }[];
}

export interface Tramo {
  nombre: string;
  valor: number;
  /** Qué parte es del total, de 0 a 1. */
  parte: number;
}

export interface DatosReparto extends Rotulo {
  periodo: string;
  entidad: Pieza['entidad'];
  metrica?: MetricaPieza;
  total: number;
  tramos: Tramo[];
  jerarquia: (Tramo & { hijos: Tramo[] })[];
}

export interface ColumnaLista {
  titulo: string;
  formato: FormatoValor;
  sensible: boolean;
  /** Lleva total. */
  suma: boolean;
}

export type Celda = string | number;

export interface DatosTabla {
  titulo: string;
  columnas: ColumnaLista[];
  filas: Celda[][];
  /** De toda la lista, también de lo que no se muestra; null con un solo renglón o sin nada que sumar. */
  totales: (number | null)[] | null;
  cuantas: number;
  ocultas: number;
}

export interface DatosMedidor extends Rotulo {
  periodo: string;
  metrica?: MetricaPieza;
  valor: number;
  meta: number;
  metaNombre: string;
  parte: number | null;
  /** Hasta dónde llega la escala del medidor. */
  escala: number;
}

export interface PasoDeCascada {
  nombre: string;
  valor: Pesos;
  clase: 'total' | 'resta' | 'subtotal' | 'suma';
}

export interface DatosCascada extends Rotulo {
  periodo: string;
  pasos: PasoDeCascada[];
}

export interface EnlaceDeFlujo {
  de: string;
  a: string;
  valor: Pesos;
}

export interface DatosFlujo extends Rotulo {
  periodo: string;
  nodos: string[];
  enlaces: EnlaceDeFlujo[];
  neta: Pesos;
  vacio: boolean;
}

export interface Escenario {
  nombre: string;
  cobras: Pesos;
  ganas: Pesos;
  porPieza: Pesos;
  margen: number;
}

export interface DatosEscenario extends Rotulo {
  producto: string;
  unidad: string;
  cantidad: number;
  existencia: number;
  costoUnitario: Pesos;
  costoTotal: Pesos;
  /** El trato y, después, el precio de siempre. */
  escenarios: [Escenario, Escenario];
  diferencia: Pesos;
  bajoCosto: boolean;
}

export interface EjeDeDispersion {
  clave: CampoProducto;
  etiqueta: string;
  formato: FormatoValor;
  sensible: boolean;
}

export interface DatosDispersion {
  periodo: string;
  ejeX: EjeDeDispersion;
  ejeY: EjeDeDispersion;
  sensible: boolean;
  mediaX: number;
  mediaY: number;
  /** `tam`: lo que vendió en el periodo, que da el tamaño del punto. */
  puntos: { nombre: string; x: number; y: number; tam: Pesos }[];
}

export interface EventoDeLinea {
  cuando: string;
  titulo: string;
  detalle: string | null;
  valor: Pesos;
  formato: FormatoValor;
  sensible?: boolean;
  tono: TonoPieza | null;
}

export interface DatosLineaTiempo {
  titulo: string;
  subtitulo: { etiqueta: string; valor: Pesos; formato: FormatoValor; tono: TonoPieza } | null;
  eventos: EventoDeLinea[];
  ocultos: number;
}

export interface CampoFicha {
  etiqueta: string;
  valor: Celda;
  formato: FormatoValor;
  sensible?: boolean;
  tono?: TonoPieza | null;
  nota?: string;
}

export interface DatosFicha {
  entidad: 'producto' | 'cliente' | 'proveedor';
  titulo: string;
  subtitulo: string | null;
  campos: CampoFicha[];
}

export interface ItemDeProgreso {
  nombre: string;
  valor: number;
  tope: number;
  formato: FormatoValor;
  unidad?: string;
  parte: number;
  tono: TonoPieza;
}

export interface DatosProgreso {
  titulo: string;
  sensible: boolean;
  items: ItemDeProgreso[];
  ocultos: number;
}

export interface DatosNota {
  texto?: string;
}

export interface DatosPorTipo {
  cifras: DatosCifras;
  comparacion: DatosComparacion;
  contraste: DatosContraste;
  serie: DatosSerie;
  calor: DatosCalor;
  calendario: DatosCalendario;
  ranking: DatosRanking;
  reparto: DatosReparto;
  tabla: DatosTabla;
  medidor: DatosMedidor;
  cascada: DatosCascada;
  flujo: DatosFlujo;
  escenario: DatosEscenario;
  dispersion: DatosDispersion;
  linea_tiempo: DatosLineaTiempo;
  ficha: DatosFicha;
  progreso: DatosProgreso;
  nota: DatosNota;
}

export type TipoPieza = keyof DatosPorTipo;

/** Una pieza de ese tipo ya con sus números. */
export type PiezaDe<T extends TipoPieza> = {
  tipo: T;
  vista: string | null;
  tamano: TamanoPieza | null;
  error?: undefined;
} & DatosPorTipo[T];

/** Lo que no se pudo calcular, dicho a quien usa la tienda. */
export interface PiezaFallida {
  tipo: string;
  vista?: string | null;
  tamano?: TamanoPieza | null;
  error: string;
  /** Todavía no llega todo lo que suma. */
  llegando?: true;
}

/** Primero se mira `error`; sin él, `tipo` dice qué datos trae. */
export type PiezaCalculada = { [T in TipoPieza]: PiezaDe<T> }[TipoPieza] | PiezaFallida;
