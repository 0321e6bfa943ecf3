import type { EstadoActualizacion } from './actualizaciones.ts';
import type {
  Aparato,
  AvanceDeteccion,
  ConexionAparato,
  ConexionRed,
  ConexionSerie,
  DocumentoTicket,
  FichaAparato,
  HallazgoAparatos,
  LecturaPeso,
  OpcionesImpresion,
  PapelImpreso,
  PedidoBascula,
  PinCajon,
  ReconocimientoTicketera,
  ResultadoAparato,
  SucesoBitacora,
  UnidadBascula,
} from './aparatos.ts';
import type { DocumentoReporte } from './reporte.ts';
import type { Resultado } from './resultado.ts';

declare global {
  interface Window {
    /** Solo existe en la ventana del programa; en un navegador falta. */
    readonly app?: PuenteDeEscritorio;
  }
}

/** Deja de escuchar; quita solo el registro que la devolvió. */
export type DejarDeEscuchar = () => void;

/**
 * Todo lo que la página puede pedirle a la computadora. Las peticiones contestan con un resultado y
 * no lanzan errores, salvo que el canal falte: quien llama lo toma como "no se pudo".
 */
export interface PuenteDeEscritorio {
  readonly versions: VersionesDePlataforma;
  /** La falla de la que viene esta carga de la página; no cambia aunque se avise `fallaRecibida`. */
  readonly fallaPrevia: MarcaDeFalla | null;
  /** La página ya levantó el reporte de la falla previa. */
  fallaRecibida(): void;
  readonly ventana: PuenteVentana;
  readonly disco: PuenteDisco;
  readonly sesion: PuenteSesion;
  readonly respaldos: PuenteRespaldos;
  readonly aparatos: PuenteAparatos;
  readonly legal: PuenteLegal;
  readonly reportes: PuenteReportes;
  copiar(texto: string): Promise<Resultado<unknown, 'TextoInvalido' | 'NoSePudoCopiar', { motivo?: string }>>;
  readonly mensajeria: PuenteMensajeria;
  readonly actualizaciones: PuenteActualizaciones;
  readonly ia: PuenteIA;
}

/** Lo que la página espera cuando pide eso: quien lo atiende tiene que contestarlo. */
export type RespuestaA<Peticion extends (...datos: never[]) => Promise<unknown>> = Awaited<
  ReturnType<Peticion>
>;

export interface VersionesDePlataforma {
  /** La ventana de escritorio; es la que se anota en los reportes. */
  electron: string;
  chrome: string;
  node: string;
}

export interface MarcaDeFalla {
  /** "colgada" cuando la página dejó de responder; si no, la palabra con la que terminó su proceso. */
  motivo: string;
  ts: number;
}

export interface PuenteVentana {
  minimizar(): void;
  maximizar(): void;
  cerrar(): void;
  alCambiar(escucha: (maximizada: boolean) => void): DejarDeEscuchar;
}

export interface PuenteDisco {
  /** Los bytes que le quedan al disco donde se guarda la tienda. */
  libre(): Promise<number>;
  /** La ventana no se cierra mientras haya algo que no está en el disco. */
  guardando(hay: boolean): void;
}

export interface PuenteSesion {
  /** Con la sesión abierta la ventana no se cierra. */
  estado(abierta: boolean): void;
  alIntentarCerrar(escucha: () => void): DejarDeEscuchar;
}

export interface CopiaGuardada {
  nombre: string;
  bytes: number;
  /** Milisegundos de su última modificación. */
  fecha: number;
}

export type CopiaLeida = Resultado<
  { contenido: string; nombre: string; fecha: number },
  'NoExiste' | 'MuyGrande' | 'Cancelado' | 'NoSePudo',
  { error?: string }
>;

/** El texto de una copia, o ese texto ya comprimido con gzip: entero, el de una tienda grande detendría la página. */
export type ContenidoDeCopia = string | Uint8Array;

export interface PuenteRespaldos {
  guardar(carga: {
    tiendaId: string;
    contenido: ContenidoDeCopia;
    etiqueta?: 'antes-de-restaurar' | 'automatica' | null;
    /** La única copia a la que una automática le puede tomar el lugar; a cualquier otra, antes la aparta. */
    reemplaza?: string | null;
  }): Promise<
    Resultado<{ bytes: number; carpeta: string; nombre: string }, 'Invalido' | 'NoSePudo', { error?: string }>
  >;
  guardarComo(carga: {
    contenido: ContenidoDeCopia;
    tiendaId?: string;
  }): Promise<
    Resultado<{ bytes: number; ruta: string }, 'Cancelado' | 'Invalido' | 'NoSePudo', { error?: string }>
  >;
  lista(
    tiendaId: string,
  ): Promise<{ ok: true; carpeta: string; respaldos: CopiaGuardada[] } | { ok: false; respaldos: [] }>;
  leer(carga: { tiendaId: string; nombre: string }): Promise<CopiaLeida>;
  elegir(): Promise<CopiaLeida>;
  abrirCarpeta(): Promise<{ ok: boolean }>;
  /** Si en esta computadora hay copias de alguna tienda, o algo que una tenía por subir. */
  hay(): Promise<Resultado<{ hay: boolean }, 'NoSePudo'>>;
  /** Lo último que se anotó de lo que esa tienda tenía por subir. */
  porSubir(tiendaId: string): Promise<Resultado<{ nota: string | null }, 'NoSePudo'>>;
  anotarPorSubir(carga: {
    tiendaId: string;
    nota: string;
  }): Promise<Resultado<unknown, 'Invalido' | 'NoSePudo'>>;
}

