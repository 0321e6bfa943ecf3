/*
 * Picks the longest single task from the section tour.
 */
import { alCambiarDeSeccion } from './secciones.ts';

export default alCambiarDeSeccion('Lo más que se traba al pasar por todas las secciones', 'ms', 'mayor');
