import type { Resultado } from './resultado.ts';

/** Lo que viaja entre la página y los aparatos del mostrador. */

export type Aparato = 'ticketera' | 'cajon' | 'bascula';

/** Por qué no se pudo. La página tiene una frase para cada uno. */
export type CodigoAparato =
  // Lo que falta en los ajustes
  | 'SoloEnLaApp'
  | 'FaltaConfigurar'
  | 'FaltaImpresora'
  | 'FaltaDireccion'
  | 'PuertoDeRedInvalido'
  | 'FaltaPuerto'
  | 'VelocidadInvalida'
  | 'ConexionInvalida'
  // La conexión
  | 'Rechazada'
  | 'SinRespuesta'
  | 'DireccionNoExiste'
  | 'SeCorto'
  | 'PuertoOcupado'
  | 'PuertoNoExiste'
  | 'PuertoDeLaBascula'
  | 'SinSoporteSerie'
  | 'NoSePudo'
  // Windows
  | 'SoloEnWindows'
  | 'SinColaDeWindows'
  | 'ImpresoraNoExiste'
  | 'ImpresoraNoAceptaDirecto'
  | 'SinPermiso'
  | 'SinPermisoInstalar'
  | 'ColaAtorada'
  | 'SeQuedoEnCola'
  // La ticketera y el cajón
  | 'NadaQueImprimir'
  | 'SinTicket'
  | 'SinCorte'
  | 'SinPapel'
  | 'TapaAbierta'
  | 'PapelAtorado'
  | 'TicketeraFueraDeLinea'
  | 'TicketeraConError'
  | 'TicketeraNoContesta'
  | 'TicketeraNoEntiende'
  | 'CajonNecesitaDirecto'
  | 'CajonNoAbre'
  // La báscula
  | 'BasculaCallada'
  | 'BasculaMuda'
  | 'BasculaIlegible'
  | 'PesoNegativo'
  | 'Sobrecarga'
  | 'PesoNoCoincide';

export type ResultadoAparato<Datos = unknown> = Resultado<
  Datos,
  CodigoAparato,
  { detalle?: string; campo?: string; intentos?: unknown[] }
>;

// ── Conexiones ──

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

// ── Tickets y cajón ──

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

/** Un renglón ya medido para el papel. */
export interface RenglonDePapel {
  texto: string;
  alin: 'izq' | 'centro' | 'der';
  negrita: boolean;
  /** Doble de ancho y de alto. */
  grande: boolean;
  /** Solo doble de alto. */
  alto: boolean;
}

/** Lo que una ticketera habría impreso con los bytes que recibió. */
export interface PapelImpreso {
  lineas: RenglonDePapel[];
  cortes: number;
  /** La terminal del cajón de cada señal que recibió. */
  pulsos: number[];
  inicios: number;
  /** El número de la última tabla de acentos pedida. */
  pagina: number | null;
  /** Nadie la sacó del modo chino: los acentos saldrían como ideogramas. */
  chino: boolean;
  /** Órdenes que no conoce. */
  desconocidos: number;
}

/** Lo que contesta la ticketera; null es que no dijo nada de eso. */
export interface EstadoTicketera {
  fueraDeLinea: boolean | null;
  senalCajon: boolean | null;
  tapaAbierta: boolean | null;
  sinPapel: boolean | null;
  papelPorAcabarse: boolean | null;
  error: boolean | null;
}

/** Lo que Windows sabe de una impresora instalada. Vacío cuando no lo puede decir. */
export interface EstadoDeCola {
  fueraDeLinea?: boolean;
  sinPapel?: boolean;
  error?: boolean;
  noDisponible?: boolean;
  pausada?: boolean;
  atorado?: boolean;
  tapaAbierta?: boolean;
  trabajos?: number;
  estado?: string;
}

export interface RespuestaTicketera {
  contesta: boolean;
  estado: EstadoTicketera | null;
  /** Marca y modelo, si los dice. */
  nombres: string[];
  /** Lo que ahora no la deja imprimir. */
  impide: CodigoAparato | null;
  rx: string;
}

export type ReconocimientoTicketera =
  | { via: 'windows'; windows: EstadoDeCola; sabe: boolean }
  | ({ via: 'red' } & RespuestaTicketera)
  | ({ via: 'serie'; baudios: number; intentos: unknown[] } & RespuestaTicketera);

