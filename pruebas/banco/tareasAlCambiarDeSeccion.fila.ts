/*
 * Picks the count of long tasks from the section tour.
 */
import { alCambiarDeSeccion } from './secciones.ts';

export default alCambiarDeSeccion(
  'Tareas de más de 50 ms al pasar por todas las secciones',
  'tareas',
  'largas',
);
