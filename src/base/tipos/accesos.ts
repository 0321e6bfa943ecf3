/** Persona con entrada a la tienda; solo la escribe el servicio de accesos. */
export interface Acceso {
  id: string;
  nombre: string;
  rol: 'dueno' | 'empleado';
  correo: string;
  telefono?: string;
  activo: boolean;
  tieneContrasena: boolean;
}

export interface EventoAcceso {
  id: string;
  [campo: string]: unknown;
}
