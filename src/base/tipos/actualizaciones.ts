export type FaseActualizacion =
  | 'no-disponible'
  | 'inactivo'
  | 'buscando'
  | 'al-dia'
  | 'disponible'
  | 'descargando'
  | 'lista'
  | 'instalando'
  | 'error';

export interface NotasDeVersion {
  titulo: string;
  agregado?: string[] | null;
  corregido?: string[] | null;
}

export interface RenglonHistorial {
  version: string;
  /** Fecha ISO 8601. */
  fecha: string;
  tamano: number;
  notas: NotasDeVersion;
}

export interface VersionNueva {
  version: string;
  publicada: string;
  /** Una versión oculta se muestra como mejoras internas, sin notas. */
  visible: boolean;
  notas: NotasDeVersion | null;
  /** Bytes del instalador completo. */
  tamano: number;
  /** Bytes que baja esta computadora, que ya tiene parte. */
  descarga: number;
}

export interface ProgresoDescarga {
  porcentaje: number;
  bytes: number;
  total: number;
  /** Bytes por segundo. */
  velocidad: number;
}

export interface EstadoActualizacion {
  fase: FaseActualizacion;
  versionActual: string;
  /** Milisegundos de la última búsqueda que terminó con respuesta. */
  ultimaRevision: number | null;
  nueva: VersionNueva | null;
  progreso: ProgresoDescarga | null;
  error: { codigo: string; mensaje: string } | null;
  historial: RenglonHistorial[];
}