export interface PuenteAparatos {
  buscar(): Promise<ResultadoAparato<HallazgoAparatos>>;
  imprimir(carga: {
    conexion: ConexionAparato;
    documento: DocumentoTicket;
    opciones?: OpcionesImpresion;
    cajon?: PinCajon | null;
  }): Promise<ResultadoAparato<{ cajonOmitido?: boolean }>>;
  cajon(carga: { conexion: ConexionAparato; pin: PinCajon }): Promise<ResultadoAparato>;
  probarRed(conexion: ConexionRed): Promise<ResultadoAparato<{ ms: number }>>;
  pesar(pedido: PedidoBascula): Promise<ResultadoAparato<{ kg: number; estable: boolean; crudo: string }>>;
  escuchar(pedido: PedidoBascula): Promise<ResultadoAparato>;
  detener(): Promise<ResultadoAparato>;
  /** Imprime la hoja con la que se elige la tabla de acentos. */
  paginas(carga: { conexion: ConexionAparato }): Promise<ResultadoAparato<{ paginas: string[] }>>;
  reconocer(carga: { conexion: ConexionAparato }): Promise<ResultadoAparato<ReconocimientoTicketera>>;
  buscarBascula(carga: { conexion: ConexionSerie | ConexionRed; unidad?: UnidadBascula }): Promise<
    ResultadoAparato<{
      cfg: PedidoBascula;
      kg: number | null;
      estable: boolean;
      aviso: LecturaPeso['aviso'];
      crudo: string;
      intentos: unknown[];
    }>
  >;
  bitacora(cuantos?: number): Promise<ResultadoAparato<{ sucesos: SucesoBitacora[] }>>;
  interrogar(carga: {
    aparato: Aparato;
    conexion: ConexionAparato;
    motivo?: string;
    quePaso?: string;
  }): Promise<ResultadoAparato<{ ficha: FichaAparato }>>;
  buscarEnRed(): Promise<ResultadoAparato<{ hosts: string[]; puerto: number; redes: string[] }>>;
  /** Instala en Windows la ticketera USB de ese puerto (por ejemplo USB001). */
  instalar(carga: { puerto: string }): Promise<ResultadoAparato<{ impresora: string }>>;
  alBuscar(escucha: (avance: AvanceDeteccion) => void): DejarDeEscuchar;
  alPeso(escucha: (lectura: LecturaPeso | { error: string }) => void): DejarDeEscuchar;
  /** Solo con aparatos simulados. */
  simular(carga: { kg?: number; estable?: boolean; muda?: boolean }): Promise<{ ok: boolean }>;
  alPapel(escucha: (papel: PapelImpreso) => void): DejarDeEscuchar;
}

/** Un documento legal con su texto en partes; un párrafo que es lista se imprime con viñetas. */
export interface DocumentoLegal {
  titulo: string;
  version: string;
  fecha: string;
  intro?: string;
  secciones: { id?: string; titulo: string; parrafos: (string | string[])[] }[];
}

export interface PuenteLegal {
  guardarPDF(carga: {
    documento: DocumentoLegal;
  }): Promise<Resultado<{ ruta: string }, 'Cancelado' | 'ErrorPDF'>>;
}

export interface PuenteReportes {
  guardarPDF(carga: {
    nombre: string;
    documento: DocumentoReporte;
  }): Promise<Resultado<{ ruta: string; nombre: string }, 'Cancelado' | 'ErrorPDF', { error?: string }>>;
  /** Pregunta dónde guardar; el reporte se escribe después con `escribir`. */
  elegirRuta(carga: {
    nombre: string;
  }): Promise<Resultado<{ ruta: string }, 'Cancelado' | 'ErrorPDF', { error?: string }>>;
  escribir(carga: {
    ruta: string;
    documento: DocumentoReporte;
  }): Promise<
    Resultado<{ ruta: string; nombre: string }, 'RutaInvalida' | 'Cancelado' | 'ErrorPDF', { error?: string }>
  >;
  /** Ya se sabe dónde guardar y empezó lo que tarda; desde ahí se puede `detener`, y termina en "Cancelado". */
  alComponer?(escucha: () => void): DejarDeEscuchar;
  detener?(): void;
}

export interface PuenteMensajeria {
  /** Abre la conversación con el mensaje ya escrito; no manda nada. */
  abrirWhatsApp(
    enlace: string,
  ): Promise<Resultado<unknown, 'URLNoPermitida' | 'NoSePudoAbrir', { motivo?: string }>>;
}

export interface PuenteActualizaciones {
  estado(): Promise<EstadoActualizacion>;
  buscar(): Promise<EstadoActualizacion>;
  /** Contesta enseguida; el avance y el desenlace llegan por `alCambiar`. */
  descargar(): Promise<{ ok: true }>;
  instalar(): Promise<Resultado<unknown, 'NoEstaLista' | 'DescargaCorrupta'>>;
  alCambiar(escucha: (estado: EstadoActualizacion) => void): DejarDeEscuchar;
}

/** Motor del asistente en la propia computadora, para desarrollo; la página usa el de la nube. */
export interface PuenteIA {
  disponible(): Promise<{ ok: true; disponible: boolean; faltan: string[]; modo: 'local' }>;
  chatear(peticion: unknown): Promise<RespuestaLocalIA>;
  analizar(peticion: unknown): Promise<RespuestaLocalIA>;
}

export type RespuestaLocalIA = { ok: boolean; codigo?: string; error?: string; [campo: string]: unknown };
