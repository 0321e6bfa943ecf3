/** Turno de una persona: cuándo entró y cuándo salió. */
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
