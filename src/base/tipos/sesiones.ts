/** Turno de una persona: cuándo entró y cuándo salió. */
export interface RegistroSesion {
  id: string;
  accesoId: string;
  nombre: string;
  rol: 'dueno' | 'empleado';
  entrada: Date;
  salida: Date | null;
  motivoSalida: string | null;
  modo: string;
}
