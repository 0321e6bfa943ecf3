import type { IdDe } from './comunes.ts';
export type RolAcceso = 'dueno' | 'empleado';

/** Persona con entrada a la tienda; solo la escribe el servicio de accesos. */
export interface Acceso {
  id: IdDe<'acceso'>;
  nombre: string;
  rol: RolAcceso;
  /** En minúsculas, o vacío. */
  correo: string;
  /** Diez dígitos, o vacío. */
  telefono: string;
  /** Si falta, cuenta como activo. */
  activo?: boolean;
  tieneContrasena?: boolean;
  /** Entró con una contraseña temporal y tiene que poner la suya. */
  debeCambiar?: boolean;
  ultimaEntrada?: Date | null;
  /** Cuántas veces cambió de contraseña: así una computadora sabe si la que recuerda ya no vale. */
  cambiosContrasena?: number;
}

export type TipoEventoAcceso =
  | 'entrada'
  | 'bloqueo'
  | 'codigo'
  | 'recuperacion'
  | 'contrasena'
  | 'alta'
  | 'baja'
  | 'reactivacion'
  | 'edicion'
  | 'correo';

export interface EventoAcceso {
  id: string;
  tipo: TipoEventoAcceso;
  /** Falta cuando no se sabe de quién se trata. */
  nombre?: string;
  hora: Date;
  detalle?: string;
}

/** Quien entró, como lo contestó el servicio o, sin conexión, como se le conocía. */
export type AccesoEnSesion = Pick<Acceso, 'id' | 'nombre' | 'rol' | 'correo' | 'telefono'> & Partial<Acceso>;

/** La sesión abierta en esta ventana. */
export interface Sesion {
  acceso: AccesoEnSesion;
  /** Pase para el servicio de accesos; null si se entró sin conexión. */
  token: string | null;
  modo: 'en línea' | 'sin conexión';
  /** Entró con un código de su correo. */
  recuperacion: boolean;
  tiendaId: string | null;
  desde: Date;
  sesionId: IdDe<'sesion'>;
  /** En qué va la franja que ofrece cerrar la sesión. */
  aviso: null | 'cerrar' | 'esperar';
  /** El último corte cuyo aviso ya se contestó. */
  corteVisto?: string;
  avisoRedVisto?: boolean;
}

/** Rastro de una sesión abierta, para cerrar la de una ventana que se fue sin hacerlo. */
export interface LatidoSesion {
  sesionId: IdDe<'sesion'>;
  token: string | null;
  tiendaId: string | null;
  /** Milisegundos. */
  visto: number;
}

/** Una computadora donde está abierta la tienda. Los tiempos son los que da la base de datos. */
export interface Dispositivo {
  id: IdDe<'dispositivo'>;
  nombre?: string;
  visto?: unknown;
  creado?: unknown;
  desactivada?: boolean;
  desactivadaPor?: string | null;
  aviso?: AvisoDispositivo;
  avisoVisto?: string;
  avisoVistoPor?: string | null;
}

export interface AvisoDispositivo {
  id: string;
  texto: string;
  /** Quién lo mandó. */
  de: string;
  /** Milisegundos. */
  en: number;
}