// ── Básculas ──

export type UnidadBascula = 'auto' | 'kg' | 'g' | 'lb';

export interface PedidoBascula {
  conexion: ConexionSerie | ConexionRed;
  /** Cómo se le pide el peso. */
  peticion: string;
  unidad: UnidadBascula;
}

export type AvisoPeso = 'negativo' | 'sobrecarga' | 'movimiento' | 'ilegible';

export interface LecturaPeso {
  kg: number | null;
  estable: boolean;
  aviso: AvisoPeso | null;
  /** La trama tal como llegó. */
  crudo: string;
  ts: number;
  /** El aviso vino de un renglón de estado, que no trae peso. */
  estado?: boolean;
  /** La báscula dice que está en ceros. */
  cero?: boolean;
}

// ── Lo que hay conectado ──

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

export interface AparatoConProblema {
  nombre: string;
  id: string;
  codigo: number;
}

export interface HallazgoAparatos {
  puertos: PuertoClasificado[];
  impresoras: ImpresoraInstalada[];
  usbSinInstalar: string[];
  problemas: AparatoConProblema[];
  /** Falso cuando no se pudieron leer los puertos COM. */
  serie: boolean;
  simulados: boolean;
}

export interface AvanceDeteccion {
  paso: number;
  de: number | null;
  que: string;
  baudios?: number | null;
  interrogatorio?: true;
}

// ── Para soporte ──

/** Un paso que anotó la bitácora de los aparatos; sus demás campos dependen de la acción. */
export interface SucesoBitacora {
  ts: number;
  aparato: Aparato | 'puertos';
  accion: string;
  [campo: string]: unknown;
}

/** Bytes que llegaron juntos: a los cuántos milisegundos y cuáles, en hexadecimal. */
export interface TrozoGrabado {
  t: number;
  hex: string;
}

/** Lo que se puede decir de unos bytes sin conocer su protocolo. Los tres tantos son por ciento. */
export interface AnalisisDeBytes {
  bytes: number;
  legibles: number;
  altos: number;
  controles: number;
  separadores: Partial<Record<'cr' | 'lf' | 'stx' | 'etx' | 'eot' | 'ack', number>>;
  /** Largo de las primeras tramas. */
  tramas: number[];
  /** Candidatos a peso. */
  numeros: string[];
  texto: string;
  /** Cada cuánto suele hablar. */
  cadenciaMs: number | null;
  velocidadEquivocada: boolean;
}

export type FormaDeHablar =
  { tipo: 'red' } | { tipo: 'serie'; baudios: number; bitsDatos: 7 | 8; paridad: Paridad };

export interface PasoGrabado {
  forma: FormaDeHablar;
  /** La pregunta, en hexadecimal; vacía si solo se escuchó. */
  envio: string;
  que: string;
  recibido: TrozoGrabado[];
  analisis: AnalisisDeBytes;
  codigo: CodigoAparato | null;
  /** Se le quitó una parte para que la ficha cupiera. */
  recortado?: true;
}

/** Todo lo que soporte necesita para agregar un aparato al catálogo sin volver a preguntarle a la tienda. */
export interface FichaAparato {
  formato: 1;
  aparato: Aparato;
  motivo: string;
  quePaso: string;
  cuando: string;
  identidad: {
    conexion: Record<string, unknown>;
    sistema: { plataforma: string; arquitectura: string; windows: string; electron: string | null };
    puerto?:
      | { ausente: true }
      | {
          tipo: PuertoClasificado['tipo'];
          chip: ChipUsb | null;
          fabricante: string;
          nombre: string;
          pnp: string;
          vendorId: string | null;
          productId: string | null;
        };
    windows?: Record<string, string>;
  };
  grabacion: PasoGrabado[];
  /** Los nombres que el aparato dice de sí mismo. */
  nombres: string[];
  windows?: EstadoDeCola;
  error?: CodigoAparato;
  conclusion: {
    pasos: number;
    pasosConRespuesta: number;
    /** Manda datos sin que se le pregunte. */
    habloSolo: boolean;
    mejor: (Pick<PasoGrabado, 'forma' | 'envio' | 'que'> & AnalisisDeBytes) | null;
    ms: number;
  };
  /** El mejor nombre para decírselo a la tienda. */
  nombre: string | null;
  /** Cómo está conectado, en palabras. */
  via: string | null;
}
