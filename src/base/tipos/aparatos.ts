import type { Resultado } from './resultado';

/** Lo que viaja entre la página y los aparatos del mostrador. */

export type Aparato = 'ticketera' | 'cajon' | 'bascula';

export type Paridad = 'none' | 'even' | 'odd';

export interface ConexionWindows {
  tipo: 'windows';
  impresora: string;
  /** Windows dibuja el ticket en vez de recibir los bytes de la impresora. */
  grafico?: boolean;
}
export interface ConexionRed {
  tipo: 'red';
  host: string;
  puerto?: number;
}
export interface ConexionSerie {
  tipo: 'serie';
  com: string;
  baudios?: number;
  bitsDatos?: 7 | 8;
  paridad?: Paridad;
  bitsParada?: 1 | 2;
}
export type ConexionAparato = ConexionWindows | ConexionRed | ConexionSerie;

export type RenglonTicket =
  | { t: 'titulo' | 'centro' | 'texto'; texto: string }
  | { t: 'par' | 'total'; izq: string; der: string }
  | { t: 'item'; nombre: string; detalle?: string; importe: string }
  | { t: 'regla' | 'espacio' };

export interface DocumentoTicket {
  lineas: RenglonTicket[];
}

export interface OpcionesImpresion {
  papel?: string;
  copias?: number;
  acentos?: boolean;
  pagina?: string;
  cortar?: boolean;
  avance?: number;
  /** Preguntar a la impresora cómo está antes de imprimir. */
  estado?: boolean;
}

/** Señal con la que abre el cajón. */
export type PinCajon = 0 | 1 | 2;

export type UnidadBascula = 'auto' | 'kg' | 'g' | 'lb';

export interface PedidoBascula {
  conexion: ConexionSerie | ConexionRed;
  /** Cómo se le pide el peso. */
  peticion: string;
  unidad: UnidadBascula;
}

export interface LecturaPeso {
  kg: number | null;
  estable: boolean;
  aviso: 'negativo' | 'sobrecarga' | 'movimiento' | 'ilegible' | null;
  /** La trama tal como llegó. */
  crudo: string;
  ts: number;
}

export interface ChipUsb {
  vid: string;
  pid: string;
  nombre: string;
  clase: 'adaptador' | 'ticketera' | 'aparato' | 'desconocido';
  nota?: string;
}

export interface PuertoClasificado {
  com: string;
  nombre: string;
  tipo: 'serie' | 'bluetooth' | 'usb' | 'simulado';
  nota: 'entrante' | '';
  chip?: ChipUsb;
}

export interface ImpresoraInstalada {
  nombre: string;
  predeterminada: boolean;
  controlador: string;
  puerto: string;
  host?: string;
  puertoTcp?: number;
  /** Parece de tickets. */
  ticketera: boolean;
  papel: '58' | '80' | null;
}

export interface HallazgoAparatos {
  puertos: PuertoClasificado[];
  impresoras: ImpresoraInstalada[];
  usbSinInstalar: string[];
  problemas: { nombre: string; id: string; codigo: number }[];
  /** Falso cuando no se pudieron leer los puertos COM. */
  serie: boolean;
  simulados: boolean;
}

/** Un paso que anotó la bitácora de los aparatos; sus demás campos dependen de la acción. */
export interface SucesoBitacora {
  ts: number;
  aparato: Aparato | 'puertos';
  accion: string;
  [campo: string]: unknown;
}

export type ResultadoAparato<Datos = unknown> = Resultado<
  Datos,
  string,
  { detalle?: string; campo?: string; intentos?: unknown[] }
>;

export interface AvanceDeteccion {
  paso: number;
  de: number | null;
  que: string;
  baudios?: number | null;
  interrogatorio?: true;
}
