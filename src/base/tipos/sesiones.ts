/** Cuándo entró y cuándo salió una persona. */
import type { IdDe } from './comunes.ts';
export interface RegistroSesion {
  id: IdDe<'sesion'>;
  accesoId: IdDe<'acceso'>;
  nombre: string;
  rol: 'dueno' | 'empleado';
  entrada: Date;
  salida: Date | null;
  motivoSalida: string | null;
  modo: string;
}
